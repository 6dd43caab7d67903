using System.Globalization;
using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network.Cloud.Session;
using NV.Network.Cloud.Tests.TestInstance;
using NV.Network.Cloud.Tests.TestSection;
using NV.Settings;
using NV.Video;
using NVEAutomation;

namespace NV.Activities;

/// <summary>
/// Runs a test that the sequencer has sent. The scene's machine asks for one question after the other; each comes in the player that its
/// layout names. All answers are kept, so that the student can go on after any interruption, and are reported in the end.
/// </summary>
public abstract partial class TestRunner : Component
{
    const string SavedAnswers = "TestSectionInstance", SavedCorrect = "QuestionsCorrect";

    /// <summary>The names of the sections by dataset, for developers and jobs that start a test without a sequence.</summary>
    internal TextAsset _datasetTestSectionNameMapping = null!;

    /// <summary>The templates that play questions, each named after its layout.</summary>
    internal Template[] _testFormatPlayers = [];

    /// <summary>The screen on which films are shown.</summary>
    internal FilmScreen? _screen;

    bool _knowsFilms;
    protected TestSection? _testSection;
    protected TestSectionInstance _testSectionInstance = new();
    protected TestQuestion _currentTestQuestion = null!;
    protected SceneObject? _currentPlayer;
    protected int _currentQuestionNumber, _questionsCorrect;
    List<TestQuestion> _asSent = [];

    /// <summary>How many questions each player has shown, with the present one.</summary>
    protected readonly Dictionary<string, int> _playerTimesPlayed = [];

    /// <summary>How many questions before the present one had the passage.</summary>
    protected readonly Dictionary<string, int> _passageTimesPlayed = [];

    internal TestQuestion Question => _currentTestQuestion;
    internal TestContent Content => field?.IsOf(_currentTestQuestion) == true ? field : field = new(_currentTestQuestion, Passage);

    /// <summary>Whether the question is the first one about its passage.</summary>
    internal bool IsNewPassage => _passageTimesPlayed.GetValueOrDefault(_currentTestQuestion.PassageId) == 0;

    /// <summary>The number by which records know the present question, whatever its turn: its place in the section, from 0 on.</summary>
    internal int OwnNumber => _asSent.IndexOf(_currentTestQuestion);

    /// <summary>Whether the student has handed in an answer, and needn't be told how.</summary>
    internal bool KnowsTheCheck { get; set; }

    internal int CorrectAnswers => _questionsCorrect;

    /// <summary>What there is to be read for the present question.</summary>
    protected virtual string Passage => _currentTestQuestion.TestPassage?.Text ?? "";

    /// <summary>The layout whose player takes a question with a passage that its own one has no room for.</summary>
    protected abstract string PassageLayout { get; }

    /// <summary>The name under which the cloud keeps the progress.</summary>
    protected abstract string ActivityName { get; }

    /// <summary>Whether a template could play the present question, if it were sound.</summary>
    protected bool IsLayoutKnown => Array.Exists(_testFormatPlayers, template => template.Name == _currentTestQuestion.Layout);

    static SessionData Session => SessionData.Instance;

    /// <summary>
    /// The section that came with the assignment. A student gets no other one; a developer, and a job that plays without a student, get
    /// the one that belongs to the dataset.
    /// </summary>
    public virtual IEnumerator<Wait> LoadTestSection(int datasetNumber)
    {
        _testSection ??= Session.TestSection;
        if (_testSection != null) yield break;
        if (TokenData.Instance.access_token != "" && !GlobalEventManager.Instance!.IsAdmin
            && !AutomationServerManager.ChoosesActivities)
        {
            Log.Error("Did not receive a test section from sequencer.");
            yield break;
        }
        var name = (string?)JsonNode.Parse(_datasetTestSectionNameMapping.Text)?[datasetNumber.ToString(CultureInfo.InvariantCulture)];
        var request = CloudCommunication.GetTestSection(name ?? "");
        yield return request;
        if (request.Success) _testSection = request.Result;
        if (_testSection == null) Log.Error("Could not retrieve test section from sequencer.");
    }

