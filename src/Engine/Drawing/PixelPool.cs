using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>Memory for what is painted, used again and again: to get fresh pages from the system takes longer than to paint them.</summary>
sealed unsafe class PixelPool : IDisposable
{
    const int Smallest = 4096;

    /// <summary>How many bytes are kept for later at most.</summary>
    const long MostFree = 8 << 20;

    readonly Dictionary<int, Stack<nint>> _free = [];
    long _freeBytes;

    /// <summary>The number of bytes that were taken and not yet returned.</summary>
    public long UsedBytes { get; private set; }

    /// <summary>
    /// Takes memory, which isn't cleared. The size may be a little larger than asked for; return the memory with that size.
    /// </summary>
    public nint Take(int bytes, out int size)
    {
        size = SizeFor(bytes);
        UsedBytes += size;
        if (!_free.TryGetValue(size, out var free) || !free.TryPop(out var memory)) return (nint)NativeMemory.Alloc((nuint)size);
        _freeBytes -= size;
        return memory;
    }

    public void Return(nint memory, int size)
    {
        UsedBytes -= size;
        if (_freeBytes + size > MostFree)
        {
            NativeMemory.Free((void*)memory);
            return;
        }
        _freeBytes += size;
        if (!_free.TryGetValue(size, out var free)) _free[size] = free = [];
        free.Push(memory);
    }

    public void Dispose()
    {
        foreach (var free in _free.Values)
            foreach (var memory in free) NativeMemory.Free((void*)memory);
        _free.Clear();
        _freeBytes = 0;
    }

    /// <summary>The size to take for some bytes: four between each power of two and the next, so that most memory fits again.</summary>
    public static int SizeFor(int bytes)
    {
        if (bytes <= Smallest) return Smallest;
        var step = (int)(BitOperations.RoundUpToPowerOf2((uint)bytes) / 8);
        return (bytes + step - 1) / step * step;
    }
}
