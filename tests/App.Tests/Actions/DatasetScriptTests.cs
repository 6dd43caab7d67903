using NV.Activities.aleer;
using NV.Activities.BouncyBlends;
using NV.Activities.DividiendoSilabasIntroduccion;
using NV.Activities.IdentifyRhymingWords;
using NV.Activities.QuitandoSonidosPractica;
using NV.Activities.RelatarUnTextoIntroduccion;
using NV.Activities.VowelDrop;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public class DatasetScriptTests
{
    [Fact]
    public void What_is_missing_or_wrong_in_a_dataset_is_logged_and_changes_nothing_else()
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        Var<string> word = play.Text("TargetWord"), right = play.Text("RhymingWord", "old");
        play.Text("Distractor1");
        play.Text("Distractor2");
        play.Int("QuestionNumber");
        var total = play.Int("TotalQuestions", 5);
        var json = new TextAsset
        {
            Name = "questions",
            Text = """
                { "Datasets": {
                    "2": [ { "Question": { "Distractor2": "b", "Distractor1": "a", "TargetWord": "cat", "Other": 1 } } ],
                    "3": [],
                    "4": [ { "Question": { "TargetWord": [5] } }, { "Question": { "TargetWord": "hat", "RhymingWord": "bat", "Distractor1": "a", "Distractor2": "b" } } ]
                } }
                """,
        };
        var script = new IdentifyRhymingWords { _json = json, _gameplayFSM = play };
        test.Scene.Add(new SceneObject("script") { script, play });

        script.SetupDataset(2);
        script.SetupQuestion(1);
        Assert.Equal((1, "cat", ""), (total.Value, word.Value, right.Value));
        Assert.Equal("'questions', dataset 2, question 1: 'RhymingWord' is missing.", Assert.Single(test.Log));

        script.SetupQuestion(2);
        Assert.Equal("cat", word.Value);
        script.SetupDataset(3);
        Assert.Equal(0, total.Value);
        script.SetupDataset(9);
        Assert.Equal(4, test.Log.Count);

        script.SetupDataset(4);
        script.SetupQuestion(1);
        Assert.Equal(2, script.NumberOf(1));
        Assert.Equal((1, "hat"), (total.Value, word.Value));
        Assert.Equal("'questions', dataset 4, question 1 is left out: TargetWord is a list, not a text.", test.Log[4]);
    }

    [Theory, InlineData("first", 0), InlineData("last", 3), InlineData("First", 0)]
    public void The_removed_sound_is_the_first_or_the_last(string location, int index)
    {
        using var test = new ActionFixture();
        StateMachine play = new("Gameplay"), sounds = new("Sounds");
        play.Int("numQuestions");
        foreach (var name in (string[])["curSkillName", "curShortenedWord"]) play.Text(name);
        foreach (var name in (string[])["curFirstPhoneme", "curSecondPhoneme", "curThirdPhoneme", "curForthPhoneme"]) sounds.Text(name);
        var question = sounds.Int("curQuestion", 9);
        Var<int>[] removed = [play.Int("curRemovedPhonemeIndex", 9), sounds.Int("curRemovedPhonemeIndex", 9)];
        var json = new TextAsset
        {
            Name = "questions",
            Text = $$"""{ "Datasets": { "1": [ { "Question": { "SkillName": "s", "TargetPhonemeLocation": "{{location}}", "InitialWord": "pala", "FirstPhoneme": "p", "SecondPhoneme": "a", "ThirdPhoneme": "l", "FourthPhoneme": "a", "ShortenedWord": "ala" } } ] } }""",
        };
        var script = new QuitandoSonidosPractica { _json = json, _gameplayFSM = play, _soundsFSM = sounds };
        test.Scene.Add(new SceneObject("script") { script, play, sounds });

        script.SetupDataset(1);
        script.SetupQuestion(0);
        Assert.Equal([index, index], removed.Select(variable => variable.Value));
        Assert.Equal((0, "a", "ala"), (question.Value, sounds.Get<string>("curForthPhoneme"), play.Get<string>("curShortenedWord")));
        Assert.Empty(test.Log);
    }

    [Fact]
    public void A_record_says_which_variables_and_lists_its_fields_fill()
    {
        using var test = new ActionFixture();
        StateMachine play = new("Gameplay"), chase = new("Chase");
        play.Int("TotalQuestions");
        var number = play.Int("CurrentQuestionNumber", 9);
        foreach (var name in (string[])["skillName", "TargetWord"]) play.Text(name);
        Var<string[]> wrong = play.Declare<string[]>("DistractorList", []), all = play.Declare<string[]>("DistractorMasterList", []),
            words = chase.Declare<string[]>("WordsArray", []), sounds = chase.Declare<string[]>("SoundsText", []);
        chase.Declare<string[]>("SoundAudioNames", []);
        var blends = new BouncyBlends { _gameplayFSM = play, _json = new() { Name = "questions", Text = """
            { "Datasets": { "1": [ { "Question": { "QuestionNumber": 3, "SkillName": "s", "TargetWord": "cat", "Distractor1": "a", "Distractor2": "b" } } ] } }
            """ } };
        var chased = new SoundChase { _gameplayFSM = chase, _json = new() { Name = "questions", Text = """
            { "1": { "Words": [ { "Word": "cat", "Sounds": [ "c", "a", "t" ] }, { "Word": "shoe", "Sounds": [ "sh", "oe" ] } ] } }
            """ } };
        test.Scene.Add(new SceneObject("scripts") { blends, chased, play, chase });

        blends.Setup(1);
        blends.SetupQuestion(0);
        Assert.Equal((2, "cat"), (number.Value, play.Get<string>("TargetWord")));
        Assert.Equal(["a", "b", "", ""], wrong.Value);
        Assert.Equal(wrong.Value, all.Value);
        Assert.NotSame(wrong.Value, all.Value);

        chased.Setup(1);
        Assert.Equal(["cat", "shoe"], words.Value);
        chased.SetCurrentWordData("shoe");
        chased.SetCurrentWordData("Cat");
        Assert.Equal(["sh", "oe"], sounds.Value);
        Assert.Empty(test.Log);
    }

    [Fact]
    public void The_only_question_of_a_dataset_is_there_with_it()
    {
        using var test = new ActionFixture();
        StateMachine read = new("Read"), told = new("Told");
        var reader = new ALeer { _gameplayFSM = read, _json = new() { Text = """
            { "Datasets": { "1": [ { "Question": { "TargetWords": ["sol"], "TargetSentence1": "Sale el sol.", "TargetSentence2": "¡Sol!" } } ] } }
            """ } };
        var teller = new RelatarUnTextoIntroduccion { _gameplayFSM = told, _json = new() { Text = """
            { "Datasets": { "1": [ { "Question": { "DatasetType": "1", "SamplePassage": "Sale el sol.", "DefinitionTextOnScreen": "Relata.",
                "ExampleInCategory1": "el sol" } } ] } }
            """ } };
        reader.SetupDataset(1);
        teller.SetupDataset(1);
        Assert.Equal(["sol", "Sale el sol."], [.. read.Get<string[]>("TargetWords")!, read.Get<string>("TargetSentence1")]);
        Assert.Equal(["el sol", "", "", "", ""], told.Get<string[]>("blueprintTexts")!);
    }

    [Fact]
    public void What_the_first_question_says_for_all_stays_and_numbers_written_as_text_are_read()
    {
        using var test = new ActionFixture();
        StateMachine drop = new("Drop"), split = new("Split");
        Var<int> total = drop.Int("TotalQuestions"), number = drop.Int("QuestionNumber"), count = split.Int("numSyllables", 9);
        Var<string> kind = drop.Text("VowelSoundsType"), vowel = drop.Text("TargetVowel");
        drop.Text("SkillName");
        Var<string[]> vowels = drop.Declare<string[]>("ActiveVowels", []), parts = split.Declare<string[]>("syllables", []);
        foreach (var name in (string[])["totalQuestions", "questionNumber"]) split.Int(name);
        split.Text("targetWord");
        var vowelDrop = new VowelDrop { _gameplayFSM = drop, _json = new() { Name = "questions", Text = """
            { "Datasets": { "1": [
                { "Question": { "QuestionNumber": 1, "SkillName": "s", "TargetVowel": "a", "VowelSoundsType": "short", "ActiveVowels": [ " a", "e " ] } },
                { "Question": { "QuestionNumber": 2, "SkillName": "s", "TargetVowel": "e", "VowelSoundsType": "long", "ActiveVowels": [ "o" ] } } ] } }
            """ } };
        var introduction = new DividiendoSilabasIntroduccion { _gameplayFSM = split, _json = new() { Name = "questions", Text = """
            { "Datasets": { "1": [
                { "Question": { "TargetWord": "gato", "NumberOfSyllables": "2", "Syllable1": "ga", "Syllable2": "to" } },
                { "Question": { "TargetWord": "sol", "NumberOfSyllables": "one", "Syllable1": "sol" } } ] } }
            """ } };
        test.Scene.Add(new SceneObject("scripts") { vowelDrop, introduction, drop, split });

        vowelDrop.SetupDataset(1);
        Assert.Equal((2, 0, "short"), (total.Value, number.Value, kind.Value));
        vowelDrop.SetupQuestion(2);
        Assert.Equal((2, "e", "short"), (number.Value, vowel.Value, kind.Value));
        Assert.Equal(["a", "e"], vowels.Value);

        introduction.SetupDataset(1);
        introduction.SetupQuestion(1);
        Assert.Equal(2, count.Value);
        Assert.Equal(["ga", "to"], parts.Value);
        Assert.Equal(("gato", "to", ""), (introduction.ResetRockText(-1), introduction.ResetRockText(0), introduction.ResetRockText(1)));
        Assert.Empty(test.Log);
        introduction.SetupQuestion(2);
        Assert.Equal("'numSyllables': 'one' is no number.", Assert.Single(test.Log));
    }
}
