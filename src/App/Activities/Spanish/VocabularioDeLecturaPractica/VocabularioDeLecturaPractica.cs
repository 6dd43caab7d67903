using NV.Input;

namespace NV.Activities.VocabularioDeLecturaPractica;

/// <summary>The run that asks for the picture of a word and its meaning.</summary>
public class VocabularioDeLecturaPractica : VocabDash
{
    internal SmartText _descriptionText = null!;

    VocabulariodelecturapracticaQuestionData[] _datasetData = [];

    /// <summary>The questions as they are asked: the pictures of one are those of the words after it in the data.</summary>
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
        _question!.Text = question.VocabularyWordSpanish;
        _descriptionText.Text = question.DefinitionSpanish;
        var places = _choices.Select(choice => ChoiceOf(choice).LocalPosition).ToList();
        places.Shuffle();
        for (var i = 0; i < _choices.Length; i++)
        {
            foreach (var (number, picture) in _choices[i].Object.Parent!.Children.Index())
                picture.IsActive = number == asked + 1;
            _choices[i].Text = question.Pictures[i]; // not to be read, but for whoever notes what was chosen
            var choice = ChoiceOf(_choices[i]);
            choice.Get<Clickable>()!.Enabled = true;
            CorrectAnswer.Mark(choice, i == 0, question.SkillName);
            choice.LocalPosition = places[i];
        }
    }

    protected override int NumberOfQuestions() => _datasetData.Length;

    protected override void SetupDataset(int dataset)
    {
        _datasetData = [.. JSONHelper.GetDatasetQuestionData<VocabulariodelecturapracticaQuestionData>(_json.Text, dataset,
            "vocabulariodelecturapractica")];
        _order = [.. Enumerable.Range(0, _datasetData.Length)];
        _order.Shuffle();
        _distanceMax += LongRun * _datasetData.Length;
    }

    protected override string GetWord() => _datasetData[_order[_questionNumber - 1]].VocabularyWordSpanish;

    static SceneObject ChoiceOf(SmartText text) => text.Object.GetAbove<Clickable>()!.Object;
}
