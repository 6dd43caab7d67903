using System.Numerics;
using NV.Activities.AnimatedEverydayWordsScript;
using NV.Activities.MatchItUp;
using NV.Activities.ShadesOfMeaningPractice;
using NV.Activities.WordWarehouse;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

/// <summary>What the scripts of games about the meaning of words make of odd data.</summary>
public sealed class WordGameTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Fact]
    public void The_number_of_a_record_says_which_of_two_words_it_is()
    {
        foreach (var number in (int[])[1, 2])
            foreach (var text in (string[])["", "_def", "_speech"]) _play.Text($"target{number}{text}");
        new WordAlert
        {
            _gameplayFSM = _play,
            _json = Dataset("""{ "QuestionNumber": 2, "Word": "volatile" }""",
                """{ "QuestionNumber": 1, "Word": "mitigate", "PartOfSpeech": "verb" }"""),
        }.SetupDataset(1);
        Assert.Equal(("mitigate", "verb", "volatile", ""),
            (Text("target1"), Text("target1_speech"), Text("target2"), Text("target2_speech")));
    }

    [Fact]
    public void The_first_two_words_of_a_warehouse_are_known_from_the_start_and_questions_count_from_0()
    {
        foreach (var text in (string[])["Text1", "TargetText", "TargetDefinition", "Distractor1Definition", "Distractor2Definition"])
            _play.Text(text);
        _play.Int("QuestionNumber");
        _play.Text("Text2", "old");
        var script = new WordWarehouse { _gameplayFSM = _play, _json = Dataset("""{ "TargetText": "crunchy" }""") };
        script.SetupDataset(1);
        script.SetupQuestion(0);
        Assert.Equal(("crunchy", "", "crunchy"), (Text("Text1"), Text("Text2"), Text("TargetText")));
    }

    [Fact]
    public void Lists_of_rounds_keep_their_length_and_their_first_dataset()
    {
        string[] texts = ["Words", "Meanings", "Right", "Wrong", "Right 1", "Right 2", "Wrong 1", "Wrong 2", "Types", "Told", "Told 1",
            "Told 2", "Told 3", "Told 4"];
        foreach (var list in texts) _play.Declare(list, new[] { "old", "old", "old" });
        foreach (var list in (string[])["Have pictures", "Match pictures"]) _play.Declare(list, new bool[3]);
        _play.Int("Rounds");
        var script = new WordATron
        {
            _fsmToLoadVariablesInto = _play, _numberOfRoundsVariableName = "Rounds", _targetWordVariableName = "Words",
            _definitionVariableName = "Meanings",
            _correctSentenceVariableName = "Right", _incorrectSentenceVariableName = "Wrong", _matchingCorrect1VariableName = "Right 1",
            _matchingCorrect2VariableName = "Right 2", _matchingDistractor1VariableName = "Wrong 1",
            _matchingDistractor2VariableName = "Wrong 2",
            _targetTypeVariableName = "Types", _targetIllustrationAltTextVariableName = "Told", _correct1AltTextVariableName = "Told 1",
            _correct2AltTextVariableName = "Told 2", _distractor1AltTextVariableName = "Told 3", _distractor2AltTextVariableName = "Told 4",
            _usesDefinitionGraphicVariableName = "Have pictures", _usesMatchingGraphicVariableName = "Match pictures",
            _jsonTextAsset = Dataset("""{ "TargetWord": "seed", "Correct1AudioFilename": "n/a" }""",
                """{ "TargetWord": "few", "Correct1AudioFilename": "few" }"""),
        };
        Assert.True(script.LoadDatasetData(1));
        Assert.True(script.LoadDatasetData(2));
        Assert.Equal((2, 4), (_play.Get<int>("Rounds"), script.AnswersInAll));
        Assert.Equal(["seed", "few", "old"], _play.Get<string[]>("Words")!);
        Assert.Equal([true, false, false], _play.Get<bool[]>("Match pictures")!);
        Assert.Equal("I ate blank apple.", script.GetScreenReaderCorrectIncorrectSentence("I ate ___ apple."));
    }

    [Fact]
    public void Animals_are_brought_to_one_width()
    {
        var script = new SillyAnimals();
        SceneObject masked = new("Masked") { new SpriteMask { Size = new(2.7f) } },
            fits = new("Fits") { new SpriteMask { Size = new(1.35f) } };
        foreach (var animal in (SceneObject[])[masked, fits]) script.Resize(animal);
        Assert.Equal((new Vector3(0.5f, 0.5f, 1), Vector3.One), (masked.LocalScale, fits.LocalScale));
    }

    [Fact]
    public void Examples_keep_their_recordings_in_any_order()
    {
        foreach (var name in (string[])["IN_WordExampleAudios", "IN_WordExampleAudiosL1"]) _play.Declare<AudioClip[]>(name, []);
        var examples = _play.Declare<string[]>("IN_Examples", []);
        var script = new MatchItUp
        {
            _gameplayFSM = _play, _json = Dataset(Word("invite"), Word("wander"), """{ "Word": "n/a" }"""),
            _exampleAudioClips = [.. Enumerable.Range(0, 12).Select(number => Clip($"{number}"))],
        };
        script.Begin(1);
        Assert.Equal((6, 2, 9), (script.GetNumberOfExamples(), script.NumWordsInDataset(), script._exampleAudioClips.Count));
        Assert.Equal(examples.Value!.Select(example => $"{script.WordExamples.IndexOf(example)}"),
            _play.Get<AudioClip[]>("IN_WordExampleAudios")!.Select(clip => clip.Name));
        Assert.Equal((1, -1), (script.GetIndexOfCorrectWord("wander 2"), script.GetIndexOfCorrectWord("wander 4")));

        SceneObject right = new("wander") { new CorrectAnswer() }, wrong = new("invite") { new CorrectAnswer() };
        foreach (var balloon in (SceneObject[])[right, wrong])
        {
            foreach (var text in (string[])["tightstring", "loosestring"]) balloon.Add(new SceneObject(text));
            balloon.Child("loosestring")!.IsActive = false;
            script.MarkCorrectOrIncorrect(balloon, "wander 2");
        }
        Assert.Equal((true, false), (CorrectAnswer.IsRight(right), CorrectAnswer.IsRight(wrong)));
        script.SwapBalloonStrings(new("Balloons") { right });
        Assert.Equal((false, true), (right.Child("tightstring")!.IsActive, right.Child("loosestring")!.IsActive));

        static string Word(string word) =>
            $$"""{ "Word": "{{word}}", "WordExamples1": "{{word}} 1", "WordExamples2": "{{word}} 2", "WordExamples3": "{{word}} 3" }""";
    }

    [Theory, InlineData(4, 5, 3), InlineData(3, 4, 2)]
    public void Who_knows_enough_words_is_praised_and_only_first_answers_count(int known, int all, int clips)
    {
        foreach (var name in (string[])["NumQuestions", "Other"]) _play.Int(name);
        _play.Text("scoreSkill");
        SmartText[] texts = [.. Enumerable.Range(0, 5).Select(_ => new SmartText())];
        SceneObject[] options = [.. texts[..3].Select(text => new SceneObject("Answer")
            { new Clickable(), new CorrectAnswer(), new SceneObject("Text") { new Label(""), text } })];
        var speakers = options.Select(_ => new StateMachine("Speaker")).ToArray();
        foreach (var speaker in speakers) speaker.Declare<AudioClip?>("ClickAudio");
        var script = new ShowWhatYouKnow
        {
            _gameplayFSM = _play, _answerTexts = texts[..3], _answerOptions = options,
            _answerSpeakers = [.. speakers.Select(speaker => new SceneObject("Speaker") { speaker })],
            _json = Dataset([.. Enumerable.Range(1, all)
                .Select(number => $$"""{ "QuestionNumber": {{number}}, "SkillName": "{{number}}", "TargetWord": "right" }""")]),
            _questionAudio = [Clip("target_q11"), null, Clip("distractor1_q1"), Clip("target_q1")], _outroText = texts[3..],
            _numberAudios = [.. Enumerable.Range(0, 9).Select(number => Clip($"{number}"))],
            _outofAudios = [.. Enumerable.Range(1, 9).Select(number => Clip($"of {number}"))],
            _rewardAudios = [Clip("Great!")],
        };
        _test.Scene.Add(new SceneObject("Script") { script, _play });
        foreach (var part in options.Concat(script._answerSpeakers)) _test.Scene.Add(part);
        foreach (var text in texts[3..]) _test.Scene.Add(new SceneObject("Number") { new Label(""), text });

        script.Setup(1);
        for (var question = 1; question <= all; question++)
        {
            script.StartQuestion(question);
            Assert.Equal("right", script.GetCorrectAnswer()!.GetBelow<SmartText>()!.Text);
            Assert.Equal(question == 1 ? "target_q1" : null, script.GetCorrect()?.Name);
            script.SetMasteryData(question <= known);
            script.SetMasteryData(true);
        }
        var score = script.SetupOuttro();
        Assert.Equal([$"{known}", $"of {all}"], score[^2..].Select(clip => clip.Name));
        Assert.Equal((clips, $"{known}", $"{all}"), (score.Length, texts[3].Text, texts[4].Text));
    }

    [Fact]
    public void The_book_itself_stays_where_it_is_when_its_things_are_laid_out()
    {
        var positions = _play.Declare<Vector3[]>("AnimPositions", []);
        var thing = new SceneObject("Thing") { new Clickable() };
        SceneObject book = new("Book") { new Sprite() }, picture = new("Picture") { new Sprite() }, label = new("Name") { new Label("") };
        new AnimatedEverydayWordsScript
        {
            _gameplayFsm = _play,
            Json = new()
            {
                Text = """
                    [ {}, { "IconLocations": [{ "x": 1, "y": 2, "z": 0 }], "AnimLocations": [{ "x": 3, "y": 0, "z": 0 }], "Labels": ["hat"],
                            "WordBookReviewIconLocations": [{ "x": 4, "y": 0, "z": 0 }], "WordBookReviewIconScale": [0.5] } ]
                    """,
            },
        }.Setup(new("Things") { thing }, new("Pages") { book, picture, label }, 2);
        Assert.Equal((new Vector3(1, 2, 0), new Vector3(3, 0, 0), "hat"),
            (thing.LocalPosition, Assert.Single(positions.Value!), label.Get<Label>()!.Text));
        Assert.Equal((Vector3.Zero, Vector3.One), (book.LocalPosition, book.LocalScale));
        Assert.Equal((new Vector3(4, 0, 0), new Vector3(0.5f, 0.5f, 0)), (picture.LocalPosition, picture.LocalScale));
    }

    [Fact]
    public void A_still_is_found_however_its_name_is_written()
    {
        var script = new RockNRecord { _stills = [new() { Name = "Milk" }] };
        Assert.Equal("Milk", script.GetPhraseSprite("milk")?.Name);
        Assert.Null(script.GetPhraseSprite("bread"));
        Assert.Single(_test.Log);
    }

    [Fact]
    public void A_passage_asks_for_each_of_its_gaps()
    {
        foreach (var text in (string[])["BaseWord", "PassageTitle", "ClozePassage"]) _play.Text(text);
        foreach (var list in (string[])["MixWords", "NewWords", "ClozePassageOptions"]) _play.Declare<string[]>(list, []);
        var kind = _play.Int("Kind");
        var word = """{ "BaseWord": "warm", "MixWord": "boiling", "NewWord": "hot" }""";
        var passage = """{ "ClozePassage": "It was …. We … home.", "Options1": "hot" }""";
        var script = new ShadesOfMeaningPractice { _gameplayFSM = _play, _json = Dataset(word, word, word, passage) };
        script.SetupDataset(1);
        script.SetupQuestion(5);
        Assert.Equal((5, 1, 1, "We … home."), (script.AnswersInAll, kind.Value, script.FilledGaps, script.Sentence));
    }

    string? Text(string variable) => _play.Get<string>(variable);

    static AudioClip Clip(string name) => new(name, 10, 1, 10);

    static TextAsset Dataset(params string[] questions) =>
        new() { Name = "questions", Text = $$"""{ "Datasets": { "1": [{{string.Join(',', questions.Select(question => $$"""{ "Question": {{question}} }"""))}}] } }""" };
}
