using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace NV.Engine;

/// <param name="Type">The name of the asset's type; "Scene" for a scene.</param>
readonly record struct BundleItem(string Name, string Type, ReadOnlyMemory<byte> Data);

/// <summary>
/// The file of a bundle: a mark, a checksum of all that follows, the content's hash, names, then the items' data. The checksum is
/// what loading tests: it costs a hundredth of the hash.
/// </summary>
sealed record BundleFile(string Name, IReadOnlyList<string> DependsOn, IReadOnlyList<BundleItem> Items)
{
    /// <summary>The mark at a file's start, "NVB2": one more whenever the form changes, so that everything is baked anew.</summary>
    internal const uint Mark = 0x3242564E;

    const int HashAt = 8, HashSize = 16, ContentAt = HashAt + HashSize;

    ReadOnlyMemory<byte> _hash;

    /// <summary>The hash of the content, as 32 hexadecimal digits.</summary>
    public string Hash => Convert.ToHexStringLower(_hash.Span);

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
        var file = new byte[ContentAt + content.Written.Length];
        BinaryPrimitives.WriteUInt32LittleEndian(file, Mark);
        SHA256.HashData(content.Written).AsSpan(0, HashSize).CopyTo(file.AsSpan(HashAt));
        content.Written.CopyTo(file.AsSpan(ContentAt));
        BinaryPrimitives.WriteUInt32LittleEndian(file.AsSpan(4), Checksum(file.AsSpan(HashAt)));
        return file;
    }

    /// <summary>A file that is cut off or damaged anywhere is refused.</summary>
    public static BundleFile Read(byte[] file)
    {
        if (file.Length < ContentAt || BinaryPrimitives.ReadUInt32LittleEndian(file) != Mark)
            throw new InvalidDataException("it begins otherwise");
        if (Checksum(file.AsSpan(HashAt)) != BinaryPrimitives.ReadUInt32LittleEndian(file.AsSpan(4)))
            throw new InvalidDataException("it is damaged or cut off");
        var content = file.AsMemory(ContentAt);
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
        return new(name, dependsOn, items) { _hash = file.AsMemory(HashAt, HashSize) };
    }

    /// <summary>Refuses a file whose content has another hash than it states: for what comes from elsewhere.</summary>
    public static void Verify(ReadOnlySpan<byte> file)
    {
        if (!SHA256.HashData(file[ContentAt..]).AsSpan(0, HashSize).SequenceEqual(file.Slice(HashAt, HashSize)))
            throw new InvalidDataException("a bundle's content has another hash than it states");
    }

    /// <summary>The hash that a file states of itself.</summary>
    public static string HashIn(ReadOnlySpan<byte> file) => Convert.ToHexStringLower(file.Slice(HashAt, HashSize));

    static uint Checksum(ReadOnlySpan<byte> bytes)
    {
        var sum = uint.MaxValue;
        foreach (var part in MemoryMarshal.Cast<byte, ulong>(bytes)) sum = BitOperations.Crc32C(sum, part);
        foreach (var rest in bytes[(bytes.Length & ~7)..]) sum = BitOperations.Crc32C(sum, rest);
        return sum ^ (uint)bytes.Length;
    }
}
