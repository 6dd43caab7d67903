using SkiaSharp;

namespace NV.Engine;

/// <summary>
/// Shows the <see cref="Model"/>s on its object and below it as one picture with true depth, in any camera. Towards everything else it
/// is as flat as a sprite: its own order and its object's distance decide. The <see cref="Light"/>s there shine on it; without any it is
/// lit from the upper left. While nothing in it changes it costs nothing.
/// </summary>
public sealed class Diorama : Visual
{
    static readonly Vector3 _usualLight = Vector3.Normalize(new(0.45f, -0.6f, 0.65f));

    internal Color _haze = Color.White;
    internal float _hazeFrom, _hazeTo;

    readonly List<Model> _models = [];
    readonly List<(Vector3 Direction, float Intensity)> _lights = [];
    Model[]? _allModels;

    /// <summary>
    /// Lets things far away fade into a colour. The fading begins at one distance from the camera and is complete at the other.
    /// </summary>
    public void SetHaze(Color color, float from, float to) => (_haze, _hazeFrom, _hazeTo) = (color, from, to);

    public override Rect Extent
    {
        get
        {
            Gather();
            if (!_models.Exists(static model => model.HasSurface) || !Matrix4x4.Invert(Object.World, out var toOwn)) return default;
            Vector3 min = new(float.MaxValue), max = new(float.MinValue);
            foreach (var model in _models)
                for (var corner = 0; corner < 8 && model.HasSurface; corner++)
                {
                    var point = Vector3.Transform(Corner(model, corner), model.Object.World * toOwn);
                    (min, max) = (Vector3.Min(min, point), Vector3.Max(max, point));
                }
            return Rect.FromEdges(min.X, min.Y, max.X, max.Y);
        }
    }

    internal override bool IsDeep => true;

    protected internal override void Describe(ref DrawItem item) { }

    protected internal override void Paint(SKCanvas canvas, in DrawItem item) { }

    /// <summary>Says what one view sees of it, as an upright picture whose pixels are those of the screen.</summary>
    internal override SKMatrix Place(in ViewPort port, ref DrawItem item)
    {
        var origin = Object.Position;
        // In perspective its own point may lie behind the eye, where no pixel is.
        var place = port.View.IsFlat ? port.View.ToScreen(origin)
            : new(port.Area.MidX, port.ScreenHeight - port.Area.MidY, 0);
        var sight = Sight.Of(port.View, origin, new(place.X, place.Y), _haze, _hazeFrom, _hazeTo);
        var version = new HashCode();
        foreach (var light in _lights) version.Add(light);
        var area = Rect.FromEdges(float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        foreach (var model in _models)
        {
            if (!model.HasSurface) continue;
            var matrix = MatrixOf(model, origin);
            version.Add(model);
            version.Add(model.Version);
            AddRounded(ref version, matrix);
            for (var corner = 0; corner < 8; corner++) area = sight.Widen(area, Vector3.Transform(Corner(model, corner), matrix));
        }
        // What comes close to the eye may reach anywhere.
        var seen = new Rect(port.Area.Left - place.X, port.Area.Top - (port.ScreenHeight - place.Y), port.Area.Width, port.Area.Height);
        if (!sight.IsFlat) area = area.Common(seen);
        (item.Content, item.Version, item.Extent) = (sight, version.ToHashCode(), area);
        return SKMatrix.CreateTranslation(place.X, port.ScreenHeight - place.Y);
    }

    internal override bool Paint(Surface to, in SKMatrix matrix, in DrawItem item)
    {
        var raster = new Raster(to, (Sight)item.Content!, new(matrix.TransX, matrix.TransY), _lights);
        foreach (var model in _models) raster.Add(model, MatrixOf(model, Object.Position));
        raster.Draw();
        return true;
    }

    void Gather()
    {
        var models = TreeOrder.Of<Model>();
        if (!ReferenceEquals(models, _allModels))
        {
            _allModels = models;
            _models.Clear();
            _models.AddRange(models.Where(model => ReferenceEquals(model.Object.GetAbove<Diorama>(), this)));
        }
        _lights.Clear();
        foreach (var light in TreeOrder.Of<Light>())
            if (ReferenceEquals(light.Object.GetAbove<Diorama>(), this)) _lights.Add((light.Object.Forward, light.Intensity));
        if (_lights.Count == 0) _lights.Add((_usualLight, 1.12f));
    }

    /// <summary>One of the eight corners of the box around a model, in its own space.</summary>
    internal static Vector3 Corner(Model model, int index)
    {
        var (center, reach) = (model.Mesh!.Bounds.Center, model.Mesh.Bounds.Size / 2);
        return center + reach * new Vector3((index & 1) * 2 - 1, (index & 2) - 1, (index & 4) / 2 - 1);
    }

    /// <summary>
    /// Leaves out the last digits of a matrix: they change with rounding when everything moves together, and show no difference.
    /// </summary>
    static void AddRounded(ref HashCode version, in Matrix4x4 matrix)
    {
        const float Parts = 4096;
        for (var row = 0; row < 4; row++)
            for (var column = 0; column < 3; column++) version.Add((int)MathF.Round(matrix[row, column] * Parts));
    }

    static Matrix4x4 MatrixOf(Model model, Vector3 origin)
    {
        var matrix = model.Object.World;
        matrix.Translation -= origin;
        return matrix;
    }
}
