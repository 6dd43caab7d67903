using NV.Effects;
using NV.Input;

namespace NV.Activities;

/// <summary>
/// A word that is heard is spelled with balls on dashes. Ball number i belongs on dash i, as the board beside this judges it; those beyond
/// the word belong nowhere. Solved words are written on a scoreboard.
/// </summary>
public abstract class BallSpelling : Component
{
    /// <summary>After how many attempts the scoreboard shows that the word was hard.</summary>
    const int HardAttempts = 3;

    /// <summary>The number of the dash above which balls lie in the word.</summary>
    const int MeasuringDash = 4;

    static readonly Color _hardColor = new(1, 0.45882353f, 0.41568628f);

    /// <summary>The activity's questions, by dataset.</summary>
    internal TextAsset _json = null!;

    /// <summary>The balls. Each has a <see cref="PulseScale"/>, a <see cref="Dragable"/> and a label.</summary>
    internal List<SceneObject> _balls = [];
    internal List<SceneObject> _dashes = [];

    /// <summary>A label for each question.</summary>
    internal List<SceneObject> _scoreboardWords = [];

    /// <summary>The clips that say each question's word, where they aren't found by its name.</summary>
    internal List<AudioClip?> _questionAudios = [];

    /// <summary>Holds what the screen reader knows of the balls.</summary>
    internal SceneObject AccesibleBallsParent = null!;

    /// <summary>The right balls that were pointed out.</summary>
    internal List<SceneObject> CorrectBalls = [];

    private protected DragMultipleChoice _multipleChoice = null!;

    /// <summary>The colour of the score for words that weren't hard.</summary>
    Color _scoreColor;

    /// <summary>The next question to be loaded.</summary>
    int _questionIndex;

    /// <summary>The present question, from 0 on.</summary>
    private protected int Question => _questionIndex - 1;

    private protected abstract StateMachine Machine { get; }

    /// <summary>The word of a question, and the letters on its balls.</summary>
    private protected abstract (string Word, string Letters) QuestionAt(int index);

    /// <summary>Begins the next question with balls on which nothing is written.</summary>
    public virtual void LoadNextQuestion()
    {
        foreach (var ball in _balls) ResetBall(ball);
        var (word, letters) = QuestionAt(_questionIndex);
        Machine.Set("QuestionAttempts", 0);
        Machine.Set("Word", word);
        Machine.Set("WordLength", word.Length);
        Machine.Set("Letters", MoveCorrectLettersToFront(word, letters));
        Machine.Set("WordAudio", _questionAudios.ElementAtOrDefault(_questionIndex));
        Machine.Set("QuestionNumber", ++_questionIndex);
    }

    /// <summary>Writes the letters on the balls, of which the first ones spell the word.</summary>
    public void AssignLettersToSpellWord(string word, string[] letters)
    {
        if (Get<LetterBoard>() is { } board) (_balls, _dashes) = board.MakeRoom(letters.Length, word.Length);
        foreach (var (ball, letter) in _balls.Zip(letters)) LabelOf(ball).SetText(letter, true);
        GetFirstAccessibleBall();
    }

    /// <summary>Lets wrong balls roll back.</summary>
    public void PutBackIncorrectBalls()
    {
        foreach (var ball in _multipleChoice.GetIncorrectlyPlaced()) _multipleChoice.RemoveChoice(ball, true, true);
    }

    /// <summary>Writes the present word on the scoreboard. A full one is wiped before.</summary>
    public void AddCurrentWordToScoreboard(int numAttempts)
    {
        var place = (_questionIndex - 1) % _scoreboardWords.Count;
        if (place == 0)
            foreach (var word in _scoreboardWords) word.IsActive = false;
        var label = _scoreboardWords[place].Get<SmartText>()!;
        label.SetText(QuestionAt(_questionIndex - 1).Word, true);
        label.FontColor = numAttempts >= HardAttempts ? _hardColor : _scoreColor;
        label.Object.IsActive = true;
    }

    /// <summary>Points out the balls that belong into the word and aren't in their places.</summary>
    public void HighlightCorrectUnplacedBalls()
    {
        foreach (var ball in _multipleChoice.GetCorrects(false).Except(_multipleChoice.GetCorrectlyPlaced().OfType<SceneObject>()))
        {
            ball.Get<PulseScale>()!.IsOn = true;
            CorrectBalls.Add(ball);
        }
        Machine.Set<SceneObject?[]>("CorrecBallsArray", [.. CorrectBalls]);
    }

    public void ResetBallButtonStates() => UnpulseTutorialBall();

    /// <summary>Tells which balls lie in the word, the highest first, for the screen reader.</summary>
    public void GetFirstAccessibleBall()
    {
        const float Tolerance = 0.05f;
        var balls = AccesibleBallsParent.GetAllBelow<AccessibleButton_3D>().Select(button => button.Object)
            .OrderByDescending(ball => ball.Position.Y).ToList();
        var lowest = _dashes[Math.Min(MeasuringDash, _dashes.Count - 1)].Position.Y - Tolerance;
        Machine.Set<SceneObject?[]>("DashedBallsArray", [.. balls.Where(ball => ball.Position.Y >= lowest)]);
        Machine.Set("AccessibleBall", balls.FirstOrDefault());
    }

    public void DimAllTutorialLetters()
    {
        foreach (var ball in _balls) ball.Get<Clickable>()!.Enabled = false;
        UnpulseTutorialBall();
    }

    public void UnpulseTutorialBall()
    {
        foreach (var ball in _balls) ball.Get<PulseScale>()!.IsOn = false;
    }

    public void DeactivateAllBall() => DimAllTutorialLetters();

    protected override void Created()
    {
        _multipleChoice = Get<DragMultipleChoice>()!;
        _questionAudios.RemoveAll(static audio => audio.Live == null);
        if (_scoreboardWords is [var word, ..]) _scoreColor = word.Get<SmartText>()!.FontColor;
    }

    private protected void ResetBall(SceneObject ball)
    {
        ball.Get<Clickable>()!.Enabled = true;
        ball.Get<PulseScale>()!.IsOn = false;
        LabelOf(ball).SetText("", true);
    }

    /// <summary>Lets nothing be done but to bring the ball of the first open dash there; null once all are filled.</summary>
    /// <param name="ballOf">Finds the ball.</param>
    private protected SceneObject? ForceNext(Func<int, SceneObject?> ballOf)
    {
        DimAllTutorialLetters();
        foreach (var dash in _dashes) dash.Get<DropZone>()!.IsOn = false;
        var next = Array.FindIndex(_multipleChoice.GetCorrectlyPlaced(), placed => placed == null);
        if (next < 0 || ballOf(next) is not { } ball) return null;
        _multipleChoice._locations[next].IsOn = true; // a blank between two words has a dash, and no slot
        ball.Get<Clickable>()!.Enabled = ball.Get<PulseScale>()!.IsOn = true;
        return ball;
    }

    private protected static string[] MoveCorrectLettersToFront(string word, string letters) =>
        word.ToLowerInvariant().LettersBefore(letters, areCapitalsOthers: true);

    static SmartText LabelOf(SceneObject ball) => ball.GetBelow<SmartText>(withInactive: true)!;
}
