using NV.Settings;

namespace NV.Activities.AcentuacionPractica;

/// <summary>What a dataset of words with a stressed syllable says; its first question has the words for all.</summary>
public class StressQuestion
{
    [Variable] public int QuestionNumber;
    [Variable] public string SkillName = "";

    /// <summary>Where the first three words are stressed.</summary>
    [Variable(OfFirst = true), OneOf("graves", "agudas", "esdrújulas", "esdrujulas", "sobreesdrújulas", "sobreesdrujulas")]
    public string AccentType = "";
    [Variable(OfFirst = true)] public List<string> CorrectWord1Syllables = [], CorrectWord2Syllables = [], CorrectWord3Syllables = [];
    [Variable(OfFirst = true)] public List<string> Incorrect1Syllables = [], Incorrect2Syllables = [];

    /// <summary>The number of each word's stressed syllable, counted from 1.</summary>
    [Variable(OfFirst = true)] public int CorrectWord1StrongSyllable, CorrectWord2StrongSyllable, CorrectWord3StrongSyllable;
    [Variable(OfFirst = true)] public int IncorrectWord1StrongSyllable, IncorrectWord2StrongSyllable;
}

/// <summary>
/// Words whose stressed syllable is to be found. While anything is heard, the screen reader is quiet. Texts are shown in the student's
/// language.
/// </summary>
public abstract class StressPractice<T> : DatasetScript<T> where T : StressQuestion, new()
{
    const int RightWords = 3, WrongWords = 2;

    internal SmartText? navbarText, toptext, middletext, bottomtext;
    public bool IsAccessible;

    protected internal override string? CountVariable => null;

    /// <summary>How many answers there are: all words are asked for, however many records the dataset has.</summary>
    public override int AnswersInAll => _datasetData.Length == 0 ? 0 : (RightWords + WrongWords) * AnswersPerQuestion;

    /// <summary>The words of the first question, in any order: three of the kind, and two others.</summary>
    public int[] Order
    {
        get
        {
            int[] order = [.. Enumerable.Range(0, RightWords + WrongWords)];
            order.Shuffle();
            return order;
        }
    }

    /// <summary>The word's place in the data, from 1 on.</summary>
    /// <param name="turn">From 1 on, too.</param>
    public int NumberOf(int[] order, int turn) => order[turn - 1] + 1;

    /// <summary>The group of a word: 0 if it is of the kind that the dataset is about, 1 for any other.</summary>
    public int GroupOf(int word) => word < RightWords ? 0 : 1;

    /// <summary>Sets up the word whose turn it is. Words that have no record of their own count for what the last one says.</summary>
    public void SetupWord(int[] order, int turn) => SetupQuestion(Math.Min(NumberOf(order, turn), _datasetData.Length));

    /// <summary>Whether what is said is read in English: whoever speaks neither language at home reads that of the product.</summary>
    public bool IsInEnglish(Language own) =>
        (own is Language.English or Language.Spanish ? own : ProductSetting.Instance.DefaultLanguage) == Language.English;

    /// <summary>A word in which the strong syllable stands out.</summary>
    public string Written(string[] syllables, int strong) =>
        string.Concat(syllables.Select((syllable, i) => i == strong ? syllable.InGreen() : syllable));

    /// <summary>Sets whether the screen reader is on.</summary>
    public void CheckAccessibility() => IsAccessible = ScreenReader.IsOn;

    public void SetTopBarText(string englishtext, string spanishtext, bool isEnglish) =>
        Show(navbarText, isEnglish ? englishtext : null, spanishtext);

    /// <summary>Shows three texts about a kind of stress. One that isn't there in English is shown in Spanish.</summary>
    public void SetAccentSpecificText(bool isEnglish, string SpanishTopText, string SpanishmiddleText, string SpanishbottomText,
        string? EnglishTopText, string? EnglishmiddleText, string? EnglishbottomText)
    {
        Show(toptext, isEnglish ? EnglishTopText : null, SpanishTopText);
        Show(middletext, isEnglish ? EnglishmiddleText : null, SpanishmiddleText);
        Show(bottomtext, isEnglish ? EnglishbottomText : null, SpanishbottomText);
    }

    public void SetlanguageSpecificText(bool isEnglish, string spanishText, string englishText, SmartText texttodisplay) =>
        texttodisplay.SetText(isEnglish ? englishText : spanishText, true);

    protected override void Update()
    {
        if (AudioManager.Instance is { IsHeard: true }) ScreenReader.GiveWay();
    }

    protected override bool MayLack(string field) => field == nameof(StressQuestion.AccentType);

    static void Show(SmartText? label, string? english, string spanish)
    {
        if (label.Live is not { } shown) return;
        shown.SetText(english ?? spanish, true);
        if (shown.Get<ScreenReaderElement>() is not { } read) return;
        (read.Text, read.OverridesVoice) = (english ?? spanish, true);
        read.Language = english == null ? ScreenReaderLanguages.Spanish : ScreenReaderLanguages.English;
    }
}
