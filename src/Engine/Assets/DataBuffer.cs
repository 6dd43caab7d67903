using System.Buffers.Binary;
using System.Text;

namespace NV.Engine;

/// <summary>Grows as it is written to. Numbers take as many bytes as they need. <see cref="DataReader"/> is its other half.</summary>
sealed class DataBuffer
{
    byte[] _bytes = new byte[64];
    int _length;

    public ReadOnlySpan<byte> Written => _bytes.AsSpan(0, _length);

    public void Count(int value) => Large((uint)value);
    public void Whole(long value) => Large((ulong)(value << 1 ^ value >> 63));
    public void Single(float value) => Fixed(BitConverter.SingleToUInt32Bits(value));

    public void Vector(Vector3 value)
    {
        Single(value.X);
        Single(value.Y);
        Single(value.Z);
    }

    public void Fixed(uint value) => BinaryPrimitives.WriteUInt32LittleEndian(Take(4), value);
    public void Bytes(ReadOnlySpan<byte> bytes) => bytes.CopyTo(Take(bytes.Length));

    public void Text(string text)
    {
        Count(Encoding.UTF8.GetByteCount(text));
        Encoding.UTF8.GetBytes(text, Take(Encoding.UTF8.GetByteCount(text)));
    }

    void Large(ulong value)
    {
        for (; value >= 128; value >>= 7) Take(1)[0] = (byte)(value | 128);
        Take(1)[0] = (byte)value;
    }

    Span<byte> Take(int count)
    {
        if (_length + count > _bytes.Length) Array.Resize(ref _bytes, Math.Max(_bytes.Length * 2, _length + count));
        _length += count;
        return _bytes.AsSpan(_length - count, count);
    }
}
