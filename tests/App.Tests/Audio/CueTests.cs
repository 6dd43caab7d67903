using System.Text.Json;
using System.Text.RegularExpressions;
using NV.Activities.WhatsTheStory;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public class CueTests
{
    static TextAsset File(params IEnumerable<(string Name, float Time)> cues) =>
        new() { Text = JsonSerializer.Serialize(new { cues = cues.Select(cue => new { cue.Name, cue.Time, Type = 0 }) }) };

    /// <summary>A text with a highlighter.</summary>
    static SmartText Show(AudioFixture audio, string text)
    {
        var smart = new SmartText();
        audio.Scene.Add(new SceneObject("text") { new Label(text), smart, new CuePointHighlighter() });
        return smart;
    }

    static (int Place, string Word) Lit(SmartText text) =>
        Regex.Match(text.TextComponent.Text, "<mark[^>]*>(.*?)</mark>") is { Success: true } mark
            ? (mark.Index, mark.Groups[1].Value) : (-1, "");

    /// <summary>Also those that come again, alone or within another.</summary>
    [Theory]
    [InlineData("The hen’s well-known hat: the hen is well. “Well!” says Hen 2 at two o’clock. The clock has 1,000 hens on it.")]
    [InlineData("¿Qué ve la niña? ¡El pingüino! —dice él—. Él ve a la niña y a Ñico, y él se va.")]
    public void Every_word_lights_up_in_its_turn(string text)
    {
        using var audio = new AudioFixture();
        var smart = Show(audio, text);
        var words = TextLayout.WordPattern.Matches(text);
        var file = File(words.Select(word => ("Highlight::" + word.Value, 0f))); // all at once: one a frame
        audio.Manager.PlayAudioOnChannel(AudioFixture.Clip("passage", 9), AudioChannel.Instruction, audioSourceCallback: source =>
            audio.Cues.Setup(source, file, true));
        foreach (Match word in words)
        {
            audio.Run.Frame();
            Assert.Equal((word.Index, word.Value), Lit(smart));
        }
    }

    [Fact]
    public void A_page_that_scrolls_goes_on_with_the_voice()
    {
        using var audio = new AudioFixture();
        string[] words = [.. Enumerable.Range(0, 20).Select(i => "word" + (char)('a' + i))];
        var smart = new SmartText();
        var page = new Rectangle(300, 1200) { AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1), Pivot = new(0.5f, 1) };
        var view = new ScrollView { Content = page };
        audio.Scene.Add(new SceneObject("canvas")
        {
            new Canvas(), new Rectangle(800, 600), new SceneObject("view") { new Rectangle(300, 200), view, new SceneObject("page")
                { page, new Label(string.Join('\n', words)) { Size = 40 }, smart, new CuePointHighlighter() } },
        });
        audio.Manager.PlayAudioOnChannel(AudioFixture.Clip("passage", 30), AudioChannel.Instruction, audioSourceCallback: source =>
            audio.Cues.Setup(source, File(words.Select((word, i) => ("Highlight::" + word, (float)i))), true));
        audio.Run.Play(10.9);
        Rect window = new(-150, -100, 300, 200), place = smart.WordRectFrom("wordk", 0, 0)!.Value;
        Assert.True(view.VerticalPosition < 0.9f);
        Assert.InRange(view.Object.ToLocal(new(place.Center, 0)).Y, window.Bottom, window.Top);
    }

    [Fact]
    public void Two_texts_follow_two_voices_at_once()
    {
        using var audio = new AudioFixture();
        SmartText[] texts = [Show(audio, "one two"), Show(audio, "three four")];
        foreach (var text in texts)
        {
            var source = new AudioSource { Clip = AudioFixture.Clip(text.Text, 9) };
            audio.Scene.Add(new SceneObject("voice") { source });
            text.Get<CuePointHighlighter>()!.Setup(source, text, File(text.Words().Select((word, i) => ("Highlight::" + word, i + 0.5f))),
                true, null, false, null, 0, false);
            source.Play();
        }
        audio.Run.Play(0.6);
        Assert.Equal(["one", "three"], texts.Select(text => Lit(text).Word));
        audio.Run.Play(1);
        Assert.Equal(["two", "four"], texts.Select(text => Lit(text).Word));
    }

    [Theory]
    [InlineData("Highlight::nin~o", CuePointTypes.Highlight, "niño")]
    [InlineData("WordHighlights::ping\u0075~ino", CuePointTypes.Highlight, "pingüino")]
    [InlineData("subtitle::Look: a \\\"hen\\\"", CuePointTypes.Subtitle, "Look: a \"hen\"")]
    [InlineData("N~: cat", CuePointTypes.Legacy, "N~: cat")]
    [InlineData("Pause::", CuePointTypes.Unknown, "")]
    public void Names_tell_what_a_mark_is(string written, CuePointTypes type, string name)
    {
        using var audio = new AudioFixture();
        var cue = audio.Cues.CuePointCalculate(null, File(("gone", 0), (written, 1)), [0])!.Single();
        Assert.Equal((type, name), (cue.Type, cue.Name));
    }

    [Fact]
    public void Marks_that_only_count_take_the_words_in_order()
    {
        using var audio = new AudioFixture();
        var smart = Show(audio, "One <b>two</b> three");
        var source = audio.Manager.InstructionAndSingleSource;
        smart.Object.Get<CuePointHighlighter>()!.Setup(source, smart, File(("Marker 01", 0.2f), ("whatever", 0.4f)), true, null, false,
            null, 0, false);
        source.Clip = AudioFixture.Clip("count");
        source.Play();
        audio.Run.Play(0.1);
        Assert.Equal("", Lit(smart).Word);
        audio.Run.Play(0.2);
        Assert.Equal("One", Lit(smart).Word);
        audio.Run.Play(0.2);
        Assert.Equal("two", Lit(smart).Word);
    }

    /// <summary>Twice: places are counted from the beginning. The other side has the same words, and is read afterwards.</summary>
    [Fact]
    public void A_page_goes_on_where_something_was_explained()
    {
        using var audio = new AudioFixture();
        var (left, right) = (Show(audio, "The hen sees the cat, and the cat sees the hen."), Show(audio, "The cat runs."));
        var reader = new PageVoice { _sides = [left, right] };
        audio.Scene.Add(new SceneObject("page") { reader });
        reader.Begin(AudioFixture.Clip("left", 11), Cues(left), AudioFixture.Clip("right", 3), Cues(right));
        foreach (var (seconds, word) in ((float, string)[])[(4.5f, "cat"), (2.5f, "the")])
        {
            audio.Run.Play(seconds);
            Assert.Equal((word, ""), (Lit(left).Word, Lit(right).Word));
            reader.Start(reader.Explain(AudioFixture.Clip("meaning", 1)));
            audio.Run.Play(0.5f);
            Assert.Equal("meaning", audio.Playing);
            audio.Run.Play(1);
            reader.GoOn();
        }
        audio.Run.Play(4.5f);
        Assert.Equal((left.Text.LastIndexOf("hen", StringComparison.Ordinal), "hen"), Lit(left));
        audio.Run.Play(2);
        Assert.Equal(("", "cat"), (Lit(left).Word, Lit(right).Word));

        static TextAsset Cues(SmartText text) => File(text.Words().Select((word, i) => (word, (float)i)));
    }

    /// <summary>
    /// Touched again, it begins at the first word; cut short, it leaves neither word nor caption behind. Captions are switched on while it
    /// speaks.
    /// </summary>
    [Fact]
    public void A_text_can_be_read_again_and_cut_short()
    {
        using var audio = new AudioFixture();
        var smart = Show(audio, "Hop, hop, hop!");
        var (panel, ends) = (new SceneObject("panel") { new Rectangle(), new Label() }, 0);
        var captions = new SubtitleManager { _subtitlePanel = panel.Rectangle!, _subtitleText = panel.Get<Label>()! };
        var reader = new InteractiveAudio
        {
            AudioClips = [AudioFixture.Clip("one"), null, AudioFixture.Clip("two")],
            CuePoints = [File(("Subtitle::Hop, hop", 0), ("hop", 0), ("hop", 0.5f)), null, File(("Subtitle::Hop!", 0), ("hop", 0))],
            OnEnd = () => ends++,
        };
        audio.Scene.Add(new SceneObject("captions") { captions, panel });
        audio.Scene.Add(new SceneObject("reader") { reader });
        for (var time = 1; time <= 2; time++)
        {
            reader.PlayAudio();
            audio.Run.Play(0.2);
            captions.EventRegisterState(true);
            Assert.Equal((0, true), (Lit(smart).Place, panel.IsActive));
            audio.Run.Play(0.5);
            Assert.Equal(5, Lit(smart).Place);
            audio.Run.Play(0.5);
            Assert.Equal(10, Lit(smart).Place);
            Assert.EndsWith(">Hop!", panel.Get<Label>()!.Text);
            audio.Run.Play(1);
            Assert.Equal(("", false, time), (Lit(smart).Word, panel.IsActive, ends));
        }
        reader.PlayAudio();
        audio.Run.Play(0.2);
        audio.Play("something else, which has no marks");
        audio.Run.Play(0.5);
        Assert.Equal("something else, which has no marks", audio.Playing); // the rest of the text doesn't cut it off
        audio.Run.Play(1.1);
        Assert.Equal(("", false, 3), (Lit(smart).Word, panel.IsActive, ends));
    }

    /// <summary>The end of the first clip falls into a slow frame, and its last words with it; or the whole clip does.</summary>
    [Theory, InlineData(1, 0.78), InlineData(0.2f, 0.02)]
    public void A_text_goes_on_behind_words_that_nobody_saw(float length, double seen)
    {
        using var audio = new AudioFixture();
        var smart = Show(audio, "Hop, hop, hop! Hop, hop!");
        var reader = new InteractiveAudio
        {
            AudioClips = [AudioFixture.Clip("one", length), AudioFixture.Clip("two")],
            CuePoints = [File(("hop", 0), ("hop", 0.8f * length), ("hop", 0.9f * length)), File(("hop", 0), ("hop", 0.5f))],
        };
        audio.Scene.Add(new SceneObject("reader") { reader });
        reader.PlayAudio();
        audio.Run.Play(seen);
        Assert.Equal(0, Lit(smart).Place);
        audio.Run.Frame(0.25);
        audio.Run.Play(0.2);
        Assert.Equal(15, Lit(smart).Place);
        audio.Run.Play(0.5);
        Assert.Equal(20, Lit(smart).Place);
    }

    /// <summary>The second clip has marks that only light up words, or says an answer, which stays unwritten.</summary>
    [Theory]
    [InlineData("Highlight::hen")]
    [InlineData("Subtitle::hen")]
    public void A_caption_does_not_outlast_a_clip_without_any(string mark)
    {
        using var audio = new AudioFixture();
        var panel = new SceneObject("panel") { new Rectangle(), new Label() };
        var captions = new SubtitleManager { _subtitlePanel = panel.Rectangle!, _subtitleText = panel.Get<Label>()! };
        audio.Scene.Add(new SceneObject("captions") { captions, panel });
        foreach (var answer in (string[])["hen", "cat"])
            audio.Scene.Add(new SceneObject(answer) { new CorrectAnswer(), new Label { Text = answer } });
        captions.EventRegisterState(true);
        audio.Manager.ClipPlayed += (_, played) => audio.Cues.FollowCaptions(audio.Manager.InstructionAndSingleSource,
            File((played.ClipToPlay.Name == "tap" ? "Subtitle::Tap" : mark, 0)));
        audio.Manager.PlayAudioOnChannel([AudioFixture.Clip("tap", 0.6f), AudioFixture.Clip("hen")], AudioChannel.Instruction, 1, null, null,
            1, false);
        audio.Run.Play(0.5);
        Assert.True(panel.IsActive);
        audio.Run.Play(0.9);
        Assert.False(panel.IsActive);
    }

    [Fact]
    public void The_last_caption_stays_until_a_child_has_read_it()
    {
        using var audio = new AudioFixture();
        var panel = new SceneObject("panel") { new Rectangle(), new Label() };
        var captions = new SubtitleManager { _subtitlePanel = panel.Rectangle!, _subtitleText = panel.Get<Label>()! };
        audio.Scene.Add(new SceneObject("captions") { captions, panel });
        captions.EventRegisterState(true);
        audio.Manager.ClipPlayed += (_, played) => audio.Cues.FollowCaptions(audio.Manager.InstructionAndSingleSource,
            File(($"Subtitle::{played.ClipToPlay.Name}", 0)));
        audio.Play("Tap the picture of the red hen.");
        audio.Run.Play(2.5);
        Assert.True(panel.IsActive); // the voice has long ended
        audio.Play("Hop!");
        audio.Run.Play(0.2);
        Assert.EndsWith(">Hop!", panel.Get<Label>()!.Text);
        audio.Run.Play(2);
        Assert.False(panel.IsActive);
    }

    [Fact]
    public void A_caption_leaves_the_place_of_a_text_that_comes_up_and_is_back_for_the_next_talk()
    {
        using var audio = new AudioFixture();
        var panel = new SceneObject("panel") { new Rectangle(300, 0), new Label() };
        var text = new SceneObject("text") { new Label("Read this.") { Alignment = TextAlignment.Center } };
        var captions = new SubtitleManager { _subtitlePanel = panel.Rectangle!, _subtitleText = panel.Get<Label>()! };
        text.Add(new Rectangle(400, 100, captions._bottomPosition.X, captions._bottomPosition.Y));
        text.IsActive = false;
        audio.Scene.Add(new SceneObject("canvas") { new Canvas { IsOverScreen = true }, text,
            new SceneObject("captions") { new Rectangle(), captions, panel } });
        captions.EventRegisterState(true);
        audio.Manager.ClipPlayed += (_, played) => audio.Cues.FollowCaptions(audio.Manager.InstructionAndSingleSource,
            File(($"Subtitle::{played.ClipToPlay.Name}", 0)));
        audio.Play("Hop!");
        audio.Run.Play(0.2);
        Assert.Equal(captions._bottomPosition, panel.LocalPosition);
        text.IsActive = true;
        audio.Run.Play(0.4);
        Assert.Equal(captions._topPosition, panel.LocalPosition);
        text.IsActive = false;
        audio.Run.Play(2);
        audio.Play("Hop!");
        audio.Run.Play(0.2);
        Assert.Equal(captions._bottomPosition, panel.LocalPosition);
    }
}
