using System.Text.Json.Nodes;

/// <summary>Points with reasons for them, among others that are none, and a paragraph made of both.</summary>
public class PointsAndReasons : Component
{
    internal StateMachine _introFsm = null!, _gameplayFsm = null!;
    internal TextAsset Json = null!;
    internal SmartText TableText = null!, Reason1Text = null!, Reason2Text = null!, Reason3Text = null!, Reason4Text = null!,
        Distractor1Text = null!, Distractor2Text = null!, ParagraphText = null!;

    /// <summary>The clips, one of each kind for every question.</summary>
    internal AudioClip?[] PointAudios = [], Reason1Audios = [], Reason2Audios = [], Reason3Audios = [], Reason4Audios = [],
        Distractor1Audios = [], Distractor2Audios = [], ParagraphAudios = [];

    List<PointsAndReasonsPracticeInfo> _questions = [];

    /// <summary>How many answers there are: each point is found, and then its reasons.</summary>
    public int AnswersInAll => 2 * _questions.Count;

    public void SetupDataset(int dataset)
    {
        _questions = ParseJson(dataset);
        _gameplayFsm.Set("totalQuestions", _questions.Count);
        _introFsm.Set("playIntro", _questions.Count > 0 && _questions[0].PlayIntro);
    }

    public List<PointsAndReasonsPracticeInfo> ParseJson(int dataset) =>
        [.. JSONHelper.Read<PointsAndReasonsData>(Json.Text).ReasoningSets.Where(set => set.Dataset == dataset || set.Dataset == 0)];

    /// <summary>Sets a question up. The first one has the number 0.</summary>
    public void SetupQuestion(int question)
    {
        if (question < 0 || question >= _questions.Count)
        {
            Log.Error($"'{Json.Name}' has no question {question}.");
            return;
        }
        var set = _questions[question];
        SmartText[] answers = [Reason1Text, Reason2Text, Reason3Text, Reason4Text, Distractor1Text, Distractor2Text];
        foreach (var (i, answer) in answers.Index()) answer.Text = set.AnswerList.ElementAtOrDefault(i) ?? "";
        (TableText.Text, ParagraphText.Text) = (set.Point, set.Paragraph);
        _gameplayFsm.Set("skillName", set.Skill);
        (string Variable, AudioClip?[] Clips)[] voices =
        [
            ("pointAudio", PointAudios), ("reason1Audio", Reason1Audios), ("reason2Audio", Reason2Audios), ("reason3Audio", Reason3Audios),
            ("reason4Audio", Reason4Audios), ("reasonDistractor1Audio", Distractor1Audios), ("reasonDistractor2Audio", Distractor2Audios),
            ("paragraphAudio", ParagraphAudios),
        ];
        foreach (var (variable, clips) in voices) _gameplayFsm.Set(variable, clips.ElementAtOrDefault(question));
    }
}

public class PointsAndReasonsData
{
    public int Dataset;
    public PointsAndReasonsPracticeInfo[] ReasoningSets = [];
}

public struct PointsAndReasonsPracticeInfo()
{
    /// <summary>The number of the question's dataset; 0 if it belongs to all.</summary>
    public int Dataset;
    public string Point = "";

    /// <summary>The answers: four reasons, then two that are none.</summary>
    public string[] AnswerList = [];

    public string Paragraph = "", Skill = "";

    /// <summary>Whether there is an introduction; only the first question of a dataset says it.</summary>
    public bool PlayIntro;
}
