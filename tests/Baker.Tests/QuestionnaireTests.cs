using System.Text;
using System.Text.Json.Nodes;
using NV.Activities;
using Xunit;

namespace NV.Baker.Tests;

public sealed class QuestionnaireTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("questions").FullName;

    public void Dispose() => Directory.Delete(_folder, true);

    [Fact]
    public void A_table_becomes_the_datasets_that_a_script_reads()
    {
        Write("dataset\tSkillName\tWord\tParts\tSize\tGrade", "1\tSounds\tcat\tc|a|t\t3\t2-3", "\tSounds, Words\tI see __.\t\t",
            "4\tRhymes\that \\nbat\th\t1");
        var questions = Questionnaire.Beside(_folder, typeof(Asked), first: 1);

        Assert.Equal([1, 4], questions.Datasets);
        Assert.Equal([new SchoolGrades(2, 3), null], questions.Datasets.Select(questions.GradesOf));
        Assert.Equal(["Sounds", "Words"], questions.SkillsIn(1));
        Assert.Equal(["Rhymes"], questions.SkillsIn(4));
        Assert.Equal(["cat", "c", "a", "t", "hat\nbat", "h"], questions.Spoken);
        Assert.True(JsonNode.DeepEquals(JsonNode.Parse("""
            { "Datasets": {
              "1": [
                { "Question": { "QuestionNumber": 1, "SkillName": "Sounds", "Word": "cat", "Parts": ["c", "a", "t"], "Size": 3 } },
                { "Question": { "QuestionNumber": 2, "SkillName": "Sounds, Words", "Word": "I see __." } } ],
              "4": [ { "Question": { "QuestionNumber": 1, "SkillName": "Rhymes", "Word": "hat \nbat", "Parts": ["h"], "Size": 1 } } ] } }
            """), JsonNode.Parse(questions.Data)));
    }

    [Theory]
    [InlineData("""{ "Datasets": { "1": [ { "Question": 1 } ], "2": [ { "Grade": "4-5", "Question": 2 } ] } }""")]
    [InlineData("""{ "Datasets": { "1": { "Question": 1 }, "2": { "Grade": "4-5", "Question": 2 } } }""")]
    [InlineData("""[ { "Dataset": 1, "Data": [] }, { "Dataset": 2, "Grade": "4-5", "Data": [] } ]""")]
    public void Questions_in_JSON_say_their_grades_to_the_catalogue_alone(string json)
    {
        File.WriteAllText(Path.Combine(_folder, "questions.json"), json);
        var questions = Questionnaire.Beside(_folder, typeof(Asked), first: 1);
        Assert.Equal([null, new SchoolGrades(4, 5)], questions.Datasets.Select(questions.GradesOf));
        Assert.True(JsonNode.DeepEquals(JsonNode.Parse(json.Replace("\"Grade\": \"4-5\", ", "", StringComparison.Ordinal)),
            JsonNode.Parse(questions.Data)));
    }

    [Theory]
    [InlineData("dataset\tWort", "1\tcat", "Wort")]
    [InlineData("dataset\tSize", "1\tthree", "line 2")]
    [InlineData("dataset\tSize", "1\t3\n\t4\n1\t5", "line 4")]
    public void A_table_that_fits_no_question_says_where(string columns, string rows, string told)
    {
        Write(columns, rows);
        Assert.Contains(told, Assert.Throws<RecipeException>(() => Questionnaire.Beside(_folder, typeof(Asked), 1)).Message);
    }

    /// <summary>Students' records name datasets by their numbers.</summary>
    [Fact]
    public void What_is_added_to_a_table_changes_no_dataset_that_was_there()
    {
        string[] table = ["word\tgrade", "ant\t1", "bee\t1", "cat\t1", "dog\t1", "eel\t1", "fox\t2", "gnu\t2", "hen\t2"];
        var before = Dealt(table);
        string[] added = ["ape\t1", "bat\t1", "cow\t1", "elk\t2", "fly\t2"];
        var after = Dealt([.. table, "", .. added]);

        Assert.Equal(["1", "1", "2"], before.Select(set => set[0]["grade"]));
        Assert.Equal(["1", "1", "2", "1", "1", "2"], after.Select(set => set[0]["grade"]));
        Assert.Equal(before.SelectMany(Words), after.Take(before.Count).SelectMany(Words));
        Assert.Equal(after.Count * 2, after.SelectMany(Words).Distinct().Count()); // what was left over comes once, too
        Assert.Equal(after.SelectMany(Words), Dealt([.. table, "", .. added.Select(row => row + "\tcorrected")]).SelectMany(Words));

        List<TableRow[]> Dealt(params string[] lines)
        {
            Write(lines);
            return [.. new Table(Path.Combine(_folder, "questions.tsv")).InGrades(row => row["grade"], each: 2)];
        }

        static IEnumerable<string> Words(TableRow[] set) => set.Select(row => row["word"]);
    }

    /// <summary>Ordinary words do for that: these hurt only as a part of another, or by a gap in it.</summary>
    [Theory]
    [InlineData("butterfly", "but|ter|fly", "'but'")]
    [InlineData("círculo", "cír|cu|lo", "side by side")]
    [InlineData("pat__", "pa|to", null)]
    [InlineData("cu…", "lo|na", "nobody may see")] // as its answer completes it
    public void Parts_that_nobody_may_see_alone_fail_the_build(string word, string parts, string? told)
    {
        Write("dataset\tWord\tParts", $"1\t{word}\t{parts}");
        using var run = new Run();
        using var entered = run.Enter();
        var activity = new Activity("Parted") { Questions = Questionnaire.Beside(_folder, typeof(Asked), first: 1) };
        var faults = QuestionCheck.FindUnfit(activity, told == "'but'" ? SpokenLanguage.English : SpokenLanguage.Spanish).ToList();
        if (told == null) Assert.Empty(faults);
        else Assert.Contains(told, Assert.Single(faults));
    }

    /// <summary>If its question were left out, all later ones would move up, and records would mean others.</summary>
    [Fact]
    public void What_would_cost_a_question_is_named_by_its_line()
    {
        Write("question\tright\twrong_1\twrong_2\tproof", "Who?\ta cat\ta hen\ta dog\tIt was a cat.",
            "Where?\tin a hat\tin a tree\tunder the bridge");
        var table = new Table(Path.Combine(_folder, "questions.tsv"));
        Assert.Equal(1, table.First().WithAnswersUpTo(9).PageIn(["Who was it?", "It was a cat. Meow!"]));

        AssertFault("questions.tsv, line 2: 'It was a cat.' stands on no page", () => table.First().PageIn(["It was a hen."]));
        AssertFault("questions.tsv, line 3: 'under the bridge' is longer", () => table.Last().WithAnswersUpTo(9));

        static void AssertFault(string message, Func<object> read) =>
            Assert.StartsWith(message, Assert.Throws<RecipeException>(read).Message);
    }

    [Theory]
    [InlineData(3, new[] { 1 })]
    [InlineData(2, new int[0])] // too few to choose from: the script takes words of others
    public void Datasets_that_need_words_of_others_keep_them_all_together(int each, int[] expected)
    {
        string[] words = ["ant", "bee", "cat", "dog", "eel", "fox"];
        var questions = Questionnaire.Of(words.Select(word => new Asked { Word = word }), each);
        questions.SharesWords = true;
        Assert.Equal(expected, questions.DatasetsWith("ant"));
    }

    [Fact]
    public void What_a_scene_cant_ask_is_named_by_its_line()
    {
        Write("dataset\tSkillName\tSound\tWord\tOther", "1\tSounds\tc\tcat\tmoon", "\tSounds\tm\tmoon\tmoon", "\tSounds\txq\t\tunicycle");
        using var run = new Run();
        using var entered = run.Enter();
        Exercise? asked = null;
        var activity = Stage.Activity<AskedScript>("sea", s => Stage.Play(s, Cast.Mascot(), asked = Boards
            .Signs("balloon", 220, layout: Layouts.InARow(500), shows: Shows.Picture).Ask(s, Prompts.Heard(), "Tap", "Toca",
                s.Text(q => q.SkillName), s.Text(q => q.Sound), right: s.Text(q => q.Word), s.Text(q => q.Other))),
            Questionnaire.Beside(_folder, typeof(Asked), first: 1));

        Assert.Collection(QuestionCheck.Find(activity, name => name != "unicycle"),
            fault => Assert.Equal("questions.tsv, line 3: the answer 'moon' is there twice.", fault),
            fault => Assert.Equal("questions.tsv, line 4: 'Word' is empty: declare it `string?` if it may be.", fault),
            fault => Assert.Contains("line 4: 'xq' is no sound", fault),
            fault => Assert.Contains("line 4: there is no picture for 'unicycle'", fault));
        Assert.Throws<RecipeException>(() => asked!.AfterHelps()); // it would be lost
    }

    /// <summary>The data have neither the sound nor the other word: the scene makes both of the word, before it shows them.</summary>
    [Fact]
    public void What_a_recipe_writes_itself_may_be_missing_in_the_data()
    {
        Write("dataset\tSkillName\tWord", "1\tSounds\tcat");
        using var run = new Run();
        using var entered = run.Enter();
        var script = new AskedScript();
        Stage.Activity<AskedScript>("sea", s =>
        {
            script = s;
            var (word, sound, other) = (s.Text(q => q.Word), s.Text(q => q.Sound), s.Text(q => q.Other));
            var asked = Boards.Signs("balloon", 220, layout: Layouts.InARow(500))
                .Ask(s, Prompts.Heard(), "Tap", "Toca", s.Text(q => q.SkillName), sound, right: word, other);
            asked.Before = [[new Set(sound, word), new Format(other, "{0}s", word)]];
            return Stage.Play(s, Cast.Mascot(), asked);
        }, Questionnaire.Beside(_folder, typeof(Asked), first: 1));
        script._json = new() { Text = Encoding.UTF8.GetString(Questionnaire.Beside(_folder, typeof(Asked), first: 1).Data) };

        script.SetupDataset(1);
        Assert.Equal(1, script.QuestionsToAsk);
        script.SetupQuestion(1);
        Assert.False(script.LacksText);
        var needed = script._gameplayFSM.States.SelectMany(state => state.Actions).OfType<NeedTexts>().SelectMany(needs => needs.Texts);
        Assert.DoesNotContain(needed, text => text.Name is "Sound" or "Other");
    }

    void Write(params string[] lines) => File.WriteAllLines(Path.Combine(_folder, "questions.tsv"), lines);

    public class Asked
    {
        public int QuestionNumber, Size;
        public string SkillName = "", Word = "", Sound = "", Other = "";
        public string[] Parts = [];
    }

    public class AskedScript : DatasetScript<Asked>;
}
