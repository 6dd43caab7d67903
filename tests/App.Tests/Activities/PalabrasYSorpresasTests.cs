/*
 * Checks that three words of a sentence give way to pictures: each word becomes a gap with a box
 * over it, and the wait of its icon is set to the word's cue point. Each case builds a scene from
 * the script, its state machine, the text and three icons and boxes. It then runs SetupDataset
 * before SetupSentence and reads the results from the machines and from the laid-out text.
 */
using System.Text.Json.Nodes;
using NV.Activities.PalabrasYSorpresas;
using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public sealed class PalabrasYSorpresasTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// Cues are zero-based positions among the parts split at spaces, in the order of the words
    /// array. A part of a longer word does not count, as "sol" in "girasol", and a repeated word
    /// counts where it comes first: "luna" stands at 4 and 10 in the second sentence and gives 4.
    /// </summary>
    [Theory]
    [InlineData("El girasol mira el sol, la luna y un gato.", new[] { "sol", "luna", "gato" }, new[] { 4, 6, 9 })]
    [InlineData("¿Ve el gato la luna? Sí, el gato ve la luna y el sol.", new[] { "luna", "gato", "sol" }, new[] { 4, 2, 13 })]
    [InlineData("Sobre la larga mesa del comedor está el gato con la luna y el sol.", new[] { "gato", "luna", "sol" },
        new[] { 8, 11, 14 })]
    public void A_picture_stands_in_the_gap_of_its_word_and_lights_up_while_that_is_said(string sentence, string[] words, int[] cues)
    {
        _play.Declare<string[]>("wordTexts", []);
        _play.Declare<string[]>("articleTexts", []);
        _play.Declare<int[]>("cuesToRemove", []);
        _play.Declare<float[]>("cuePoints", [.. sentence.Split(' ').Select((_, i) => i * 0.5f)]);
        var text = new SmartText { _autoResizeCollider = false };
        var script = new PalabrasYSorpresas
        {
            _gameplayFSM = _play, _sentence = text, _sentenceBoxes = [new("1"), new("2"), new("3")],
            _sentenceIcons = [Icon(), Icon(), Icon()],
            _json = new() { Text = new JsonObject { ["Datasets"] = new JsonObject { ["3"] = new JsonArray(new JsonObject { ["Question"] =
                new JsonObject { ["Word1"] = words[0], ["Word2"] = words[1], ["Word3"] = words[2], ["RebusSentence"] = sentence } }) } }
                .ToJsonString() },
        };
        _test.Scene.Add(new SceneObject("Sentence") { text, new Label("") { Size = 3.8f, BoxSize = new(7.5f, 0), Alignment =
            TextAlignment.Left } });
        _test.Scene.Add(new SceneObject("Script") { script, _play });
        foreach (var icon in script._sentenceIcons) _test.Scene.Add(new SceneObject("Icon") { icon });
        foreach (var box in script._sentenceBoxes) _test.Scene.Add(box);
        script.SetupDataset(3);
        script.SetupSentence();

        Assert.Equal(cues, _play.Get<int[]>("cuesToRemove"));
        Assert.Equal(cues.Select(cue => cue * 0.5f), script._sentenceIcons.Select(icon => icon.Get<float>("highlightWait1")));
        // Except drops the three words wherever they occur, so the second "luna" and "gato" of the
        // second sentence may not remain in the text either.
        Assert.Equal(sentence.Split(' ').Select(word => word.Trim('.', ',', '¿', '?')).Except(words).Order(),
            text.Words().Distinct().Order());
        Assert.All(script._sentenceBoxes, box =>
        {
            Assert.InRange(box.Position.X, -3.75f, 2.8f);
            var under = text.ForcedTextInfo.Characters.Single(letter => Math.Abs(text.CharacterRect(letter).Left - box.Position.X) < 0.001f
                && Math.Abs(text.CharacterRect(letter).Top - 0.25f - box.Position.Y) < 0.001f);
            // Seven spaces lie before the character under the box and five after it, so a gap that
            // is too narrow, or a box at the edge of its gap, fails here.
            Assert.Equal(new string(' ', 13), text.Text.Substring(under.Text - 7, 13));
        });

        static StateMachine Icon()
        {
            var machine = new StateMachine("Icon");
            machine.Float("highlightWait1");
            machine.Float("highlightWait2");
            return machine;
        }
    }
}
