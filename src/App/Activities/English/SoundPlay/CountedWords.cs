using System.Text.Json.Nodes;

namespace NV.Activities.SoundPlay;

/// <summary>Datasets of words that say how many sounds each has.</summary>
static class CountedWords
{
    /// <summary>
    /// The numbers as the data writes them. A machine with the variable "Words" gets the words themselves, too: where there is only a
    /// number, one of the scene's own with that many sounds.
    /// </summary>
    public static string[] Read(TextAsset json, int dataset, StateMachine play)
    {
        IEnumerable<JsonObject> words = (JSONHelper.GetDatasetRecord(json.Text, dataset)?["Words"] as JsonArray ?? []).OfType<JsonObject>();
        if (play.Has("Words"))
        {
            var spare = (play.Get<string[]>("KnownWords") ?? []).ToList();
            foreach (var word in words.Where(word => $"{word["Word"]}" == ""))
            {
                var known = spare.Find(letters => $"{letters.Split(' ').Length}" == $"{word["NumberOfSounds"]}");
                if (known == null) continue;
                spare.Remove(known);
                word["Word"] = known.Replace(" ", "");
            }
            words = [.. words.With(word => $"{word["Word"]}", json.Name, "Word").With(word => $"{word["NumberOfSounds"]}", json.Name,
                "NumberOfSounds")];
            play.Set<string[]>("Words", [.. words.Select(word => $"{word["Word"]}")]);
        }
        return [.. words.Select(word => word["NumberOfSounds"]?.ToJsonString() ?? "")];
    }
}
