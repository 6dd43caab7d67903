using System.Runtime.InteropServices;

namespace NV.Engine;

/// <summary>Memory for what is painted, used again and again: to get fresh pages from the system takes longer than to paint them.</summary>
sealed unsafe class PixelPool : IDisposable
{
    const int Smallest = 4096;

    /// <summary>How many bytes are kept for later at most: those of two screens, as long as these aren't very large.</summary>
    static long MostFree => Math.Min(2 * 4L * Screen.Width * Screen.Height, 16 << 20);

    /// <summary>What was returned last comes last.</summary>
    readonly List<(nint Memory, int Size)> _free = [];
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
        for (var i = _free.Count - 1; i >= 0; i--)
        {
            if (_free[i].Size != size) continue;
            var memory = _free[i].Memory;
            _free.RemoveAt(i);
            _freeBytes -= size;
            return memory;
        }
        return (nint)NativeMemory.Alloc((nuint)size);
    }

    public void Return(nint memory, int size)
    {
        UsedBytes -= size;
        _free.Add((memory, size));
        _freeBytes += size;
        Keep(MostFree);
    }

    public void Dispose() => Keep(0);

    /// <summary>Lets go of what has lain there longest: nobody needs such sizes any more.</summary>
    void Keep(long most)
    {
        var count = 0;
        for (; _freeBytes > most; count++)
        {
            NativeMemory.Free((void*)_free[count].Memory);
            _freeBytes -= _free[count].Size;
        }
        _free.RemoveRange(0, count);
    }

    /// <summary>The size to take for some bytes: four between each power of two and the next, so that most memory fits again.</summary>
    public static int SizeFor(int bytes)
    {
        if (bytes <= Smallest) return Smallest;
        var step = (int)(BitOperations.RoundUpToPowerOf2((uint)bytes) / 8);
        return (bytes + step - 1) / step * step;
    }
}
