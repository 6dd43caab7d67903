namespace NV.Engine;

/// <summary>A picture as bundles hold it: how it is placed, then an image file.</summary>
static class PictureData
{
    /// <param name="pivot">From 0 to 1.</param>
    public static byte[] Write(ReadOnlySpan<byte> image, Vector2 pivot, float pixelsPerUnit, Border border = default,
        Border overhang = default, bool isSharp = false)
    {
        var data = new DataBuffer();
        foreach (var value in (ReadOnlySpan<float>)[pivot.X, pivot.Y, pixelsPerUnit]) data.Single(value);
        foreach (var edges in (ReadOnlySpan<Border>)[border, overhang])
            foreach (var value in (ReadOnlySpan<float>)[edges.Left, edges.Bottom, edges.Right, edges.Top]) data.Single(value);
        data.Count(isSharp ? 1 : 0);
        data.Bytes(image);
        return data.Written.ToArray();
    }

    public static Picture Read(string name, ReadOnlyMemory<byte> data)
    {
        var reader = new DataReader(data);
        var pivot = new Vector2(reader.Single(), reader.Single());
        var pixelsPerUnit = reader.Single();
        Border border = ReadEdges(reader), overhang = ReadEdges(reader);
        var isSharp = reader.Number() != 0;
        return new(new(data[reader.Position..].ToArray()) { Name = name, IsSharp = isSharp }, pivot: pivot, pixelsPerUnit: pixelsPerUnit,
            border: border) { Overhang = overhang };
    }

    static Border ReadEdges(DataReader reader) => new(reader.Single(), reader.Single(), reader.Single(), reader.Single());
}
