using System.Numerics;
using System.Text.Json.Nodes;
using AssetBundles;
using Manager;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

/// <summary>The scripts of the journeys through time: a story with blanks, and a table.</summary>
public sealed class TimeSeekersTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Blanks_are_counted_over_all_pages_and_each_missing_word_has_one_button()
    {
        var script = Story(
            """
            { "TextsToAnimate1": [], "TextsToAnimate2": [ { "Word": "sun" }, { "Word": "" }, {} ], "TextLocations": [ { "X": 400, "Y": 300 } ],
              "FontSizes": [ 12 ], "StoryPageGroups": [
                { "StoryPages": [ { "Text": "One.", "TextWithBlank": "n/a" }, { "Text": "Two.", "TextWithBlank": "n/a" } ] },
                { "StoryPages": [ { "Text": "We had time for lunch today.", "TextWithBlank": "We  had <i>____</i> today.", "CorrectWord": "time for lunch" },
                  { "Text": "The sun set.", "TextWithBlank": "The ____ set.", "CorrectWord": "sun" } ] },
                { "StoryPages": [ { "Text": "No sun.", "TextWithBlank": "No ____.", "CorrectWord": "sun" } ] } ] }
            """);
        Assert.Equal(("", 3, 3, "One. Two."), (_play.Get<string>("TextToAnimateOne"), _play.Get<int>("NumberOfBlanks"),
            _play.Get<int>("NumberOfPages"), _play.Get<string[]>("PageTexts")![0]));
        Assert.Equal(["sun"], _play.Get<string[]>("TextToAnimateTwoStrings")!);
        Assert.Equal(new Vector3(2, -2, 0), _play.Get<Vector3[]>("TextLocations")![0]);
        Assert.Equal(1.1f, _play.Get<float[]>("FontSizes")![0], 0.0001f);
        Assert.Equal([2, 3, 4], new[] { 0, 1, 2 }.Select(script.GetLineNumberFromPage));
        Assert.Equal((2, 4), (script.GetNumberOfLines(1), script.GetLineLength(0, 1)));

        _test.Scene.Add(new SceneObject("Bundles") { new NetworkRequestManager(), new AssetBundleManager() });
        script.PopulateButtons();
        for (var i = 0; i < 20; i++) _test.Step();
        Assert.Equal([true, true, false], script._buttons.Select(button => button.IsActive));
        Assert.Equal(["sun", "time for lunch"], script._buttons[..2].Select(WordOf).Order());

        script.SetCorrectAnswer(0);
        script.SetCuesToRemove(0);
        var button = _play.Get<SceneObject?>("CorrectAnswerButton")!;
        Assert.Equal(("time for lunch", "time<alpha=#00>-<alpha=#FF>for<alpha=#00>-<alpha=#FF>lunch", 29),
            (WordOf(button), _play.Get<string>("CorrectAnswerStringNoBlanks"), _play.Get<int>("CuePointIndex")));
        Assert.Equal([button], script._buttons[..2].Where(known => CorrectAnswer.IsRight(known.Children[0])));
        Assert.Equal([3, 4], _play.Get<int[]>("CuesToRemove")!);
        script.SetCuesToRemove(1);
        Assert.Equal(0, _play.Get<int>("NumberOfCuesRemoved"));

        static string WordOf(SceneObject button) => button.Children[0].Get<SmartText>()!.Text;
    }

    [Fact]
    public void Highlighted_words_stand_back_when_others_follow()
    {
        const string first = """{ "Text": "The sun and the size.", "TextWithBlank": "____", "WordsToHighlight": [ "sun", "" ] }""",
            second = """{ "Text": "A moon.", "TextWithBlank": "____", "WordsToHighlight": [ "", "moon" ] }""";
        var script = Story($$"""{ "StoryPageGroups": [ { "StoryPages": [ {{first}}, {{second}} ] } ] }""");
        script.HighlightWords(Color.White, Color.Black, 0);
        script.HighlightWords(Color.White, Color.Black, 1);
        const string seen = "<color=#808080FF>The <size=120%><color=#000000FF>sun</color><size=100%> and the size.\n"
            + "A <size=120%><color=#FFFFFFFF>moon</color><size=100%>.</color>";
        Assert.Equal(seen, script._blankSentenceText.HtmlEncodedText);
        script.HighlightWords(Color.White, Color.Black, 2); // for which there are no words
        Assert.Equal(seen.Replace("FFFFFFFF", "000000FF"), script._blankSentenceText.HtmlEncodedText);
    }

    [Theory, MemberData(nameof(PassageTests.Nasty), MemberType = typeof(PassageTests))]
    public void Highlights_lose_no_letter_of_any_text(string text, string[] phrases, string _)
    {
        var script = Story(new JsonObject { ["StoryPageGroups"] = new JsonArray(new JsonObject { ["StoryPages"] = new JsonArray(new JsonObject
        {
            ["Text"] = text, ["TextWithBlank"] = "____",
            ["WordsToHighlight"] = new JsonArray([.. phrases.Append("").Select(phrase => JsonValue.Create(phrase))]),
        }) }) }.ToJsonString());
        for (var pass = phrases.Length; pass >= 0; pass--)
        {
            script.HighlightWords(Color.White, Color.Black, pass);
            Assert.Equal(new TaggedText(text).Text.Normalize(), script._blankSentenceText.Text);
        }
    }

    [Fact]
    public void A_table_uses_as_many_cells_as_it_has_texts()
    {
        foreach (var name in (string[])["BackgroundWords", "BackgroundTextsToHighlight", "QuestionTextFragments", "ReviewTextsToHighlight"])
            _play.Declare<string[]>(name, []);
        _play.Text("LeoSignText");
        _play.Bool("VerticalTableType");
        SceneObject[] cells = Things("TableItemsHorizontal", 6), answers = Things("Answers", 3), notes = Things("ReviewItems", 3);
        Things("ReviewTextsToAnimate", 1);
        var question = Text();
        var script = new TimeSeekers2 { _gameplayFsm = _play, _questionText = question.Get<SmartText>()!, _json = new() { Text = """
            { "4": { "TableType": "Vertical", "Question": "Who?", "QuestionTextToHighlight": "a; ; b", "CorrectAnswer": "I", "Distractor1": "you",
              "ReviewItems": [ { "ReviewText": "Yes." } ], "Table": [
                { "Column1Text": "one", "Column1TextToHighlight": "on", "Column1TextIndex": 3, "Column2Text": "two", "Column2Icon": "2" },
                { "Column1Text": "", "Column2Text": "four" } ] } }
            """ } };
        _test.Scene.Add(new SceneObject("script") { script, _play });
        script.Setup(4);
        Assert.True(_play.Get<bool>("VerticalTableType"));
        Assert.Equal(["a", "b"], _play.Get<string[]>("QuestionTextFragments")!);
        Assert.Equal([true, true, false, true, false, false], cells.Select(cell => cell.IsActive));
        Assert.Equal([.. cells[..4], null, null], _play.Get<SceneObject?[]>("TableItemsHorizontal")!);
        Assert.Equal([false, true], cells[..2].Select(cell => cell.Children[1].IsActive));
        Assert.Equal(("on", 2, "", 0), (script.GetTableWordsToHighlight(cells[0]), script.GetTableWordsHighlightIndex(cells[0]),
            script.GetTableWordsToHighlight(cells[4]), script.GetTableWordsHighlightIndex(null)));
        Assert.Equal(["I", "you", ""], answers.Select(answer => answer.Children[0].Get<SmartText>()!.Text));
        Assert.Equal([notes[0]], _play.Get<SceneObject?[]>("ReviewItems")!);
        Assert.Empty(_play.Get<SceneObject?[]>("ReviewTextsToAnimate")!);

        SceneObject[] Things(string name, int count)
        {
            SceneObject[] things = [.. Enumerable.Range(0, count)
                .Select(_ => _test.Scene.Add(new SceneObject(name) { Text(), new SceneObject("icon") }))];
            _play.Declare<SceneObject?[]>(name, [.. things]);
            return things;
        }
    }

    static SceneObject Text() => new("text") { new Label(""), new SmartText() };

    TimeSeekers Story(string dataset)
    {
        foreach (var name in (string[])["TextToAnimateOne", "FirstSignString", "SecondSignString", "FillInTheBlankString",
            "CorrectAnswerString", "CorrectAnswerStringNoBlanks"]) _play.Text(name);
        foreach (var name in (string[])["NumberOfBlanks", "NumberOfPages", "CuePointIndex", "NumberOfCuesRemoved"]) _play.Int(name);
        foreach (var name in (string[])["TextToAnimateTwoStrings", "PageTexts"]) _play.Declare<string[]>(name, []);
        _play.Declare<Vector3[]>("TextLocations", []);
        _play.Declare<float[]>("FontSizes", []);
        _play.Declare<int[]>("CuesToRemove", []);
        _play.Thing("CorrectAnswer");
        _play.Thing("CorrectAnswerButton");
        var text = Text();
        SceneObject[] buttons = [.. Enumerable.Range(0, 3).Select(_ => _test.Scene.Add(new SceneObject("button") { Text() }))];
        _test.Scene.Add(text);
        var script = new TimeSeekers { _gameplayFsm = _play, _buttons = buttons, _blankSentenceText = text.Get<SmartText>()!,
            _json = new() { Text = $$"""{ "1": {{dataset}} }""" } };
        _test.Scene.Add(new SceneObject("script") { script, _play });
        script.Setup(1);
        return script;
    }
}
