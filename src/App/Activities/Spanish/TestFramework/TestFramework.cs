using NV.Network.Cloud.Tests.TestSection;

namespace NV.Activities.TestFramework;

/// <summary>Runs tests whose players get all that a question shows in variables of their machines.</summary>
public class TestFramework : TestRunner
{
    const string FinishEvent = "QuestionComplete";

    bool _resumedTest;

    protected override string PassageLayout => "EspanolPassageComprehension";
    protected override string ActivityName => nameof(TestFramework);
    protected override string LogName => nameof(TestFramework);

    /// <summary>Begins or resumes the test, and tells how many questions it has.</summary>
    public int SetupTest() => Begin();

    public bool HasResumedTest() => _resumedTest;

    protected override void ResumeTestIfNeeded() => _resumedTest = Resume();

    /// <summary>Brings a question, counted from 0. Null when it has been answered, or nothing can play it.</summary>
    public SceneObject? SetupNextQuestion(int questionNumber)
    {
        _timesOptionsClicked = [];
        _currentTestQuestion = _testSection!.TestQuestions[_currentQuestionNumber = questionNumber];
        if (QuestionAlreadyAnswered()) return null;
        _currentPlayer = CreateQuestionLayout(_currentTestQuestion.Layout);
        if (_currentPlayer != null) Troubleshooting("Current Question Player:", _currentPlayer.Name);
        return _currentPlayer;
    }

    public SceneObject? CreateQuestionLayout(string layout)
    {
        if (Place(layout) is not { } player) return null;
        TrackPlayerAndPassageTimesPlayed(player);
        SetupPlayer(player);
        player.IsActive = true;
        return player;
    }

    public void TrackPlayerAndPassageTimesPlayed(SceneObject player)
    {
        Count(player);
        CountPassage();
    }

    public void SetupPlayer(SceneObject player)
    {
        if (player.GetBelow<StateMachine>(withInactive: true) is not { } machine)
        {
            Log.Error($"The question player '{player.Name}' has no machine.");
            return;
        }
        var (question, passage) = (_currentTestQuestion, _currentTestQuestion.TestPassage);
        var optionMedia = Options.SelectMany(option => option.MediaItems ?? []).ToList();
        Fill(machine,
            ("testFramework", this), ("testFrameworkGameObject", Object), ("finishEventToCall", FinishEvent),
            ("testPlayerTimesPlayed", _playerTimesPlayed[player.Name]),
            ("testQuestionId", question.TestQuestionId), ("testQuestionText", TextOf(question)),
            ("testQuestionAudioNames", question.MediaItems.GetAudioNames()),
            ("testQuestionGraphicNames", question.MediaItems.GetGraphicNames()),
            ("testQuestionVideoNames", question.MediaItems.GetVideoNames()),
            ("testOptionNumber", Options.Count), ("testOptionNumberCorrect", Targets.Count()),
            ("testOptionIds", Options.ConvertAll(option => option.TestOptionId)),
            ("testOptionIdsCorrect", Targets.Select(option => option.TestOptionId).ToList()),
            ("testOptionTexts", Options.ConvertAll(option => option.Text)),
            ("testOptionTargets", Options.ConvertAll(option => option.Target)),
            ("testOptionAudioNames", optionMedia.GetAudioNames()), ("testOptionGraphicNames", optionMedia.GetGraphicNames()),
            ("testOptionVideoNames", optionMedia.GetVideoNames()));
        if (passage != null)
            Fill(machine,
                ("testPassageId", passage.PassageId.Split('-') is [_, var second, ..] ? second : passage.PassageId),
                ("testPassageTexts", passage.Text == "" ? ["", ""] : passage.Text.Split('|')),
                ("testPassageAudioNames", passage.MediaItems.GetAudioNames()),
                ("testPassageGraphicNames", passage.MediaItems.GetGraphicNames()),
                ("testPassageVideoNames", passage.MediaItems.GetVideoNames()));
    }

    public override void SaveQuestionData(SceneObject selectedAnswer, string timeStart, string timeComplete)
    {
        var isKnown = Options.Exists(option => option.TestOptionId == selectedAnswer.Name);
        if (!isKnown) Log.Warning("selectedAnswer name does not match any testOptionId in the current test question");
        Warn(new(this, timeStart, timeComplete), Options.Select(option => option.TestOptionId));
        base.SaveQuestionData(selectedAnswer, timeStart, timeComplete);
    }

    /// <summary>Saves an answer whose things were to be put in the order in which the question has its right options.</summary>
    /// <param name="countUnknownOptionAsIncorrect">Otherwise an answer with a thing that is no option isn't recorded.</param>
    public void SaveQuestionOrder(List<SceneObject?> optionIdsOrder, string timeStart, string timeComplete,
        bool countUnknownOptionAsIncorrect) =>
        Save(optionIdsOrder.ConvertAll(thing => thing.Live?.Name ?? ""), timeStart, timeComplete, countUnknownOptionAsIncorrect);

    internal override void SaveOrder(List<string> order, string timeStart, string timeComplete) =>
        Save(order, timeStart, timeComplete, countUnknownOptionAsIncorrect: true);

    void Save(List<string> order, string timeStart, string timeComplete, bool countUnknownOptionAsIncorrect)
    {
        var times = new AnswerTimes(this, timeStart, timeComplete);
        List<TestQuestionTestOption> chosen = [], targets = [.. Targets];
        var isAllKnown = true;
        foreach (var name in order.Select(name => name == "" ? "[optionIDisNull]" : name))
            if (Options.Find(option => option.TestOptionId == name) is { } option) chosen.Add(option);
            else if (countUnknownOptionAsIncorrect) isAllKnown = false;
            else
            {
                Log.Error($"Could not find optionId {name} in current test question {_currentTestQuestion.TestQuestionId}");
                return;
            }
        Warn(times, chosen.Select(option => option.TestOptionId));
        var isCorrect = isAllKnown && (SaysSame(option => [option.TestOptionId], isEmptySame: true) || SaysSame(option => [option.Text])
            || SaysSame(option => (option.MediaItems ?? []).Select(media => media.MediaName)));

        // Of things that look alike, any may be in the place of the other: the record names the one that belongs there.
        Save(times, isCorrect, chosen.Select((option, i) =>
        {
            var instance = Instance(option.TestOptionId, times, isSelected: true);
            instance.IsSelected = isCorrect;
            if (isCorrect && i < targets.Count) instance.TestOptionId = targets[i].TestOptionId;
            return instance;
        }));

        bool SaysSame(Func<TestQuestionTestOption, IEnumerable<string>> texts, bool isEmptySame = false)
        {
            var said = chosen.SelectMany(texts).Where(text => text != "").ToList();
            return (isEmptySame || said.Count > 0) && said.SequenceEqual(targets.SelectMany(texts).Where(text => text != ""));
        }
    }

    void Warn(AnswerTimes times, IEnumerable<string> options)
    {
        if (options.All(option => !_timesOptionsClicked.ContainsKey(option)))
            Log.Warning("No clicks recorded on any testOptionId in the current test question");
        if (times.Latency < 0) Log.Warning("selectedAnswer response time less than zero");
    }

    /// <summary>The text to be spelled: letters of two signs have one place there.</summary>
    static string TextOf(TestQuestion question) => question.Layout != "EspanolSpellWords" ? question.Text
        : question.Text.Replace("ll", "l").Replace("rr", "r").Replace("ch", "c");
}
