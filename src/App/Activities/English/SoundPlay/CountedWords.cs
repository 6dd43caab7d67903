using System.Text.Json.Nodes;

namespace NV.Activities.SoundPlay;

/// <summary>Datasets of words that say how many sounds each has.</summary>
static class CountedWords
{
    /// <summary>The numbers as the data writes them. A machine with the variable "Words" gets the words themselves, too.</summary>
    public static string[] Read(TextAsset json, int dataset, StateMachine play)
    {
        var words = (JSONHelper.GetDatasetRecord(json.Text, dataset)?["Words"] as JsonArray ?? []).OfType<JsonObject>().ToList();
        if (play.Has("Words")) play.Set<string[]>("Words", [.. words.Select(word => (string?)word["Word"] ?? "")]);
        return [.. words.Select(word => word["NumberOfSounds"]?.ToJsonString() ?? "")];
    }
}
