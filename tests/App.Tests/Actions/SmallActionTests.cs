using System.Numerics;
using NV.Actions.Engine;
using NV.Actions.Logic;
using NV.Actions.Math;
using NV.Actions.Text;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Engine;
using NV.FSMActions.Engine.ColorAndMaterialActions;
using NV.Input;
using Nv.Actions.Math;
using Xunit;

namespace NV.App.Tests;

/// <summary>Actions that compute, compare, place and size something, and are done.</summary>
public sealed class SmallActionTests : IDisposable
{
    readonly ActionFixture _actions = new();

    public void Dispose() => _actions.Dispose();

    public static TheoryData<Func<Var, MachineAction>, Var, object> Computations => new()
    {
        { result => new IntMod { integer1 = -7, integer2 = 3, storeResult = (Var<int>)result }, 9, -1 },
        { result => new IntMod { integer1 = 7, integer2 = 0, storeResult = (Var<int>)result }, 9, 7 },
        { result => new IntMod { integer1 = int.MinValue, integer2 = -1, storeResult = (Var<int>)result }, 9, 0 },
        { result => new IntInRange { Value = 5, LowBound = 5, HighBound = 5, StoreResult = (Var<bool>)result }, false, true },
        { result => new IntInRange { Value = 4, LowBound = 5, HighBound = 10, StoreResult = (Var<bool>)result }, true, false },
        { result => new FloatLerp { startFloat = 2, endfloat = 4, amount = 1.5f, storeResult = (Var<float>)result }, 0f, 4f },
        { result => new FloatRemap { theFloat = 150, storeResult = (Var<float>)result }, 0f, 1.5f },
        { result => new FloatRemap { theFloat = 150, baseEnd = 0, targetStart = 2, storeResult = (Var<float>)result }, 0f, 2f },
        { result => new StringIndexOf { SourceString = "Casa", PatternToFind = "SA", Index = (Var<int>)result }, 9, 2 },
        { result => new StringIndexOf { SourceString = "a", PatternToFind = "", Index = (Var<int>)result }, 9, 0 },
        { result => new StringInvariantCompare { stringVariable = "canción", compareTo = "cancion", storeResult = (Var<bool>)result },
            false, true },
        { result => new StringInvariantCompare { stringVariable = "Casa", compareTo = "casa", storeResult = (Var<bool>)result },
            true, false },
        { result => new StringCase { SourceString = "año", Result = (Var<string>)result }, "", "AÑO" },
        { result => new GetWordCount { Text = "<b>two</b> words", WordCount = (Var<int>)result }, 9, 2 },
        { result => new GetWordCount { Text = "", WordCount = (Var<int>)result }, 9, 1 },
        { result => new GetLinkValue { TextToSearch = "<link=\"a\">x</link> <link=\"a\">y</link>", LinkName = "a",
            LinkValue = (Var<string>)result }, "", "x" },
        { result => new GetColorHexValue { TheColor = new Color(1, 0, 0), HexValue = (Var<string>)result }, "", "#FF0000FF" },
    };

    [Theory, MemberData(nameof(Computations))]
    public void Values_are_computed(Func<Var, MachineAction> action, Var result, object expected)
    {
        _actions.Enter(action(result));
        Assert.Equal(expected, result.Boxed);
        Assert.Empty(_actions.Log);
    }

    [Fact]
    public void A_repeater_counts_the_visits_of_its_state_and_begins_anew()
    {
        Var<int> index = new(0);
        var machine = new StateMachine("Test");
        machine.States =
        [
            new("Loop") { new Repeater { NumberOfRepeats = 3, Index = index, LoopEvent = "Again" }, new Transition("Again", "Body"),
                new Transition(Transition.Finished, "End") },
            new("Body") { new Transition(Transition.Finished, "Loop") }, new("End"),
        ];
        _actions.Scene.Add(new SceneObject("Machine") { machine });
        for (var i = 0; i < 9; i++) _actions.Step();
        Assert.Equal(("End", 3), (machine.ActiveStateName, index.Value));
    }

    [Fact]
    public void Objects_are_ordered_as_one_reads()
    {
        SceneObject[] things = [At("a", 1, 0.96f), At("b", 0, 1), At("c", 0, 0), At("d", 2, 1.04f)];
        Var<SceneObject?[]> ordered = new([]);
        _actions.Enter(new GetVisualOrder { GameObjects = new(things), Ordered = ordered });
        Assert.Equal("bdac", string.Concat(ordered.Value.Select(thing => thing!.Name)));
        _actions.Enter(new GetVisualOrder { GameObjects = new(things), Ordered = ordered, Tolerance = 0.2f });
        Assert.Equal("badc", string.Concat(ordered.Value.Select(thing => thing!.Name)));
    }

    [Theory]
    [InlineData(4, false, 0.5f)]
    [InlineData(1, false, 1f)]
    [InlineData(1, true, 2f)]
    public void A_thing_is_scaled_until_all_that_it_holds_fits(float width, bool scalesUp, float scale)
    {
        SceneObject thing = At("thing", 0, 0), target = At("target", 3, 0);
        thing.Add(Picture(width, width / 2));
        target.Add(new Sprite(Shape(2.1f, 2.1f)));
        _actions.Enter(new ScaleObjectToFitWithinBounds { ObjectToScale = new(thing), Target = new(target), ScaleUpToFit = scalesUp,
            CenterOnTarget = true });
        Assert.Equal(0, Vector3.Distance(new(scale, scale, 1), thing.LocalScale), 3);
        Assert.Equal(3, thing.Position.X, 3);
    }

