using System.Globalization;

namespace NV.Books;

/// <summary>A word of a book's glossary. The first one of a dataset also tells which book that is.</summary>
public class GlossaryWordData
{
    public string BookShelf = "", BookNumber = "", BookTitle = "";
    public int QuestionNumber;

    /// <summary>The page on which the student is told what bold words are for: its number as it lies in the book.</summary>
    public string GlossaryInstructionPage = "";

    /// <summary>The forms that it has in the book.</summary>
    public List<string> GlossaryWordAsAppearsInText = [];

    public string GlossaryBaseWord = "", GlossarySyllableDivision = "", GlossaryPartOfSpeech = "", GlossaryWordExplanation = "",
        GlossaryContextSentence = "", GlossaryAltText = "";
}

/// <summary>What machines call to open a book with a glossary, and kits build upon.</summary>
public abstract class GlossaryBook : Component
{
    internal TextAsset _json;
    internal StateMachine _gameplayFSM;

    /// <summary>Shows the book, with the glossary's words in bold.</summary>
    internal StateMachine _bookFSM;

    public abstract void SetupDataset(int dataset);

    /// <summary>Which of the forms in the book was clicked; −1 for a word without an entry.</summary>
    public abstract int FormOf(string word);

    public bool IsInstructionPage(int page) =>
        _gameplayFSM.Get<string>("GlossaryInstructionPage") == page.ToString(CultureInfo.InvariantCulture);

    /// <summary>Lights up a word that was clicked, for as long as it is said.</summary>
    public void LightUp(SceneObject text, string word, int occurrence) => text.Get<SmartText>()?.MarkWord(word, occurrence, null, 0);

    public void LightOff(SceneObject text) => text.Get<SmartText>()?.UnHighlight(HighlightType.Mark);
}

/// <summary>Hands the glossary over in lists: by word, and by the forms that words have in the book.</summary>
public abstract class GlossaryBook<T> : GlossaryBook where T : GlossaryWordData, new()
{
    protected List<T> _datasetData = [];

    string[] _forms = [];

    public override void SetupDataset(int dataset)
    {
        _datasetData = JSONHelper.GetDatasetQuestionData<T>(_json.Text, dataset, GetType().Name);
        _gameplayFSM.Set("TotalQuestions", _datasetData.Count);
        SetUpGlossaryWords();
    }

    public override int FormOf(string word) => Array.FindIndex(_forms, word.Says);

    public void SetUpGlossaryWords()
    {
        if (_datasetData.Count == 0)
        {
            Log.Warning("DatasetData Length is 0");
            return;
        }
        var book = First(word => word.BookNumber);
        if (!int.TryParse(book, CultureInfo.InvariantCulture, out var number) && book != "")
            Log.Warning($"'{book}' is no number of a book.");
        _gameplayFSM.Set("BookShelf", First(word => word.BookShelf));
        _gameplayFSM.Set("BookNumber", number);
        _gameplayFSM.Set("BookTitle", First(word => word.BookTitle));
        _gameplayFSM.Set("GlossaryInstructionPage", First(word => word.GlossaryInstructionPage));

        Carry("GlossaryBaseWords", word => word.GlossaryBaseWord);
        Carry("GlossarySyllableDivision", word => word.GlossarySyllableDivision != "" ? word.GlossarySyllableDivision
            : word.GlossaryBaseWord);
        Carry("GlossaryPartsOfSpeech", word => word.GlossaryPartOfSpeech);
        Carry("GlossaryWordExplanations", word => word.GlossaryWordExplanation);
        Carry("GlossaryContextSentences", word => word.GlossaryContextSentence);
        Carry("GlossaryAltTexts", word => word.GlossaryAltText);

        var forms = _datasetData.Index().SelectMany(word => word.Item.GlossaryWordAsAppearsInText.Select((form, i) =>
            (word.Index, Form: form, Path: $"GlossaryWordAsItAppearsInTextAudio{word.Item.QuestionNumber}_{i + 1}"))).ToList();
        _forms = [.. forms.Select(form => form.Form)];
        CarryForms(_forms);
        _gameplayFSM.Set<int[]>("GlossaryIndexLookup", [.. forms.Select(form => form.Index)]);
        _gameplayFSM.Set<string[]>("GlossaryWordAsAppearsInTextPaths", [.. forms.Select(form => form.Path)]);
        _bookFSM.Set("BoldData", BoldWordPOCO.Of(_forms));
    }

    protected virtual void CarryForms(string[] forms) => _gameplayFSM.Set("GlossaryWordAsAppearsInText", forms);

    /// <summary>What stands in the first record that says it.</summary>
    string First(Func<T, string> part) => _datasetData.Select(part).FirstOrDefault(text => text != "", "");

    void Carry(string name, Func<T, string> part) => _gameplayFSM.Set<string[]>(name, [.. _datasetData.Select(part)]);
}
