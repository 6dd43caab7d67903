using NV.Network.Cloud.Session;

/// <summary>Situations, each with three films of which one answers politely.</summary>
public class WhatShouldYouSay : Component
{
    const string AnswerVideoAssetsKeys = "AnswerVideoAssetsKeys", NumQuestions = "NumQuestions", QuestionID = "QuestionID";

    /// <summary>Where the name of a film has the region for which it is made.</summary>
    const string Region = "{0}";

    internal StateMachine _gameplayFSM = null!;
    internal TextAsset _json = null!;

    readonly List<WhatShouldYouSayDatasetRoundData> _rounds = [];

    public void Setup(int dataSet)
    {
        ParseJSON(dataSet);
        _gameplayFSM.Set(NumQuestions, _rounds.Count);
    }

    /// <summary>Adds the rounds of a dataset to those that are there.</summary>
    public void ParseJSON(int dataset) =>
        _rounds.AddRange(JSONHelper.GetDatasetRecord<WhatShouldYouSayDatasetData>(_json.Text, dataset).Rounds);

    /// <param name="round">From 0 on.</param>
    public void SetupQuestion(int round)
    {
        if (round < 0 || round >= _rounds.Count)
        {
            Log.Error($"'{_json.Name}' has no round {round + 1}.");
            return;
        }
        var asked = _rounds[round];
        // without a support language the student needs none
        var region = SessionData.Instance.SupportLanguage is Language.English or Language.None ? "USA" : "FGN";
        _gameplayFSM.Set<string[]>(AnswerVideoAssetsKeys, [.. new[] { asked.CorrectVideo, asked.Distractor0Video, asked.Distractor1Video }
            .Select(film => film.Replace(Region, region, StringComparison.Ordinal))]);
        _gameplayFSM.Set(QuestionID, asked.QuestionId);
    }

    /// <summary>What can be read and heard of a situation. It may have a mere number or name: then the films alone show it.</summary>
    public string Told(string id, string otherwise) => id.Contains(' ', StringComparison.Ordinal) ? id : otherwise;

    /// <summary>The question's number in its dataset, however many before it were left out.</summary>
    /// <param name="turn">From 1 on.</param>
    public int NumberOf(int turn) => _rounds[turn - 1].Place;
}

public class WhatShouldYouSayDatasetData
{
    public WhatShouldYouSayDatasetRoundData[] Rounds = [];
}

public class WhatShouldYouSayDatasetRoundData
{
    [Needed] public string QuestionId = "", CorrectVideo = "";
    public string Distractor0Video = "", Distractor1Video = "";
    [Place, NonSerialized] public int Place;
}
