using System.Reflection;

namespace NV.Activities;

/// <summary>
/// Words that are read syllable by syllable, each with a colour of its own. The data writes them as "tur-tle", and silent parts as
/// "hon-&lt;#&gt;e&lt;/#&gt;-st".
/// </summary>
public abstract class SyllableDecoder<T> : DatasetScript<T> where T : new()
{
    public const string SilentOpenTag = "<#>", SilentCloseTag = "</#>";

    internal Color _orangeHighlightColor = new(0.9254902f, 0.40784314f, 0), _gray = new(0.5019608f, 0.5019608f, 0.5019608f);

    readonly List<Question> _questions = [];
    Question _currentQuestion = new();

    protected internal override int FirstQuestion => 0;
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _questions.Clear();
        _questions.AddRange(_datasetData.Select(ToQuestion));
        _gameplayFSM.Set<string[]>("AnswerText", [.. _questions.Select(question => question.Text)]);
        _gameplayFSM.Set<string[]>("Commercial", [.. _questions.Select(question => question.Commercial ?? "")]);
        _gameplayFSM.Set<string[]>("skillNames", [.. _datasetData.Select(SkillOf)]);
    }

    /// <param name="questionNumber">Counted from 0.</param>
    public void StartQuestion(int questionNumber)
    {
        if (questionNumber < 0 || questionNumber >= _questions.Count)
        {
            Log.Error($"'{_json.Name}' has no question {questionNumber}.");
            return;
        }
        _currentQuestion = _questions[questionNumber];
        _gameplayFSM.Set("NumSyllables", _currentQuestion.Syllables.Length);
    }

    /// <summary>Tells the machine about one part of the word, counted from 0.</summary>
    public void AssignSyllable(int index)
    {
        if (_currentQuestion.Syllables.ElementAtOrDefault(index) is not { } syllable)
        {
            Log.Error($"'{_currentQuestion.Text}' has no syllable {index}.");
            return;
        }
        _gameplayFSM.Set("CurrentFragment", syllable.Fragment);
        _gameplayFSM.Set("CurrentStartIndex", syllable.StartIndex);
        _gameplayFSM.Set("CurrentColor", syllable.Color);
        Tell(syllable);
    }

    /// <summary>Whether a part is only seen, and needs no tap of its own.</summary>
    public bool IsSilent(int index) => _currentQuestion.Syllables.ElementAtOrDefault(index)?.Silent == true;

    /// <summary>How many parts can be heard: silent letters belong to the part before them.</summary>
    public int HeardParts => Math.Max(1, _currentQuestion.Syllables.Count(syllable => !syllable.Silent));

    protected abstract Question ToQuestion(T record);
    protected abstract string SkillOf(T record);

    /// <summary>Tells the machine whatever else it wants to know.</summary>
    protected virtual void Tell(Syllable syllable) { }

    protected Syllable[] GetSyllables(string wordSyllables)
    {
        var start = 0;
        return [.. wordSyllables.Trim().Split('-').Select(part =>
        {
            var isSilent = part.StartsWith(SilentOpenTag, StringComparison.Ordinal);
            var fragment = isSilent ? WithoutTags(part) : part;
            start += fragment.Length;
            return new Syllable
            {
                Fragment = fragment, StartIndex = start - fragment.Length, Color = isSilent ? _gray : _orangeHighlightColor,
                Silent = isSilent,
            };
        })];
    }

    protected static string WithoutTags(string part) => part.Replace(SilentOpenTag, "", StringComparison.Ordinal)
        .Replace(SilentCloseTag, "", StringComparison.Ordinal);

    public class Syllable
    {
        public string Fragment = "";

        /// <summary>Where the syllable's first letter stands in the plain word.</summary>
        public int StartIndex;
        public Color Color;
        public bool Silent;
    }

    public class Question
    {
        public string Text { get; set; } = "";
        public Syllable[] Syllables { get; set; } = [];
        public string? Commercial { get; set; }
    }
}
