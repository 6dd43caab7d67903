using NV.Input;

namespace NV.Activities.VocabularioDeLecturaPractica;

/// <summary>The run that asks for the picture of a word and its meaning.</summary>
public class VocabularioDeLecturaPractica : VocabDash
{
    internal SmartText _descriptionText = null!;

    /// <summary>
    /// For each dataset the words that the scene has pictures of, with '|' between them. A choice has them all, the first choice beginning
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

        /// <summary>What the pictures of the choices show, the right one first.</summary>
        public string[] Pictures = [];
    }

    public override int QuestionNumber => _order[_questionNumber] + 1;

    /// <summary>Each choice has a picture for every question, after a first child that all of them share.</summary>
    public override void SetupQuestion()
    {
        if (_questionNumber >= _datasetData.Length) return;
        var asked = _order[_questionNumber];
        var question = _datasetData[asked];
        string[] pictures = [.. question.Pictures.Where(_words.Contains).Distinct()];
        _question!.Text = question.VocabularyWordSpanish;
        _descriptionText.Text = question.DefinitionSpanish;
        var places = _choices.Select(choice => ChoiceOf(choice).LocalPosition).ToList();
        places.Shuffle();
        for (var i = 0; i < _choices.Length; i++)
        {
            var word = pictures.ElementAtOrDefault(i) ?? "";
            var place = Array.IndexOf(_words, word);
            foreach (var (number, picture) in _choices[i].Object.Parent!.Children.Index())
                picture.IsActive = place >= 0 && number == 1 + (place < i ? place + _words.Length : place) - i;
            _choices[i].Text = word; // not to be read, but for whoever notes what was chosen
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
            if (!CanBeAsked(question)) Log.Warning($"'{_json.Name}', dataset {dataset}, question {i + 1} is left out: "
                + "there are no pictures of its word and another one.");
        _datasetData = [.. questions.Where(CanBeAsked)];
        _order = [.. Enumerable.Range(0, _datasetData.Length)];
        _order.Shuffle();
        _distanceMax += LongRun * _datasetData.Length;
    }

    bool CanBeAsked(VocabulariodelecturapracticaQuestionData question) =>
        question is { VocabularyWordSpanish: not "", Pictures: [var right, ..] } && _words.Contains(right)
            && question.Pictures.Any(picture => picture != right && _words.Contains(picture));

    protected override string GetWord() => _datasetData[_order[_questionNumber - 1]].VocabularyWordSpanish;

    static SceneObject ChoiceOf(SmartText text) => text.Object.GetAbove<Clickable>()!.Object;
}
