using System.Globalization;
using AssetBundles;
using NV.FSMActions.Gameplay;
using NV.Input;
using NV.Network.Cloud.Tests.TestSection;
using NV.Scripts.Video;
using NV.Video;

namespace NV.Activities;

/// <summary>
/// Shows the present question of a test, says it, and hands the answer to the runner above it. Its machine calls <see cref="Show"/>,
/// <see cref="Ask"/>, <see cref="Save"/> and <see cref="Finish"/>.
/// </summary>
public abstract class TestPlayer : Component
{
    internal SpeechBubble? _speech;

    /// <summary>Whether it says something before the questions. Whatever answers there are, they aren't offered.</summary>
    internal bool _onlyTells;

    /// <summary>The question, in the place of a bubble, where nobody asks.</summary>
    internal Label? _question;

    /// <summary>A picture that belongs to the question, or how its film begins, and all that is switched on with it.</summary>
    internal Sprite? _picture;
    internal SceneObject? _picturePaper;

    /// <summary>A button that shows the film again.</summary>
    internal SceneObject? _again;

    /// <summary>What the question leaves to its picture, on the right or above.</summary>
    internal Vector2 _room;
    internal TestPassage? _passage;

    /// <summary>When the student could begin to answer.</summary>
    DateTimeOffset _started;

    protected TestRunner Runner => Object.GetAbove<TestRunner>()!;
    protected TestQuestion Question => Runner.Question;
    protected TestContent Content => Runner.Content;

    /// <summary>Whether there is something to answer: after what is only said, the student just goes on.</summary>
    bool IsQuestion => !_onlyTells && Question.TestQuestionTestOptions.Count > 0;

    protected virtual ScoredQuestionType Kind => ScoredQuestionType.MultipleChoice;

    /// <summary>What can be chosen or moved here. A question needs two such answers, and all that are right.</summary>
    protected virtual IReadOnlyList<TestChoice> Askable => Content.Choices;

    /// <summary>Why the present question can't be answered here; null if it can.</summary>
    internal string? Fault => _onlyTells ? null : Askable.Count < 2 ? "there are no two answers to choose from"
        : !Askable.Any(choice => IsNeeded(choice.IsRight)) ? "no answer is right"
        : Askable.Count(choice => IsNeeded(choice.IsRight)) < Question.TestQuestionTestOptions.Count(option => IsNeeded(option.Target))
            ? "a right answer can't be chosen" : null;

    /// <summary>Whether an option belongs to the whole right answer.</summary>
    protected virtual bool IsNeeded(bool isTarget) => isTarget;

    /// <summary>What the records call the right answers and the others, and all of them as they stand there.</summary>
    protected abstract (List<string> Right, List<string> Wrong, List<string> All) Answers { get; }

    /// <summary>Shows the film of the question, if there is one, before anything else of it is seen.</summary>
    public IEnumerator<Wait> Watch()
    {
        if (Content.Film == null && !Content.Choices.Any(choice => choice.Film != null)) yield break;
        yield return Start(ShowFilm(Runner.IsNewPassage || Question.MediaItems.GetVideoNames().Count > 0 ? Content.Film : null));
    }

    /// <summary>Shows the film of the question once more, whatever has been chosen meanwhile.</summary>
    public void WatchAgain()
    {
        AudioManager.Instance.Live?.StopAudioClipOnChannel(AudioChannel.Instruction);
        Start(ShowFilm(Content.Film));
    }

    /// <summary>
    /// Shows the question, and ends when all of it is there. The student can act before the last picture has moved to its place.
    /// </summary>
    public IEnumerator<Wait> Show()
    {
        NavButtons.CenterButton.Find()?.Enabled = false;
        NavBarManager.Instance.Live?.NextGlows = false; // a test presses nobody
        _speech.Live?.Show(Question.Text);
        _question.Live?.Text = Question.Text;
        _passage.Live?.Object.IsActive = Content.Passages.Count > 0;
        if (Content.Passages.Count > 0) _passage.Live?.Show(Runner);
        var offered = Start(Offer());
        yield return Start(Illustrate());
        yield return offered;
    }

