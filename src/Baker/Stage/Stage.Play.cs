namespace NV.Baker;

// What students do with things, and what machines do with them.
public static partial class Stage
{
    /// <summary>Cards come in this long after one another, and each takes as long as this.</summary>
    const float DealStep = 0.05f, DealTime = 0.25f;

    /// <summary>Lets all that a group holds come in, one after another.</summary>
    public static IEnumerable<MachineAction> Deal(SceneObject group) => group.Children.Select((thing, i) =>
    {
        var size = thing.LocalScale;
        thing.LocalScale = new(0, 0, 1);
        return new ScaleTo { Target = thing, Scale = size, Seconds = DealTime, After = i * DealStep };
    });
}
