using System.Numerics;
using NV.Engine;

namespace NV.Player;

/// <summary>Measures activities at their places, with twenty of their things moving at once.</summary>
static class PlaceMeasures
{
    const int Moving = 20;

    /// <summary>The activities that took longest among all.</summary>
    static readonly string[] _heaviest = ["VocabularioDeLecturaIntroduccionG3to5", "RecognizeEverydayWords", "MapaDelCuentoPractica",
        "WhatsTheStory"];

    public static readonly Measure[] All =
        [Measure.Drawn("place: a frame of the heaviest ones while twenty things move", 5, () => _heaviest.Max(Draw))];

    static double Draw(string activity)
    {
        using var application = new SteppedApplication(Folders.Content);
        Screen.Resize(1280, 720);
        application.Open(activity);
        application.Stepped.Play(5);
        using var painter = new Painter();
        SceneObject[] things = [.. Scenes.Active.Roots.SelectMany(tree => tree.GetAllBelow<Sprite>())
            .Where(sprite => sprite.Order > -99).Take(Moving).Select(sprite => sprite.Object)];
        var frame = 0;
        return Measure.Milliseconds(20, () =>
        {
            frame++;
            for (var i = 0; i < things.Length; i++)
                things[i].LocalPosition += new Vector3(0.02f * MathF.Sin(frame / 9f + i), 0.02f * MathF.Cos(frame / 9f), 0);
            painter.Draw();
        });
    }
}
