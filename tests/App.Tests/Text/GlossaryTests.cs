using System.Numerics;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public class GlossaryTests
{
    [Fact]
    public void Every_written_form_leads_to_its_entry_and_its_clip()
    {
        using var test = new ActionFixture();
        var play = new StateMachine("Gameplay");
        Var<string[]> words = Array("GlossaryBaseWords"), forms = Array("GlossaryWordPermutations"),
            clips = Array("GlossaryWordPermutationsPaths");
        foreach (var name in (string[])["GlossaryWordSyllabifications", "GlossaryWordPartsOfSpeech", "GlossaryWordExplanations",
            "GlossaryWordExampleSentences", "GlossaryWordIllustrationAltTexts", "GlossaryWordL1Translations"]) Array(name);
        var entries = play.Declare<int[]>("GlossaryIndexLookup", []);
        var parser = new GlossaryLutParser
        {
            _gameplayFSM = play,
            _glossaryJson = new()
            {
                Text = """
                    { "Datasets": { "1": [
                        { "Question": { "QuestionNumber": 7, "GlossaryBaseWord": "stork", "GlossaryWordPermutations": ["stork", "storks"] } },
                        { "Question": { "QuestionNumber": 8, "GlossaryBaseWord": "nest" } },
                        { "Question": { "QuestionNumber": 9, "GlossaryBaseWord": "glide", "GlossaryWordPermutations": ["glide", "glides", "Glide"] } }
                    ] } }
                    """,
            },
        };
        test.Scene.Add(new SceneObject("Glossary") { play, parser });

        parser.SetupDataset(1);
        Assert.Equal(["stork", "nest", "glide"], words.Value);
        Assert.Equal(["stork", "storks", "glide", "glides", "Glide"], forms.Value);
        Assert.Equal([0, 0, 2, 2, 2], entries.Value);
        Assert.Equal((1, -1), (parser.FormOf("Storks,"), parser.FormOf("nest")));
        Assert.Equal(["7_1", "7_2", "9_1", "9_2", "9_3"], clips.Value.Select(clip => clip["GlossaryWordPermutationsAudio".Length..]));
        Assert.Empty(test.Log);

        parser.SetupDataset(2);
        Assert.Equal(("DatasetData Length is 0", 3), (Assert.Single(test.Log), words.Value.Length));

        Var<string[]> Array(string name) => play.Declare<string[]>(name, []);
    }

    [Fact]
    public void An_entry_appears_where_its_word_was_tapped_or_in_the_middle()
    {
        using var run = new SteppedRun();
        var card = new StateMachine("Card");
        foreach (var name in (string[])["Word", "PartOfSpeech", "Definition", "Extra"])
        {
            card.Text(name);
            card.Declare<AudioClip?>(name + "_Audio");
        }
        card.Declare<AudioClip?>("Word_Translation_Audio");
        var (module, word, camera) = (new GlossaryModule { _fsm = card }, new Clickable(), new Camera());
        var scene = Scenes.Create("Glossary");
        scene.Add(new SceneObject("Camera") { LocalPosition = new(1, 0.5f, 0) }).Add(camera);
        scene.Add(new SceneObject("Card") { LocalPosition = new(0, 0, -2) }).Add(module);
        module.Object.Add(card);
        scene.Add(new SceneObject("Word") { word });

        Tap(new(400, 300));
        Assert.Equal(camera.ScreenToWorld(new Vector2(400, 300)) with { Z = -2 }, module.ClickLocation(false));
        Assert.Equal(new Vector3(1, 0.5f, -2), module.ClickLocation(true));
        Tap(new(900, 100));
        Assert.Equal(new Vector3(1, 0.5f, -2), module.ClickLocation(false));

        AudioClip[] clips = [.. "abcde".Select(name => new AudioClip(name.ToString(), [], 1, 48000))];
        module.Setup("stork", clips[0], "noun", clips[1], "a bird", clips[2], "A stork glides.", clips[3], clips[4]);
        Assert.Equal("stork noun a bird A stork glides.",
            $"{card.Get<string>("Word")} {card.Get<string>("PartOfSpeech")} {card.Get<string>("Definition")} {card.Get<string>("Extra")}");
        Assert.Equal(clips, ((string[])["Word_Audio", "PartOfSpeech_Audio", "Definition_Audio", "Extra_Audio", "Word_Translation_Audio"])
            .Select(name => card.Get<AudioClip?>(name)!));

        void Tap(Vector2 place) => word.OnPointerClick(new() { Position = place, PressPosition = place });
    }
}
