using System.Globalization;

namespace NV.Baker;

/// <summary>
/// The middle of the screen, all that a window of 4:3 shows, above the navigation bar. Whatever is tapped or read has to lie in it, and so
/// has whoever asks.
/// </summary>
static class PlayArea
{
    /// <summary>How many units it is from the middle to the sides.</summary>
    const float Half = 4;

    /// <summary>How many pixels of an edge may be cut off.</summary>
    const float Spare = 12;

    /// <summary>Where the navigation bar begins, in pixels of the screen.</summary>
    const float Bar = 640;

    /// <summary>What a window of 1024 × 768 would cut off, each with its name.</summary>
    public static IEnumerable<(string Message, string Name)> FindBeyond(IReadOnlyList<SceneObject> trees)
    {
        var friends = Find<Mascot>().SelectMany(mascot => mascot._friends).ToHashSet();
        var asking = Find<Mascot>().Where(mascot => !friends.Contains(mascot)
            && Math.Abs(mascot.Object.Position.X) < Half) // others stand aside
            .Select(mascot => mascot.Object).ToList();
        var touched = ((IEnumerable<Component>)Find<ChoiceCard>()).Concat(Find<DragTile>()).Concat(Find<LetterTile>())
            .Concat(Find<ScreenReaderElement>()).Where(thing => thing.Object.Rectangle == null).Select(thing => thing.Object);
        return asking.Concat(touched).Select(thing => (Object: thing, Place: PlaceOf(thing)))
            .Concat(Find<ChoiceBoard>().Where(board => board._cards.Length > 0).SelectMany(WhereDealt))
            .Select(thing => (thing.Object, Beyond: (Math.Max(-thing.Place.Left, thing.Place.Right) - Half) * Stage.PixelsPerUnit))
            .Where(thing => thing.Beyond > Spare)
            .DistinctBy(thing => thing.Object.Name).Select(thing => (string.Create(CultureInfo.InvariantCulture,
                $"'{thing.Object.Path}' is cut off at 1024 × 768: {thing.Beyond:0} pixels of it lie outside x 160 … 1120."),
                thing.Object.Name))
            .Concat(asking.Where(thing => FeetOf(thing) > Bar)
                .Select(thing => ($"'{thing.Path}' stands on the navigation bar, which begins at y {Bar}.", thing.Name)));

        IEnumerable<T> Find<T>() where T : Component => trees.SelectMany(tree => tree.GetAllBelow<T>(withInactive: true));
    }

    static float FeetOf(SceneObject thing) =>
        Stage.MiddleY - (thing.Position.Y - (thing.Get<Sprite>()?.Size.Y ?? 0) * thing.Scale.Y / 2) * Stage.PixelsPerUnit;

    /// <summary>How far a thing reaches to both sides. No picture is loaded yet, so only sizes that the recipe has set are known.</summary>
    static (float Left, float Right) PlaceOf(SceneObject thing)
    {
        var (middle, width) = (thing.Position.X, 0f);
        if (thing.Get<BoxCollider>() is { _size: { X: > 0 } size } box) (middle, width) = (thing.ToWorld(new(box.Offset, 0)).X, size.X);
        else if (thing.Get<Sprite>() is { } sprite) width = sprite.Size.X;
        else if (thing.Get<Label>() is { Extent: var text }) (middle, width) = (thing.ToWorld(new(text.Center, 0)).X, text.Width);
        width *= Math.Abs(thing.Scale.X);
        return (middle - width / 2, middle + width / 2);
    }

    /// <summary>Where answers lie once they are dealt, which isn't where the scene has them.</summary>
    static IEnumerable<(SceneObject Object, (float Left, float Right) Place)> WhereDealt(ChoiceBoard board)
    {
        var card = board._cards[0].Object;
        var (left, right) = PlaceOf(card);
        var last = (board._cards.Length - 1) / 2f * board._step;
        float[] places = [.. board._places.Select(place => place.X), .. board._step > 0 ? (float[])[-last, last] : []];
        return places.Select(x => card.Parent!.Position.X + x - card.Position.X).Select(way => (card, (left + way, right + way)));
    }
}
