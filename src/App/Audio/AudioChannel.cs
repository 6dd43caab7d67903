namespace NV.Common;

/// <summary>
/// What a sound is for. Instructions and single sounds share one source and replace each other, looping sounds take turns on two,
/// and multi-sounds overlap.
/// </summary>
public enum AudioChannel { Instruction, LoopingSound, MultiSound, SingleSound }

/// <summary>How students whose own language is not the product's are helped.</summary>
public enum LanguageSupportOptions
{
    /// <summary>In the student's language the first few times through an activity, later only on demand.</summary>
    L1Fade,

    /// <summary>Always in both languages, first in the one that the product teaches.</summary>
    AutotranslateFade,

    Immersion,
}
