using System.Numerics;
using NV.Activities;
using NV.Activities.BrilliantBugs;
using NV.Activities.IntroductionToRhyme;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Network.Cloud.Session;
using Xunit;

namespace NV.App.Tests;

/// <summary>Activities about sounds, with data that can lead them astray.</summary>
public class SoundActivityTests
{
    [Theory, InlineData("ma"), InlineData("ma", "pe")]
    public void After_eight_syllables_another_one_follows_if_there_is_any(params string[] syllables)
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        var attempts = play.Int("attemptNumber");
        foreach (var name in (string[])["totalQuestions", "questionNumber"]) play.Int(name);
        play.Text("skillName");
        SceneObject[] bouncers = [.. Enumerable.Range(0, 3).Select(_ => test.Scene.Add(new SceneObject("bouncer")
            { new SceneObject("label") { new Label(""), new SmartText() } }))];
        var script = new SilabasSaltarinasPractica
        {
            _gamePlayFSM = play, _bouncers = bouncers,
            _json = Questions(Enumerable.Range(0, 8).Select(i =>
                $$"""{ "TargetSound": "{{syllables[i % syllables.Length]}}", "Distractor1": "so", "Distractor2": "lu" }""")),
        };
        script.SetupDataset(1);
        var asked = Enumerable.Range(0, 20).Select(question =>
        {
            script.SetupQuestion(question);
            return Assert.Single(bouncers, CorrectAnswer.IsRight).GetBelow<SmartText>()!.Text;
        }).ToList();
        Assert.Equal(2, attempts.Value);
        Assert.Equal(syllables, asked.Distinct());
        if (syllables.Length > 1) Assert.All(asked.Zip(asked.Skip(1)), pair => Assert.NotEqual(pair.First, pair.Second));
    }

    [Fact]
    public void Only_one_of_the_offered_words_is_heard_in_the_sentence()
    {
        using var test = new ActionFixture();
        var script = new BrilliantBugs
        {
            _gameplayFSM = new("Gameplay"),
            _json = Questions(new[]
                { ("cat", "The cat has a hat."), ("hat", "My hat is red."), ("dog", "Run, dog!"), ("sun", "The sun is up.") }.Select(entry =>
                    $$"""{ "TargetWord": "{{entry.Item1}}", "TargetSentence": "{{entry.Item2}}" }""")),
        };
        script.SetupDataset(1);
        Assert.Equal(["dog", "sun"], script.WordsNotIn("The cat has a hat."));
    }

    [Fact]
    public void Only_the_block_with_the_word_is_right_whatever_was_right_before()
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        play.Int("totalQuestions");
        play.Declare<string[]>("optionTexts", []);
        foreach (var name in (string[])["skillName", "target", "instructSplitWord", "instructWholeWord"]) play.Text(name);
        SceneObject[] blocks = [.. Enumerable.Range(0, 3)
            .Select(_ => test.Scene.Add(new SceneObject("block") { new Label(""), new SmartText() }))];
        var script = new NV.PalabrasPolisilabas.PalabrasPolisilabas
        {
            _gameplayFSM = play, _optionBlocks = blocks,
            _json = Questions(((string[])["casa", "mesa", "luna", "gato", "pera", "dedo"]).Select(word => $$"""
                { "SkillName": "Unir", "InstructionSlowWord": "ca | sa", "Target": "{{word}}", "Distractor1": "sol", "Distractor2": "mar" }
                """)),
        };
        script.SetupDataset(1);
        Assert.Equal(("ca   sa", "casa"), (play.Get<string>("instructSplitWord"), play.Get<string>("instructWholeWord")));
        for (var question = 1; question <= 6; question++)
        {
            script.SetupQuestion(question);
            Assert.Equal(play.Get<string>("target"), Assert.Single(blocks, CorrectAnswer.IsRight).GetBelow<SmartText>()!.Text);
        }
    }

    /// <summary>Passes in all, then what is shown in each, and where its first picture is.</summary>
    [Theory, InlineData(Language.English, "cat 1, bee 2"), InlineData(Language.Spanish, "gato 3, cat 1, bee 2"),
     InlineData(Language.Vietnamese, "cat 1, bee 2")]
    public void Rhymes_are_shown_in_the_students_language_if_there_are_any(Language support, string shown)
    {
        using var test = new ActionFixture();
        SessionData.Instance.SupportLanguage = support;
        var play = new StateMachine("Gameplay");
        var passes = play.Int("int_maxTimesPlayed");
        foreach (var (set, word) in (ReadOnlySpan<(string, string)>)[("L1", "gato"), ("L2.1", "cat"), ("L2.2", "bee")])
        {
            foreach (var kind in (string[])["icons", "audios", "subtitles"]) play.Declare<string[]>($"array_{kind}{set}", [word]);
            play.Declare<SceneObject[]>("array_rollovers" + set, []);
            play.Declare<Picture?>("sprite_bg" + set);
        }
        foreach (var kind in (string[])["icons", "audios", "subtitles", "allText"]) play.Declare<string[]>($"array_{kind}ToUse", []);
        play.Declare<SceneObject[]>("array_rolloversToUse", []);
        var places = play.Declare<Vector3[]>("array_rolloverLocationsToUse", []);
        play.Declare<Picture?>("sprite_bgToUse");
        var script = new IntroductionToRhyme
        {
            _gameplayFSM = play, _json = Questions(new[] { ("English", 1), ("Spanish", 3), ("English", 2) }.Select(record => $$"""
                { "Language": "{{record.Item1}}", "Icon1Position": "{{record.Item2}},0,0", "Icon2Position": "0,0,0",
                    "Icon3Position": "0,0,0", "Icon1AltText": "a", "Icon2AltText": "b", "Icon3AltText": "c" }
                """)),
        };
        script.Setup(1);
        Assert.Equal(shown, string.Join(", ", Enumerable.Range(0, passes.Value).Select(pass =>
        {
            script.SetupQuestion(pass);
            Assert.Equal(3, places.Value.Length);
            return $"{play.Get<string[]>("array_iconsToUse")![0]} {places.Value[0].X}";
        })));
    }

    static TextAsset Questions(IEnumerable<string> questions) => new()
    {
        Text = $$"""{ "Datasets": { "1": [{{string.Join(", ", questions.Select(question => $$"""{ "Question": {{question}} }"""))}}] } }""",
    };
}
