using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.FSMActions.Effects;
using NV.Input;
using Xunit;
using static NV.FSMActions.Effects.Highlight;

namespace NV.App.Tests;

public sealed class EffectActionTests : IDisposable
{
    readonly ActionFixture _test = new();

    public void Dispose() => _test.Dispose();

    SceneObject Thing(params SceneObject[] below)
    {
        var thing = new SceneObject("thing") { new Sprite(), new Clickable() };
        foreach (var child in below) thing.Add(child);
        return _test.Scene.Add(thing);
    }

    /// <summary>Which highlights are on: blink, solid, pulse, outline, line, text.</summary>
    static string On(SceneObject thing) => string.Concat(
        thing.Get<SwapColor>() is { IsOn: true } swap ? swap.Blink ? "b" : "s" : "", thing.Get<PulseScale>() is { IsOn: true } ? "p" : "",
        thing.Get<OutlineSprite>() is { IsOn: true } ? "o" : "", thing.Get<Sprite>()?.Effect?.Kind == Effect.Outline ? "l" : "",
        thing.Get<SmartText>()?.Text.Contains('<') == true ? "t" : "");

    [Theory]
    [InlineData(HighlightBehavior.Blink, "b")]
    [InlineData(HighlightBehavior.Solid, "s")]
    [InlineData(HighlightBehavior.Pulsate, "p")]
    [InlineData(HighlightBehavior.Outline, "o")]
    [InlineData(HighlightBehavior.SpriteOutline, "l")]
    public void A_highlight_goes_by_itself_after_its_time_and_spares_what_cannot_be_clicked(HighlightBehavior kind, string on)
    {
        SceneObject thing = Thing(), selected = Thing(), off = Thing();
        selected.Add(new NVButton());
        selected.Get<NVButton>()!.SelectedState();
        off.Get<Clickable>()!.IsOn = false;
        _test.Enter(new Highlight { ObjectToHighlight = thing, HighlightType = kind, Duration = 0.5f },
            new HighlightArray { ArrayToHighlight = new([selected, off, null]), HighlightType = kind, RequireClickable = true,
                ExcludeSelected = true });
        Assert.Equal((on, "", ""), (On(thing), On(selected), On(off)));
        for (var i = 0; i < 32; i++) _test.Step();
        Assert.Equal(("", Color.White), (On(thing), thing.Get<Sprite>()!.Color));
    }

    [Fact]
    public void An_outline_that_ends_in_grey_stays_away_when_the_colours_return()
    {
        var thing = Thing();
        var outline = thing.Add(new SpriteShaderOutline());
        outline.DoOutline();
        var gray = thing.Add(new GrayEffect());
        Assert.Equal(Effect.Gray, thing.Get<Sprite>()!.Effect?.Kind);
        outline.StopOutline();
        gray.IsOn = false;
        Assert.Null(thing.Get<Sprite>()!.Effect);
    }

    /// <summary>Its state may be entered again before it is over, and for other things.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_highlight_lasts_as_long_as_the_last_visit_wants(bool isArray)
    {
        SceneObject first = Thing(), second = Thing();
        Var<SceneObject?> one = new(first);
        Var<SceneObject?[]> all = new([first]);
        MachineAction action = isArray ? new HighlightArray { ArrayToHighlight = all, Duration = 0.5f }
            : new Highlight { ObjectToHighlight = one, Duration = 0.5f };
        _test.Enter(action);
        for (var i = 0; i < 24; i++) _test.Step();
        _test.Enter(action);
        for (var i = 0; i < 18; i++) _test.Step();
        Assert.Equal("b", On(first));
        (one.Value, all.Value) = (second, [second]);
        _test.Enter(action);
        for (var i = 0; i < 18; i++) _test.Step();
        Assert.Equal(("", "b"), (On(first), On(second)));
        for (var i = 0; i < 18; i++) _test.Step();
        Assert.Equal("", On(second));
    }

