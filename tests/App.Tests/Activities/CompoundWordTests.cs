using System.Numerics;
using NV.Activities.TiposDeTexto;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;
using Kittens = NV.Activities.PalabrasFrecuentesIntroG2.PalabrasFrecuentesIntroG2;

namespace NV.App.Tests;

/// <summary>Scripts whose boards, panels and hiding places are given.</summary>
public sealed class CompoundWordTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Theory, InlineData(true, -1.54f), InlineData(false, 1.54f)]
    public void A_dropped_half_comes_to_lie_at_its_own_side(bool isLeft, float aside)
    {
        foreach (var thing in (string[])["wholeBoardLeft", "wholeBoard", "leftBoardIcon"]) _play.Thing(thing);
        _play.Text("attemptedSkill");
        var isFirst = _play.Bool("curSkillAttemptFirstTry");
        var place = _play.Declare<Vector3>("draggedMatchPosition");
        foreach (var list in (string[])["skillNames2", "firstWordParts", "secondWordParts"]) _play.Declare<string[]>(list, []);
        _play.Int("numQuestions");
        _play.Float("instruct5Wait");
        SceneObject[] wholes = Boards("whole"), lefts = Boards("left"), rights = Boards("right");
        var script = Add(new PalabrasCompuestasIntroduccion
        {
            _gameplayFSM = _play, _wholeBoards = wholes, _leftBoards = lefts, _rightBoards = rights,
            _json = Datasets(Question("gira", "sol"), Question("alta", "voz")),
        });
        script.SetupDataset(1);
        Assert.Equal(("altavoz", "alta", "voz"), (Written(wholes[1]), Written(lefts[1]), Written(rights[1])));
        Assert.Equal("alta", wholes[1].Get<StateMachine>()!.Get<string>("firstWordPart"));

        rights[0].Position = lefts[1].Position = new(2, 1, 0);
        script.OnBoardDragged(isLeft ? lefts[1] : rights[0], isLeft ? rights[0] : lefts[1]);
        Assert.Equal((new Vector3(2 + aside, 1, -0.1f), true), (place.Value, isFirst.Value));
        Assert.Equal((lefts[1], wholes[1]), (_play.Get<SceneObject?>("wholeBoardLeft"), _play.Get<SceneObject?>("wholeBoard")));
        script.OnBoardDragged(lefts[1], rights[1]);
        Assert.False(isFirst.Value);

        static string Question(string first, string second) =>
            $$"""{ "SkillName1": "s", "SkillName2": "t", "TargetWord": "{{first + second}}", "FirstWordPart": "{{first}}", "SecondWordPart": "{{second}}" }""";
    }

    [Fact]
    public void A_word_whose_halves_were_joined_wrongly_is_remembered_by_its_number()
    {
        SceneObject[] wholes = [new("board0"), new("board1")];
        var script = Add(new PalabrasCompuestasPrueba { _gameplayFSM = _play, _wholeBoards = wholes });
        SceneObject left = new("left1"), right = new("right0");
        Assert.Equal(wholes[0], script.GetAssociatedBoard(right));
        script.TrackIncorrect(right, left);
        Assert.Equal((true, false), (script.FirstTry(right), script.FirstTry(left)));
    }

    [Fact]
    public void Each_kitten_hides_at_a_place_of_its_own()
    {
        var places = _play.Declare<SceneObject?[]>("activeHidingPlaces", []);
        SceneObject[] prints = [.. Enumerable.Range(0, 9).Select(i =>
        {
            var print = new SceneObject($"print {i}") { new CorrectAnswer { IsOn = false } };
            _test.Scene.Add(new SceneObject($"place {i}") { print });
            return print;
        })], kittens = [.. Enumerable.Range(0, 3).Select(i => new SceneObject($"kitten {i}") { new SceneObject("body") })];
        foreach (var kitten in kittens) _test.Scene.Add(kitten);
        var script = Add(new Kittens { _gameplayFSM = _play });
        script.SetupMaze([.. Enumerable.Range(0, 9).Select(i => new Vector3(i, 0, 0))], kittens, prints);

        Assert.Equal(kittens.Select(kitten => kitten.Parent), places.Value);
        Assert.Equal(3, places.Value.Distinct().Count());
        Assert.Equal(places.Value.Order(Comparer<SceneObject?>.Create((one, other) => string.CompareOrdinal(one!.Name, other!.Name))),
            prints.Where(CorrectAnswer.IsRight).Select(print => print.Parent));
    }

    [Theory, InlineData("box 2 - uno", 1), InlineData("box - dos\nother", 0), InlineData("box - nada", -1), InlineData("box", -1)]
    public void An_excerpt_is_read_by_the_text_in_the_name_of_its_box(string box, int clip)
    {
        var reads = new StateMachine("Reads");
        var texts = reads.Declare<string[]>("excerptTexts", []);
        foreach (var text in (string[])["highlightTypefromList", "titleText", "subtitleText", "excerptTargetText"]) _play.Text(text);
        foreach (var list in (string[])["factsTexts", "targetTexts", "distractorTexts", "excerptDistractorTexts"])
            _play.Declare<string[]>(list, []);
        _play.Int("totalQuestions");
        AudioClip[] clips = [.. Enumerable.Range(0, 3).Select(_ => new AudioClip("clip", [0], 1, 8000))];
        _test.Scene.Add(new SceneObject("reader") { reads });
        var script = Add(new TiposDeTexto
        {
            _gameplayFSM = _play, _readAloudFSM = reads, _readAloudClips = clips, _json = Datasets("""
                { "HighlightTypefromList": "a", "TitleText": "b", "SubtitleTextSecondHalfofSentence": "c", "FactsText": ["d"], "TargetText": "e",
                  "DistractorText": "f", "ExcerptTargetText": "dos\nlines", "ExcerptDistractor1Text": "uno", "ExcerptDistractor2Text": "tres" }
                """),
        });
        script.SetupDataset(1);
        Assert.Equal(["dos\nlines", "uno", "tres"], texts.Value);
        Assert.Equal(clip < 0 ? null : clips[clip], script.SetupReadAloud(new(box)));
        Assert.Equal(("b c", "dos\nlines", 2), (script.TellingAt(1), script.ExcerptAt(1), script.AnswersInAll));
    }

    [Fact]
    public void Panels_lie_in_rows()
    {
        SceneObject[] panels = [.. Enumerable.Range(0, 4).Select(_ => new SceneObject("panel") { new Sprite { Size = new(4, 2) } })];
        foreach (var panel in panels) _test.Scene.Add(panel);
        Add(new VocabularioComico { _gameplayFSM = _play }).ScaleAndPositionImages(panels, rows: 2, spacing: 0.5f, scale: 0.5f);
        Assert.Equal([new(-3.43f, 1.19f), new(-0.93f, 1.19f), new(-3.43f, -0.31f), new(-0.93f, -0.31f)],
            panels.Select(panel => new Vector2(MathF.Round(panel.Position.X, 2), MathF.Round(panel.Position.Y, 2))));
        Assert.All(panels, panel => Assert.Equal(0.5f, panel.LocalScale.X));
    }

    [Theory, InlineData("", ""), InlineData("ñandú", "Ñandú")]
    public void The_first_letter_of_a_sentence_is_a_capital(string word, string begins) =>
        Assert.Equal(begins, TextoYContextoPractica.UppercaseFirstLetter(word));

    SceneObject[] Boards(string name) => [.. Enumerable.Range(0, 2).Select(i =>
    {
        var machine = new StateMachine("Board");
        machine.Text("firstWordPart");
        var board = new SceneObject(name + i) { machine, new SceneObject("text") { new Label(""), new SmartText() } };
        _test.Scene.Add(board);
        return board;
    })];

    static string Written(SceneObject board) => board.GetBelow<SmartText>()!.Text;

    static TextAsset Datasets(params string[] questions) => new()
    {
        Name = "questions", Text = $$"""{ "Datasets": { "1": [ {{string.Join(", ", questions.Select(question => $$"""{ "Question": {{question}} }"""))}} ] } }""",
    };

    T Add<T>(T script) where T : Component
    {
        _test.Scene.Add(new SceneObject("script") { script, _play });
        return script;
    }
}
