using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace NV.Services;

/// <summary>How texts are read into records; compiled ahead, since the services must answer at once after a start.</summary>
[JsonSourceGenerationOptions(
    PropertyNameCaseInsensitive = true, ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true,
    RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(School))]
[JsonSerializable(typeof(Catalogue))]
[JsonSerializable(typeof(CompletedActivity))]
[JsonSerializable(typeof(ActivityProgress))]
[JsonSerializable(typeof(SupportedActivities))]
[JsonSerializable(typeof(Heartbeat))]
[JsonSerializable(typeof(FlagQuestion))]
[JsonSerializable(typeof(RecordingsToCome))]
sealed partial class Json : JsonSerializerContext
{
    static readonly JsonWriterOptions _plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>Compact text in which names like Peña stay readable.</summary>
    public static string Text(JsonNode node)
    {
        using var bytes = new MemoryStream();
        using (var writer = new Utf8JsonWriter(bytes, _plain)) node.WriteTo(writer);
        return System.Text.Encoding.UTF8.GetString(bytes.GetBuffer(), 0, (int)bytes.Length);
    }

    public static JsonArray Array(IEnumerable<JsonNode?> items) => [.. items];
}
