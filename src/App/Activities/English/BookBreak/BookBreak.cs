using System.Text.Json.Nodes;
using AssetBundles;

namespace NV.Activities.BookBreak;

/// <summary>The glossary of a book that is read for pleasure: a machine asks it what a word means that was tapped.</summary>
public class BookBreak : Component
{
    internal StateMachine _glossaryFSM = null!;

    List<GlossaryDataContainer> _glossaryDataList = [];

    /// <summary>Loads the glossary, which is an asset of the dataset.</summary>
    public IEnumerator<Wait> LoadGlossary()
    {
        var file = AssetBundleManager.Instance!.LoadAssetAsync<TextAsset>("glossary");
        while (!file.IsComplete()) yield return Wait.Frame;
        if (file.Result.Live is { } words) SetupGlossary(words);
    }

    /// <param name="jsonText">A list of words, each with what is to be known of it.</param>
    public void SetupGlossary(TextAsset jsonText)
    {
        _glossaryDataList = [];
        var root = JSONHelper.Read(jsonText.Text);
        var entries = root is JsonArray list ? list.AsEnumerable() : (root as JsonObject)?.Select(member => member.Value) ?? [];
        foreach (var entry in entries.OfType<JsonObject>())
            foreach (var (word, data) in entry)
            {
                _glossaryDataList.Add(new()
                {
                    Word = word, Data = new()
                    {
                        Word = Text("word"), WordAudio = Text("wordAudio"), Pos = Text("pos"), Definition = Text("definition"),
                        DefinitionAudio = Text("definitionAudio"), Image = Text("image"),
                    },
                });

                string Text(string name) => data?[name]?.ToString() ?? "";
            }
    }

    /// <summary>Hands the entry of a word over to the machine; false if there is none.</summary>
    public bool SetGlossaryWordDefinition(string word, int wordOccurrence, int pageNum)
    {
        if (string.IsNullOrEmpty(word)) return false;
        var entry = _glossaryDataList.Find(entry => entry.Word.Says(word)
            && entry.Data.BoldWordDataPOCO?.SkipPageOccurrence
            .Exists(skipped => skipped.Page == pageNum && skipped.Occurrences.Contains(wordOccurrence)) != true);
        if (entry == null) return false;
        var data = entry.Data;
        foreach (var (name, text) in new[]
        {
            ("Word", data.Word), ("WordAudioName", data.WordAudio), ("WordTranslationAudioName", data.WordAudio + "_translation"),
            ("PartOfSpeech", data.Pos), ("PartOfSpeechAudio", "gloss_" + data.Pos), ("Definition", data.Definition),
            ("DefinitionAudioName", data.DefinitionAudio), ("ImageName", data.Image),
        }) _glossaryFSM.Set("Data/" + name, text);
        return true;
    }

    public void LogClickedWord(string word, int occurrence, int pageNum) =>
        LogHandler.ForceLog(new GlossaryLogEntry { GlossaryWord = word, Occurrence = occurrence, PageNumber = pageNum });

    public class GlossaryDataContainer
    {
        public string Word = "";
        public GlossaryData Data = new();
    }

    public class GlossaryData
    {
        public string Word = "", WordAudio = "", Pos = "", Definition = "", DefinitionAudio = "", Image = "";

        /// <summary>Says on which pages the word means something else.</summary>
        public BoldWordDataPOCO? BoldWordDataPOCO;
    }
}
