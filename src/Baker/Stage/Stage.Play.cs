namespace NV.Baker;

// What students do with things, and what machines do with them.
public static partial class Stage
{
    /// <summary>Lets all that a group holds come in, one after another.</summary>
    public static IEnumerable<MachineAction> Deal(SceneObject group) => group.Children.Select((thing, i) =>
    {
        var size = thing.LocalScale;
        thing.LocalScale = new(0, 0, 1);
        return new ScaleTo { Target = thing, Scale = size, Seconds = ChoiceBoard.DealTime, After = i * ChoiceBoard.DealStep };
    });
}
