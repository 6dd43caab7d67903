using System.Globalization;
using AssetBundles;
using NV.FSMActions.Gameplay;
using NV.Network.Cloud.Tests.TestSection;

namespace NV.Activities;

/// <summary>
/// Shows the present question of a test, says it, and hands the answer to the runner above it. Its machine calls <see cref="Show"/>,
/// <see cref="Ask"/>, <see cref="Save"/> and <see cref="Finish"/>.
/// </summary>
public abstract class TestPlayer : Component
{
    internal SpeechBubble? _speech;

    /// <summary>In the place of a bubble, where nobody asks.</summary>
    internal Label? _question;

    /// <summary>A picture that belongs to the question, and the paper that it is on.</summary>
    internal Sprite? _picture;
    internal SceneObject? _picturePaper;
    internal TestPassage? _passage;

    string _started = "";

    protected TestRunner Runner => Object.GetAbove<TestRunner>()!;
    protected TestQuestion Question => Runner.Question;
    protected TestContent Content => Runner.Content;

    /// <summary>Some are only said, and the student goes on.</summary>
    bool IsQuestion => Question.TestQuestionTestOptions.Count > 0;
    protected static string Now => Clock.Wall.GetLocalNow().ToString("o", CultureInfo.InvariantCulture);

    protected virtual ScoredQuestionType Kind => ScoredQuestionType.MultipleChoice;

    /// <summary>What the records call the right answers and the others, and all of them as they stand there.</summary>
    protected abstract (List<string> Right, List<string> Wrong, List<string> All) Answers { get; }

    /// <summary>Ends when all is there. The student can act before the last picture has moved to its place.</summary>
    public IEnumerator<Wait> Show()
    {
        NavButtons.CenterButton.Find()?.Enabled = false;
        NavBarManager.Instance.Live?.NextGlows = false; // a test presses nobody
        _speech.Live?.Show(Question.Text);
        _question.Live?.Text = Question.Text;
        _passage.Live?.Object.IsActive = Content.Passages.Count > 0;
        if (Content.Passages.Count > 0) _passage.Live?.Show(Runner);
        var offered = Start(Offer());
        var name = Question.MediaItems.GetGraphicNames().FirstOrDefault();
        _picturePaper.Live?.IsActive = name != null;
        if (name != null && _picture != null)
        {
            var picture = AssetBundleManager.Instance!.LoadAssetAsync<Picture>(name);
            while (!picture.IsComplete()) yield return Wait.Frame;
            _picture.Picture = picture.Result;
        }
        yield return offered;
    }

    /// <summary>From now on the time counts. The student need not hear the question out.</summary>
    public IEnumerator<Wait> Ask()
    {
        var number = Runner.QuestionNumber.ToString(CultureInfo.InvariantCulture);
        StudentStateManager.Instance.Live?.SwapState(StudentState.Question, number);
        var (right, wrong, all) = Answers;
        if (IsQuestion) TrackingManager.Instance.Live?.SetupQuestion(Kind, number, right, wrong, all);
        _started = Now;
        var clips = (Runner.IsNewPassage ? Content.PassageSounds : []).Concat(Question.MediaItems.GetAudioNames())
            .Select(name => AssetBundleManager.Instance!.LoadAssetAsync<AudioClip>(name)).ToList();
        while (clips.Exists(clip => !clip.IsComplete())) yield return Wait.Frame;
        if (clips.Count > 0 && AudioManager.Instance is { } audio)
            Start(Say(audio.PlayLanguageAudio([], clips.ConvertAll(clip => clip.Result), AudioChannel.Instruction, false, null)));
        else Start(SayChoices());
    }

    public void Save()
    {
        NavButtons.CenterButton.Find()?.Enabled = false;
        var before = Runner.CorrectAnswers;
        var chosen = Save(_started, Now);
        if (!IsQuestion || TrackingManager.Instance is not { } tracking) return;
        tracking.QuestionChoice = chosen;
        tracking.ScoreQuestion("", Runner.CorrectAnswers > before);
    }

    /// <summary>The runner's machine goes on, and takes this player away.</summary>
    public void Finish() => Runner.Get<StateMachine>()!.Send("QuestionComplete");

    protected virtual IEnumerator<Wait> SayChoices() => Enumerable.Empty<Wait>().GetEnumerator();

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