    /// <summary>Whether the record has an answer to the present question. If so, the bar counts it.</summary>
    public bool QuestionAlreadyAnswered()
    {
        if (!IsAnswered) return false;
        ProgressManager.Instance.Live?.RepeatProgress();
        Log.Info($"Question [{_currentTestQuestion.TestQuestionId}] has already been answered");
        return true;
    }

    /// <summary>Stores what has been answered so far. From now on it isn't lost, whether the cloud can be reached or not.</summary>
    public void SaveProgress() =>
        SaveProgress(JsonRecord.Write(_testSectionInstance), _questionsCorrect.ToString(CultureInfo.InvariantCulture));

    void SaveProgress(string answers, string correct)
    {
        var progress = SavedProgress.Of(ActivityName,
            [new() { Key = SavedAnswers, Value = answers }, new() { Key = SavedCorrect, Value = correct }]);
        if (Session.SessionActive) Outbox.Instance.Save(progress);
        else Log.Info("If a student was logged in would have saved: " + progress);
    }

    /// <summary>The report takes the answers; nothing remains to be resumed. It comes before the activity is complete.</summary>
    public void ActivityComplete()
    {
        ForgetSaved();
        Session.TestSectionInstance = _testSectionInstance;
    }

    /// <summary>Asks for another activity: without questions the student can't go on here.</summary>
    public void Fail()
    {
        const string reason = "There is no test to be played.";
        if (_testSection != null) SaveProgress("", ""); // whoever has begun would get it again and again
        Log.Error(reason);
        GlobalEventManager.Instance.Live?.Activities.AskForAnother(reason);
    }

    /// <summary>Whether anything was asked: a test of which no question could be isn't done.</summary>
    public bool HasAsked() => _testSection!.TestQuestions.TrueForAll(question => question.TestQuestionTestOptions.Count == 0)
        || _testSectionInstance.TestQuestionInstances.Exists(answer => answer.TestOptionInstances.Count > 0);

    /// <summary>Finds the films of the activity, which from then on are known by their names.</summary>
    internal IEnumerator<Wait> FindFilms()
    {
        if (_knowsFilms) yield break;
        yield return Start(VideoJsonReader.Instance.LoadVideoJson(Object.Scene!.Name.ToLowerInvariant(), Session.DataSetNum));
        _knowsFilms = true;
    }

    internal void EndFilm() => _screen.Live?.Object.IsActive = false;

    /// <summary>Shows a film of the activity to its end.</summary>
    internal IEnumerator<Wait> Watch(string film)
    {
        if (_screen.Live is not { } screen) yield break;
        screen.Object.IsActive = true;
        var isReady = false;
        if (screen._player.Open(film, () => isReady = true))
        {
            while (!isReady) yield return Wait.Frame;
            yield return Start(screen._player.PlayThrough());
        }
        screen.Object.IsActive = false;
    }

    /// <summary>Says a clip of the activity, to its end.</summary>
    public IEnumerator<Wait> Say(string clip) => SpokenText.Say(clip);

    /// <summary>Takes away a player that has done its work.</summary>
    public void TakeAway(SceneObject? player) => player.Live?.Destroy();

    protected bool IsAnswered => _testSectionInstance.TestQuestionInstances.Exists(answer =>
        answer.TestQuestionId == _currentTestQuestion.TestQuestionId);

    /// <summary>
    /// Puts the questions in order and goes on where the student was. Answers how many there are: none without a section.
    /// </summary>
    protected int Begin()
    {
        if (_testSection == null) return 0;
        _asSent = [.. _testSection.TestQuestions];
        // In the same order after an interruption, so that the student finds the very question that was there.
        Chance.Repeat(_testSection.TestSectionInstanceId.Aggregate(0, static (sum, letter) => sum * 31 + letter), _testSection.Shuffle);
        ResumeTestIfNeeded();
        return _testSection.TestQuestions.Count;
    }