    [Fact]
    public void Pictures_get_the_size_that_is_wanted()
    {
        var fit = new FitToPixels { _desiredDimensions = new(400, 100) };
        var thing = At("thing", 0, 0);
        thing.Add(new Sprite(Shape(2, 1)));
        thing.Add(fit);
        Assert.Equal(new Vector3(2, 1, 1), thing.LocalScale);
        (fit._preserveAspect, fit.Type) = (true, FitToPixels.ScaleTo.Units);
        fit._desiredDimensions = new(4, 4);
        _actions.Enter(new RefitToPixels { gameObject = new(thing) });
        Assert.Equal(new Vector3(2, 2, 1), thing.LocalScale);
        _actions.Enter(new SetTransformSiblingIndex { gameObject = new(thing), index = 99 });
        Assert.Empty(_actions.Log);
    }

    /// <summary>A state may be visited again, with other words or the same picture.</summary>
    [Fact]
    public void Each_visit_sizes_things_anew()
    {
        var thing = At("thing", 0, 0);
        thing.Add(new Sprite(Shape(2, 1)));
        Label[] labels = [.. new[] { "a rather long text", "text" }.Select(text =>
            new Label(text) { AutoSize = true, MinSize = 0.1f, MaxSize = 9, BoxSize = new(2, 1), Wrap = false })];
        foreach (var label in labels) thing.Add(new SceneObject("text") { label });
        MatchFontSize match = new() { Items = [.. labels.Select(label => label.Object)], UseAutoSizing = true };
        var sizes = new List<float>();
        foreach (var text in (string[])["a rather long text", "a", "a rather long text"])
        {
            labels[0].Text = text;
            _actions.Enter(new ScaleSpriteToSize { GameObject = new(thing), Size = new Vector2(4, 4) }, match);
            for (var i = 0; i < 3; i++) _actions.Step();
            Assert.Equal(new Vector3(2, 2, 1), thing.LocalScale);
            sizes.Add(labels[1].Layout.Size);
        }
        Assert.True(sizes[1] > 2 * sizes[0], $"{sizes[0]} {sizes[1]}");
        Assert.Equal(sizes[0], sizes[2], 0.01f);
    }

    [Fact]
    public void A_text_no_longer_follows_what_is_said()
    {
        var text = At("text", 0, 0);
        foreach (var part in new Component[] { new Label("one"), new SmartText(), new CuePointHighlighter() }) text.Add(part);
        _actions.Enter(new NV.Actions.ResetCuePointHighlighter { SmartText = new(text) });
        Assert.Null(text.Get<CuePointHighlighter>());
    }

    [Fact]
    public void Texts_of_a_group_take_the_size_that_all_have_room_for()
    {
        Label[] labels = [.. new[] { 1f, 2, 3 }.Select(width =>
            new Label("a rather long text") { AutoSize = true, MinSize = 0.1f, MaxSize = 9, BoxSize = new(width, 1), Wrap = false })];
        SceneObject parent = At("parent", 0, 0);
        foreach (var label in labels) parent.Add(new SceneObject("text") { label });
        _actions.Enter(new NormalizeFontSize { Parent = new(parent) });
        for (var i = 0; i < 3; i++) _actions.Step();
        Assert.Single(labels.Select(label => label.Layout.Size).Distinct());
        Assert.True(labels[0].PreferredSize.X <= 1.01f);
    }

    SceneObject At(string name, float x, float y)
    {
        var thing = new SceneObject(name) { LocalPosition = new(x, y, 0) };
        _actions.Scene.Add(thing);
        return thing;
    }

    static SceneObject Picture(float width, float height) => new("Picture") { new Sprite(Shape(width, height)) };

    static Picture Shape(float width, float height) => new(new Texture((int)MathF.Round(width * 100), (int)MathF.Round(height * 100)));

    [Fact]
    public void Chores_of_a_scene_are_done()
    {
        SceneObject a = new("a"), b = new("b"), below = new("below"), camera = new("Camera") { new Camera() };
        a.Add(below);
        b.LocalPosition = new(2, 0, 0);
        foreach (var thing in (SceneObject[])[a, b, camera]) _actions.Scene.Add(thing);
        SceneObject?[] both = [a, b];
        _actions.Enter(new SetGameObjectNames { GameObjects = both, Names = new[] { "x" } });
        Assert.Equal(["Game object and name array length do not match"], _actions.Log);
        _actions.Enter(new LookAt2D { gameObject = a, Target = b }, new WaitFrame { FramesToWait = -1 },
            new DestroySelf { gameObject = b, delay = 0.05f }, new CameraShake { CameraToShake = camera.Get<Camera>() });
        _actions.Step();
        Assert.Equal(1, a.Up.X, 0.001f);
        Assert.Equal("CameraShakeParent", camera.Parent!.Name);
        for (var i = 0; i < 4; i++) _actions.Step();
        Assert.True(b.IsDestroyed);
        _actions.Leave();
        Assert.Null(camera.Parent);
        Assert.Equal(Vector3.Zero, camera.Position);
        _actions.Enter(new ActivateGameObjectArray { gameObjects = both, activate = false, recursive = true });
        Assert.False(below.IsActive);
    }
}
