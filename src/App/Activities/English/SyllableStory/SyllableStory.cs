using System.Globalization;
using NV.Activities;

/// <summary>Stories with a new word: the child chooses how to go about reading it, and taps its vowels.</summary>
public class SyllableStory : DatasetScript<SyllableStory.SyllableStoryQuestionData>
{
    /// <summary>What stands in the answer boxes, by their names.</summary>
    internal static readonly Dictionary<string, string> Strategies = new()
    {
        ["answerbox"] = "Guess the word.", [Right] = "Break it into syllables.", ["answerbox (2)"] = "Ask a friend.",
        ["answerbox (3)"] = "Ignore it.",
    };

    /// <summary>The box with the right answer.</summary>
    internal const string Right = "answerbox (1)";

    const string Vowels = "aeiou";

    internal StateMachine _gameplay1 = null!;

    readonly List<string> _wordOccurrenceClicked = [];

    /// <summary>How many answers there are: how to go about a new word is asked for once.</summary>
    public override int AnswersInAll => _datasetData.Length + 1;
    internal bool IsFirst { get; private set; }

    /// <summary>Puts the letters before the answers, whatever their order is now.</summary>
    public void ReletterAnswers()
    {
        var boxes = _gameplay1.Get<SceneObject?[]>("MultipleChoiceAnswers") ?? [];
        var letters = _gameplay1.Get<string[]>("MultipleChoiceLetters") ?? [];
        for (var i = 0; i < boxes.Length; i++)
            if (boxes[i] is { } box && Strategies.TryGetValue(box.Name, out var strategy))
                box.Children[0].Get<SmartText>()!.Text = letters[i] + strategy;
    }

    public int GetClickedLetterIndex(string targetWord, string clickedLetter, int occurrence) =>
        targetWord.IndexOfSubstringOccurrence(clickedLetter, occurrence);

    public void StoreClickedLetter(string letter, int occurrence) => _wordOccurrenceClicked.Add(NameOf(letter, occurrence));

    /// <summary>Whether a letter has been clicked; brackets, which show syllables, count as if they were.</summary>
    public bool HasBeenClickedLetter(string letter, int occurrence) =>
        letter.Contains('[') || letter.Contains(']') || _wordOccurrenceClicked.Contains(NameOf(letter, occurrence));

    public void ResetClickedLetters() => _wordOccurrenceClicked.Clear();

    public bool IsNewLetter(string letter, int occurrence) => !HasBeenClickedLetter(letter, occurrence);

    public string[] LettersOf(string word) => word.Letters();

    public bool IsVowel(string letter) => Vowels.Contains(letter, StringComparison.OrdinalIgnoreCase);

    /// <summary>The vowels of a word, each once; "rhythm" has none.</summary>
    public string[] VowelsOf(string word) => [.. word.Letters().Where(IsVowel).Distinct()];

    public bool HasVowels(string word) => VowelsOf(word).Length > 0;

    public bool AreAllVowelsClicked(string word) => NextVowel(word) == "";

    /// <summary>The first vowel of a word that has not been clicked; empty if all have.</summary>
    public string NextVowel(string word)
    {
        for (var i = 0; i < word.Length; i++)
        {
            var letter = word[i..(i + 1)];
            if (IsVowel(letter) && IsNewLetter(letter, word[..i].SubstringOccurrenceCount(letter))) return letter;
        }
        return "";
    }

    /// <summary>How many of the same letters were clicked before the next vowel of a word.</summary>
    public int NextOccurrence(string word) => _wordOccurrenceClicked.Count(clicked => clicked[..1] == NextVowel(word));

    /// <summary>Tells the story of a word, but not that of the first one, which is heard with a question.</summary>
    public IEnumerator<Wait> TellStory(string story) => IsFirst ? Enumerable.Empty<Wait>().GetEnumerator() : SpokenText.Say(story);

    protected override void Carry(SyllableStoryQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        IsFirst = questionNumber == FirstQuestion;
    }

    /// <summary>The word with each letter as wide as a piece of chocolate.</summary>
    public string InPieces(string word) => $"<mspace=1.525em>{word}</mspace>";

    static string NameOf(string letter, int occurrence) => letter + occurrence.ToString(CultureInfo.InvariantCulture);

    public class SyllableStoryQuestionData
    {
        public string SkillName1 = "", SkillName2 = "";

        /// <summary>A part of a story that has the word, and its picture.</summary>
        public string Story = "";
        public string? Picture;
        public string TargetWord = "";

        /// <summary>The syllables, with '_' between them.</summary>
        public string Syllables = "";
    }
}
