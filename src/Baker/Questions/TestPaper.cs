using System.Runtime.CompilerServices;
using NV.Network.Cloud.Tests.TestSection;

namespace NV.Baker;

/// <summary>
/// Writes the sections of tests that the local cloud deals: <c>TestPaper.Section("PT_Words", TestType.PlacementTest, [.. words.Select(word
/// => TestPaper.Question("IdentifyWords", "Tap the word that you hear.").Heard(word).Options(word, "cat", "cot"))])</c>.
/// </summary>
public static class TestPaper
{
    /// <summary>What stands between two parts of a passage.</summary>
    const string Between = "[INLINE]";

    /// <param name="name">With '_' in it: it is never said.</param>
    public static TestSection Section(string name, TestType type, IReadOnlyList<TestQuestion> questions)
    {
        foreach (var (i, question) in questions.Index())
        {
            question.testQuestionID = $"{name}-{i + 1}";
            foreach (var (j, option) in question.testQuestionTestOptions.Index())
                option.testOptionId = $"{question.testQuestionID}-{(char)('a' + j)}";
        }
        return new() { testSectionId = name, testSectionName = name, testType = type.ToString(), minimumPortion = 0.7,
            testQuestions = [.. questions] };
    }

    /// <summary>What is asked; it is said, too.</summary>
    public static TestQuestion Question(string layout, string text) => ToRead(layout, text).Heard(text);

    /// <summary>What is asked of students who have to read it themselves.</summary>
    public static TestQuestion ToRead(string layout, string text) => new() { layout = layout, text = text };

    /// <summary>Adds what else is said.</summary>
    public static TestQuestion Heard(this TestQuestion question, params string[] words)
    {
        question.mediaItems.AddRange(words.Select(Audio));
        return question;
    }

    /// <summary>A picture beside the question.</summary>
    public static TestQuestion Shown(this TestQuestion question, string picture)
    {
        question.mediaItems.Add(new() { mediaName = picture, mediaType = nameof(TestMediaType.Image) });
        return question;
    }

    /// <summary>A film that is seen before the question.</summary>
    public static TestQuestion Seen(this TestQuestion question, string film)
    {
        question.mediaItems.Add(Film(film));
        return question;
    }

    /// <summary>Adds the passage that the question is about. Players know it again by its name.</summary>
    public static TestQuestion About(this TestQuestion question, string id, string passage)
    {
        question.testPassage = new() { passageId = id, text = passage };
        return question;
    }

    /// <summary>What there is to choose from. Its order never tells which is right, not even where nobody shuffles.</summary>
    public static TestQuestion Options(this TestQuestion question, string right, params IEnumerable<string> wrong) =>
        question.Options([right], wrong);

    /// <summary>What there is to choose from, where several are right.</summary>
    public static TestQuestion Options(this TestQuestion question, IReadOnlyList<string> right, IEnumerable<string> wrong) =>
        question.InOrder(right.Concat(wrong).InChanceOrder(question.text), right);

    /// <summary>What there is to choose from, in this very order. Where things are to be put in order, all of them are right.</summary>
    public static TestQuestion InOrder(this TestQuestion question, IEnumerable<string> all, params IReadOnlyList<string> right)
    {
        question.testQuestionTestOptions =
            [.. all.Select(text => new TestQuestionTestOption { text = text, target = right.Contains(text) })];
        return question;
    }

    /// <summary>The options are pictures of their words, which aren't to be read.</summary>
    public static TestQuestion AsPictures(this TestQuestion question)
    {
        foreach (var option in question.testQuestionTestOptions)
        {
            option.mediaItems = [new() { mediaName = option.text, mediaType = nameof(TestMediaType.Image) }];
            option.text = "";
        }
        return question;
    }

    /// <summary>The options are films, named as their texts say.</summary>
    public static TestQuestion AsFilms(this TestQuestion question)
    {
        foreach (var option in question.testQuestionTestOptions) (option.mediaItems, option.text) = ([Film(option.text)], "");
        return question;
    }

    /// <summary>The options are sounds of their words, which are neither read nor seen.</summary>
    public static TestQuestion AsSounds(this TestQuestion question)
    {
        foreach (var option in question.testQuestionTestOptions) (option.mediaItems, option.text) = ([Audio(option.text)], "");
        return question;
    }

    /// <summary>
    /// The questions in "passages.tsv" beside the recipe, each with the passage that it is about, as text and as players show it.
    /// </summary>
    public static IEnumerable<(string Id, string Text, string Passage, string[] Events, TableRow Question)> PassagesBeside(
        [CallerFilePath] string file = "")
    {
        var (id, text, passage, events) = ("", "", "", Array.Empty<string>());
        foreach (var row in new Table(Path.Combine(Path.GetDirectoryName(file)!, "passages.tsv")))
        {
            if (row["passage"] != "")
            {
                (id, text) = (row["passage"], row["text"]);
                passage = Titled(row["title"], text);
                events = row["events"].Split('|', StringSplitOptions.RemoveEmptyEntries);
            }
            yield return (id, text, passage, events, row);
        }
    }

    /// <summary>The first questions about a passage of the project's own, with the passage as players show it.</summary>
    public static IEnumerable<(string Passage, TableRow Question)> AboutPassage(string id, int count)
    {
        var passage = Titled(Table.Of("passages").First(row => row["id"] == id)["title"], Passages.TextOf(id));
        return Table.Of("passage-questions").Where(row => row["id"] == id).Take(count).Select(question => (passage, question));
    }

    /// <summary>A passage with its picture, for questions that the picture doesn't answer: the text still has to be read.</summary>
    public static string Illustrated(this string passage, string id) => passage.Replace(Between, $"{Between}{id}_illustration{Between}",
        StringComparison.Ordinal);

    static string Titled(string title, string text) => $"<b>{title}</b>{Between}{text}";

    static TestMedia Film(string name) => new() { mediaName = name, mediaType = nameof(TestMediaType.Clip) };

    /// <summary>What clients need pictures and clips of.</summary>
    internal static IEnumerable<string> MediaOf(IEnumerable<TestSection> sections) => sections.SelectMany(section => section.testQuestions)
        .SelectMany(question => question.mediaItems.Concat(question.testPassage?.mediaItems ?? [])
            .Concat(question.testQuestionTestOptions.SelectMany(option => option.mediaItems)))
        .Where(media => media.mediaType != nameof(TestMediaType.Clip))
        .Select(media => media.mediaName).Distinct();

    static TestMedia Audio(string text) => new() { mediaName = text, mediaType = nameof(TestMediaType.Audio) };
}
