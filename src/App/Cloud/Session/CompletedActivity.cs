using NV.Cloud.DTO;

namespace NV.Network.Cloud.ActivityComplete;

/// <summary>What the sequencer is told when an activity has ended.</summary>
public class ProcessCompletedActivityRequest
{
    public string Product = "";
    public CompletedActivityData CompletedActivityData = new();
}

public class CompletedActivityData
{
    public string Activity = "";
    public int DataSetNum;
    public string ElapsedTime = "";

    /// <summary>The scores: one for each expected skill, each of its own kind.</summary>
    public List<Score>? Scores;
    public List<ActivitySavedData>? ActivitySavedDataCollection;
    public TestSectionInstance? TestSectionInstance;
    public string StudentLessonChoice = "", SequenceIdentifier = "", ClientVersion = "";

    public string GetJsonScoreString() => Scores == null ? "" : JsonRecord.Write(Scores);
}

public class Score
{
    public string Skill = "";
    public List<QuestionResponse> QuestionResponses = [];
}

public class PercentageScore : Score
{
    public int NumPossible, NumCorrect;
}

public class MasteryScore : Score
{
    public bool Mastered;
}

public class QuestionResponse
{
    public short QuestionNumber, ResponseNumber, AttemptNumber;
    public string ProductVersion = "";
}

/// <summary>What an activity keeps for the student while it is still running.</summary>
public class ActivityProgress
{
    public string Activity = "", Product = "";
    public List<ActivitySavedData> ActivitySavedDataCollection = [];

    public override string ToString() => string.Join('\n',
        ["============================ Activity Progress ==============================", "Activity: " + Activity,
            .. ActivitySavedDataCollection.SelectMany(entry => new[] { "Key: " + entry.Key, "Value: " + entry.Value })]);
}
