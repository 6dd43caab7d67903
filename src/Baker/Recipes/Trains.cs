namespace NV.Baker;

/// <summary>Says what an activity trains.</summary>
public enum Trains
{
    Unsaid,

    /// <summary>To know letters and syllables as they are written.</summary>
    Letters,

    /// <summary>What is heard in words: rhymes, syllables, single sounds.</summary>
    Sounds,

    /// <summary>To read, spell and build words.</summary>
    Words,

    /// <summary>To know what words mean.</summary>
    Vocabulary,

    /// <summary>To build phrases and sentences, and to know their grammar.</summary>
    Sentences,

    /// <summary>To understand a text.</summary>
    Texts,

    /// <summary>A whole book, read or listened to.</summary>
    Books,

    /// <summary>To use known things at speed, mostly for fun.</summary>
    Games,

    /// <summary>It trains nothing: it shows where a student begins. Only those whose first activity it is get it.</summary>
    Placement,
}
