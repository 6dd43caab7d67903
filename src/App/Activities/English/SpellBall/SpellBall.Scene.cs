namespace NV.Baker.English;

static class SpellBallScene
{
    /// <summary>The child hears a word and puts its letters, which are on balls, on their lines: it learns to spell by ear.</summary>
    [Recipe("1-2", Trains.Words)]
    static Activity SpellBall()
    {
        var play = new StateMachine("Gameplay");
        var script = new SpellBall { _json = "questions", _gameFsm = play };
        var (board, scoreboard) = BallSpellingScene.Make(script, play, 640, 900, 148);
        return Stage.Activity("circus-tent", script, play, Questionnaire.Of(BallSpellingScene.Words("short vowel", "blend").Take(36)
            .Select(word => new SpellBall.spellballQuestionData { Word = word.Word, Letters = word.Letters }), each: 6).SayingOnly("Word"),
                BallSpellingScene.Play(new()
            {
                Play = play, SetUp = dataset => Call(script, s => s.Setup(dataset)), Next = _ => Call(script, s => s.LoadNextQuestion()),
                Total = play.Int("QuestionCount"),
            }, script, board, scoreboard, "Spelling", introduction: Tutorial(play, script, board)), skills: "Spelling");
    }

    /// <summary>Spells "cat" together before the first words of all; then the child sees what becomes of a mistake.</summary>
    static State[] Tutorial(StateMachine play, SpellBall script, NV.Activities.LetterBoard board)
    {
        var isFull = play.Bool("IsFull");
        return
        [
            new("Begin") { new If(play.Int("Dataset"), "==", 1, "New", "Play"), On("New", "New?"), On("Play", "Next") },
            new("New?") { new If(play.Int("TimesPlayed"), "==", 0, "Show", "Play"), On("Show", "Show how"), On("Play", "Next") },
            new("Show how") { Call(board, b => b.Deal(new[] { "c", "a", "t", "s", "m", "p" }, "cat")), Then("Tell how") },
            new("Tell how")
            {
                // whoever was quicker than the explanation begins anew
                Call(script, s => s.PutBackIncorrectBalls()), Call(script, s => s.ForceNextTutorialLetter()),
                Voice.Say("We spell “cat” together. Put the ball that moves on its line.",
                    es: "Escribimos «cat» juntos. Pon la pelota que se mueve en su línea."), Then("Look how"),
            },
            new("Try") { new MultiChoiceDrag { ParentObject = board.Object }, Then("Look how") },
            new("Look how")
            {
                Call(board, b => b.IsFull, isFull), Call(script, s => s.ForceNextTutorialLetter()), new If(isFull, "Done", "More"),
                On("Done", "Spelled"), On("More", "Try"),
            },
            new("Spelled") { Call(script, s => s.TutorialSpellingWrapup()), new Delay(1), Then("Misspell") },
            new("Misspell")
            {
                new HandsOff(), Call(script, s => s.SpellFailWordTutorial()), Call(board._paper, p => p.ShowWrong()),
                Voice.Say("This is not “cat”. A wrong ball rolls back, and you try again.",
                    es: "Esto no es «cat». La pelota equivocada vuelve, y pruebas otra vez."), Then("Clear"),
            },
            new("Clear") { new HandsOff(), Call(script, s => s.TutorialCleanup()), new Delay(0.4f), Then("Next") },
        ];
    }
}
