using System.Text.Json;
using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class JsonRecordTests
{
    class Base { public int first = 1; }

    class Record : Base, IAfterDeserialize
    {
        public string text = null!;
        public List<Record> inner = null!;
        public float number;
        public SkillKind kind;
        public System.Numerics.Vector2 place;
        public string[] words = ["old"];
        [NonSerialized] public int Hooked;
        public string Property { get; set; } = "not written";

        public void AfterDeserialize() => Hooked++;
    }

    enum SkillKind { None, Some }

    [Fact]
    public void Records_are_written_whole_and_in_order() =>
        Assert.Equal("""{"first":1,"text":"","inner":[{"first":2,"text":"ñ \"a\"","inner":[],"number":0.1,"kind":1,"place":{"x":1,"y":-2.5},"words":[]}],"number":0,"kind":0,"place":{"x":0,"y":0},"words":["old"]}""",
            JsonRecord.Write(new Record
            {
                number = float.NaN,
                inner = [new() { first = 2, text = "ñ \"a\"", number = 0.1f, kind = SkillKind.Some, place = new(1, -2.5f), words = null! }],
            }));

    [Fact]
    public void Reading_keeps_what_is_missing_and_hooks_run_only_when_applied()
    {
        var (record, apply) = JsonRecord.Parse<Record>("""{"Text":"wrong case","extra":[1],"inner":[{"text":"a","kind":1},null],"words":null,"first":3.0}""");

        Assert.Null(record.text);
        Assert.Equal(("a", 1, SkillKind.Some), (record.inner[0].text, record.inner[0].first, record.inner[0].kind));
        Assert.Equal((2, 1), (record.inner.Count, record.inner[1].first));
        Assert.Equal(["old"], record.words);
        Assert.Equal(3, record.first);
        Assert.Equal(0, record.Hooked);
        apply();
        Assert.Equal((1, 1), (record.Hooked, record.inner[0].Hooked));
    }

    [Theory]
    [InlineData("""{"text":{}}""", "text")]
    [InlineData("""{"inner":{"text":""}}""", "inner")]
    [InlineData("""{"inner":[{"number":"x"}]}""", "inner[0].number")]
    [InlineData("""{"first":1e99}""", "first")]
    [InlineData("""[]""", "The text")]
    [InlineData("""{"text":""", "")]
    public void A_wrong_answer_names_the_place(string json, string place) =>
        Assert.StartsWith(place, Assert.ThrowsAny<JsonException>(() => JsonRecord.Read<Record>(json)).Message);

    /// <summary>Whoever writes datasets in a table has texts for numbers, and numbers for texts.</summary>
    [Fact]
    public void Numbers_and_texts_stand_for_each_other()
    {
        var record = JsonRecord.Read<Record>("""{"text":50,"number":"0.5","first":"3","kind":"1","words":[7.0,"b"],"place":{"x":"2","y":1}}""");

        Assert.Equal(("50", 0.5f, 3, SkillKind.Some), (record.text, record.number, record.first, record.kind));
        Assert.Equal(["7", "b"], record.words);
        Assert.Equal(new(2, 1), record.place);
    }

    /// <summary>Content says what is seen of it, whatever program it was written with; anything else is read as it stands.</summary>
    [Theory]
    [InlineData("  the sea\u00A0otter \r\n", "the sea otter", " the sea otter\n")]
    [InlineData("Papa\u0301\tcome\u200B …", "Papá come …", null)]
    [InlineData("co\u00ADmic\uFEFF... \n\n The end.", "comic…\n\nThe end.", null)]
    [InlineData("“It’s 'me'” 👩\u200D🚀", "“It’s 'me'” 👩\u200D🚀", null)]
    [InlineData(" ", "", " ")]
    public void Blanks_and_accents_are_read_as_they_are_seen(string written, string seen, string? piece)
    {
        var json = JsonRecord.Write(new Record { text = written, words = [written] });
        Assert.Equal((seen, seen), JSONHelper.Read<Record>(json) is var read ? (read.text, read.words[0]) : default);
        Assert.Equal((seen, piece ?? seen), JSONHelper.Read<Record>(json, pieces: "words") is var book ? (book.text, book.words[0]) : default);
        Assert.Equal((written, written), JsonRecord.Read<Record>(json) is var kept ? (kept.text, kept.words[0]) : default);
    }

    class Placed { [OneOf("first", "last")] public string where = ""; }

    [Theory, InlineData("Last", "last"), InlineData("middle", "middle"), InlineData("", "")]
    public void What_names_one_of_several_things_is_read_whatever_its_capitals(string written, string read) =>
        Assert.Equal(read, JsonRecord.Read<Placed>($$"""{"where":"{{written}}"}""").where);

    public class Asked : IChecksItself
    {
        [Needed] public string word = "";
        [Needed] public List<string> answers = null!;
        [Place] public int number;
        public float seconds = 2;

        string? IChecksItself.Fault => answers.Contains(word) ? "'answers' has the word itself." : null;
    }

    class Dataset { public List<Asked> questions = null!; }

    [Fact]
    public void What_lacks_a_needed_field_or_cannot_be_read_is_left_out_of_its_list()
    {
        using var run = new Run();
        using var entered = run.Enter();
        var log = new List<string>();
        Log.Written += line => log.Add(line.Message);

        var questions = JsonRecord.Read<Dataset>("""{"questions":[{"word":"a","answers":["b"],"seconds":""},{"word":" ","answers":["b"]},{"word":"c","answers":[]},{"word":"d","answers":"e"},null,{"word":"f","answers":["g"]},{"word":"k","answers":["k"]},{"word":"h","answers":["i"],"number":3}]}""").questions;

        Assert.Equal([("a", 1, 2), ("f", 6, 2), ("h", 3, 2)], questions.Select(asked => (asked.word, asked.number, asked.seconds)));
        Assert.Contains("questions 2 is left out: 'word' is missing.", log);
        Assert.Contains("questions 7 is left out: 'answers' has the word itself.", log);
    }

    [Fact]
    public void Datasets_are_found_in_both_layouts()
    {
        const string list = """{"Datasets":{"1":[{"Question":{"text":"a"}}],"2":[{"Question":{"text":"b ","zz":0}},{"Question":{}}]}}""";
        Assert.Equal(["b", null], JSONHelper.GetDatasetQuestionData<Record>(list, 2).Select(question => question.text));
        Assert.Empty(JSONHelper.GetDatasetQuestionData<Record>(list, 3));

        const string array = """{"Datasets":[{"text":"none"},{"Dataset":"4","text":"x "},{"Dataset":4.9,"text":"y"}]}""";
        Assert.Equal("x", JsonRecord.Read<Record>(JSONHelper.GetStandardizedDatasetString(array, 4)).text);
        Assert.Equal("none", JsonRecord.Read<Record>(JSONHelper.GetStandardizedDatasetString(array, 0)).text);
        Assert.Equal("none", JsonRecord.Read<Record>(JSONHelper.GetStandardizedDatasetString(array, 1)).text); // by its place
        Assert.ThrowsAny<Exception>(() => JSONHelper.GetStandardizedDatasetString(array, 7));

        using var run = new Run();
        using var entered = run.Enter();
        Assert.Empty(JSONHelper.GetDatasetQuestionData<Record>("no json", 1));
    }
}
