using System.Collections.Concurrent;

namespace NV.Baker;

/// <summary>Keeps what took time to make, so that it is made once, however often it is used and baked.</summary>
sealed class PartStore(string folder)
{
    readonly ConcurrentDictionary<string, Lazy<byte[]>> _made = new();

    public byte[] Get(Part part) => part.IsReady ? part.Make() : _made.GetOrAdd(part.Key, key => new(() =>
    {
        var file = Path.Combine(folder, key);
        if (File.Exists(file)) return File.ReadAllBytes(file);
        var data = part.Make();
        Output.Write(file, data);
        return data;
    })).Value;
}
