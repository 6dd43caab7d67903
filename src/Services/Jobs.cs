using System.Text.Json;
using System.Text.Json.Nodes;

namespace NV.Services;

/// <summary>
/// Jobs for devices without a student: each is a file in the folder "jobs", taken by name and moved to "jobs/given" when a device gets it.
/// A device that asks again without having said a word about its job didn't get the answer, and gets the same job again.
/// </summary>
sealed class Jobs(string folder, Database database, Arrivals arrivals)
{
    readonly Lock _dealing = new();

    string Given => Path.Combine(folder, "given");

    public IResult Retrieve(Call call)
    {
        var asked = JsonNode.Parse(call.JsonText()) as JsonObject;
        var device = Text(asked?["DeviceId"]);
        var products = (asked?["Products"] as JsonArray)?.Select(Text).ToList();
        lock (_dealing)
        {
            if (database.Value<string>($"SELECT file FROM jobs WHERE device = {device}") is { } silent
                && Read(Path.Combine(Given, silent)) is { } again) return Answer.Json(again);
            if (!Directory.Exists(folder)) return Answer.Done;
            foreach (var file in Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal))
            {
                var name = Path.GetFileName(file);
                var job = Read(file);
                if (job == null) Add(name, new() { ["UpdateType"] = "failed", ["Message"] = "The file holds no job with an id." });
                else if (products != null && !products.Contains(ProductOf(job), StringComparer.OrdinalIgnoreCase)) continue;
                else database.Run($"INSERT OR REPLACE INTO jobs VALUES ({device}, {Text(job["jobId"])}, {name})");
                File.Move(file, Path.Combine(Directory.CreateDirectory(Given).FullName, name), overwrite: true);
                if (job != null) return Answer.Json(job);
            }
            return Answer.Done;
        }
    }

    /// <summary>Takes an update of a job, which may come again if its answer got lost.</summary>
    public IResult Update(Call call)
    {
        var update = JsonNode.Parse(call.JsonText()) as JsonObject;
        string job = call["job"], device = Text(update?["DeviceId"]);
        database.Together(() =>
        {
            if (call.Header("callIdentifier") is not { } identifier
                || database.Run($"INSERT OR IGNORE INTO answers VALUES ({job}, {identifier}, '')") > 0) Add(job, update);
            return database.Run($"DELETE FROM jobs WHERE job = {job} AND device = {device}"); // another may have one of the same id
        });
        return Answer.Done;
    }

    void Add(string job, JsonObject? update) =>
        arrivals.Add(ArrivalKind.Job, null, Json.Text(new JsonObject { ["job"] = job, ["update"] = update }));

    /// <summary>
    /// Reads a job as devices take it, all in texts; whatever is wrong in there they tell themselves. Without a plain id they couldn't.
    /// </summary>
    static JsonObject? Read(string file)
    {
        try
        {
            if (!File.Exists(file) || JsonNode.Parse(File.ReadAllText(file)) is not JsonObject job) return null;
            var id = Text(job["jobId"]);
            return id == "" || id.Any(letter => !char.IsAsciiLetterOrDigit(letter) && letter != '-') ? null
                : new(((string[])["jobId", "product", "jobType", "instructions"]).Select(name =>
                    KeyValuePair.Create<string, JsonNode?>(name, Text(job[name]))));
        }
        // ArgumentException: a name stands twice
        catch (Exception e) when (e is JsonException or ArgumentException or UnauthorizedAccessException) { return null; }
    }

    static string Text(JsonNode? node) =>
        node is null ? "" : node.GetValueKind() == JsonValueKind.String ? (string)node! : Json.Text(node);

    /// <summary>The product by the name that devices know.</summary>
    static string ProductOf(JsonObject job) => Text(job["product"]).Equals("NT", StringComparison.OrdinalIgnoreCase) ? "NT" : "NVW";
}
