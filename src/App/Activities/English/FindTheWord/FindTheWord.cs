using System.Globalization;
using NV.Input;

namespace NV.Activities.FindTheWord;

/// <summary>Asks for one of several bold words on a page: the one that is explained, in whatever form it stands there.</summary>
public class FindTheWord : DatasetScript<FindTheWord.FindTheWordQuestionData>
{
    /// <summary>How high the area is in which a word can be touched, at least and at most, and how much larger than the letters.</summary>
    const float LeastHeight = 0.21f, MostHeight = 100, Around = 1.1f;

    static readonly Color _focused = "#CFE0FF";

    /// <summary>The machine of the book, if there is one.</summary>
    internal StateMachine? _bookFSM;

    /// <summary>The pages of all books in their order: what each says, and in which book, by shelf and number.</summary>
    internal string[] _pages = [], _books = [];

    List<string> correctAns = [], incorrectAns = [];
    string _book = "";
    int _page;

    /// <summary>
    /// What the question's page says, or else the first one with its word; nothing if the scene has no such page. Pages of the same book
    /// come along that have bold words which it lacks.
    /// </summary>
    public string Page
    {
        get
        {
            string[] pages = [.. _pages.Where((_, i) => _books[i].Says(_book))];
            if (With(correctAns) is not [var found, ..]) return "";
            var first = _page >= 1 && _page <= pages.Length ? _page - 1 : found;
            var shown = new SortedSet<int> { first };
            foreach (var words in incorrectAns.Select(word => (List<string>)[word]).Prepend(correctAns))
                if (With(words) is [_, ..] having && !shown.Overlaps(having)) shown.Add(having.MinBy(page => Math.Abs(page - first)));
            return string.Join(' ', shown.Select(page => pages[page]));

            int[] With(List<string> words) => [.. Enumerable.Range(0, pages.Length)
                .Where(page => words.Exists(word => pages[page].WordOccurrenceCount(word) > 0))];
        }
    }

    protected override IEnumerable<FindTheWordQuestionData> Read(int dataset)
    {
        var questions = base.Read(dataset).ToList();
        foreach (var question in questions)
        {
            if (string.IsNullOrEmpty(question.Bookshelf)) question.Bookshelf = First(known => known.Bookshelf);
            if (string.IsNullOrEmpty(question.BookNumber)) question.BookNumber = First(known => known.BookNumber);
        }
        return questions;

        string? First(Func<FindTheWordQuestionData, string?> part) =>
            questions.Select(part).FirstOrDefault(text => !string.IsNullOrEmpty(text));
    }

    protected override void Carry(FindTheWordQuestionData question, int questionNumber)
    {
        base.Carry(question, questionNumber);
        _gameplayFSM.Set<string[]>("Distractors", Lower(question.Distractors));
        _gameplayFSM.Set<string[]>("GlossaryWordPermutations", Lower(question.GlossaryWordPermutations));
        (correctAns, incorrectAns) = ([.. question.GlossaryWordPermutations.Where(word => word != "")],
            [.. question.Distractors.Where(word => word != "")]);
        if (correctAns.Count == 0) correctAns = [question.GlossaryBaseWord];
        _book = BookOf(question.Bookshelf, question.BookNumber);
        _page = int.TryParse(question.PageNumber, CultureInfo.InvariantCulture, out var page) ? page : 0;
    }

    internal static string BookOf(string? shelf, string? number) => $"{shelf} {number}";

    /// <summary>Shows a page, on which all words that can be chosen are bold.</summary>
    public void ShowPage(SceneObject textObj, string page)
    {
        foreach (var old in textObj.Children.ToList()) old.Destroy();
        var text = textObj.Get<SmartText>()!;
        text.Text = page;
        foreach (var word in correctAns.Concat(incorrectAns)) text.BoldAllOccurances(word, true, null);
        AccessibleBoldWord(textObj, [.. correctAns], true);
        AccessibleBoldWord(textObj, [.. incorrectAns], false);
        SetAccessibilityOrder(textObj);
    }

