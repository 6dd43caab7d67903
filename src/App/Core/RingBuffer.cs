namespace NV.Common;

/// <summary>Keeps the newest entries, up to its capacity. Index 0 is the oldest one held.</summary>
public class RingBuffer<T>
{
    readonly T?[] _buffer;
    int _head; // slot of the oldest entry

    public RingBuffer(int capacity)
    {
        if (capacity < 1) Log.Error("Capacity can't be zero!");
        _buffer = new T?[Math.Max(0, capacity)];
    }

    public int Count { get; private set; }
    public int Capacity => _buffer.Length;

    /// <summary>Makes the entry the newest one; a full ring drops its oldest.</summary>
    public void AdvanceAndAdd(T entry)
    {
        if (Capacity == 0) return;
        AdvanceAndGet(out var index);
        _buffer[Slot(index)] = entry;
    }

    /// <summary>
    /// The oldest entry of a full ring, which the next one will replace, so that it can be used again. None while there is still room.
    /// </summary>
    public T? AdvanceAndGet(out int entryIndex)
    {
        entryIndex = -1;
        if (Capacity == 0) return default;
        if (Count < Capacity) Count++;
        else _head = Slot(1);
        entryIndex = Count - 1;
        return _buffer[Slot(entryIndex)];
    }

    public T? Get(int index)
    {
        if (index >= 0 && index < Count) return _buffer[Slot(index)];
        Log.Error("Index out of range!");
        return default;
    }

    public void Set(int index, T entry)
    {
        if (index >= 0 && index < Count) _buffer[Slot(index)] = entry;
        else Log.Error("Can't set an entry beyond the bounds of the ring buffer.");
    }

    public void RemoveEntry(T entry)
    {
        for (var i = 0; i < Count; i++)
        {
            if (!EqualityComparer<T>.Default.Equals(_buffer[Slot(i)], entry)) continue;
            for (; i < Count - 1; i++) _buffer[Slot(i)] = _buffer[Slot(i + 1)];
            _buffer[Slot(i)] = default;
            Count--;
            return;
        }
    }

    public void Clear()
    {
        Array.Clear(_buffer);
        _head = Count = 0;
    }

    int Slot(int index) => (_head + index) % Capacity;
}