    [Fact]
    public void All_highlights_of_an_object_go_at_once_and_a_pulse_prefers_what_is_below_it()
    {
        var child = new SceneObject("child") { new Sprite() };
        SceneObject thing = Thing(child), text = _test.Scene.Add(new SceneObject("text") { new Label("word"), new SmartText() });
        text.Get<SmartText>()!.HighlightAll(Color.Red);
        _test.Enter([.. Enum.GetValues<HighlightBehavior>().Select(kind =>
            new Highlight { ObjectToHighlight = thing, HighlightType = kind, Recursive = true })]);
        Assert.Equal(("sol", "spol"), (On(thing), On(child)));
        _test.Enter(new Unhighlight { ObjectToUnHighlight = thing, UnHighlightType = (UnHighlightBehavior)9 }, new Unhighlight(),
            new UnhighlightArray(),
            new Highlight(), new ConditionalUnhighlight { ObjectToUnHighlight = thing });
        Assert.Equal("sol", On(thing));
        Assert.Equal(["UnhighlightObject: Unsupported highlight type: 9", "Could not unhighlight gameobject due to null",
            "Could not unhighlight array due to null", "Could not highlight gameobject due to null: Blink"], _test.Log);
        _test.Enter(new Unhighlight { ObjectToUnHighlight = thing, Recursive = true },
            new UnhighlightArray { ArrayToUnhighlight = new([text, null]) });
        Assert.Equal("", On(thing) + On(child) + On(text));
    }

    [Fact]
    public void Grey_reaches_hidden_pictures_and_a_fade_only_what_is_shown()
    {
        SceneObject hidden = new("hidden") { new Sprite() }, shown = new("shown") { new Label() }, thing = Thing(hidden, shown);
        hidden.IsActive = false;
        var held = new Fade { ObjectToFade = shown, to = 0.2f, EveryFrame = true, WaitForCompletion = false };
        var waits = new Fade { ObjectToFade = thing, to = 0.5f, duration = 0.2f, EveryFrame = true };
        _test.Enter(new GrayAll { ObjectToGray = thing }, new Fade { ObjectToFade = new SceneObject("empty") }, waits);
        Assert.False(waits.IsFinished || waits.EveryFrame);
        for (var i = 0; i < 15; i++) _test.Step();
        Assert.Equal((0.5f, 0.5f, 1), (thing.Get<Sprite>()!.Color.A, shown.Get<Label>()!.Color.A, hidden.Get<Sprite>()!.Color.A));
        Assert.True(waits.IsFinished && hidden.Get<GrayEffect>()!.IsOn);
        _test.Enter(new UngrayAll { ObjectToUngray = thing }, held);
        _test.Step();
        Assert.Equal((0.2f, false, false), (shown.Get<Label>()!.Color.A, held.IsFinished, hidden.Get<GrayEffect>()!.IsOn));
    }

    [Fact]
    public void Particles_are_stopped_with_or_without_those_that_fly()
    {
        var particles = new Particles { Burst = 9, PlaysAtStart = false };
        var thing = _test.Scene.Add(new SceneObject("stars") { particles });
        _test.Enter(new SetParticleSystemStartColor(),
            new SetParticleSystemStartColorRandom { ParticleSystemGO = thing, Colors = new([Color.Red, Color.Blue]) },
            new PlayParticleEffect { Particle = thing }, new StopParticleEffect { Particle = thing });
        Assert.Equal((2, 9, "Game Object Is Null."), (particles.StartColors.Length, particles.Count, _test.Log.Single()));
        _test.Enter(new PlayParticleEffect { Particle = thing }, new PauseParticleEffect { Particle = thing });
        var count = particles.Count;
        for (var i = 0; i < 600; i++) _test.Step();
        Assert.Equal(count, particles.Count); // they stand still
        _test.Enter(new StopParticleEffect { Particle = thing, Clear = true });
        Assert.Equal(0, particles.Count);
    }
}
