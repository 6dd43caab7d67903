using NV.Input;

namespace NV.Activities.ContractionCreation;

/// <summary>One fold of the accordion, as wide as the bellows are open there.</summary>
public class AccordionFold : Component
{
    internal Sprite[] _pleats = [];
    internal SceneObject _place = null!;

    public void Open(float width)
    {
        foreach (var pleat in _pleats) pleat.Size = pleat.Size with { X = width };
    }

    /// <summary>Whether there is a place for a letter; without one there is nothing to tap.</summary>
    public bool HasPlace { set => Get<Clickable>()!.Enabled = _place.IsActive = value; }
}
