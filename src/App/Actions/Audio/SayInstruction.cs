using NV.Input;
using NV.Network.Cloud.Session;
using NV.Settings;

namespace NV.Actions.Audio;

/// <summary>
/// Says a text that exists in English and Spanish, and shows it in the scene's speech bubble. The product decides which of them it
/// teaches, and the other one helps students whose own language it is.
/// </summary>
public class SayInstruction : LanguageAudioAction
{
    public Var<AudioClip?> English = new(null), Spanish = new(null);

    /// <summary>What the bubble shows; without a text it keeps what it has.</summary>
    public string EnglishText = "", SpanishText = "";

    /// <summary>The words of the taught language that end it: "Find the picture of" – "a cat".</summary>
    public Var<AudioClip?>[] Words = [];

    /// <summary>Texts beside the question, for those who can't read them yet: heard after it, but not again after a mistake.</summary>
    public Var<AudioClip?[]> Texts = Array.Empty<AudioClip?>();

    /// <summary>
    /// What was told before it, or seen in a film: told again after a mistake, and whenever somebody asks for the instruction.
    /// </summary>
    public Var<AudioClip?[]> Told = Array.Empty<AudioClip?>();

    /// <summary>How many mistakes there were since.</summary>
    public Var<int> Misses = 0;

    /// <summary>Whether only the words are said, or nothing: the student has heard the rest. A repetition says all of it.</summary>
    public Var<bool> OnlyWords = false;

    /// <summary>Whether it introduces: whoever has played the activity before hears only the words, too, or nothing.</summary>
    public bool IsIntroduction;

    /// <summary>Whether something else is shown right after it: once it is known, it isn't even shown.</summary>
    public bool IsPassing;

    protected override void Enter()
    {
        var language = ProductSetting.Instance.DefaultLanguage;
        var (shown, otherwise) = language.Choose((EnglishText, SpanishText), (SpanishText, EnglishText));
        var isNew = !OnlyWords.Value && !(IsIntroduction && SessionData.Instance.TimesThrough > 0);
        if (shown + otherwise is not "" && (isNew || !IsPassing)) Scenes.Find<IShowsSpeech>()?.Show(shown != "" ? shown : otherwise);
        var (taught, other) = language.Choose((English.Value, Spanish.Value), (Spanish.Value, English.Value));
        if (taught == null && other == null) FinishWithoutAudio();
        else
        {
            IReadOnlyList<AudioClip?> others = SessionData.Instance.SupportLanguage == language.Other() && other != null
                ? [other] : [],
                own = [.. WithWords(taught.Live ?? other), .. Texts.Value];
            AudioClip?[] again = Misses.Value > 0 ? [.. Told.Value, .. WithWords(null)] : [.. WithWords(null), .. Texts.Value];
            if (isNew) Follow(Play(others, own));
            else if (again.Any(static clip => clip != null)) Play([], again);
            else Finish();
            if (AudioManager.Instance is not { } audio || (isNew && Told.Value.Length == 0)) return;
            audio.HelpWith([.. Told.Value.OfType<AudioClip>(),
                .. audio.GetLanguageAudioClips(others, own, Channel.Value, ForceL1.Value)]);
        }
    }

    /// <summary>Lets the student listen while it is said: whoever hears what to do isn't answering yet.</summary>
    static void Follow(Yieldable sound)
    {
        if (sound is not SoundYieldable { IsOver: false } voice || StudentStateManager.Instance.Live is not { } student
            || student.GetStudentState.State is not (StudentState.Question or StudentState.Other)) return;
        student.Push(StudentState.Instruction, "");
        voice.AudioFinished += (_, _) => student.Live?.Leave(StudentState.Instruction);
    }

    AudioClip?[] WithWords(AudioClip? instruction) => [instruction, .. Words.Select(static word => word.Value)];
}
