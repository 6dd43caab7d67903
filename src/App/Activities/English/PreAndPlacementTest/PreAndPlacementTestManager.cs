using NV.Cloud.DTO;
using NV.Network.Cloud.Session;
using NV.Network.Cloud.Tests.TestSection;

namespace NV.Activities.PreAndPlacementTest;

/// <summary>
/// Runs placement tests, pre-tests and the like. Its players ask it for all that a question shows, and tell it what was answered.
/// </summary>
public partial class PreAndPlacementTestManager : TestRunner
{
    const string CompareContrast = "PassageComprehensionCompareContrast";

    internal TestType _testTypeOverride = TestType.UnitTest;

    /// <summary>Holds players that stand in the scene; all are switched off.</summary>
    internal SceneObject? _testQuestionPlayers;

    /// <summary>Shows the players' canvases.</summary>
    internal Camera? _mainCamera;

    int _datasetNumber;
    bool _questionScrollBarInstructGiven;

    protected override string PassageLayout => "PassageComprehension";

    /// <summary>The text of the passage; if two are compared, each has questions of its own.</summary>
    protected override string Passage => HasPassage() && _currentTestQuestion.Layout != CompareContrast && HasThisPassagePlayedBefore()
        ? GetMultiplePassageTexts().ElementAtOrDefault(IsFirstOfTwo ? 0 : 1) ?? base.Passage : base.Passage;

    protected override string ActivityName => "PreAndPlacementTest";
    protected override string LogName => "PPT";

    public override IEnumerator<Wait> LoadTestSection(int datasetNumber)
    {
        _datasetNumber = datasetNumber;
        return base.LoadTestSection(datasetNumber);
    }

    /// <summary>Begins or resumes the test, and tells how many questions it has.</summary>
    public int Setup()
    {
        if (_testSection != null) Troubleshooting("Current Test Section:", _testSection.TestSectionName);
        foreach (var player in _testQuestionPlayers.Live?.Children ?? []) player.IsActive = false;
        return Begin();
    }

    /// <summary>Brings a question, counted from 0. Null when it has been answered, or nothing can play it.</summary>
    public SceneObject? SetupNextQuestion(int questionNumber)
    {
        _timesOptionsClicked = [];
        _currentTestQuestion = _testSection!.TestQuestions[_currentQuestionNumber = questionNumber];
        if (QuestionAlreadyAnswered()) return null;
        _currentPlayer = CreateQuestionLayout(_currentTestQuestion.Layout);
        if (_currentPlayer == null)
        {
            if (!IsLayoutKnown) Log.Error($"Unsupported test player type: [{_currentTestQuestion.Layout}]");
            return null;
        }
        Troubleshooting("Current Question Player:", _currentPlayer.Name);
        Count(_currentPlayer);
        CountPassage();
        return _currentPlayer;
    }

    public SceneObject? CreateQuestionLayout(string layout)
    {
        if (Place(layout) is not { } player) return null;
        if (player.GetBelow<StateMachine>(withInactive: true) is not { } machine)
        {
            Log.Error("Player missing FSM");
            player.Destroy();
            return null;
        }
        Fill(machine, ("pptManager", this), ("mainCamera", _mainCamera), ("pptManagerGameObject", Object));
        foreach (var canvas in new[] { player.Get<Canvas>(), player.GetBelow<Canvas>(withInactive: true) }) canvas?.Camera = _mainCamera;
        player.IsActive = true;
        return player;
    }

    public TestType GetTestType()
    {
        if (Enum.TryParse(SessionData.Instance.ActivitySpecificData.GetValueOrDefault("TestType"), ignoreCase: true, out TestType given))
            return given;
        if (TokenData.Instance.access_token == "") return _testTypeOverride;
        if (_datasetNumber is >= 9000 and <= 10000) return TestType.UnitTest;
        return Enum.TryParse(_testSection?.TestType, ignoreCase: true, out TestType type) ? type : _testTypeOverride;
    }

    public bool TestPlayerShouldGiveFeedback() => GetTestType() == TestType.Pretest;

    public bool DidMasterTestSection()
    {
        var questions = _testSection!.TestQuestions.Count;
        return (questions == 0 ? 0 : _questionsCorrect / (double)questions) >= _testSection.MinimumPortion;
    }

    public int NumberOfCorrectQuestions() => _questionsCorrect;
    public string GetPretestFeedbackAudioName() => DidMasterTestSection() ? "pretest_feedback_mstrd" : "pretest_feedback_unmstrd";
    public string GetPretestRewardMediaName() => (DidMasterTestSection() ? "pt_reward_" : "pt_encouragement_") + Chance.Int(0, 4);
    public string GetRandomFeedbackAudio() => "PT_reward_" + Chance.Int(0, 7);

    public bool ShouldSkipAllIntroductions() =>
        _testSection!.TestQuestions.Exists(question => question.Layout is "MultipleChoiceReadingLevelNative" or "TestIntro");

    public bool IsFirstQuestionInSection() => _currentQuestionNumber == 0;
    public bool IsLastTestQuestionInSection() => _currentTestQuestion.TestQuestionId == _testSection!.TestQuestions[^1].TestQuestionId;
    public bool IsFirstTimePlayedTestPlayer() => _playerTimesPlayed.GetValueOrDefault(_currentPlayer!.Name) == 1;

    /// <summary>Whether the student has answered questions, but none in this player since the scene began.</summary>
    public bool IsReturning() => IsFirstTimePlayedTestPlayer() && _testSectionInstance.TestQuestionInstances.Count > 0;

    public string GetTestSectionText() => _testSection!.Text;
    public void SetQuestionScrollBarInstructGiven(bool given) => _questionScrollBarInstructGiven = given;
    public bool GetQuestionScrollBarInstructGiven() => _questionScrollBarInstructGiven;

    protected override void ResumeTestIfNeeded() => Resume();
}
