using System.Text;
using NV.Network.Cloud.Session;

namespace NV.Activities.NoteThis;

/// <summary>
/// Frequent words: each is spelled with sticky notes, put into a sentence and recorded. In the end all are written into a notebook.
/// </summary>
public class NoteThis : DatasetScript<NoteThisQuestion>
{
    /// <summary>The name of the Spanish activity, which has a record for each dataset.</summary>
    const string InSpanish = "anotandopalabrasfrecuentes";

    const char Blank = '_';

    /// <summary>The list of the words, each with its number in the notebook.</summary>
    internal SmartText _myWordListText = null!;

    /// <summary>The sentence into which the word goes.</summary>
    internal SmartText _sentenceText = null!;

    /// <summary>The words, and each as it is said in the other language.</summary>
    internal string[] _words = [];
    internal AudioClip[] _languageWordAudioClips = [];

    private protected string _activityName = "NoteThis";
    int[] _reviewCards = [];
    int _written, _prompted;
    NoteThisQuestion _question = new();

    protected internal override int FirstQuestion => 0;
    protected internal override string? CountVariable => "numQuestions";
    protected internal override int AnswersPerQuestion => 2;

    /// <summary>How many answers there are: each word is spelled, read and reviewed.</summary>
    public override int AnswersInAll => 3 * _datasetData.Length;