    public int WordOccurenceCount(SceneObject? SmartTextObj, string? Word)
    {
        var problem = string.IsNullOrEmpty(Word) ? "Invalid word provided, empty string" : SmartTextObj == null ? "Invalid GameObject"
            : SmartTextObj.Get<SmartText>() == null ? "SmartText component is missing" : "";
        if (problem == "") return SmartTextObj!.Get<SmartText>()!.TextComponent.Layout.Text.WordOccurrenceCount(Word!);
        Log.Error(problem);
        return 0;
    }

    /// <summary>Lays something over words of a text that can be touched, and that the screen reader stops at.</summary>
    public void AccessibleBoldWord(SceneObject smartTextObj, string[] word, bool isCorrectChoice)
    {
        var text = smartTextObj.Get<SmartText>()!;
        foreach (var bold in word)
            for (var occurrence = 0; occurrence < text.GetAmountOfOcurrences(bold); occurrence++)
            {
                if (text.GetWordPoints(bold, occurrence) is not [var first, ..] points) continue;
                var size = text.WordRect(bold, occurrence).Size * Around;
                var (clickable, control, number) = (new Clickable(), new PressButton(), occurrence);
                var button = new SceneObject(bold)
                {
                    new ScreenReaderElement { Text = bold.ToLowerInvariant(), OverridesVoice = true }, clickable, control,
                    new BoxCollider(size.X, Math.Clamp(size.Y, LeastHeight, MostHeight)),
                };
                smartTextObj.Add(button);
                button.Position = (first + points[^1]) / 2 + new Vector3(0, 0, -0.1f);
                clickable.PointerClick += isCorrectChoice ? OnAccessibleCorrectClickClick : OnAccessibleIncorrectClickClick;
                control.StateChanged += (_, _) =>
                {
                    if (control.State == ControlState.Focused) text.MarkWord(bold, number, _focused, 0);
                };
                CorrectAnswer.Mark(button, isCorrectChoice, bold);
            }
    }

    /// <summary>Lets the screen reader come to the words in the order of the text; answers the first one.</summary>
    public SceneObject? SetAccessibilityOrder(SceneObject textObj)
    {
        var text = textObj.Get<SmartText>()!;
        var places = correctAns.Concat(incorrectAns).Distinct(StringComparer.OrdinalIgnoreCase)
            .SelectMany(word => Enumerable.Range(0, text.GetAmountOfOcurrences(word))
                .Select(occurrence => (Word: word, Place: text.Text.IndexOfWordOccurrence(word, occurrence))))
            .OrderBy(entry => entry.Place).ToList();
        var buttons = textObj.Children.ToList();
        SceneObject? first = null;
        foreach (var (i, (word, _)) in places.Index())
        {
            if (buttons.Find(button => button.Name.Equals(word, StringComparison.OrdinalIgnoreCase)) is not { } button) continue;
            buttons.Remove(button);
            button.Get<ScreenReaderElement>()!.ManualPositionOrder = i - places.Count;
            button.Index = i;
            first ??= button;
        }
        return first;
    }

    public void CallCorrect() => CallCorrect(correctAns.FirstOrDefault() ?? "");

    public void CallIncorrect()
    {
        _gameplayFSM.Send("incorrect");
        _gameplayFSM.Send("boldClick");
    }

    public void OnAccessibleCorrectClickClick(object? sender, PointerEventArgs args) =>
        CallCorrect((sender as Component)?.Object.Name ?? correctAns[0]);

    public void OnAccessibleIncorrectClickClick(object? sender, PointerEventArgs args) => CallIncorrect();

    void CallCorrect(string clicked)
    {
        _gameplayFSM.Set("clickedString", clicked);
        _gameplayFSM.Send("correct");
        _gameplayFSM.Send("highlightWordClicked");
    }

    static string[] Lower(string[] words) => Array.ConvertAll(words, word => word.ToLowerInvariant());

    public class FindTheWordQuestionData
    {
        [Variable] public int QuestionNumber;
        [Variable] public string SkillName = "";

        /// <summary>The book and the page of a question. What it doesn't say is as in the first one.</summary>
        [Variable] public string? Bookshelf;
        [Variable(IsNumber = true)] public string? BookNumber, PageNumber;
        [Variable] public string GlossaryBaseWord = "", GlossaryWordExplanation = "";
        [Variable] public string? GlossaryWordPartOfSpeech;

        /// <summary>The other bold words, and the forms of the word that are right.</summary>
        public string[] Distractors = [], GlossaryWordPermutations = [];
    }
}
