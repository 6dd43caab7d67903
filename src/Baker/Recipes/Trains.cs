namespace NV.Baker;

/// <summary>What an activity trains.</summary>
public enum Trains
{
    Unsaid,

    /// <summary>Letters and syllables as they are written.</summary>
    Letters,

    /// <summary>What is heard in words: rhymes, syllables, single sounds.</summary>
    Sounds,

    /// <summary>To read, spell and build words.</summary>
    Words,

    /// <summary>What words mean.</summary>
    Vocabulary,

    /// <summary>Phrases, sentences and grammar.</summary>
    Sentences,

    /// <summary>To understand a text.</summary>
    Texts,

    /// <summary>A whole book, read or listened to.</summary>
    Books,

    /// <summary>Known things at speed, mostly for fun.</summary>
    Games,

    /// <summary>Nothing: it shows where a student begins. Only those whose first activity it is get it.</summary>
    Placement,
}
