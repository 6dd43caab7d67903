using System.Runtime.CompilerServices;

namespace NV.Baker;

public static partial class Boards
{
    const int Lamps = 5;

    /// <summary>
    /// Five things, of which the child switches one on for each part of a word: <c>Lights(["candle"], ["candle-light"], 198, layout)</c>.
    /// In the end the parts can be read on them.
    /// </summary>
    /// <param name="on">What they are then; several take turns.</param>
    /// <param name="height">Of the thing, on the screen.</param>
    /// <param name="written">What shows where the parts stand, if that needs paper then.</param>
    public static CountBoard Lights(string[] off, string[] on, float height, Layout layout, string? written = null,
        [CallerFilePath] string recipe = "") => Lights<CountBoard>(off, on, height, layout, written, recipe);

    /// <summary>Things to be switched on one by one, for a board that does something else with them.</summary>
    public static T Lights<T>(string[] off, string[] on, float height, Layout layout, string? written = null,
        [CallerFilePath] string recipe = "")
        where T : CountBoard, new()
    {
        const float Radius = 24, Part = 0.8f;
        var size = Stage.Units(0, 0);
        var folder = Path.GetDirectoryName(recipe)!;
        SceneObject[] lamps = [.. layout.Spots(Lamps).Select((spot, i) =>
        {
            SceneObject dark = Art.Of(off[i % off.Length], height, recipe), light = Art.Of(on[i % on.Length], height, recipe)
                .Named("Light"),
                face = Stage.Group("Face", dark, light);
            light.IsActive = false;
            size = dark.Get<Sprite>()!.Size;
            var (place, scale) = (ArtPlace.Of(written ?? on[0])!, height / Ingredients.SizeOf(Ingredients.ThingOf(on[0], folder),
                folder).Y);
            var (room, middle) = (new Vector2(place.Width, place.Height) * scale,
                place.MiddleIn(light.Get<Sprite>()!.Size * Stage.PixelsPerUnit,
                scale));
            var part = Texts.Fitting(Math.Min(MostWord, room.Y * Part), room.X * Part);
            var sign = Stage.Group("Part", written == null ? [part] : [Paper.Panel(room.X, room.Y, Math.Min(room.X, room.Y) / 2), part]);
            sign.IsActive = false;
            face.Add(sign.Beside(middle.X, middle.Y));
            var focus = Art.Shaped("Focus", Paper.FocusFrame(size.X * Stage.PixelsPerUnit, height, Radius));
            focus.IsActive = false;
            face.Add(focus);
            return new SceneObject($"Lamp {i + 1}")
            {
                face, new BoxCollider(size.X, size.Y), new Clickable(),
                new PressButton { Looks = [new(face) { HoveredRise = 3 / Stage.PixelsPerUnit, PressedRise = -3 / Stage.PixelsPerUnit },
                    new(focus) { ShownIn = ControlState.Focused }] },
            }.Reads($"{i + 1}").At(spot.X, spot.Feet - height / 2);
        })];
        var missing = Art.Shaped("Missing", new(size.X * Stage.PixelsPerUnit, height, Radius, Colors.BlueTint.WithAlpha(0.5f))
            { IsDotted = true, Edge = 6, EdgeColor = Colors.BlueColor });
        missing.IsActive = false;
        var board = new T
        {
            _lamps = [.. lamps.Select(lamp => lamp.Get<Clickable>()!)], _lights = [.. lamps.Select(lamp => lamp.Child("Face/Light")!)],
            _words = [.. lamps.Select(lamp => lamp.GetBelow<Label>(withInactive: true)!)], _missing = missing, _tapSound = "tap",
            _verdict = FloatingVerdict(),
        };
        Stage.Group("Lamps", [.. lamps, missing, board._verdict.Object]).Add(board);
        return board;
    }
}
