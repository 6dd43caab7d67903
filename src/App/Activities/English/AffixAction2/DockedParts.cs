using NV.Activities.AffixAction;

namespace NV.Activities.AffixAction2;

/// <summary>Parts of a spacecraft that float about until they are docked.</summary>
public class DockedParts : PartColumns
{
    /// <summary>How much larger a docked part is, how long it takes there, and how near another one would be in its way.</summary>
    const float Growth = 1.27f, Flight = 0.5f, Near = 0.8f;

    internal SceneObject[] _docks = [];

    protected override void Settle(int column, ChoiceCard part)
    {
        var (dock, home) = (_docks[column].Position, part.Object.Position);
        foreach (var other in _columns[column]._cards)
            if (other != part && Vector3.Distance(other.Object.Position, dock) < Near) Tween.Move(other.Object, home, Flight);
        Tween.Move(part.Object, dock with { Z = home.Z }, Flight).Ease(Ease.InOutSine);
        Tween.Scale(part.Object, Growth, Flight);
        part._right.IsActive = false; // its neighbours would cover the mark
    }

    /// <summary>Lets what isn't part of the spacecraft drift away.</summary>
    protected override void OnComplete()
    {
        foreach (var other in _columns.SelectMany(column => column._cards).Where(card => card.Number != 0))
            Tween.Scale(other.Object, 0, Flight);
    }
}
