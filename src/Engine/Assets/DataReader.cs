using System.Buffers.Binary;
using System.Text;

namespace NV.Engine;

/// <summary>Reads what a <see cref="DataBuffer"/> wrote; throws <see cref="InvalidDataException"/> where the data ends too early.</summary>
sealed class DataReader(ReadOnlyMemory<byte> data)
{
    public int Position { get; set; }
    public int Length => data.Length;

    /// <summary>Whether the next number is 0, as none is written.</summary>
    public bool IsZero => Position < Length && data.Span[Position] == 0;

    /// <summary>The number of things that follow. Each takes a byte at least: a damaged number can't ask for all memory.</summary>
    public int Count()
    {
        var count = Number();
        return count <= Length - Position ? count : throw CutOff();
    }

    public int Number() => Large() is <= int.MaxValue and var value ? (int)value : throw CutOff();
    public long Whole() => Large() is var value ? (long)(value >> 1) ^ -(long)(value & 1) : 0;
    public uint Fixed() => BinaryPrimitives.ReadUInt32LittleEndian(Take(4));
    public float Single() => BinaryPrimitives.ReadSingleLittleEndian(Take(4));
    public Vector3 Vector() => new(Single(), Single(), Single());
    public string Text() => Encoding.UTF8.GetString(Take(Count()));

    public ReadOnlySpan<byte> Take(int count)
    {
        if (count > Length - Position) throw CutOff();
        Position += count;
        return data.Span.Slice(Position - count, count);
    }

    ulong Large()
    {
        ulong value = 0;
        for (var shift = 0; shift < 64; shift += 7)
        {
            var part = Take(1)[0];
            value |= (ulong)(part & 127) << shift;
            if (part < 128) return value;
        }
        throw CutOff();
    }

    static InvalidDataException CutOff() => new("the data is damaged or cut off");
}
