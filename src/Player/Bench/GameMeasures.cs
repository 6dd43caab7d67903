using System.Diagnostics;
using NV.Engine;
using NV.Input;
using NV.Rewards.Smoothie;

namespace NV.Player;

/// <summary>Reward games, drawn on the processor alone at 1280 × 720.</summary>
static class GameMeasures
{
    public static readonly Measure[] All =
    [
        new("game: a frame of the smoothie", 8, "ms", () => PlaySmoothie(isZooming: false)),
        new("game: one in which all moves further away", 8, "ms", () => PlaySmoothie(isZooming: true)),
    ];

    /// <summary>The belt rolls, the monkey runs, and a watermelon flies.</summary>
    static double PlaySmoothie(bool isZooming)
    {
        using var application = new SteppedApplication(Folders.Content);
        using var painter = new Painter();
        Screen.Resize(1280, 720);
        application.Open("SmoothieOperator", 0);
        application.Stepped.Play(1);
        SyntheticPointer.Click(Scenes.Find<CatapultDrag>()!._handle.Object);
        application.Stepped.Play(3);
        var game = Scenes.Find<SmoothieOperator>()!;
        game.StartGameAtSavedLevel(3);
        game._catapult.SelectProjectile(FruitProjectile.FruitType.Watermelon);
        application.Stepped.Play(1);
        game._catapult.Aim(-15);
        game._catapult.AnimateCatapultLaunch();
        Draw(15);
        if (isZooming) game.StartGameAtSavedLevel(10);
        var start = Stopwatch.GetTimestamp();
        Draw(30);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / 30;

        void Draw(int frames)
        {
            for (; frames > 0; frames--)
            {
                application.Stepped.Frame();
                painter.Draw();
            }
        }
    }
}
