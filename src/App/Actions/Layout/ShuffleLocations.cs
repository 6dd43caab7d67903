namespace NV.Scripts.FSMActions.Layout;

/// <summary>Deals objects anew among the places where they stand. The array then names them from top to bottom.</summary>
public class ShuffleLocations : OneShotAction
{
    [Output] public Var<SceneObject?[]> GameObjectsToShuffle = null!;

    /// <summary>Whether the order always changes, though single objects may keep their places.</summary>
    public Var<bool> GuaranteeShuffle = false;

    protected override void Act()
    {
        SceneObject[] objects = [.. GameObjectsToShuffle.Value.Where(static target => target != null)!];
        var places = objects.Select(static target => target.Position).OrderByDescending(static place => place.Y).ToArray();
        var shuffled = objects.ToArray();
        var canChange = objects.Distinct().Count() > 1;
        do shuffled.Shuffle();
        while (GuaranteeShuffle.Value && canChange && shuffled.SequenceEqual(objects));
        for (var i = 0; i < shuffled.Length; i++)
        {
            shuffled[i].Position = places[i];
            shuffled[i].Get<ScreenReaderElement>()?.ManualPositionOrder = i;
        }
        GameObjectsToShuffle.Value = shuffled;
    }
}
