using System.Globalization;
using System.Reflection;
using NV.Input;

namespace NV.Activities;

/// <summary>Letters that a word lacks, on three frogs.</summary>
public class LetrasYRanitas : DatasetScript<LetrasYRanitas.LetrasYRanitasQuestionData>
{
    /// <summary>The clips by the question's place in the dataset, where the content has them.</summary>
    internal AudioClip?[] _targetWordAudio = [], _targetLetterAudio = [];
    internal SceneObject[] _frogs = [];

    int[] _order = [];

    protected internal override int FirstQuestion => 0;
    protected internal override string CountVariable => "totalQuestions";
    protected internal override IEnumerable<FieldInfo> QuestionFields => [];

    public override void SetupDataset(int dataset)
    {
        base.SetupDataset(dataset);
        _order = [.. Enumerable.Range(0, _datasetData.Length)];
        if (int.TryParse(_datasetData.FirstOrDefault()?.Review, CultureInfo.InvariantCulture, out var review) && review == 1)
            _order.Shuffle();
    }

    /// <param name="questionNumber">Counted from 0 in the order of this play.</param>
    public override void SetupQuestion(int questionNumber) =>
        base.SetupQuestion(questionNumber >= 0 && questionNumber < _order.Length ? _order[questionNumber] : questionNumber);

    protected override bool MayLack(string field) => field == nameof(LetrasYRanitasQuestionData.Review);

    protected override void Carry(LetrasYRanitasQuestionData question, int questionNumber)
    {
        _gameplayFSM.Set("targetWord", question.TargetWord);
        _gameplayFSM.Set("skillName", question.SkillName);
        var (word, letters) = (question.TargetWord, question.TargetLetters);
        var place = word.Contains('_') ? -1 : word.IndexOf(letters, StringComparison.OrdinalIgnoreCase);
        _gameplayFSM.Set("Gapped", place < 0 ? word : $"{word[..place]}{new('_', letters.Length)}{word[(place + letters.Length)..]}");
        _gameplayFSM.Set("completedTargetWord", question.SkillName.Split('_').ElementAtOrDefault(4)
            ?? (word.Contains('_') ? $"{word.Split('_')[0]}{letters}{word.Split('_')[^1]}" : word));
        question.Distractors.AddRange([question.Distractor1, question.Distractor2]);
        var texts = GetFrogTexts(question);
        texts.ShuffleInRow();
        foreach (var (frog, text) in _frogs.Zip(texts))
        {
            frog.GetBelow<SmartText>(withInactive: true)?.SetText(text, true);
            var isRight = text.Says(question.TargetLetters);
            CorrectAnswer.Mark(frog, isRight, isRight ? "0" : $"{1 + question.Distractors.IndexOf(text)}");
        }
        _gameplayFSM.Set("targetWordAudio", _targetWordAudio.ElementAtOrDefault(questionNumber));
        _gameplayFSM.Set("targetLetterAudio", _targetLetterAudio.ElementAtOrDefault(questionNumber));
    }

    static string[] GetFrogTexts(LetrasYRanitasQuestionData question) => [question.TargetLetters, .. question.Distractors.Take(2)];

    public class LetrasYRanitasQuestionData
    {
        /// <summary>Whether all questions come in any order: then the first one has "1".</summary>
        public string Review = "";
        public int QuestionNumber;

        /// <summary>The skill. Its fifth part, between '_', is the whole word; without one, that is built from the others.</summary>
        public string SkillName = "";

        /// <summary>The word, with a gap for the letters or whole.</summary>
        public string TargetWord = "";
        public string TargetLetters = "", Distractor1 = "", Distractor2 = "";
        public List<string> Distractors = [];
    }
}
