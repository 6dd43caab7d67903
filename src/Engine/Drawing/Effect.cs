using System.Runtime.Intrinsics;

namespace NV.Engine;

/// <summary>
/// Changes how a visual looks, by a kind that has a name and values that have names. Several visuals may share one; whatever
/// changes in it shows on all of them.
/// </summary>
public sealed class Effect
{
    public const string Plain = "Sprites/Default", Gray = "Sprites/GrayScale", Outline = "Sprites/Outline", Palette = "Sprites/Palette",
        Silhouette = "Sprites/Silhouette";

    public const string GrayAmount = "_GrayAmount", OutlineColor = "_OutlineColor", OutlineWidth = "_OutlineWidth",
        SwapTexture = "_SwapTex";

    internal string _kind = Plain;
    internal Dictionary<string, float> _numbers = [];
    internal Dictionary<string, Color> _colors = [];
    internal Dictionary<string, Texture> _textures = [];

    int _changes;

    public Effect() { }

    public Effect(string kind) => _kind = kind;

    /// <summary>What it does: one of the names above; one that nobody knows does nothing. Values stay when it changes.</summary>
    public string Kind
    {
        get => _kind;
        set
        {
            if (_kind == value) return;
            _kind = value;
            _changes++;
        }
    }

    /// <summary>Moves on whenever it looks different.</summary>
    internal int Version => _changes + (_kind == Palette ? Texture(SwapTexture)?.Version ?? 0 : 0);

    public float Number(string name) => _numbers.GetValueOrDefault(name, name == OutlineWidth ? 5 : 0);
    public Color Color(string name) => _colors.GetValueOrDefault(name, Engine.Color.White);
    public Texture? Texture(string name) => _textures.GetValueOrDefault(name).Live;

    public void Set(string name, float value) => Set(_numbers, name, value);
    public void Set(string name, Color value) => Set(_colors, name, value);
    public void Set(string name, Texture value) => Set(_textures, name, value);

    /// <summary>An effect of its own like this one, to be changed without the others.</summary>
    public Effect Copy() => new(_kind) { _numbers = new(_numbers), _colors = new(_colors), _textures = new(_textures) };

    /// <summary>How many pixels it adds around a visual.</summary>
    internal int Margin(float unit) => _kind == Outline ? Math.Clamp((int)MathF.Round(Number(OutlineWidth) / 100 * unit), 1, 64) : 0;

    /// <summary>Changes what a visual has painted.</summary>
    internal void Apply(Surface look, float unit)
    {
        switch (_kind)
        {
            case Gray: TurnGray(look, Math.Clamp(Number(GrayAmount), 0, 1)); break;
            case Palette when Texture(SwapTexture) is { } texture: Swap(look, texture); break;
            case Silhouette: Fill(look, Color(OutlineColor)); break;
            case Outline: Surround(look, Margin(unit), Color(OutlineColor)); break;
        }
    }

    static unsafe void TurnGray(Surface look, float amount)
    {
        var share = (int)MathF.Round(amount * 256);
        for (var y = 0; y < look.Height; y++)
        {
            var pixels = (byte*)look.Row(y);
            for (var end = pixels + 4 * look.Width; pixels < end; pixels += 4)
            {
                var gray = pixels[0] * 19 + pixels[1] * 183 + pixels[2] * 54 >> 8;
                for (var i = 0; i < 3; i++) pixels[i] += (byte)((gray - pixels[i]) * share >> 8);
            }
        }
    }

    /// <summary>The red of a colour chooses the one that takes its place; where the texture is clear, the colour stays.</summary>
    static unsafe void Swap(Surface look, Texture texture)
    {
        var table = stackalloc uint[256];
        for (var i = 0; i < 256; i++) table[i] = Blend.Pack(texture[i * texture.Width / 256, 0]);
        for (var y = 0; y < look.Height; y++)
        {
            var row = look.Row(y);
            for (var x = 0; x < look.Width; x++)
            {
                var alpha = row[x] >> 24;
                if (alpha == 0) continue;
                var color = table[Math.Min(255, ((row[x] >> 16 & 255) * 255 + alpha / 2) / alpha)];
                if (color >> 24 == 0) continue;
                row[x] = alpha == 255 ? color : Blend.Scale(color, alpha);
            }
        }
    }

    /// <summary>Fills the shape of the visual with one colour.</summary>
    static unsafe void Fill(Surface look, Color color)
    {
        var fill = Blend.Pack(color);
        for (var y = 0; y < look.Height; y++)
        {
            var row = look.Row(y);
            for (var x = 0; x < look.Width; x++)
                if (row[x] != 0) row[x] = Blend.Scale(fill, row[x] >> 24);
        }
    }

    /// <summary>Lays a disc of the outline's colour under every pixel, as strong as the pixel.</summary>
    static unsafe void Surround(Surface look, int width, Color color)
    {
        int count = look.Width * look.Height, reach = width * look.Width + width;
        byte[] own = new byte[count + 2 * reach + 32], around = new byte[count + 32]; // empty margins on both sides
        for (var y = 0; y < look.Height; y++)
        {
            var row = look.Row(y);
            for (var x = 0; x < look.Width; x++) own[reach + y * look.Width + x] = (byte)(row[x] >> 24);
        }
        fixed (byte* from = own, to = around)
            for (var y = -width; y <= width; y++)
                for (var x = -width; x <= width; x++)
                {
                    if (x * x + y * y > (width + 0.3f) * (width + 0.3f)) continue;
                    var shifted = from + reach + y * look.Width + x;
                    for (var i = 0; i < count; i += 32) Vector256.Max(Vector256.Load(to + i), Vector256.Load(shifted + i)).Store(to + i);
                }
        var line = Blend.Pack(color);
        for (var y = 0; y < look.Height; y++)
        {
            var row = look.Row(y);
            for (var x = 0; x < look.Width; x++)
            {
                var rest = 255 - (row[x] >> 24);
                if (rest > 0) row[x] += Blend.Scale(line, around[y * look.Width + x] * rest / 255);
            }
        }
    }

    void Set<T>(Dictionary<string, T> values, string name, T value)
    {
        if (values.TryGetValue(name, out var old) && EqualityComparer<T>.Default.Equals(old, value)) return;
        values[name] = value;
        _changes++;
    }
}
