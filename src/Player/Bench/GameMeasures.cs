using System.Diagnostics;
using NV.Activities;
using NV.Activities.JungleHabitat;
using NV.Activities.UnderwaterAdventure;
using NV.Engine;
using NV.Rewards.Cannon;
using NV.Rewards.Coaster;
using NV.Rewards.Smoothie;

namespace NV.Player;

/// <summary>Measures reward games, drawn on the processor alone at 1280 × 720.</summary>
static class GameMeasures
{
    public static readonly Measure[] All =
    [
        Measure.Drawn("game: a frame of the smoothie", 8, () => PlaySmoothie(isZooming: false)),
        Measure.Drawn("game: a frame of a ride through loops", 8, RideLoops),
        Measure.Drawn("game: one in which all moves further away", 8, () => PlaySmoothie(isZooming: true)),
        new("game: 60 balls hop, but without drawing", 0.2, "ms", () => Add("SortCourt", Balls, isDrawn: false)),
        Measure.Drawn("game: 60 balls hop", 5, () => Add("SortCourt", Balls, isDrawn: true)),
        new("game: 60 bubbles rise, but without drawing", 0.2, "ms", () => Add("UnderwaterAdventure", Bubbles, isDrawn: false)),
        Measure.Drawn("game: 60 bubbles rise", 5, () => Add("UnderwaterAdventure", Bubbles, isDrawn: true)),
        Measure.Drawn("game: a frame of a flight from the cannon", 8, FlyFromCannon),
        new("game: an island with a thing on each tile comes up", 200, "ms", Furnish),
    ];

    static void Balls()
    {
        var court = Scenes.Find<SortCourt>()!;
        for (var i = 0; i < 60; i++)
        {
            var ball = court._optionTemplate.Copy();
            ball.MoveTo(court._optionsParent);
            ball.IsActive = true;
            ball.Get<BouncingBall>()!.Enter(i % 12 * 0.6f - 3.3f);
        }
    }

    static void Bubbles()
    {
        var game = Scenes.Find<UnderwaterAdventure>()!;
        for (var i = 0; i < 60; i++) game.SpawnBubbleAtIndex(i % 5);
    }

    /// <summary>How many milliseconds such things add to a frame.</summary>
    static double Add(string activity, Action things, bool isDrawn) => In(activity, 1, (application, painter) =>
    {
        application.Stepped.Play(2);
        var before = Frame();
        things();
        application.Stepped.Play(1);
        return Frame() - before;

        // no longer: things leave, and the game stops where nobody plays
        double Frame() => Enumerable.Range(0, 4).Min(_ => Draw(application, isDrawn ? painter : null, 40));
    });

    /// <summary>How long a frame takes while the belt rolls, the monkey runs, and a watermelon flies.</summary>
    static double PlaySmoothie(bool isZooming) => In("SmoothieOperator", 0, (application, painter) =>
    {
        SyntheticPointer.Click(Scenes.Find<CatapultDrag>()!._handle.Object);
        application.Stepped.Play(3);
        var game = Scenes.Find<SmoothieOperator>()!;
        game.StartGameAtSavedLevel(3);
        game._catapult.SelectProjectile(FruitProjectile.FruitType.Watermelon);
        application.Stepped.Play(1);
        game._catapult.Aim(-15);
        game._catapult.AnimateCatapultLaunch();
        Draw(application, painter, 15);
        if (isZooming) game.StartGameAtSavedLevel(10);
        return Draw(application, painter, 30);
    });

    /// <summary>How long a frame takes while fields, trees and balloons pass.</summary>
    static double FlyFromCannon() => In("NibbitCannon", 1, (application, painter) =>
    {
        Scenes.Find<CannonBarrel>()!.Fire(1);
        Draw(application, painter, 30);
        return Draw(application, painter, 60);
    });

    static double Furnish() => In("JungleHabitat", 1, (application, painter) =>
    {
        var island = Scenes.Find<ItemSpawner>()!;
        var start = Stopwatch.GetTimestamp();
        foreach (var tile in island._grid.Tiles.Where(static tile => tile.CanBeWalkedOn).ToList())
            island.InstantiateAndForcePlaceByID(new() { itemID = "habitat-bush", xPosition = tile.Column, zPosition = tile.Row });
        Draw(application, painter, 1);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    });

    /// <summary>How long a frame takes while all turns with the view, and the whole track is seen.</summary>
    static double RideLoops() => In("CoasterBuilder", 0, (application, painter) =>
    {
        var game = Scenes.Find<TrackManager>()!;
        for (var place = 0; place < 5; place++) game.SetTrack(9, place);
        SyntheticPointer.Click(game._go);
        application.Stepped.Play(13);
        Draw(application, painter, 15);
        return Draw(application, painter, 240);
    });

    /// <summary>Measures a game that began a second ago.</summary>
    static double In(string game, int dataset, Func<SteppedApplication, Painter, double> measure)
    {
        using var application = new SteppedApplication(Folders.Content);
        using var painter = new Painter();
        Screen.Resize(1280, 720);
        application.Open(game, dataset);
        application.Stepped.Play(1);
        return measure(application, painter);
    }

    /// <summary>How many milliseconds each of some frames takes.</summary>
    static double Draw(SteppedApplication application, Painter? painter, int frames)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < frames; i++)
        {
            application.Stepped.Frame();
            painter?.Draw();
        }
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / frames;
    }
}