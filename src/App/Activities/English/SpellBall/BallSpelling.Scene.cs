using NV.Effects;

namespace NV.Baker.English;

/// <summary>What both games with lettered balls have.</summary>
static class BallSpellingScene
{
    const float BallSize = 106, LineWidth = 112;

    /// <summary>The words that children hear, easy ones first, each with letters that give no other spelling of it.</summary>
    public static IEnumerable<(string Word, string Letters)> Words(params string[] kinds) => Table.Of("en-sounds")
        .Where(row => kinds.Contains(row["kind"]) && row["word"].Length is >= 3 and <= 5)
        .Select(row => (row["word"], row["word"] + Letters.Others(row["word"], 3, withVowel: row["kind"] == "short vowel")));

    /// <summary>A paper with dashes, and the balls below it. Solved words are written on a chalkboard.</summary>
    /// <param name="paper">Its middle, and its width.</param>
    public static (LetterBoard Board, SceneObject Scoreboard) Make(BallSpelling script, StateMachine play, float paper, float width,
        float lineStep)
    {
        var card = Boards.JudgedCard(width, 190);
        card.Object.At(paper, 357);
        var board = Letters.Board(Enumerable.Range(0, 8).Select(Ball), Enumerable.Range(0, 5).Select(_ =>
            Letters.Line(LineWidth, BallSize)), card, (paper, 344), (640, 538), lineStep, 118);
        script._balls = [.. board._letters.Select(letter => letter.Object)];
        script._dashes = [.. board._places.Select(place => place.Object)];
        script._scoreboardWords = [.. Enumerable.Range(0, 6).Select(i => Solved().At(898 + i % 2 * 132, 70 + i / 2 * 45))];
        script.AccesibleBallsParent = board.Object;
        board.Object.Add(script);
        play.Int("QuestionAttempts");
        return (board, Stage.Group("Scoreboard", [Art.Picture("chalkboard", 214).At(960, 130), .. script._scoreboardWords]));
    }

    /// <summary>The child hears a word, and puts its balls on the dashes.</summary>
    public static IEnumerable<SceneObject> Play(Rounds rounds, BallSpelling script, LetterBoard board, SceneObject scoreboard,
        Var<string> skill, Func<Exercise, Exercise>? change = null, params State[] introduction)
    {
        var (play, mascot) = (rounds.Play, Cast.Mascot());
        var asks = mascot.Asks("Spell what you hear.", most: 380);
        var word = play.Text("Word");
        var letters = play.Declare<string[]>("Letters", []);
        Var<int> misses = play.Int("Misses"), attempts = play.Int("QuestionAttempts");
        var spelling = Letters.Spelling(play, board, asks, skill,
            [
                Call(script, s => s.AssignLettersToSpellWord(word, letters)), Call(board, b => b.Deal(Array.Empty<string>(), word)),
                Call(asks, a => a.Show(word)),
            ],
            Voice.AsksWord(play, asks, "Spell what you hear. Put each ball on its line.",
                es: "Escribe lo que oyes. Pon cada pelota en su línea."));
        spelling.BeforeJudge(Call(script, s => s.ResetBallButtonStates()));
        spelling.AfterReturn(Call(script, s => s.HighlightCorrectUnplacedBalls()));
        spelling.BeforeTell(new Set(attempts, misses), new Add(attempts, 1), Call(script, s => s.ResetBallButtonStates()));
        spelling.AfterTell(Call(script, s => s.AddCurrentWordToScoreboard(attempts)));
        play.States = States.Questions(rounds, mascot, [change?.Invoke(spelling) ?? spelling], isTest: false, introduction);
        return [mascot.Object, asks.Object, scoreboard, board.Object];
    }

    static SceneObject Ball(int number)
    {
        var ball = Letters.On("ball#!band", BallSize, number);
        ball.Add(new PulseScale { IsOn = false });
        ball.Add(new AccessibleButton_3D());
        return ball;
    }

    static SceneObject Solved()
    {
        var word = Texts.Fitting(34, 124, color: Colors.White);
        word.Get<Label>()!.Alignment = TextAlignment.Left;
        word.Add(new SmartText());
        word.IsActive = false;
        return word;
    }
}
