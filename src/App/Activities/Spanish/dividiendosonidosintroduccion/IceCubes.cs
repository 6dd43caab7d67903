namespace NV.Activities.dividiendosonidosintroduccion;

/// <summary>The parts of a word on ice cubes, each of which drops into a glass and fills it. The others have more room then.</summary>
public class IceCubes : TakenApart
{
    /// <summary>The glasses. Each has a look while it waits, one for when it is full, and the label of the cube in it.</summary>
    internal SceneObject[] _glasses = [];

    /// <summary>What part of its size a cube has in a glass.</summary>
    internal float _inGlass;

    /// <summary>Where the room for cubes ends.</summary>
    internal float _edge;

    protected override void MakeRoom()
    {
        const float Apart = 0.1f;
        _glasses = _glasses.Grown(Count);
        foreach (var (i, glass) in _glasses.Index())
        {
            glass.IsActive = i < Count;
            if (!glass.IsActive) continue;
            glass.LocalPosition = glass.LocalPosition with { X = PlaceInRow(i) };
            glass.LocalScale = new(Math.Min(1, RowStep / WidthOf(glass)));
            Fill(glass, "");
        }
        var begin = _rowStart + RowStep * Count + Apart;
        _room = _edge - begin;
        _rest.LocalPosition = _rest.LocalPosition with { X = (begin + _edge) / 2 };
    }

    protected override void Loosen() => Arrange(isCentered: true, FlightTime, most: 1.27f);

    protected override void Land(SceneObject part, int number)
    {
        const float Hop = 0.08f;
        var glass = _glasses[number];
        var cube = LabelOf(glass).Object;
        Tween.RotateLocal(part, cube.LocalAngles, FlightTime);
        part.Throw(cube.Position with { Z = part.Position.Z }, _inGlass * glass.LocalScale.X, FlightTime).Then(() =>
        {
            part.IsActive = false;
            Fill(glass, part.Name);
            glass.Jump(Hop);
        });
    }

    static float WidthOf(SceneObject glass) => glass.Children[0].Get<Sprite>()!.Size.X * 0.85f; // straws may overlap

    static void Fill(SceneObject glass, string text)
    {
        (glass.Children[0].IsActive, glass.Children[1].IsActive) = (text == "", text != "");
        LabelOf(glass).Text = text;
    }
}
