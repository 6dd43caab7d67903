using System.Text.Json.Nodes;

namespace NV.Services;

/// <summary>
/// Jobs for devices without a student: each is a file in the folder "jobs", taken by name and moved to "jobs/given" when a device gets it.
/// Its instructions may be written as JSON of their own or as the text that devices read.
/// </summary>
sealed class Jobs(string folder, Arrivals arrivals)
{
    readonly Lock _dealing = new();

    public IResult Retrieve(Call call)
    {
        lock (_dealing)
        {
            if (!Directory.Exists(folder)) return Answer.Done;
            var file = Directory.GetFiles(folder, "*.json").Order(StringComparer.Ordinal).FirstOrDefault();
            if (file == null) return Answer.Done;
            string given = Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "given")).FullName, Path.GetFileName(file));
            File.Move(file, given, overwrite: true);
            return Answer.JsonText(AsSent(File.ReadAllText(given)));
        }
    }

    public IResult Update(Call call)
    {
        var update = new JsonObject { ["job"] = call["job"], ["update"] = JsonNode.Parse(call.JsonText()) };
        arrivals.Add(ArrivalKind.Job, null, Json.Text(update));
        return Answer.Done;
    }

    /// <summary>What is no job goes out as it is: devices have to bear with it.</summary>
    static string AsSent(string text)
    {
        try
        {
            if (JsonNode.Parse(text) is not JsonObject job) return text;
            if (job["instructions"] is JsonObject instructions) job["instructions"] = instructions.ToJsonString();
            return job.ToJsonString();
        }
        catch (System.Text.Json.JsonException) { return text; }
    }
}
