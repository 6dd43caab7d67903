using NV.Input;

namespace NV.Activities.DividiendoSonidosPractica;

/// <summary>Splits a word into its sounds.</summary>
public class DividiendoSonidosPractica : RockPractice<DividiendoSonidosPracticaQuestionData>
{
    const float _defaultRatHeight = 0.5f;

    /// <summary>How high rats sit that have no rock, from the first one on.</summary>
    static readonly float[] _modifiedRatHeights = [0.7f, 0.6f, 0.5f, 0.4f, 0.2f];

    string _currentAnswer = "";
    int _numberOfSounds;

    protected override int PartCount => _numberOfSounds;
    protected override bool EndsWithTheWord => true;

    /// <summary>The mark of a part: the sound itself, as a word may have it twice.</summary>
    protected override string IdOf(int part) => part < _currentAnswer.Length ? _currentAnswer[part].ToString() : "";

    /// <summary>Marks a rock with a sound of the word.</summary>
    public void SetCorrectAnswerComponent(SceneObject currentRock, int correctIndex)
    {
        if (currentRock.Get<CorrectAnswer>() is { } marker) marker.Id = IdOf(correctIndex);
        else Log.Error($"Error generating CorrectAnswer.ID for current rock: {correctIndex}");
    }

    protected override void Take(DividiendoSonidosPracticaQuestionData question) => (_currentAnswer, _numberOfSounds) =
        (question.TargetWord == "" ? question.Word : question.TargetWord,
            question.NumberofSounds);

    protected override void Carry(DividiendoSonidosPracticaQuestionData question, int questionNumber)
    {
        if (question.NumberofSounds <= 0) question.NumberofSounds = question.Parts.Length;
        base.Carry(question, questionNumber);
    }

    protected override void MarkPart(SceneObject rock, int part) => SetCorrectAnswerComponent(rock, part);

    protected override void PlaceRat(SceneObject rat, int index, bool stands) =>
        rat.LocalPosition = rat.LocalPosition with { Y = stands ? _defaultRatHeight : _modifiedRatHeights[index] };
}

public class DividiendoSonidosPracticaQuestionData : RockQuestion
{
    /// <summary>The word with one character for each sound, also where that is written with another letter or two.</summary>
    public string TargetWord = "";
    public int NumberofSounds;

    public override void AfterDeserialize()
    {
        if (Parts.Length == 0) Parts = TargetWord.Letters();
        base.AfterDeserialize();
    }
}
