using System.Numerics;
using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.FSMActions.Effects;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public class ButtonTests
{
    static (NVButton Button, Clickable Clickable) Add(SceneObject parent, Action<NVButton>? setUp = null)
    {
        var button = new NVButton { _useSelectionState = true };
        setUp?.Invoke(button);
        var clickable = new Clickable();
        parent.Add(new SceneObject("button") { new Sprite { Color = Color.Green }, clickable, button });
        return (button, clickable);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_disabled_button_looks_so_while_its_effects_wait(bool pulses)
    {
        using var stepped = new SteppedRun();
        var (button, clickable) = Add(Scenes.Create("Test").Add(new SceneObject("group")));
        Component effect = pulses ? new PulseColor { NewColor = Color.Black } : new SwapColor { RequireClickable = true };
        button.Object.Add(effect);
        if (effect is SwapColor swap) swap.Highlight(Color.Black, blink: true);
        stepped.Play(0.2);
        clickable.Enabled = false;
        for (var time = 0; time < 20; time++)
        {
            stepped.Play(0.1);
            Assert.Equal(button.DisabledColor, button.MyColor);
        }
        effect.IsOn = false;
        Assert.Equal(button.DisabledColor, button.MyColor);
        clickable.Enabled = true;
        Assert.Equal(Color.Green, button.MyColor);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_copy_of_a_button_in_use_looks_like_a_new_one(bool isOutlined)
    {
        using var stepped = new SteppedRun();
        var group = Scenes.Create("Test").Add(new SceneObject("group"));
        var (button, clickable) = Add(group, button => (button._pressScale, button._disabledScale) = (new(1.5f), new(0.5f)));
        button.Object.LocalScale = new(2);
        button.UpdateScale();
        if (isOutlined) button.Object.Add(new OutlineSprite());
        else clickable.Enabled = false;
        stepped.Play(0.1);
        var copy = button.Object.Copy(group);
        copy.Get<Clickable>()!.Enabled = true;
        if (isOutlined) copy.Get<OutlineSprite>()!.IsOn = false;
        stepped.Play(0.1);
        Assert.Equal((new Vector3(2), Color.Green), (copy.LocalScale, copy.LookColor));
        copy.Get<NVButton>()!.PressState();
        Assert.Equal(new Vector3(3), copy.LocalScale);
        Assert.Equal(isOutlined ? 1 : 0, copy.Children.Count);
    }

    /// <summary>Two cubes that share a red and a green material, one of them a button with another below it.</summary>
    [Theory, InlineData(-1, false, "dd rg rg"), InlineData(1, false, "rd rg rg"), InlineData(7, true, "dd dd rg")]
    public void A_solid_button_is_coloured_alone_and_gets_its_colours_back(int part, bool withChildren, string disabled)
    {
        using var stepped = new SteppedRun();
        Material[] materials = [new(Color.Red), new(Color.Green)];
        var mesh = new Mesh().Box(0, default, new(1)).Box(1, default, new(2));
        Model own = new(mesh, materials), child = new(mesh, materials), other = new(mesh, materials);
        var (button, clickable) = (new NVButton { _materialIndex = part, _includeChildMeshRenderers = withChildren }, new Clickable());
        Scenes.Create("Test").Add(new SceneObject("Things") { new Diorama(), new SceneObject("Other") { other },
            new SceneObject("Button") { own, clickable, button, new SceneObject("Child") { child } } });
        stepped.Frame();
        Assert.Equal("rg rg rg", Look());
        clickable.Enabled = false;
        Assert.Equal(disabled, Look());
        Assert.Equal(button.DisabledColor, button.MyColor);
        clickable.Enabled = true;
        var swap = button.Object.Add(new SwapColor());
        swap.Highlight(button.DisabledColor);
        Assert.Equal(disabled, Look());
        swap.IsOn = false;
        Assert.Equal("rg rg rg", Look());
        Assert.Same(materials[0], own.Seen(0));

        string Look() => string.Join(' ', new[] { own, child, other }.Select(model => string.Concat(Enumerable.Range(0, 2)
            .Select(i => model.Seen(i)!.Color is var color && color == Color.Red ? 'r' : color == Color.Green ? 'g' : 'd'))));
    }

    [Fact]
    public void One_of_a_group_is_selected()
    {
        using var stepped = new SteppedRun();
        var group = Scenes.Create("Test").Add(new SceneObject("group"));
        var (a, _) = Add(group);
        var (b, clickable) = Add(group);
        var (free, _) = Add(group, button => button._excludeFromGroup = true);
        free.SelectedState();
        a.SelectedState();
        b.SelectedState();
        Assert.Equal((NVButtonState.Normal, NVButtonState.Selected, NVButtonState.Selected),
            (a.ButtonState, b.ButtonState, free.ButtonState));

        clickable.Enabled = false;
        Assert.Equal(NVButtonState.Disable, b.ButtonState);
        Assert.Null(b.GetLastSelectedInGroup());
        clickable.Enabled = true;
        Assert.Equal((NVButtonState.Normal, Color.Green), (b.ButtonState, b.MyColor));
    }

    [Fact]
    public void States_scale_and_tint_relative_to_the_object()
    {
        using var stepped = new SteppedRun();
        var parent = Scenes.Create("Test").Add(new SceneObject("parent") { LocalScale = Vector3.One });
        var target = new SceneObject("button") { new Sprite { Color = new(0.5f, 1, 1) },
            new NVButton { _pressScale = new(1.1f, 1.1f, 1), _multiplicitive = true, _pressColor = new(1, 0.5f, 1) } };
        target.LocalScale = new(2, 2, 1);
        parent.Add(target);
        var button = target.Get<NVButton>()!;
        button.PressState();
        Assert.Equal(new Vector3(2.2f, 2.2f, 1), target.LocalScale);
        Assert.True(button.MyColor.IsNear(new(0.5f, 0.5f, 1)));
    }

    [Fact]
    public void What_can_be_tapped_after_an_instruction_pulses_meanwhile_each_time()
    {
        using var stepped = new SteppedRun();
        var target = Scenes.Create("Test").Add(new SceneObject("picture") { new Sprite { Color = Color.Green }, new Clickable() });
        for (var time = 0; time < 2; time++)
        {
            Clickable.InputDisabled = true;
            HighlightHelpers.HighlightObject(Highlight.HighlightBehavior.Pulsate, target, true, Color.Red);
            stepped.Play(0.2);
            Assert.True(target.LocalScale.X > 1.01f);
            HighlightHelpers.UnhighlightObject(target, false, UnHighlightBehavior.All);
            Clickable.InputDisabled = false;
        }
        target.Add(new PulseColor { NewColor = Color.Red, RequireClickableEnabled = true });
        stepped.Play(0.2);
        var before = target.LookColor;
        Clickable.InputDisabled = true;
        stepped.Play(0.1);
        Assert.Equal(before, target.LookColor); // colours wait until it can be tapped
    }

    [Fact]
    public void A_highlight_drawn_in_its_own_way_gives_the_usual_line_back()
    {
        using var stepped = new SteppedRun();
        var (look, line) = (new Sprite(), new SpriteShaderOutline());
        Scenes.Create("Test").Add(new SceneObject("picture") { look, line });
        line.DoOutline(Color.Red, false);
        line.DoHighlight(Color.Blue, new(Effect.Silhouette));
        Assert.Equal(Effect.Silhouette, look.Effect!.Kind);
        line.StopHighlight();
        Assert.Equal((Effect.Outline, Color.Red), (look.Effect.Kind, look.Effect.Color(Effect.OutlineColor)));
    }

    [Fact]
    public void A_disabled_answer_can_be_highlighted()
    {
        using var stepped = new SteppedRun();
        var (button, clickable) = Add(Scenes.Create("Test").Add(new SceneObject("group")));
        clickable.Enabled = false;
        HighlightHelpers.HighlightObject(Highlight.HighlightBehavior.Solid, button.Object, false, Color.Red);
        Assert.Equal(Color.Red, button.MyColor);
        HighlightHelpers.UnhighlightObject(button.Object, false, UnHighlightBehavior.Solid);
        Assert.Equal(button.DisabledColor, button.MyColor);
        clickable.Enabled = true;
        Assert.Equal(Color.Green, button.MyColor);
    }

    [Fact]
    public void Highlights_leave_nothing_behind_even_when_input_is_off_meanwhile()
    {
        using var stepped = new SteppedRun();
        var target = Scenes.Create("Test").Add(new SceneObject("picture") { new Sprite { Color = Color.Green }, new Clickable() });
        var look = target.Get<Sprite>()!;
        var swap = target.Add(new SwapColor { RequireClickable = true });
        var pulse = target.Add(new PulseScale { RequireClickableEnabled = true });
        var line = target.Add(new SpriteShaderOutline { RequireClickableEnabled = true });
        var copy = target.Add(new OutlineSprite { RequireClickableEnabled = true });
        swap.Highlight(Color.Red, blink: true);
        line.DoOutline(Color.Red, false);
        line.DoHighlight(Color.Blue);
        line.StopHighlight();
        Assert.Equal(Color.Red, look.Effect!.Color(Effect.OutlineColor));
        line.StopOutline();
        line.DoHighlight(Color.Blue);
        line.DoHighlight(Color.Blue); // given twice, and taken away once
        line.StopHighlight();
        Assert.Null(look.Effect);
        line.DoOutline(Color.Red, false);
        stepped.Play(0.1);
        Assert.NotEqual(Vector3.One, target.LocalScale);

        Clickable.InputDisabled = true;
        swap.IsOn = pulse.IsOn = line.IsOn = copy.IsOn = false;
        stepped.Play(1);
        Assert.Equal((Color.Green, null), (look.Color, look.Effect));
        Assert.True(Vector3.Distance(Vector3.One, target.LocalScale) < 1e-4f, target.LocalScale.ToString());
    }

    /// <summary>The pointer leaves while they are shown.</summary>
    [Theory, InlineData(UnHighlightBehavior.Solid), InlineData(UnHighlightBehavior.Pulsate), InlineData(UnHighlightBehavior.Outline)]
    public void Highlights_that_begin_under_the_pointer_leave_the_button_as_it_was(UnHighlightBehavior kind)
    {
        using var stepped = new SteppedRun();
        var (button, _) = Add(Scenes.Create("Test").Add(new SceneObject("group")), button => button.HoverScale = new(1.5f));
        for (var time = 0; time < 2; time++)
        {
            button.HoverState();
            HighlightHelpers.HighlightObject(Enum.Parse<Highlight.HighlightBehavior>(kind.ToString()), button.Object, false, Color.Red);
            stepped.Play(0.1);
            button.NormalState();
            HighlightHelpers.UnhighlightObject(button.Object, false, kind);
            stepped.Play(0.1);
            Assert.Equal(Color.Green, button.MyColor);
            Assert.Equal(1, button.Object.LocalScale.X, 1e-5f);
        }
    }

    [Fact]
    public void Blinking_rests_at_the_end_of_a_period()
    {
        using var stepped = new SteppedRun();
        var target = Scenes.Create("Test").Add(new SceneObject("picture") { new Sprite() });
        var swap = target.Add(new SwapColor { _interval = 0.1f, _dutyCycle = 0.5f, _period = 10 });
        swap.HighlightColor = Color.Red;
        swap.Blink = true;
        var seen = new List<bool>();
        for (var i = 0; i < 12; i++)
        {
            stepped.Play(0.1);
            seen.Add(target.Get<Sprite>()!.Color == Color.Red);
        }
        Assert.Equal([true, false, true, false, true, false, false, false, false, false], seen.Take(10));
        Assert.True(seen[10]);
    }
}
