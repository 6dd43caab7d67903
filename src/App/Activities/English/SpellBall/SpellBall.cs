using NV.Activities;
using NV.Input;

/// <summary>Words are spelled with balls. Before the first one, the child is shown how.</summary>
public class SpellBall : BallSpelling
{
    /// <summary>The first ball that belongs nowhere in the word of the tutorial, or a later one.</summary>
    const int WrongBall = 5;

    internal StateMachine _gameFsm = null!;
    public spellballQuestionData[] _datasetArray = [];

    private protected override StateMachine Machine => _gameFsm;

    public void Setup(int datasetNum)
    {
        _datasetArray = [.. JSONHelper.GetDatasetQuestionData<spellballQuestionData>(_json.Text, datasetNum, "SpellBall")];
        _gameFsm.Set("QuestionCount", _datasetArray.Length);
    }

    /// <summary>Lets the child place the next letter, and no other.</summary>
    public void ForceNextTutorialLetter() => ForceNext(index => _balls[index]);

    public void TutorialSpellingWrapup() => UnpulseTutorialBall();

    /// <summary>Shows a misspelling: another ball takes the place of the last one.</summary>
    public void SpellFailWordTutorial()
    {
        const float Time = 0.25f;
        var (wrong, last) = (_balls[WrongBall], _multipleChoice.GetCorrects(false)[^1]);
        wrong.Get<Dragable>()!.StartPosition = wrong.Position;
        Tween.Move(wrong, last.Position, Time);
        _multipleChoice.RemoveChoice(last, true, true);
    }

    public void TutorialCleanup()
    {
        _multipleChoice.ResetAllChoices(false);
        _balls[WrongBall].Get<Dragable>()!.ReturnToStartPosition(true, true);
        foreach (var ball in _balls)
        {
            ResetBall(ball);
            ball.IsActive = true;
        }
        foreach (var dash in _dashes) dash.Get<DropZone>()!.IsOn = true;
    }

    private protected override (string, string) QuestionAt(int index) => (_datasetArray[index].Word, _datasetArray[index].Letters);

    public class spellballQuestionData
    {
        public int QuestionNumber;

        /// <summary>The letters on all balls, those of the word included.</summary>
        public string Letters = "";
        public string Word = "";
    }
}
