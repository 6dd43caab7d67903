using NV.Actions.Input;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public class ButtonActionTests
{
    static SceneObject Button(string name, params SceneObject[] below)
    {
        var target = new SceneObject(name) { new Sprite { Color = Color.Green }, new BoxCollider(), new Clickable(), new NVButton() };
        foreach (var child in below) target.Add(child);
        return target;
    }

    [Fact]
    public void Colours_of_states_wait_until_the_state_is_shown()
    {
        using var test = new ActionFixture();
        var (target, related) = (test.Scene.Add(Button("button")), new RelatedButton());
        var button = target.Get<NVButton>()!;
        target.Add(new SceneObject("related") { related });
        test.Enter(
            new NVButtonChangeButtonStateColor { Button = button, ButtonState = NVButtonState.Hover, NewColor = Color.Red },
            new NVButtonChangeButtonStateColor { Button = button, ButtonState = NVButtonState.Selected, NewColor = Color.Red },
            new NVButtonGameObjectChangeStateColor { ButtonGameObject = target, ApplyToRelatedButtonChildren = true,
                ButtonState = NVButtonState.Press, NewColor = Color.Blue });
        Assert.Equal((Color.Green, Color.White), (button.MyColor, related._pressedColorOverride));
        Assert.Equal(["NVButtonVisualState: Use of unsupported state [Selected]"], test.Log);

        Var<bool> isHover = new(false);
        test.Enter(
            new NVButtonVisualState { Button = button, ButtonState = NVButtonState.Hover },
            new NVButtonStateTest { Button = target, CheckState = NVButtonState.Hover, Evaluated = isHover },
            new NVButtonGameObjectChangeStateColor { ButtonGameObject = target, ApplyToRelatedButton = true,
                ApplyToRelatedButtonChildren = true, ButtonState = NVButtonState.Press, NewColor = Color.Blue });
        Assert.Equal((Color.Red, true, Color.Blue, Color.Blue), (button.MyColor, isHover.Value, related._pressedColorOverride,
            button.PressColor));
    }

    [Fact]
    public void States_reach_hidden_buttons_and_spare_those_that_cannot_be_clicked()
    {
        using var test = new ActionFixture();
        SceneObject hidden = Button("hidden"), off = Button("off"), parent = test.Scene.Add(new SceneObject("parent") { hidden, off });
        hidden.IsActive = false;
        off.Get<Clickable>()!.IsOn = false;
        off.Get<NVButton>()!.NormalState();
        test.Enter(
            new NVButtonVisualStateAsGameObject { Button = parent, Recursive = true, RequireActiveClickable = true,
                ButtonState = NVButtonState.Press },
            new NVButtonVisualStateAsGameObject { Button = parent }, new NVButtonGameObjectChangeStateScale { ButtonGameObject = parent },
            new NVButtonGameObjectChangeStateColor());
        Assert.Equal((NVButtonState.Press, NVButtonState.Normal), (hidden.Get<NVButton>()!.ButtonState, off.Get<NVButton>()!.ButtonState));
        Assert.Equal(["NVButton Visual State As Game Object: Game Object must have an NVButton component", "No NVButtons found",
            "ButtonGameObject is null"], test.Log);
    }

    [Fact]
    public void Things_are_switched_one_by_one_or_with_what_is_shown_below_them()
    {
        using var test = new ActionFixture();
        SceneObject hidden = Button("hidden"), shown = Button("shown"), a = test.Scene.Add(Button("a", hidden, shown)),
            b = test.Scene.Add(Button("b")), c = test.Scene.Add(Button("c"));
        hidden.IsActive = false;
        Clickable Of(SceneObject target) => target.Get<Clickable>()!;
        test.Enter(new DisableClickable { Gameobject = a, DisableChildClickables = true });
        Assert.Equal((false, false, true, NVButtonState.Disable),
            (Of(a).IsOn, Of(shown).IsOn, Of(hidden).IsOn, a.Get<NVButton>()!.ButtonState));

        Var<SceneObject?[]> all = new([a, b, c, null]);
        test.Enter(
            new EnableClickableArray { GameObjects = all, SetEnabledArray = new Var<bool[]?>([true, false]),
                OnlyClickableComponent = true },
            new EnableColliderArray { GameObjects = new([a]), SetEnabled = false });
        Assert.Equal((true, false, true), (Of(a).IsOn, Of(b).IsOn, Of(c).IsOn));
        // nobody told them
        Assert.Equal((NVButtonState.Disable, NVButtonState.Normal), (a.Get<NVButton>()!.ButtonState, b.Get<NVButton>()!.ButtonState));
        Assert.False(a.Get<BoxCollider>()!.IsOn);
        Assert.Equal(["insuffecient length of array provided in EnableClickableArray", "Gameobject is null"], test.Log);

        Clickable.InputDisabled = true;
        Var<bool> isEnabled = new(true);
        Var<bool[]> areEnabled = new([]);
        test.Enter(new IsClickableEnabled { Gameobject = a, IsEnabled = isEnabled },
            new IsClickableEnabledArray { GameObjects = new([a, b, a]), IsEnabled = areEnabled });
        Assert.False(isEnabled.Value);
        Assert.Equal([true, false, false], areEnabled.Value);
    }
}
