using NV.Activities.escribeconmigo;
using NV.Activities.Grabasilabas;
using NV.Activities.NoteThis;
using NV.Activities.ReadyToSpell;
using NV.Activities.SilabasPicaPica;
using NV.Activities.silabasrepaso;
using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

/// <summary>What activities with words to be spelled make of their questions.</summary>
public sealed class SpellingScriptTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData("cat", "tacbx", "catbx")]
    [InlineData("cat", "ab", "catb")] // what is missing is there all the same
    [InlineData("bee", "ebeqz", "beeqz")]
    [InlineData("nin\u0303o", "ñoin", "niño")] // its tilde is stored by itself
    [InlineData("don’t", "Don'tx", "don’tx")]
    [InlineData("don’t", "Don'tx", "don’tDx", true)]
    public void The_letters_of_the_word_come_first(string word, string given, string all, bool areCapitalsOthers = false) =>
        Assert.Equal(all, string.Concat(word.LettersBefore(given, areCapitalsOthers)));

    [Fact]
    public void Families_begin_with_a_word_that_names_none()
    {
        foreach (var name in (string[])["Family/Count", "Word/Total Count", "Family/Word Count", "blankFields"]) _play.Int(name);
        foreach (var name in (string[])["Family/Letters", "Word/Letters", "Word/Word Letters"]) _play.Declare<string[]>(name, []);
        foreach (var name in (string[])["Word/Skill Name", "Word/Word String", "Word/WordFamilyPrefixOrSuffix"]) _play.Text(name);
        _play.Bool("Family/Is Suffix");
        var script = new ReadyToSpell { _gameplayFSM = _play, _json = Questions(
            Word("cat", "na", "suffix"), Word("hat", "at", "suffix"), Word("can", "na", "prefix"), Word("cap", "ca", "prefix"),
            Word("cab", "ca", "prefix")) };
        _test.Scene.Add(new SceneObject("Script") { script, _play });
        script.Setup(1);
        Assert.Equal((2, 5), (_play.Get<int>("Family/Count"), _play.Get<int>("Word/Total Count")));
        Assert.Equal([("_at", "cx"), ("_at", "hx"), ("ca_", "nx"), ("ca_", "px")], Enumerable.Range(1, 4).Select(number =>
        {
            script.SetupWordNumber(number);
            return (script.Blanks, string.Concat(script.BlankLetters));
        }));

        static string Word(string word, string family, string place) =>
            $$"""
            { "TargetWord": "{{word}}", "Letters": "{{word}}x", "WordFamily": "{{family}}", "WordFamilyPrefixOrSuffix": "{{place}}" }
            """;
    }

    [Fact]
    public void The_first_word_without_a_syllable_begins_the_second_part()
    {
        var second = new StateMachine("Second");
        foreach (var machine in (StateMachine[])[_play, second])
        {
            foreach (var name in (string[])["QuestionNumber", "TotalQuestions", "TotalQuestionsBetweenBothParts", "TotalQuestionIndex",
                "TotalQuestionNumberBetweenBothParts", "TargetSyllableLength", "TargetSyllableStartIndex"]) machine.Int(name);
            foreach (var name in (string[])["TargetWord", "TargetWithBlanks", "TargetSyllable", "TargetLetter1", "TargetLetter2",
                "Distractor1",
                "Distractor2", "Distractor3", "Distractor4"]) machine.Text(name);
        }
        const string Letters = """
            { "QuestionNumber": 4, "TargetWord": "luna", "TargetWithBlanks": "l_n_", "TargetLetter1": "u", "TargetLetter2": "a" }
            """,
            Syllable = """{ "TargetWord": "mano", "TargetWithBlanks": "ma__", "TargetSyllable": "no" }""";
        var script = new SilabasPicaPica { _partOneFsm = _play, _partTwoFsm = second,
            _json = Questions(Syllable, Syllable, Syllable, Letters, Letters) };
        _test.Scene.Add(new SceneObject("Script") { script, _play, second });
        script.SetupDataset(1);
        Assert.Equal((3, 2, 5), (_play.Get<int>("TotalQuestions"), second.Get<int>("TotalQuestions"),
            _play.Get<int>("TotalQuestionsBetweenBothParts")));
        script.SetupQuestion(2);
        Assert.Equal((2, 2, "no"), (_play.Get<int>("TargetSyllableLength"), _play.Get<int>("TargetSyllableStartIndex"),
            string.Concat(script.Choices)));
        script.SetupQuestion(4);
        Assert.Equal((3, 1, "l_ n_ ", "ua"), (second.Get<int>("TotalQuestionIndex"), second.Get<int>("QuestionNumber"),
            second.Get<string>("TargetWithBlanks"), string.Concat(script.Choices)));
    }

    [Fact]
    public void Two_blanks_part_the_letters_of_a_word_and_a_single_one_belongs_to_it()
    {
        var letters = _play.Declare<string[]>("TargetWordLetters", []);
        var script = new Grabasilabas { _gameplayFSM = _play, _json = Questions(
            """{ "SkillName": "s  t", "TargetWord": "el sol", "TargetWordwithBlanks": "e  l _  _  l" }""",
            """{ "RecordingWords": ["sal"] }""") };
        script.SetupDataset(1);
        script.SetupQuestion(1);
        Assert.Equal(("el __l", "s t"), (string.Concat(letters.Value), _play.Get<string>("SkillName")));
    }

    /// <summary>The question says where a syllable is only if the word has it in more than one place.</summary>
    [Theory]
    [InlineData("pelota", "Ta", "Final", 1, "pelo[ta]")]
    [InlineData("camisa", "mi", "middle", 2, "ca[mi]sa")]
    [InlineData("Coco", "co", "Last", 1, "Co[co]")]
    [InlineData("Coco", "co", "first", 0, "[Co]co")]
    public void A_syllable_is_asked_for_where_the_word_has_it(string word, string syllable, string location, int place, string solved)
    {
        _play.Int("TotalQuestions");
        var asked = _play.Int("Location");
        foreach (var name in (string[])["SkillName", "TargetSyllable", "SyllableLocation", "TargetWord", "Distractor1", "Distractor2",
            "Distractor3"]) _play.Text(name);
        var script = new SilabasRepaso { _gameplayFSM = _play, _json = Questions(
            $$"""{ "TargetWord": "{{word}}", "TargetSyllable": "{{syllable}}", "SyllableLocation": "{{location}}" }""") };
        script.SetupDataset(1);
        script.SetupQuestion(0);
        Assert.Equal((place, solved.Replace("[", PhraseTags.Green).Replace("]", PhraseTags.GreenEnd)), (asked.Value, script.Solved));
    }

    [Fact]
    public void Each_letter_has_its_sound_and_the_ñ_stands_between_n_and_o()
    {
        var sounds = _play.Declare<AudioClip?[]>("AssetData/AlphabetSounds", []);
        var script = new EscribeConmigo { _playgroundFsm = _play,
            _letterSounds = [.. Enumerable.Range(0, 27).Select(_ => new AudioClip("", [0], 1, 8000))] };
        _test.Scene.Add(new SceneObject("Script") { script, _play });
        script.AssignLetterSounds("Niño");
        Assert.Equal([13, 8, 14, 15], sounds.Value.Select(sound => script._letterSounds.IndexOf(sound!)));
    }

    [Theory]
    [InlineData("_ is my hat.", "here", "Here is my hat.")]
    [InlineData("come, _ a dog! _.", "see", "Come, see a dog! See.")]
    public void A_word_gets_a_capital_where_its_sentence_begins(string sentence, string word, string whole) =>
        Assert.Equal(whole, new NoteThisQuestion { Word = word, Sentence = sentence }.Whole);

    static TextAsset Questions(params string[] questions)
    {
        var list = string.Join(", ", questions.Select(question => $"{{ \"Question\": {question} }}"));
        return new() { Name = "questions", Text = $$"""{ "Datasets": { "1": [{{list}}] } }""" };
    }
}
