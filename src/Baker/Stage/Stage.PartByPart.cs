using System.Runtime.CompilerServices;

namespace NV.Baker;

// Words that come out of something part by part, whenever the child taps it.
public static partial class Stage
{
    /// <summary>The row to which the parts of a word fly.</summary>
    /// <param name="source">What they come from; it can be tapped.</param>
    public static PartsRow PartsOf(SceneObject source, int most, float width, bool isUsedUp, Paint? paint = null, float x = 800,
        float y = 506)
    {
        var step = width / most;
        var tiles = Enumerable.Range(0, most).Select(_ => Raised("Part", new(step - 14, 112, 24, paint ?? Sun), FittingText(62, step - 34)));
        var row = new PartsRow { _tiles = [.. tiles], _source = source, _step = step / PixelsPerUnit, _isUsedUp = isUsedUp };
        Group("Parts", row._tiles).At(x, y).Add(row);
        return row;
    }

    /// <summary>Something of the art to be tapped, which shrinks towards its feet, with room for letters on it.</summary>
    public static SceneObject Source(string thing, float height, float x, float feet, float letters = 64, float lower = 0,
        [CallerFilePath] string recipe = "")
    {
        var look = Art(thing, height, recipe);
        var size = look.Get<Sprite>()!.Size;
        var text = FittingText(letters, size.X * PixelsPerUnit * 0.72f).Beside(0, lower);
        text.Add(new SmartText());
        var face = Group("Face", look, text).Beside(0, -height / 2);
        return new SceneObject(thing)
        {
            face, new BoxCollider(size.X, size.Y) { Offset = new(0, size.Y / 2) }, new Clickable(),
            new CorrectAnswer { AdvanceActivity = true },
            new PressButton { Looks = [new(face) { HoveredRise = 3 / PixelsPerUnit, PressedRise = -3 / PixelsPerUnit }] },
        }.At(x, feet);
    }

    /// <summary>
    /// From "Parts" on: whenever the child taps the thing, the next part of the word comes. Then the states lead to another one.
    /// </summary>
    /// <param name="count">The variable with their number.</param>
    /// <param name="bring">Brings the part of that number, counted from 0.</param>
    internal static State[] PartByPart(StateMachine play, SceneObject thing, Var<int> count, MachineAction[] ask,
        Func<Var<int>, MachineAction[]> bring, string next)
    {
        var part = play.Int("PartNumber");
        return
        [
            new("Parts") { new Set(part, 0), ask, Then("Tap") },
            new("Tap") { new WaitForAnyInput { ParentObject = thing }, Then("Bring") },
            new("Bring") { bring(part), new Add(part, 1), Then("Count") },
            new("Count") { new If(part, "<", count, "More", "All"), On("More", "Tap"), On("All", next) },
        ];
    }
}