    /// <summary>Goes on with a test; false when that begins. Answers to another section are forgotten, also by the cloud.</summary>
    protected bool Resume()
    {
        var id = _testSection!.TestSectionInstanceId;
        _testSectionInstance = new() { TestSectionInstanceId = id };
        var saved = SavedProgress.TakeUp(saved => AnswersIn(saved).Count > 0);
        if (saved != null)
        {
            _testSectionInstance.TestQuestionInstances = AnswersIn(saved);
            _ = int.TryParse(saved.GetValueOrDefault(SavedCorrect), CultureInfo.InvariantCulture, out _questionsCorrect);
        }
        var isOther = saved == null && Session.ActivitySpecificData.GetValueOrDefault(SavedAnswers) is { Length: > 0 };
        if (isOther)
        {
            ForgetSaved();
            SaveProgress();
        }
        return saved != null;

        // An update may have changed questions since: then the test begins anew.
        List<TestQuestionInstance> AnswersIn(Dictionary<string, string> saved) =>
            Read(saved) is { } answers && answers.TestSectionInstanceId == id && answers.TestQuestionInstances.TrueForAll(answer =>
                _testSection.TestQuestions.Exists(question => question.TestQuestionId == answer.TestQuestionId))
                ? answers.TestQuestionInstances : [];
    }

    protected abstract void ResumeTestIfNeeded();

    protected void Count(SceneObject player) => _playerTimesPlayed[player.Name] = _playerTimesPlayed.GetValueOrDefault(player.Name) + 1;

    protected void CountPassage()
    {
        if (_currentTestQuestion.PassageId is { Length: > 0 } passage)
            _passageTimesPlayed[passage] = _passageTimesPlayed.TryGetValue(passage, out var times) ? times + 1 : 0;
    }

    /// <summary>The player of a layout, asleep, below this object; null without one.</summary>
    protected SceneObject? Place(string layout)
    {
        var player = Make(layout);
        if (player?.Get<TestChoices>() is { _passage: null } choices && Content.Passages.Count > 0)
        {
            player.Destroy();
            player = Make(PassageLayout);
            player?.Name = layout;
            player?.Get<TestPlayer>()?._onlyTells = choices._onlyTells;
        }
        if (player?.Get<TestPlayer>()?.Fault is not { } fault) return player;
        Log.Warning($"Question [{_currentTestQuestion.TestQuestionId}] of the test can't be asked, and is passed over: {fault}.");
        ProgressManager.Instance.Live?.DropStep();
        player.Destroy();
        return null;
    }

    SceneObject? Make(string layout)
    {
        if (Array.Find(_testFormatPlayers, template => template.Name == layout) is { } template)
        {
            var player = GameObjectHelpers.Instantiate(template, Object);
            player.Name = layout;
            return player;
        }
        Log.Error("Could not create player of type:" + layout);
        return null;
    }

    /// <summary>Gives a player what it has a variable for.</summary>
    protected static void Fill(StateMachine player, params ReadOnlySpan<(string Name, object? Value)> inputs)
    {
        foreach (var (name, value) in inputs) player.Find("input/" + name)?.Boxed = value;
    }

    protected static void Troubleshooting(string title, string value) => Singleton<ActivityTroubleshootingData>.Instance.Add(title, value);

    static void ForgetSaved() => Session.ActivitySaveData[SavedAnswers] = Session.ActivitySaveData[SavedCorrect] = "";

    static TestSectionInstance? Read(Dictionary<string, string> saved)
    {
        if (saved.GetValueOrDefault(SavedAnswers) is not { Length: > 0 } json) return null;
        try { return JsonRecord.Read<TestSectionInstance>(json); }
        catch (JsonException exception)
        {
            Log.Warning($"The answers of an interrupted test can't be read, and it begins anew: {exception.Message}");
            return null;
        }
    }
}
