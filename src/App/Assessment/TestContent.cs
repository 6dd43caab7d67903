using NV.Network.Cloud.Tests.TestSection;

namespace NV.Activities;

/// <summary>What a question of a test shows and says beside its own text, read once for whatever player it has.</summary>
public sealed class TestContent
{
    /// <summary>What stands between the parts of a passage, which lie one below the other.</summary>
    internal const string Inline = "[INLINE]";

    /// <summary>The part of a passage that is the name of a picture.</summary>
    internal const string Illustration = "_illustration";

    /// <summary>What stands between two passages that are compared.</summary>
    internal const char BetweenPassages = '|';

    readonly TestQuestion _question;

    /// <param name="passage">What there is to be read.</param>
    public TestContent(TestQuestion question, string passage)
    {
        _question = question;
        Passages = [.. passage.Split(BetweenPassages).Select(PartsOf).Where(parts => parts.Length > 0)];
        PassageSounds = question.TestPassage?.MediaItems.GetAudioNames() ?? [];
        Film = question.MediaItems.GetVideoNames().FirstOrDefault() ?? question.TestPassage?.MediaItems.GetVideoNames().FirstOrDefault();
        Choices = [.. question.TestQuestionTestOptions.Select(option => new TestChoice(option)).Where(choice => choice.Said != "")];
    }

    /// <summary>The passages: one, or two that are compared; each has texts and the names of pictures.</summary>
    public IReadOnlyList<string[]> Passages { get; }
    public IReadOnlyList<string> PassageSounds { get; }

    /// <summary>The film that is seen before the question is asked; null where there is none.</summary>
    public string? Film { get; }

    /// <summary>The options of which there is something to be seen or heard.</summary>
    public IReadOnlyList<TestChoice> Choices { get; }

    /// <summary>The text of the passages without pictures.</summary>
    public string PassageText => string.Join("\n\n", Passages.SelectMany(parts => parts).Where(part => !IsPicture(part)));

    public static bool IsPicture(string part) => part.Contains(Illustration, StringComparison.Ordinal);

    internal bool IsOf(TestQuestion question) => question == _question;

    static string[] PartsOf(string passage) => [.. passage.Split(Inline).Where(part => !string.IsNullOrWhiteSpace(part))];
}

/// <summary>An answer that a test offers: a text, a picture, a sound, a film, or several of them.</summary>
public sealed class TestChoice(TestQuestionTestOption option)
{
    public string Id => option.TestOptionId;
    public bool IsRight => option.Target;
    public string Text => option.Text;
    public string? Picture { get; } = option.MediaItems.GetGraphicNames().FirstOrDefault();
    public string? Sound { get; } = option.MediaItems.GetAudioNames().FirstOrDefault();

    public string? Film { get; } = option.MediaItems.GetVideoNames().FirstOrDefault();

    /// <summary>Whether it can be heard, but not seen.</summary>
    public bool IsOnlyHeard => Text == "" && Picture == null && Film == null && Sound != null;

    /// <summary>What the records call it, and players that can show nothing but text.</summary>
    public string Said => Text != "" ? Text : Picture ?? Film ?? Sound ?? "";
}
