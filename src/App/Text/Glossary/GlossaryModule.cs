using NV.Input;

namespace NV.Common;

/// <summary>Fills the variables of the machine that shows an entry of the glossary, and says where it should appear.</summary>
public class GlossaryModule : Component
{
    internal StateMachine _fsm = null!;

    /// <summary>An entry stands where the student has tapped, if that lies in here: pixels of a screen of 1280 × 720.</summary>
    public Rect screenRect = new(0, 0, 800, 600);

    public void Setup(string word, string partOfSpeech, string definition, string extra)
    {
        _fsm.Set("Word", word);
        _fsm.Set("PartOfSpeech", partOfSpeech);
        _fsm.Set("Definition", definition);
        _fsm.Set("Extra", extra);
    }

    public void Setup(AudioClip? word, AudioClip? partOfSpeech, AudioClip? definition, AudioClip? extra, AudioClip? wordTranslation)
    {
        _fsm.Set("Word_Audio", word);
        _fsm.Set("PartOfSpeech_Audio", partOfSpeech);
        _fsm.Set("Definition_Audio", definition);
        _fsm.Set("Extra_Audio", extra);
        _fsm.Set("Word_Translation_Audio", wordTranslation);
    }

    public void Setup(string word, AudioClip? wordClip, string partOfSpeech, AudioClip? partOfSpeechClip, string definition,
        AudioClip? definitionClip, string extra, AudioClip? extraClip, AudioClip? wordTranslation)
    {
        Setup(word, partOfSpeech, definition, extra);
        Setup(wordClip, partOfSpeechClip, definitionClip, extraClip, wordTranslation);
    }

    /// <summary>Where the last click was, in the world; the middle of the screen if there was none on it.</summary>
    public Vector3 ClickLocation(bool forceCenter)
    {
        var click = Clickable.LastClickedScreenLocation;
        return !forceCenter && screenRect.Contains(click / Screen.Scale) && Camera.Main is { } camera
            ? camera.ScreenToWorld(click) with { Z = Object.Position.Z } : ScreenCenter();
    }

    public Vector3 ScreenCenter() => (Camera.Main?.Object.Position ?? default) with { Z = Object.Position.Z };
}
