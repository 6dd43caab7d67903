using System.Globalization;

namespace NV.Activities.ComprensionDeLecturaPractica;

/// <summary>
/// Four kinds of questions about a book, each played by a machine of its own. They come from three files and are asked in the order of
/// their numbers.
/// </summary>
public class ComprensionDeLecturaPractica : Component
{
    /// <summary>The questions of each kind: multiple choice, sentences of a text, and answers to be put in order.</summary>
    internal TextAsset _mcJson = null!, _stJson = null!, _dtoJson = null!;

    internal StateMachine _gameplayFSM = null!, _multChoiceNoImage = null!, _multChoiceWithImage = null!, _selectableText = null!,
        _dragToOrder = null!;

    internal static readonly string[] _questionTypes = ["MCText", "MCImage", "SelectText", "DragToOrder"];

    List<ComprensionDeLecturaPracticaQuestionData> _orderedData = [];

    /// <summary>All sentences that can be chosen, the right ones first.</summary>
    public string[] Together(string[] right, string[] others) => [.. right, .. others];

    public void SetupDataset(int dataset)
    {
        _orderedData = [.. new[] { _mcJson, _stJson, _dtoJson }.SelectMany(file => JSONHelper
            .GetDatasetQuestionData<ComprensionDeLecturaPracticaQuestionData>(file.Text, dataset, nameof(ComprensionDeLecturaPractica)))
            .OrderBy(question => question.QuestionNumber)];
        if (_orderedData.Count == 0) Log.Error($"There are no questions in dataset {dataset}.");
        _gameplayFSM.Set("totalQuestions", _orderedData.Count);
        _gameplayFSM.Set("bookType", _orderedData.FirstOrDefault()?.Bookshelf ?? "");
    }

    /// <param name="questionNumber">Counted from 0.</param>
    public void SetupQuestion(int questionNumber)
    {
        var question = _orderedData[questionNumber];
        var kind = Array.IndexOf(_questionTypes, question.QuestionType);
        _gameplayFSM.Set("skillName", question.SkillName);
        _gameplayFSM.Set("bookNumber", Number(question.BookNumber));
        _gameplayFSM.Set("bookshelf", question.Bookshelf);
        _gameplayFSM.Set("question", question.Question);
        _gameplayFSM.Set("pageToShowForIncorrect", Number(question.PageToShowForIncorrect));
        _gameplayFSM.Set("questionType", kind);
        switch (kind)
        {
            case 0 or 1:
                var choice = kind == 0 ? _multChoiceNoImage : _multChoiceWithImage;
                choice.Set("correctAnswer", question.CorrectAnswer);
                choice.Set("distractors", new[] { question.Distractor1, question.Distractor2 }.Where(answer => answer != "").ToArray());
                break;
            case 2:
                _selectableText.Set("textSelection", question.TextSelection);
                _selectableText.Set("correctLines", new[] { question.CorrectAnswer1, question.CorrectAnswer2, question.CorrectAnswer3 }
                    .Where(line => !string.IsNullOrEmpty(line)).ToArray());
                _selectableText.Set("distractorLines", question.Distractors.ToArray());
                _selectableText.Set("splitOnSentences", true);
                break;
            default:
                _dragToOrder.Set("answerOptions", new[] { question.Answer1, question.Answer2, question.Answer3 }
                    .Where(answer => answer != "").ToArray());
                break;
        }
    }

    /// <summary>Shows the answers of a question with one right one, in any order.</summary>
    public IEnumerator<Wait> Offer(ToggleList list)
    {
        string right = _multChoiceNoImage.Get<string>("correctAnswer")!;
        string[] wrong = _multChoiceNoImage.Get<string[]>("distractors")!;
        return list.Setup([right, .. wrong], [true, .. wrong.Select(_ => false)], null, shouldShuffle: true);
    }

    static int Number(string text)
    {
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var number)) return number;
        Log.Warning($"'{text}' is no number of a book or a page.");
        return 0;
    }
}
