namespace NV.Baker;

/// <summary>Speaks one sentence or one sound at a time.</summary>
interface IVoice
{
    /// <summary>A text that changes whenever the voice would speak the same text differently.</summary>
    string Version { get; }

    /// <summary>Speaks a text, which is plain data: nothing in it is a command.</summary>
    Utterance Say(SpokenForm form);

    /// <summary>
    /// A single sound of the language as teachers write it between slashes (b, sh, short a); null when it has no such sound.
    /// </summary>
    Utterance? SaySound(string sound);
}
