using System.Numerics;
using NV.Activities.ContextClues;
using NV.Activities.RaicesCulturales;
using NV.Activities.SemillasCulturales;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Network.Cloud.Session;
using Xunit;

namespace NV.App.Tests;

/// <summary>What the scripts of vocabulary activities make of their questions.</summary>
public sealed class VocabularyTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_gap_in_the_clips_shifts_no_clue_and_a_question_without_a_picture_shows_none()
    {
        foreach (var name in (string[])["AudioClue", "AudioAnswer", "TargetL1", "TargetL2", "TargetAudio"]) _play.Declare<AudioClip?>(name);
        _play.Int("NumQuestions");
        _play.Text("Clue2Video");
        _play.Bool("hasImageClue");
        _play.Thing("CorrectButton");
        var picture = new Sprite();
        SmartText[] labels = [.. Enumerable.Range(0, 4).Select(_ => new SmartText())];
        var script = new NameThatWord
        {
            _gameplayFSM = _play, _json = Dataset(Word("bee", ", \"GraphicName\": \"x\""), Word("sun", "")),
            _wordAudio = [Clip("ant"), null, Clip("bee"), Clip("sun")], _questionAudio = [null, null, Clip("buzzes"), Clip("shines")],
            _clueSprite = [null, null, new Picture { Name = "bee" }, new Picture { Name = "sun" }],
            _clueSpriteRender = picture, _answerSmartTextsFields = labels,
        };
        _test.Scene.Add(new SceneObject("Script") { script, _play, new SceneObject("Clue") { picture } });
        foreach (var label in labels) _test.Scene.Add(new SceneObject("Answer") { new Clickable(),
            new SceneObject("Text") { new Label(""), label } });

        script.Setup(1);
        script.StartQuestion(1);
        Assert.Equal(("buzzes", true, "bee"), (_play.Get<AudioClip>("AudioClue")?.Name, _play.Get<bool>("hasImageClue"),
            picture.Picture?.Name));
        Assert.Equal("bee", _play.Get<SceneObject>("CorrectButton")!.GetBelow<SmartText>()!.Text);
        Assert.Single(labels, label => CorrectAnswer.IsRight(label.Object.Parent));
        script.StartQuestion(2);
        Assert.Equal(("shines", false, null), (_play.Get<AudioClip>("AudioClue")?.Name, _play.Get<bool>("hasImageClue"),
            picture.Picture?.Name));

        static string Word(string word, string more) => $$"""{ "Target": "{{word}}", "TargetMedia": "{{word}}"{{more}} }""";
    }

    [Fact]
    public void A_fact_without_a_spot_leaves_the_others_their_texts()
    {
        const string Data = "CurrentPage/Data/";
        _play.Int("Data/TotalItems");
        _play.Int(Data + "NumItems");
        var texts = _play.Declare<string[]>(Data + "ItemTexts", []);
        var spots = _play.Declare<Vector2[]>(Data + "GraphicCoordinates", []);
        foreach (var name in (string[])["TextBoxSize", "TextBoxCoordinates"]) _play.Declare<Vector2>(Data + name);
        var script = new SemillasCulturales { _gameplayFSM = _play, _json = Dataset("""
            { "Scene2Fact1": "a", "Scene2Fact1GraphicCoordinates": "1, 2", "Scene2Fact2": "b", "Scene2Fact3": "c", "Scene2Fact3English": "C",
              "Scene2Fact3GraphicCoordinates": " 3,-4.5" }
            """) };
        _test.Scene.Add(new SceneObject("Script") { script, _play });
        script.SetupDataset(1);
        script.SetupSceneData(1, spanishMode: true);
        Assert.Equal((2, 2), (_play.Get<int>("Data/TotalItems"), _play.Get<int>(Data + "NumItems")));
        Assert.Equal(["a", "c", "b"], texts.Value);
        Assert.Equal([new(1, 2), new(3, -4.5f)], spots.Value);
        Assert.Throws<ArgumentOutOfRangeException>("sceneNumber", () => script.SetupSceneData(3, true));
    }

    [Theory, InlineData("1.5, -2", 1.5f, -2), InlineData("1,5", 1, 5), InlineData("", -10000, -10000), InlineData("4", -10000, -10000),
     InlineData("a,b", -10000, -10000), InlineData("1,2,3", 1, 2)]
    public void Places_are_read_in_any_country(string text, float x, float y) =>
        Assert.Equal(new Vector2(x, y), new SemillasCulturales().ParseVector2(text));

    [Theory, InlineData("2", 2), InlineData(" 1 ", 1), InlineData("x", 0), InlineData("4", 0)] // whoever has done all begins anew
    public void An_island_goes_on_where_it_was_left(string saved, int first)
    {
        var machine = new StateMachine("Island") { States = [new("Wait") { new Transition("False", "Skipped") }, new("Skipped")] };
        var (index, word) = (machine.Int("WordIndex"), machine.Text("CorrectWord"));
        machine.Bool("LoadedStopNSave");
        machine.Text("HelpType");
        SmartText[] all = [.. Enumerable.Range(0, 11).Select(_ => new SmartText())];
        var script = new VocrabIsland
        {
            _json = Dataset([.. Enumerable.Range(1, 4).Select(number =>
                $$"""
                { "QuestionNumber": {{number}}, "SkillName": "plain", "TargetWord": "w{{number}}", "ClickableWordinSentence": "w{{number}}",
                  "Sentence": "A w{{number}}.", "CorrectDefinition": "?" }
                """)]),
            _word = all[0], _partOf = all[1], _sentence = all[2], _choices = [.. all[3..7]], _randomChoice = [.. all[7..]],
        };
        foreach (var text in all) _test.Scene.Add(new SceneObject("Choice") { new CorrectAnswer(),
            new SceneObject("Text") { new Label(""), text } });
        _test.Scene.Add(new SceneObject("Island") { script, machine });
        SessionData.Instance.ActivitySpecificData = new() { ["1_saved"] = saved };
        script.Setup(1);
        Assert.Equal("w4", all[^1].Text);
        for (var question = 0; question <= first; question++)
        {
            machine.Force("Wait");
            script.SetupNextQuestion(question);
            Assert.Equal(question < first ? ("Skipped", question + 1, "") : ("Wait", question, $"w{question + 1}"),
                (machine.ActiveStateName, index.Value, word.Value));
        }
        Assert.Equal("plain", all[3].Object.Parent!.Get<CorrectAnswer>()!.Id);
    }

    [Theory, InlineData(0, "context_strategies_sentence"), InlineData(2, "context_strategies_example"), InlineData(7, "unknown"),
        InlineData(-1, "unknown")]
    public void Strategies_have_names_to_score(int strategy, string name) => Assert.Equal(name, new ContextClues().GetScoreName(strategy));

    [Fact]
    public void Answers_fill_the_options_of_their_kind()
    {
        foreach (var name in (string[])["MC/Q1/DistractorsCount", "MS/Q2/CorrectsCount", "MS/Q2/DistractorsCount", "TotalQuestions",
            "QuestionNumber"]) _play.Int(name);
        foreach (var name in (string[])["SkillName", "Question", "QuestionType"]) _play.Text(name);
        foreach (var name in (string[])["Corrects", "CorrectsAltText", "Distractors", "DistractorsAltText"])
            _play.Declare<string[]>(name, []);
        var script = new RaicesCulturales
        {
            _gameplayFSM = _play, _multichoiceFSM = new("One"), _multiselectFSM = new("Several"), _json = Dataset(
                """{ "QuestionNumber": 1, "QuestionType": "MultiChoice", "Corrects": ["a"], "Distractors": ["x", "y", "z"] }""",
                """{ "QuestionNumber": 2, "QuestionType": "MultiSelect", "Corrects": ["a", "b"], "Distractors": ["x", "y"] }"""),
        };
        var options = new SceneObject("Options");
        for (var i = 0; i < 6; i++) options.Add(new SceneObject($"{i}") { new SceneObject("Text") { new Label(""), new SmartText() } });
        _test.Scene.Add(new SceneObject("Script") { script, _play, options });
        script.SetupDataset(1);
        Assert.Equal(["a", "x", "y", "z", "", ""], Texts(1));
        Assert.Equal(["a", "b", "", "x", "y", ""], Texts(2));
        Assert.Equal([true, true, false, false, false, false], options.Children.Select(CorrectAnswer.IsRight));
        Assert.Equal((3, 2, 2), (_play.Get<int>("MC/Q1/DistractorsCount"), _play.Get<int>("MS/Q2/CorrectsCount"),
            _play.Get<int>("MS/Q2/DistractorsCount")));

        string[] Texts(int question)
        {
            script.SetupQuestion(question);
            script.InitializeOptionsData(options);
            return [.. options.Children.Select(option => option.GetBelow<SmartText>()!.Text)];
        }
    }

    static AudioClip Clip(string name) => new(name, 10, 1, 10);

    static TextAsset Dataset(params string[] questions) =>
        new() { Name = "questions", Text = $$"""{ "Datasets": { "1": [{{string.Join(',', questions.Select(question => $$"""{ "Question": {{question}} }"""))}}] } }""" };
}
