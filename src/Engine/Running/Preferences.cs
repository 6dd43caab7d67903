using System.Text.Json;
using System.Text.Json.Nodes;

namespace NV.Engine;

/// <summary>
/// Settings that stay on this machine: one text, whole number or float a key. Every write is on the disk before the call returns,
/// unless several go together, and a kill at any moment leaves either the old file or the new one.
/// </summary>
public static class Preferences
{
    sealed class State
    {
        public readonly JsonObject Values = [];
        public readonly string? File;

        /// <summary>How many want their changes to be written together.</summary>
        public int Holders;

        /// <summary>Whether the file has to be written, as it isn't up to date.</summary>
        public bool IsDue;

        public State()
        {
            if (Run.Current.Options.DataFolder is not { Length: > 0 } folder) return;
            File = Path.Combine(folder, "preferences.json");
            if (!System.IO.File.Exists(File)) return;
            try
            {
                Values = JsonNode.Parse(System.IO.File.ReadAllText(File)) as JsonObject ?? [];
            }
            catch (JsonException exception) { Log.Warning($"The preferences are damaged and start anew: {exception.Message}"); }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Error($"The preferences can't be read, and are not written over: {exception.Message}");
                File = null;
            }
        }
    }

    static readonly PerRun<State> _state = new(() => new());

    /// <summary>Writes once, when the result is disposed, what is set until then.</summary>
    public static IDisposable Together()
    {
        var state = _state.Value;
        lock (state) state.Holders++;
        return new Changes(state);
    }

    public static bool Has(string key) => Find(key) != null;

    /// <summary>A value of another kind reads as the default.</summary>
    public static string Get(string key, string fallback) =>
        Find(key) is JsonValue value && value.TryGetValue(out string? text) ? text : fallback;

    public static int Get(string key, int fallback) =>
        Find(key) is JsonValue value && value.GetValueKind() == JsonValueKind.Number && value.TryGetValue(out int number)
            ? number : fallback;

    /// <summary>Floats are kept apart from whole numbers: as an array of one.</summary>
    public static float Get(string key, float fallback) =>
        Find(key) is JsonArray { Count: 1 } array && array[0] is JsonValue value && value.TryGetValue(out float number) ? number : fallback;

    public static void Set(string key, string value) => Change(key, value);
    public static void Set(string key, int value) => Change(key, value);
    public static void Set(string key, float value) => Change(key, new JsonArray(value));
    public static void Delete(string key) => Change(key, null);

    /// <summary>Looks a value up, also from another thread: scripts of a scene that is being built ask there.</summary>
    static JsonNode? Find(string key)
    {
        var state = _state.Value;
        lock (state) return state.Values[key];
    }

    /// <param name="value">None removes the key.</param>
    static void Change(string key, JsonNode? value)
    {
        var state = _state.Value;
        lock (state)
        {
            if (!JsonNode.DeepEquals(state.Values[key], value)) state.IsDue = true;
            if (value == null) state.Values.Remove(key);
            else state.Values[key] = value;
            Write(state);
        }
    }

    static void Write(State state)
    {
        if (state.File == null || !state.IsDue || state.Holders > 0) return;
        using var data = new MemoryStream();
        using (var writer = new Utf8JsonWriter(data)) state.Values.WriteTo(writer);
        try
        {
            SafeFile.Write(state.File, data.GetBuffer().AsSpan(0, (int)data.Length), survivesPowerCut: true);
            state.IsDue = false;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences can't be saved: {exception.Message}");
        }
    }

    sealed class Changes(State state) : IDisposable
    {
        public void Dispose()
        {
            lock (state)
            {
                state.Holders--;
                Write(state);
            }
        }
    }
}
