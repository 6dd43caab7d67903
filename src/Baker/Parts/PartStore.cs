using System.Collections.Concurrent;

namespace NV.Baker;

/// <summary>Keeps what took time to make, so that it is made once, however often it is used and baked.</summary>
sealed class PartStore(string folder)
{
    readonly ConcurrentDictionary<string, Lazy<byte[]>> _made = new();

    /// <exception cref="RecipeException">It can't be made; the message names its source.</exception>
    public byte[] Get(Part part)
    {
        try { return part.IsReady ? part.Make() : GetKept(part); }
        catch (Exception exception) when (exception is not RecipeException)
        {
            var place = part.Source == "" ? "" : part.Source + "(1): ";
            throw new RecipeException($"{place}error BAKE: '{part.Name}' can't be made: {exception.Message}", exception);
        }
    }

    byte[] GetKept(Part part) => _made.GetOrAdd(part.Key, key => new(() =>
    {
        var file = Path.Combine(folder, key);
        if (Bakery.IsThere(file)) return File.ReadAllBytes(file);
        var data = part.Make();
        SafeFile.Write(file, data);
        return data;
    })).Value;
}
