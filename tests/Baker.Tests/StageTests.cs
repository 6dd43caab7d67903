using NV.Input;
using Xunit;

namespace NV.Baker.Tests;

/// <summary>The kit's things, as students use them.</summary>
public sealed class StageTests : IDisposable
{
    readonly string _folder = Directory.CreateTempSubdirectory("nv-stage-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Cards_come_in_sink_when_pressed_tell_of_taps_and_can_be_dragged()
    {
        Assert.True(new Bakery(_folder, Recipe.FindAll(typeof(Stage).Assembly, "NV.Baker.Tests")).Bake());
        using var run = new SteppedRun(new() { ContentFolder = _folder });
        var loading = Scenes.Load("ThreeCards");
        run.PlayUntil(() => loading.IsDone, 5);
        var card = Scenes.FindObject("fish")!;
        Assert.True(card.LocalScale.X < 0.5f);
        run.Play(0.5);
        Assert.Equal(1, card.LocalScale.X);

        var taps = 0;
        card.Get<Clickable>()!.PointerClick += (_, _) => taps++;
        Vector2 middle = new(332, 352), aside = new(500, 300);
        PointerInput.ReportMove(middle);
        run.Play(0.3);
        Assert.Equal(ControlState.Hovered, card.Get<PressButton>()!.State);
        PointerInput.ReportButton(PointerEvent.Mouse, true, middle);
        run.Play(0.3);
        Assert.True(card.Child("Face")!.LocalPosition.Y < -0.03f);
        PointerInput.ReportButton(PointerEvent.Mouse, false, middle);
        run.Play(0.3);
        Assert.Equal(1, taps);

        PointerInput.ReportButton(PointerEvent.Mouse, true, middle);
        for (var i = 0; i <= 10; i++)
        {
            run.Frame();
            PointerInput.ReportMove(Vector2.Lerp(middle, aside, i / 10f));
        }
        run.Frame();
        Assert.True(Vector3.Distance(card.Position, Camera.Main!.ScreenToWorld(aside) with { Z = -1 }) < 0.01f, $"{card.Position}"); // before all others
        PointerInput.ReportButton(PointerEvent.Mouse, false, aside);
        run.Play(1);
        Assert.True(Vector3.Distance(card.Position, new(-308 / 120f, -8 / 120f, 0)) < 0.01f, $"{card.Position}");
    }
}
