namespace NV.Common;

/// <summary>
/// Reads an activity's glossary into arrays of its machine: what each entry says, and for every written form the number of its entry and
/// the name of its clip.
/// </summary>
public class GlossaryLutParser : Component
{
    internal TextAsset _glossaryJson = null!;
    internal StateMachine _gameplayFSM = null!;

    List<GlossaryData> _glossaryData = [];

    /// <summary>Which of all written forms a word is; −1 for one without an entry.</summary>
    public int FormOf(string word) =>
        Array.FindIndex([.. _glossaryData.SelectMany(entry => entry.GlossaryWordPermutations)], word.Says);

    public void SetupDataset(int dataset)
    {
        _glossaryData = JSONHelper.GetDatasetQuestionData<GlossaryData>(_glossaryJson.Text, dataset, _glossaryJson.Name);
        if (_glossaryData.Count == 0)
        {
            Log.Warning("DatasetData Length is 0");
            return;
        }
        Write("GlossaryBaseWords", entry => entry.GlossaryBaseWord);
        Write("GlossaryWordSyllabifications", entry => entry.GlossaryWordSyllabification);
        Write("GlossaryWordPartsOfSpeech", entry => entry.GlossaryWordPartOfSpeech);
        Write("GlossaryWordExplanations", entry => entry.GlossaryWordExplanation);
        Write("GlossaryWordExampleSentences", entry => entry.GlossaryWordExampleSentence);
        Write("GlossaryWordIllustrationAltTexts", entry => entry.GlossaryWordIllustrationAltText);
        Write("GlossaryWordL1Translations", entry => entry.GlossaryWordL1Translation);

        var forms = _glossaryData.SelectMany((entry, index) => entry.GlossaryWordPermutations.Select((form, i) =>
            (Form: form, Index: index, Clip: ClipOf(entry, i)))).ToList();
        _gameplayFSM.Set<string[]>("GlossaryWordPermutations", [.. forms.Select(form => form.Form)]);
        _gameplayFSM.Set<int[]>("GlossaryIndexLookup", [.. forms.Select(form => form.Index)]);
        _gameplayFSM.Set<string[]>("GlossaryWordPermutationsPaths", [.. forms.Select(form => form.Clip)]);
    }

    /// <summary>The name of the clip that says one of an entry's forms.</summary>
    internal static string ClipOf(GlossaryData entry, int form) =>
        string.Create(null, $"GlossaryWordPermutationsAudio{entry.QuestionNumber}_{form + 1}");

    void Write(string variable, Func<GlossaryData, string> field) => _gameplayFSM.Set<string[]>(variable, [.. _glossaryData.Select(field)]);
}
