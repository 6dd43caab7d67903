using System.Numerics;
using NV.Activities.EverydayWordsInScenes;
using NV.Activities.ExploreEverydayWords;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class EverydayWordsTests : IDisposable
{
    readonly ActionFixture _test = new();

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(1, -3.25f, 0, 0)]
    [InlineData(3, -3.25f, 5, 0)]
    [InlineData(7, -3.25f, 0, 5)] // the second object, not the first
    [InlineData(11, -2.94f, 0, 0)]
    public void Datasets_place_their_icons_and_extra_objects(int dataset, float column, float first, float second)
    {
        var play = new StateMachine("Gameplay");
        play.Int("QuestionNumber");
        foreach (var name in (string[])["IconNames", "HotSpotLocations", "ExtraLocations"]) play.Declare<string[]>(name, []);
        var script = new EverydayWordsInScenesScript
        {
            _gameplayFSM = play,
            _json = new()
            {
                Text = $$"""
                    { "Datasets": { "{{dataset}}": [ { "Question": { "IconNames": ["a", "b"], "HotSpotLocations": ["1.5, -2,0", "3,4 ,5"],
                        "ExtraLocations": ["5 0 0"] } } ] } }
                    """,
            },
        };
        SceneObject icons = Pictures(2), spots = Pictures(2), extras = Pictures(2);
        Assert.Equal(["a", "b"], script.Begin(dataset));
        script.PositionTheIcons(icons, dataset);
        script.InitHotSpots(spots, extras, dataset);
        Assert.Equal([new(column, 2, 0), new(column, 1, 0)], icons.Children.Select(icon => icon.LocalPosition));
        Assert.Equal([new(1.5f, -2, 0), new(3, 4, 5)], spots.Children.Select(spot => spot.LocalPosition));
        Assert.Equal([first, second], extras.Children.Select(extra => extra.LocalPosition.X));
    }

    [Fact]
    public void An_icon_keeps_to_the_picture_while_it_is_dragged_and_returns_to_where_it_was()
    {
        var icon = new SceneObject("icon") { new PolygonCollider(new(-1, -0.5f), new(1, -0.5f), new(1, 0.5f), new(-1, 0.5f)),
            new Clickable(),
            new Dragable(), new LimitPosition { IsOn = false } };
        _test.Scene.Add(icon);
        icon.Position = new(1, 1, 0);
        var script = new ExploreEverydayWordsScript { _icons = [icon] };
        script.SetIconPositionLimits(icon);
        icon.Position = new(9, 9, 0);
        _test.Step();
        Assert.Equal((3.9f, 2.95f), (icon.Position.X, icon.Position.Y));
        script.DisableIconLimitPosition(icon);
        Assert.Equal(new Vector3(1, 1, 0), icon.Get<Dragable>()!.StartPosition);
        icon.Position = new(9, 9, 0);
        _test.Step();
        Assert.Equal(9, icon.Position.X);
    }

    static SceneObject Pictures(int count)
    {
        var group = new SceneObject("group");
        for (var i = 0; i < count; i++) group.Add(new SceneObject { new Sprite() });
        return group;
    }
}
