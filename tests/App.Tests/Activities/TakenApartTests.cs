using System.Numerics;
using NV.Activities.dividiendosonidosintroduccion;
using NV.Engine;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.App.Tests;

public sealed class TakenApartTests : IDisposable
{
    const float Room = 4;

    readonly ActionFixture _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>Also of more parts than the scene has, and again after another word.</summary>
    [Theory]
    [InlineData("sol")]
    [InlineData("ga", "to")]
    [InlineData("re", "fri", "ge", "ra", "dor")]
    public void Parts_hang_together_and_come_off_in_their_order(params string[] parts)
    {
        SceneObject[] all = [Part(), Part(), Part()];
        var face = new SceneObject("Face") { all[0], all[1], all[2] };
        var rest = new SceneObject("Rest") { face, new BoxCollider(), new Clickable(), new ScreenReaderElement() };
        var apart = new TakenApart
        {
            _rest = rest, _first = all[0], _between = [all[1]], _last = all[2], _steps = [1, 1, 1, 1], _size = Vector2.One, _room = Room,
            _rowStart = -4, _rowWidth = 4, _rowStep = 1, _chips = new Animator { States = [new("waits"), new("right")] },
        };
        _test.Scene.Add(new SceneObject("Word") { apart, rest, new SceneObject("Chips") { apart._chips } });
        apart.Begin("mano", ["ma", "no"]);
        apart.Begin(string.Concat(parts), parts);

        Assert.Equal(parts, Seen(face));
        Assert.InRange(rest.Get<BoxCollider>()!.Size.X, 0.1f, Room + 0.01f);
        for (var i = 0; i < parts.Length; i++)
        {
            apart.Start(apart.TakeOff(string.Concat(parts[(i + 1)..])));
            for (var frame = 0; frame < 60; frame++) _test.Step();
            Assert.Equal(parts[(i + 1)..], Seen(face));
        }
        Assert.False(rest.IsActive);
        Assert.Equal(parts, Seen(apart.Object)); // in a row, none of them on another
    }

    static string[] Seen(SceneObject group) => [.. group.Children.Where(part => part.IsActive && part.Get<Label>() != null)
        .OrderBy(part => part.Position.X).Select(part => part.Get<Label>()!.Text)];

    static SceneObject Part() => new("Part") { new Label("") { AutoSize = true, MinSize = 1, MaxSize = 5, BoxSize = Vector2.One } };
}
