using NV.Input;

namespace NV.Activities.VocabularioDeLecturaPractica;

/// <summary>The run that asks for the picture of a word and its meaning; for the word itself where there are no pictures.</summary>
public class VocabularioDeLecturaPractica : VocabDash
{
    internal SmartText _descriptionText = null!;

    /// <summary>What stands above a meaning whose word is asked for.</summary>
    internal string _whichWord = "";

    /// <summary>
    /// The words of each dataset that the scene has pictures of, with '|' between them. A choice has them all, the first choice beginning
    /// with the first one, the second with the second …
    /// </summary>
    internal string[] _pictured = [];

    VocabulariodelecturapracticaQuestionData[] _datasetData = [];
    string[] _words = [];
    int[] _order = [];

    public class VocabulariodelecturapracticaQuestionData
    {
        public int QuestionNumber;
        public string SkillName = "", VocabularyWordSpanish = "", DefinitionSpanish = "";

        /// <summary>What the choices show, the right one first; left out, other words of the dataset are the wrong ones.</summary>
        public string[] Pictures = [];
    }

    public override int QuestionNumber => _order[_questionNumber] + 1;

    /// <summary>Sets a question up. Each choice shows the picture of its word, or the word itself where there are no pictures.</summary>
    public override void SetupQuestion()
    {
        if (_questionNumber >= _datasetData.Length) return;
        var asked = _order[_questionNumber];
        var question = _datasetData[asked];
        var isPictured = HasPictures(question);
        string[] words = [.. question.Pictures.Where(word => !isPictured || word.IsAmong(_words)).Distinct(Wording.Comparer)];
        _question!.Text = isPictured ? question.VocabularyWordSpanish : _whichWord;
        _descriptionText.Text = question.DefinitionSpanish;
        _mainFsm.Live?.Set("EvenOdd", isPictured ? 0 : 1);
        var places = _choices.Select(choice => ChoiceOf(choice).LocalPosition).ToList();
        places.Shuffle();
        for (var i = 0; i < _choices.Length; i++)
        {
            var word = words.ElementAtOrDefault(i) ?? "";
            var place = Array.FindIndex(_words, word.Says);
            foreach (var (number, picture) in _choices[i].Object.Parent!.Children.Index())
                picture.IsActive = !isPictured ? number == 0
                    : place >= 0 && number == 1 + (place < i ? place + _words.Length : place) - i;
            _choices[i].Text = word; // also where it can't be read, for whoever notes what was chosen
            var choice = ChoiceOf(_choices[i]);
            choice.Get<Clickable>()!.Enabled = true;
            CorrectAnswer.Mark(choice, i == 0, question.SkillName);
            choice.LocalPosition = places[i];
        }
    }

    protected override int NumberOfQuestions() => _datasetData.Length;

    protected override void SetupDataset(int dataset)
    {
        _words = _pictured.ElementAtOrDefault(dataset - 1)?.Split('|') ?? [];
        var questions = JSONHelper.GetDatasetQuestionData<VocabulariodelecturapracticaQuestionData>(_json.Text, dataset,
            "vocabulariodelecturapractica").ToList();
        foreach (var (i, question) in questions.Index())
            if (question.Pictures.Length == 0)
                question.Pictures = [.. questions.Skip(i).Concat(questions.Take(i)).Select(other => other.VocabularyWordSpanish)];
        foreach (var (i, question) in questions.Index())
            if (!CanBeAsked(question)) Log.Warning($"'{_json.Name}', dataset {dataset}, question {i + 1} is left out: "
                + "its word, its meaning or another word is missing.");
        _datasetData = [.. questions.Where(CanBeAsked)];
        _order = [.. Enumerable.Range(0, _datasetData.Length)];
        _order.Shuffle();
        _distanceMax += LongRun * _datasetData.Length;
    }

    bool CanBeAsked(VocabulariodelecturapracticaQuestionData question) => question.VocabularyWordSpanish != ""
        && (HasPictures(question) || (question.DefinitionSpanish != ""
            && question.Pictures.Distinct(Wording.Comparer).Count(word => word != "") > 1));

    /// <summary>Whether there is a picture of its word, and of another one.</summary>
    bool HasPictures(VocabulariodelecturapracticaQuestionData question) => question.Pictures[0].IsAmong(_words)
        && question.Pictures.Any(word => !word.Says(question.Pictures[0]) && word.IsAmong(_words));

    protected override string GetWord() => _datasetData[_order[_questionNumber - 1]].VocabularyWordSpanish;

    static SceneObject ChoiceOf(SmartText text) => text.Object.GetAbove<Clickable>()!.Object;
}