    /// <summary>Asks the question. From now on the time counts; the student need not hear it out.</summary>
    public IEnumerator<Wait> Ask()
    {
        var number = Runner.OwnNumber.ToString(CultureInfo.InvariantCulture);
        StudentStateManager.Instance.Live?.SwapState(StudentState.Question, number);
        var (right, wrong, all) = Answers;
        if (IsQuestion) TrackingManager.Instance.Live?.SetupQuestion(Kind, number, right, wrong, all);
        _started = Runner.Now;
        string[] said = [.. Runner.IsNewPassage ? Content.PassageSounds : [], .. Question.MediaItems.GetAudioNames()];
        var clips = AssetBundleManager.Instance!.LoadAssetsAsync<AudioClip>(said);
        while (!clips.IsComplete()) yield return Wait.Frame;
        if (AudioManager.Instance is { } audio)
        {
            var sounds = clips.Result;
            SubtitleManager.Instance.Live?.Unwritten = [.. sounds.Where((sound, i) => !IsWritten(sound, isFirst: i == 0))];
            audio.TimeoutAudio = []; // of the question before
            if (sounds.Length > 0)
            {
                Start(Say(audio.PlayLanguageAudio([], sounds, AudioChannel.Instruction, false, null)));
                yield break;
            }
        }
        Start(SayChoices());
    }

    /// <summary>Whether an answer has been handed in before.</summary>
    public bool KnowsTheCheck => Runner.KnowsTheCheck;

    public void Save()
    {
        Runner.EndFilm();
        Runner.KnowsTheCheck |= !_onlyTells;
        NavButtons.CenterButton.Find()?.Enabled = false;
        // the next question is there at once, and looks alike: whoever corrects this answer a moment too late hasn't answered that
        Clickable.SeenSince = Clock.BeganAt + PointerEvent.QuickTap;
        var before = Runner.CorrectAnswers;
        var chosen = Save(Text(_started), Text(Runner.Now));
        if (!IsQuestion || TrackingManager.Instance is not { } tracking) return;
        tracking.QuestionChoice = chosen;
        tracking.ScoreQuestion("", Runner.CorrectAnswers > before);

        static string Text(DateTimeOffset time) => time.ToString("o", CultureInfo.InvariantCulture);
    }

    /// <summary>Lets the runner's machine go on, which takes this player away.</summary>
    public void Finish() => Runner.Get<StateMachine>()!.Send("QuestionComplete");

    /// <param name="film">Null where films are only offered as answers.</param>
    IEnumerator<Wait> ShowFilm(string? film)
    {
        var shown = Object.Children.Where(child => child.IsActive).ToList();
        foreach (var thing in shown) thing.IsActive = false;
        yield return Start(Runner.FindFilms());
        if (film != null) yield return Start(Runner.Watch(film));
        foreach (var thing in shown) thing.IsActive = true;
    }

    /// <summary>Shows the question's picture, or else how its film begins.</summary>
    IEnumerator<Wait> Illustrate()
    {
        if (_picture.Live is not { } place) yield break;
        Picture? found = null;
        if (Question.MediaItems.GetGraphicNames().FirstOrDefault() is { } name)
        {
            var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(name);
            while (!picture.IsComplete()) yield return Wait.Frame;
            found = picture.Result.Live;
        }
        var hasFilm = Content.Film != null && VideoJsonReader.Instance.VideoPath(Content.Film) != null;
        _again.Live?.IsActive = hasFilm;
        if (found == null && !hasFilm) yield break;
        _picturePaper.Live?.IsActive = true;
        if (found != null) place.Picture = found;
        else VideoPlayer.In(place, Content.Film!);
        if (_question.Live is not { } question) yield break;
        question.BoxSize -= _room;
        question.Object.LocalPosition -= new Vector3(_room / 2, 0);
    }

    protected virtual IEnumerator<Wait> SayChoices() => Enumerable.Empty<Wait>().GetEnumerator();

    /// <summary>
    /// Captions show what is on the screen, too, and an instruction before it. The rest has to be heard: in writing it would be the answer.
    /// </summary>
    bool IsWritten(AudioClip? sound, bool isFirst)
    {
        if (!IsQuestion) return true;
        var caption = SubtitleManager.CaptionOf(sound);
        return SmartText.StripTags(Question.Text).Contains(caption, StringComparison.OrdinalIgnoreCase)
            || (isFirst && caption.Contains(' ') && !Content.Choices.Any(choice => caption.FindPhrases([choice.Said]).Count > 0));
    }

    IEnumerator<Wait> Say(Wait question)
    {
        yield return question;
        yield return Start(SayChoices());
    }

    /// <summary>Shows what there is to choose from or to move.</summary>
    protected abstract IEnumerator<Wait> Offer();

    /// <summary>Tells the runner the answer, and what it is called in the records.</summary>
    protected abstract List<string> Save(string started, string ended);
}
