namespace NV.Engine;

/// <summary>Sorts everything on the object and below it as one thing, so that nothing else comes between its parts.</summary>
public sealed class SortingGroup : Component
{
    internal int _sortingLayer, _order;

    public int SortingLayer { get => _sortingLayer; set => _sortingLayer = value; }
    public int Order { get => _order; set => _order = value; }
}
