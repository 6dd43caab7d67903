namespace NV.Activites.ListenUp;

/// <summary>Hands out questions about texts that are only heard, as lists with an entry for each.</summary>
public class ListenUp : Component
{
    /// <summary>The last dataset whose questions are those that the scene has, as with all before it.</summary>
    const int LastOfScene = 6;

    internal TextAsset _json = null!;
    internal StateMachine _gameplayFSM = null!;

    public void Setup(int dataset)
    {
        if (dataset <= LastOfScene) return;
        var questions = ParseJson(dataset).QuestionData;
        Set("Questions", question => question.QuestionText);
        Set("Answers", question => question.AnswerText);
        Set("Distractor1", question => question.DistractorOne);
        Set("Distractor2", question => question.DistractorTwo);
        Set("PassInfo", question => question.PassInfo);

        _gameplayFSM.Set<int[]>("Numbers", [.. questions.Select(question => question.Place)]);

        void Set(string variable, Func<ListenUpQuestionData, string> text) =>
            _gameplayFSM.Set<string[]>(variable, [.. questions.Select(text)]);
    }

    /// <summary>Reads a dataset; one that is missing has no questions.</summary>
    public ListenUpDataSetData ParseJson(int dataset)
    {
        try { return JsonRecord.Read<ListenUpDataSetData>(JSONHelper.GetStandardizedDatasetString(_json.Text, dataset)); }
        catch (KeyNotFoundException missing)
        {
            Log.Error($"'{_json.Name}': {missing.Message}");
            return new();
        }
    }
}

public class ListenUpDataSetData
{
    public int Dataset;
    public ListenUpQuestionData[] QuestionData = [];
}

public class ListenUpQuestionData
{
    public int QuestionNum;

    /// <summary>The question's place in the data.</summary>
    [NonSerialized, Place] public int Place;

    [Needed] public string QuestionText = "", AnswerText = "";
    public string DistractorOne = "", DistractorTwo = "";

    /// <summary>The text that is heard.</summary>
    public string PassInfo = "";
}
