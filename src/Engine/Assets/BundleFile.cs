using System.Buffers.Binary;
using System.Security.Cryptography;

namespace NV.Engine;

/// <param name="Type">The name of the asset's type; "Scene" for a scene.</param>
readonly record struct BundleItem(string Name, string Type, ReadOnlyMemory<byte> Data);

/// <summary>The file of a bundle: a mark, the hash of all that follows, names, then the items' data.</summary>
sealed record BundleFile(string Name, IReadOnlyList<string> DependsOn, IReadOnlyList<BundleItem> Items)
{
    const uint Mark = 0x3142564E; // "NVB1"
    const int HashSize = 16, HeadSize = 4 + HashSize;

    public UInt128 Hash { get; private init; }

    public byte[] Write()
    {
        var content = new DataBuffer();
        content.Text(Name);
        content.Count(DependsOn.Count);
        foreach (var name in DependsOn) content.Text(name);
        content.Count(Items.Count);
        foreach (var item in Items)
        {
            content.Text(item.Name);
            content.Text(item.Type);
            content.Count(item.Data.Length);
        }
        foreach (var item in Items) content.Bytes(item.Data.Span);
        var file = new byte[HeadSize + content.Written.Length];
        BinaryPrimitives.WriteUInt32LittleEndian(file, Mark);
        BinaryPrimitives.WriteUInt128BigEndian(file.AsSpan(4), HashOf(content.Written));
        content.Written.CopyTo(file.AsSpan(HeadSize));
        return file;
    }

    /// <summary>A file that is cut off or damaged anywhere is refused.</summary>
    public static BundleFile Read(byte[] file)
    {
        if (file.Length < HeadSize || BinaryPrimitives.ReadUInt32LittleEndian(file) != Mark) throw new InvalidDataException("it begins otherwise");
        var hash = HashIn(file);
        var content = file.AsMemory(HeadSize);
        if (HashOf(content.Span) != hash) throw new InvalidDataException("it is damaged or cut off");
        var reader = new DataReader(content);
        var name = reader.Text();
        var dependsOn = new string[reader.Count()];
        for (var i = 0; i < dependsOn.Length; i++) dependsOn[i] = reader.Text();
        var items = new BundleItem[reader.Count()];
        var lengths = new int[items.Length];
        for (var i = 0; i < items.Length; i++) (items[i], lengths[i]) = (new(reader.Text(), reader.Text(), default), reader.Number());
        for (var i = 0; i < items.Length; i++)
        {
            var start = reader.Position;
            reader.Take(lengths[i]);
            items[i] = items[i] with { Data = content[start..reader.Position] };
        }
        return new(name, dependsOn, items) { Hash = hash };
    }

    /// <summary>The hash that a file states of itself.</summary>
    public static UInt128 HashIn(ReadOnlySpan<byte> file) => BinaryPrimitives.ReadUInt128BigEndian(file[4..]);

    static UInt128 HashOf(ReadOnlySpan<byte> content) => BinaryPrimitives.ReadUInt128BigEndian(SHA256.HashData(content));
}
