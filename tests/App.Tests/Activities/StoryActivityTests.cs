using System.Text.Json.Nodes;
using NV.Activities.ConectandoLaLectura;
using NV.Activities.WhatsTheStory;
using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

/// <summary>The scripts of activities in which students read, and then answer.</summary>
public sealed class StoryActivityTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Theory, MemberData(nameof(PassageTests.Nasty), MemberType = typeof(PassageTests))]
    public void Words_of_a_glossary_are_linked_where_they_stand(string text, string[] words, string _)
    {
        var script = Story(text, [.. words.Where(word => word != "")]);
        script.SetupPageData(0);
        var label = new Label { Text = _play.Get<string>("currentPageRightText")! };
        Assert.Equal(new TaggedText(text).Text.Normalize(), label.Layout.Text);
        Assert.All(label.Layout.Links, link => Assert.Contains(link.Text, words, Wording.Comparer));
        Assert.All(label.Layout.Links, link => Assert.Equal("ref_" + link.Text.ToLowerInvariant().Replace(' ', '_').WithoutEnd(), link.Id.WithoutEnd()));
    }

    [Fact]
    public void A_touched_link_finds_its_word_and_a_part_of_a_word_is_none()
    {
        var script = Story("Ice cream! A CAT in a catalogue likes ice cream.", ["ice cream", "cat"]);
        Assert.Equal((1 + 6, 2, "cat", ""), (_play.Get<int>("progressLength"), _play.Get<int>("numGlossaryWords"),
            _play.Get<string>("glossaryWord2"), _play.Get<string>("glossaryWord3")));
        script.SetupPageData(0);
        Assert.Equal("<link=ref_ice_cream><b>Ice cream</b></link>! A <link=ref_cat><b>CAT</b></link> in a catalogue likes <link=ref_ice_cream><b>ice cream</b></link>.",
            _play.Get<string>("currentPageRightText"));
        Assert.Equal((true, false), (script.SetupGlossaryWordData("ref_ice_cream"), script.SetupGlossaryWordData("dog")));
        Assert.Equal("ice cream", _play.Get<string>("glossaryWord"));
        script.SetupQuestions("problem");
        Assert.Equal("It melts.", _play.Get<string>("correct"));
    }

    [Theory]
    [InlineData("¿Dónde vive? (en el bosque)", "¿Dónde vive? (en el bosque)", false)]
    [InlineData("Lee la página. (en el bosque)", "Lee la página.", true)]
    [InlineData("Lee: (en casa)", "Lee:", false)]
    public void An_answer_in_brackets_is_not_read(string question, string shown, bool isAnswer)
    {
        var script = new ConectandoLaLectura { _gameplayFSM = _play, _json = new() { Text = new JsonObject { ["Datasets"] = new JsonObject
        {
            ["1"] = new JsonArray(new JsonObject { ["Question"] = new JsonObject { ["QuestionText"] = question,
                ["Target"] = "En el bosque" } }),
        } }.ToJsonString() } };
        foreach (var field in script.QuestionFields) _play.Text(field.Name);
        _play.Int("TotalQuestions");
        _play.Bool("SkipTargetAudio");
        _test.Scene.Add(new SceneObject("script") { script, _play });
        script.SetupDataset(1);
        script.SetupQuestion(1);
        Assert.Equal((shown, isAnswer), (_play.Get<string>("QuestionText"), _play.Get<bool>("SkipTargetAudio")));
    }

    WhatsTheStory Story(string text, string[] words)
    {
        foreach (var name in (string[])["title", "currentPageLeftText", "currentPageRightText", "glossaryWord", "glossaryDefinition",
            "glossaryPartofSpeach", "correct", "distractor1", "distractor2", .. Enumerable.Range(1, 4)
                .SelectMany(number => new[] { $"glossaryWord{number}", $"glossaryWord{number}Def" })]) _play.Text(name);
        foreach (var name in (string[])["progressLength", "numGlossaryWords"]) _play.Int(name);
        _play.Bool("morePages");
        var data = new WhatsTheStoryDatasetData
        {
            BookData = new()
            {
                GlossaryWords = [.. words.Select(word => new WhatsTheStoryGlossaryWordData { Word = word })],
                Pages = [new() { RightSideText = text, ClickableWord = [.. words.Select(word => new WhatsTheStoryPageClickableWordData
                    { Word = word, GlossaryBoxWord = word.ToLowerInvariant() })] }],
            },
            MultipleChoiceData = new() { ProblemMultipleChoice = new() { CorrectText = "It melts." } },
        };
        var picture = new Sprite();
        SceneObject left = new("left") { new Label("") }, right = new("right") { new Label("") }, shown = new("picture") { picture };
        foreach (var thing in (SceneObject[])[left, right, shown]) _test.Scene.Add(thing);
        var script = new WhatsTheStory { GameplayFsm = _play, BookTextLeft = left, BookTextRight = right, Picture = shown,
            PageSpriteRenderer = picture, Json = new() { Text = $$"""{ "1": {{JsonRecord.Write(data)}} }""" } };
        _test.Scene.Add(new SceneObject("script") { script, _play });
        script.Setup(1);
        return script;
    }
}