    public void Setup(int dataset, string activityName)
    {
        _activityName = activityName;
        Setup(dataset);
    }

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _myWordListText.SetText(string.Concat(_datasetData.Select((_, i) => $"{i + 1}.\n")), true);
    }

    /// <summary>
    /// Tells the machine what the next word needs: a letter for each sticky note, how it is said, and its sentence with a gap and whole.
    /// </summary>
    /// <param name="questionIndex">From 0 on.</param>
    public void InitializeWord(int questionIndex)
    {
        SetupQuestion(questionIndex);
        _gameplayFSM.Set("Letters", _question.Word.Letters());
        _gameplayFSM.Set("SentenceWithGap", _question.Sentence.Replace(Blank, '…'));
        _gameplayFSM.Set("WholeSentence", _question.Whole);
        SetCurWordAudio(questionIndex);
    }

    /// <summary>Tells the machine how the word is said in the other of the two languages, if the student speaks that at home.</summary>
    public void SetCurWordAudio(int wordIndex)
    {
        var (other, word) = (ScreenReader.ContentLanguage.Other(), _datasetData.ElementAtOrDefault(wordIndex)?.Word ?? "");
        _gameplayFSM.Set("languageWordAudio", SessionData.Instance.SupportLanguage != other ? null
            : _languageWordAudioClips.ElementAtOrDefault(Array.FindIndex(_words, word.Says)));
    }

    public NoteThisData ParseJson(int dataset) => JSONHelper.GetDatasetRecord<NoteThisData>(_json.Text, dataset);

    /// <summary>The sentence for whoever hears it: "blank" stands where the word goes.</summary>
    public string SentenceTruncate(string sentence)
    {
        var place = sentence.IndexOf(Blank);
        return place < 0 ? sentence
            : sentence[..place] + "blank" + sentence[place..].Replace(Blank.ToString(), "", StringComparison.Ordinal);
    }

    /// <summary>How the screen reader calls a letter.</summary>
    public string A11ySpecialCharacterSet(string wordChar) => wordChar == "'" ? "Apostrophe " : wordChar;

    /// <summary>Hides what was dragged, as the word has come into the sentence.</summary>
    public void CustomSentenceOnDropped(SceneObject obj)
    {
        obj.IsActive = false;
        var (whole, place) = (_question.Whole, _question.Sentence.IndexOf(Blank));
        _sentenceText.SetText(place < 0 ? whole
            : $"{whole[..place]}<color=#15713F>{whole.Substring(place, _question.Word.Length)}</color>{whole[(place + _question.Word.Length)..]}", true);
    }

    /// <summary>Deals the words anew, as they are reviewed.</summary>
    public void SetupReviewCards()
    {
        (_written, _prompted) = (0, -1);
        _reviewCards = [.. Enumerable.Range(0, _datasetData.Length)];
        _reviewCards.Shuffle();
    }

    /// <summary>How many words have room in the notebook, and lie there together.</summary>
    const int MostOnPage = 4;

    /// <summary>The words of the present page: all pages have about as many.</summary>
    Range Page
    {
        get
        {
            var (all, pages) = (_reviewCards.Length, (_reviewCards.Length + MostOnPage - 1) / MostOnPage);
            var page = Enumerable.Range(0, pages).Last(page => page * all / pages <= _written);
            return (page * all / pages)..((page + 1) * all / pages);
        }
    }

    /// <summary>Whether the next word begins a page.</summary>
    public bool IsNewPage => _written < _reviewCards.Length && Page.Start.Value == _written;

    public void TurnPage() => _myWordListText.SetText(string.Concat(_reviewCards[Page].Select((_, i) => $"{_written + i + 1}.\n")), true);

    /// <summary>The machine learns which word goes into the notebook next, and its number from 1 on; none once all are there.</summary>
    public void PromptNewReviewWord()
    {
        if (_prompted == _written) OnCorrectReviewAnswer(); // nobody could ask for it
        _prompted = _written;
        var next = _written < _reviewCards.Length ? _reviewCards[_written] : -1;
        _gameplayFSM.Set("ReviewWord", next < 0 ? "" : _datasetData[next].Word);
        _gameplayFSM.Set("ReviewNumber", next + 1);
    }

    /// <summary>The words among which it is to be found.</summary>
    public string[] ReviewWords => _reviewCards.Length > 1 ? [.. _reviewCards[Page].Select(card => _datasetData[card].Word)]
        : [.. _datasetData.Select(question => question.Word).Concat(_words).Distinct(Wording.Comparer).Take(MostOnPage)];

    /// <summary>Writes the word that was found on the next line of the notebook.</summary>
    public void OnCorrectReviewAnswer()
    {
        var lines = _myWordListText.HtmlEncodedText.Split('\n');
        lines[_written - Page.Start.Value] = $"{_written + 1}. {_datasetData[_reviewCards[_written]].Word}";
        _myWordListText.SetText(string.Join('\n', lines), true);
        _written++;
    }

    protected override IEnumerable<NoteThisQuestion> Read(int dataset) =>
        (_activityName.Equals(InSpanish, StringComparison.OrdinalIgnoreCase) ? ParseJson(dataset).Questions : base.Read(dataset))
            .With(question => question.Word, _activityName).Select(Gapped)
            .With(question => question.Sentence.Contains(Blank) ? question.Sentence : "", _activityName)
            .DistinctBy(question => question.Word, Wording.Comparer); // each has its own line in the notebook

    static NoteThisQuestion Gapped(NoteThisQuestion question)
    {
        question.Sentence = Gaps.Open(question.Sentence, question.Word, gap: $"{Blank}");
        return question;
    }

    protected override void Carry(NoteThisQuestion question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _question = question;
    }

    protected override bool MayLack(string field) => field == nameof(NoteThisQuestion.Picture);
}

public class NoteThisData
{
    public List<NoteThisQuestion> Questions = [];
}

public class NoteThisQuestion
{
    [Variable("curWord")] public string Word = "";

    /// <summary>The sentence, with "_" where the word goes.</summary>
    public string Sentence = "";

    /// <summary>The word of a picture that goes with the sentence.</summary>
    public string Picture = "";

    /// <summary>The sentence with the word in it. Each begins with a capital.</summary>
    internal string Whole
    {
        get
        {
            var whole = new StringBuilder(Sentence.Replace("_", Word, StringComparison.Ordinal));
            var begins = true;
            for (var i = 0; i < whole.Length; i++)
            {
                if (begins && char.IsLetter(whole[i])) (whole[i], begins) = (char.ToUpperInvariant(whole[i]), false);
                begins |= whole[i] is '.' or '!' or '?';
            }
            return whole.ToString();
        }
    }
}
