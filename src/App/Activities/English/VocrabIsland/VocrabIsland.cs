using System.Globalization;
using NV.Activities;
using NV.Cloud;
using NV.Input;
using NV.Network.Cloud.Session;

/// <summary>
/// Four words, whose meanings are chosen and which are then found in a sentence. Whoever was interrupted goes on with the next one.
/// </summary>
public class VocrabIsland : Component
{
    internal TextAsset _json = null!;
    internal SmartText _word = null!, _partOf = null!, _sentence = null!;

    /// <summary>The texts of the meanings to choose from. The object that holds one is the choice.</summary>
    internal List<SmartText> _choices = [];

    /// <summary>The words of the island.</summary>
    internal List<SmartText> _randomChoice = [];
    internal List<Toggle> _checkmarks = [];

    StateMachine _fsm = null!;
    List<VocrabPOCO> _data = [];
    VocrabPOCO _shown = new();
    int _dataset;

    /// <summary>How many words were done before the student was interrupted.</summary>
    int previouslyCompleted;

    public void Setup(int dataset)
    {
        (_fsm, _dataset) = (Get<StateMachine>()!, dataset);
        var words = JSONHelper.GetDatasetQuestionData<VocrabPOCO>(_json.Text, dataset, _json.Name);
        foreach (var word in words)
            word.ClickableWordinSentence = Gaps.WordIn(word.Sentence, word.ClickableWordinSentence) is { Length: > 0 } found ? found
                : Gaps.WordIn(word.Sentence, word.TargetWord);
        _data = [.. words.With(word => word.ClickableWordinSentence, _json.Name).OrderBy(word => word.QuestionNumber)];
        foreach (var (i, label) in _randomChoice.Index()) label.SetText(_data.ElementAtOrDefault(i)?.TargetWord ?? "", true);
        _fsm.Set("WordIndex", 0);
        if (SavedProgress.TakeUp(HasBegun) is not { } saved) return;
        previouslyCompleted = WordsIn(saved) ?? 0;
        if (ProgressManager.Instance.Live is { } progress && progress.IsProgressBarActive())
            progress.GoToProgress(previouslyCompleted, false); // else its steps come later

        // What older versions have saved stays when all words are done: who comes again begins anew.
        bool HasBegun(Dictionary<string, string> saved) =>
            WordsIn(saved) is { } words && (SavedProgress.HasRecords(saved) || (words > 0 && words < _data.Count));

        int? WordsIn(Dictionary<string, string> saved) => int.TryParse(saved.GetValueOrDefault(SavedUnder), NumberStyles.Integer,
            CultureInfo.InvariantCulture, out var words) ? words : null;
    }

    /// <summary>Shows a word, or passes over it if it was done before.</summary>
    /// <param name="_questionId">From 0.</param>
    public void SetupNextQuestion(int _questionId)
    {
        if (_questionId < previouslyCompleted)
        {
            _fsm.Set("WordIndex", _questionId + 1);
            _fsm.Set("LoadedStopNSave", true);
            _fsm.Send("False");
            return;
        }
        if (_questionId == previouslyCompleted) GoOnWithin(_questionId + 1);
        var word = _shown = _data[_questionId];
        var choices = _choices.ConvertAll(choice => choice.Object.GetAbove<CorrectAnswer>()!);
        var places = choices.ConvertAll(choice => choice.Object.Position);
        places.Shuffle();
        foreach (var (i, meaning) in new[] { word.CorrectDefinition, word.Distractor1, word.Distractor2, word.Distractor3 }.Index())
        {
            _choices[i].SetText(meaning, true);
            (choices[i].Object.Position, choices[i].Id) = (places[i], IdOf(word.SkillName));
        }
        _word.SetText(word.TargetWord, true);
        _partOf.SetText(word.PartofSpeech == "" ? "" : $"({word.PartofSpeech})", true);
        _sentence.SetText(word.Sentence, true);
        var clickable = word.ClickableWordinSentence;
        _fsm.Set("CorrectWord", clickable);
        _fsm.Set("HelpType", word.IllustrationType);
        _fsm.Set("WordIndex", _questionId);
    }

    public string[] TargetWords => [.. _data.Select(word => word.TargetWord)];
    public int WordsInAll => _data.Count;

    /// <summary>Keeps how many words are done, until nothing has to be kept any more.</summary>
    public void Keep(int words) => SessionData.Instance.ActivitySaveData[SavedUnder] = words.ToString(CultureInfo.InvariantCulture);
    public void Forget() => SessionData.Instance.ActivitySaveData[SavedUnder] = "";

    /// <summary>Saves how far the student is. Within a word, too, nothing gets lost, and nobody waits for that.</summary>
    public void Save(int words)
    {
        Keep(words);
        var session = SessionData.Instance;
        if (session.SessionActive) Outbox.Instance.Save(SavedProgress.Of(ActivityPlay.Latest.Activity, session.SavedEntries));
    }

    /// <summary>Brings the coin of a word back that was done before.</summary>
    public void RepeatProgress() => ProgressManager.Instance.Live?.RepeatProgress();

    public bool AllBoxesChecked() => _checkmarks.TrueForAll(mark => mark.IsChecked);

    public void ResetTimeoutTimer(string value) => TimerManager.Instance.Live?.RestartTimeoutTimer(false);

    /// <summary>What the present word counts for.</summary>
    public string Skill => IdOf(_shown.SkillName);
    public string TargetWord => _shown.TargetWord;
    public string Sentence => _shown.Sentence;
    public string[] SentenceWords => Sentence.WordsAround(_shown.ClickableWordinSentence);

    /// <summary>Whether a clicked word is the one that the student must find.</summary>
    public bool IsAsked(string clicked) => clicked.Says(_shown.ClickableWordinSentence);

    /// <summary>The name under which it is kept how many words of the dataset are done.</summary>
    string SavedUnder => $"{_dataset}_saved";

    /// <summary>A student who was interrupted in the middle of a word goes on with the answer that is missing.</summary>
    void GoOnWithin(int number)
    {
        const int MostMisses = 2;
        if (TrackingManager.Instance.Live is not { } tracking) return;
        var (meaning, place) = (tracking.AttemptsAt($"{number}"), tracking.AttemptsAt($"{number + NumberAnswer.Step}"));
        if (meaning is [.., { Correct: true }] or { Count: >= MostMisses })
        {
            _fsm.Set("Part", 1);
            _fsm.Set("SharedMisses", meaning.Count(attempt => !attempt.Correct));
            if (place.Count > 0) tracking.GoOnWith($"{number + NumberAnswer.Step}");
        }
        else if (meaning.Count > 0) tracking.GoOnWith($"{number}");
    }

    /// <summary>The island's name in that of a skill: "voc_island" of "voc_island_2;extra". Without such an end it is kept.</summary>
    internal static string IdOf(string skill)
    {
        var id = skill.Split(';')[0];
        return id.LastIndexOf('_') is > 0 and var end ? id[..end] : id;
    }

    public class VocrabPOCO
    {
        public string CorrectParagraphPosition = "";
        [Place] public int QuestionNumber;
        [Needed] public string TargetWord = "", CorrectDefinition = "", Sentence = "";
        public string SkillName = "", PartofSpeech = "", Distractor1 = "", Distractor2 = "", Distractor3 = "";

        /// <summary>The word or phrase that stands in the sentence; left out, the word itself.</summary>
        public string ClickableWordinSentence = "";
        [OneOf("picture")] public string IllustrationType = "";
        public string AltWordForms = "";
    }
}
