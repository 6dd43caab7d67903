using System.Text.Json;
using System.Text.Json.Nodes;

namespace NV.Engine;

/// <summary>
/// Settings that stay on this machine: one text, whole number or float a key. Every write is on the disk before the call returns,
/// and a kill at any moment leaves either the old file or the new one.
/// </summary>
public static class Preferences
{
    sealed class State
    {
        public readonly JsonObject Values = [];
        public readonly string? File;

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

    public static bool Has(string key) => _state.Value.Values.ContainsKey(key);

    /// <summary>A value of another kind reads as the default.</summary>
    public static string Get(string key, string fallback) =>
        _state.Value.Values[key] is JsonValue value && value.TryGetValue(out string? text) ? text : fallback;

    public static int Get(string key, int fallback) =>
        _state.Value.Values[key] is JsonValue value && value.GetValueKind() == JsonValueKind.Number && value.TryGetValue(out int number) ? number : fallback;

    /// <summary>Floats are kept apart from whole numbers: as an array of one.</summary>
    public static float Get(string key, float fallback) =>
        _state.Value.Values[key] is JsonArray { Count: 1 } array && array[0] is JsonValue value && value.TryGetValue(out float number) ? number : fallback;

    public static void Set(string key, string value) => Write(key, value);
    public static void Set(string key, int value) => Write(key, value);
    public static void Set(string key, float value) => Write(key, new JsonArray(value));

    public static void Delete(string key)
    {
        if (_state.Value.Values.Remove(key)) Save();
    }

    static void Write(string key, JsonNode value)
    {
        _state.Value.Values[key] = value;
        Save();
    }

    static void Save()
    {
        var state = _state.Value;
        if (state.File == null) return;
        try { SafeFile.Write(state.File, JsonSerializer.SerializeToUtf8Bytes(state.Values), survivesPowerCut: true); }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The preferences can't be saved: {exception.Message}");
        }
    }
}
