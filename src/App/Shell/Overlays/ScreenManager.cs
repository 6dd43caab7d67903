namespace NV.Managers;

/// <summary>Places of the world as pixels of a screen of 800 × 600.</summary>
public static class ScreenManager
{
    public const int DesiredWidth = 800, DesiredHeight = 600;

    static readonly PerRun<float> _pixelsPerUnit = new(() => 100);

    /// <summary>How many pixels a unit has.</summary>
    public static float PPU => _pixelsPerUnit.Value;

    /// <summary>Half the height that the main camera shows.</summary>
    public static float CameraSize
    {
        get => Camera.Main!.Size;
        set
        {
            Camera.Main!.Size = value;
            _pixelsPerUnit.Value = DesiredHeight / (2 * value);
        }
    }

    public static float HalfHeight => CameraSize;
    public static float HalfWidth => CameraSize * DesiredWidth / DesiredHeight;

    public static Vector3 EditorWorldToScreen(Vector3 world)
    {
        var camera = Camera.Main!.Object.Position;
        return new((world.X - camera.X + HalfWidth) * PPU, (world.Y - camera.Y + HalfHeight) * PPU, world.Z);
    }
}
