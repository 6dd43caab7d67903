using NV.Activities.Velosilabas;

namespace NV.Baker.Spanish;

static class VelosilabasScene
{
    const string Skill = "Sílabas";

    /// <summary>The child catches the balloons with the syllable that it hears, and learns to know it quickly among others.</summary>
    [Recipe("K-1", Trains.Games)]
    static Activity Velosilabas()
    {
        var play = new StateMachine("Gameplay");
        var balloons = Boards.Signs("hot-air-balloon", 250, right: Motions.FlyAway, layout: Layouts.Floating() with { Spots = Spots },
            count: 8,
            waiting: Motions.Stroll).OnTheMove();
        balloons.Writable();
        var script = new Velosilabas { _json = "questions", _gameplayFSM = play };
        var flight = new Flight { _fliers = balloons._cards, _script = script, _skill = Skill };
        balloons.Object.Add(flight);
        var mascot = Cast.Mascot();

        Var<int> dataset = play.Int("Dataset"), total = play.Int("numQuestionSegments"), number = play.Int("QuestionNumber"),
            misses = play.Int("Misses");
        Var<string> syllable = play.Text("Syllable");
        var syllables = play.Declare<string[]>("Syllables", []);
        var picked = play.Thing("Picked");
        var isRight = play.Bool("IsRight");
        var clip = play.Declare<AudioClip?>("SyllableClip");
        play.Always = [On("End Activity", "End"), On("End Question Sequence", "Over")];
        play.States =
        [
            new("Start")
            {
                new GetDataset { Dataset = dataset }, new AnswersSetup(), new AutomationUseStrictChoiceMode { UseStrictChoiceMode = true },
                Call(script, s => s.SetupDataset(dataset)), new BeginSteps { Count = total }, new SetNavBarNextButtonDisplay(),
                Then("Next"),
            },
            new("Next") { Call(script, s => s.SetupNextQuestion()), Then("Ask") },
            new("Ask")
            {
                Call(script, s => s.QuestionNumber, number), new NumberAnswer { Question = number, SaveTo = number },
                Call(mascot, m => m.Feel(MascotMood.Neutral)),
                Call(script, s => s.CorrectSyllable, syllable), Call(script, s => s.Syllables, syllables),
                new LoadAudioFromAssetBundle { AudioName = syllable, ResultClip = clip }, new EnterQuestion { QuestionNumber = number },
                new AnswerOffered { Offered = syllables, RightNames = [syllable] }, Call(flight, f => f.SetSound(clip)), Then("Fly"),
            },
            new("Fly") { Voice.Asks(play, "Catch every balloon that says", "Atrapa todos los globos que dicen", clip),
                Call(flight, f => f.Begin()), Then("Catch") },
            new("Catch") { new WaitForAnyInput { ParentObject = balloons.Object, StoreClickedGameObject = picked }, Then("Judge") },
            new("Judge")
            {
                new ScoringAttempt { SkillName = Skill, GameObject = picked },
                new IsGameObjectCorrect { GameObject = picked, IsCorrect = isRight }, Call(flight, f => f.Take(picked)),
                new If(isRight, "Right", "Wrong"), On("Right", "Right"), On("Wrong", "Wrong"),
            },
            new("Right") { Call(mascot, m => m.Feel(MascotMood.Happy)), Then("Catch") },
            new("Wrong") { Call(mascot, m => m.Feel(MascotMood.Thinking)), Then("Catch") },
            new("Over")
            {
                Call(flight, f => f.Misses, misses), Call(flight, f => f.IsKnown, isRight),
                new ScoreTurn { IdString = Skill, IsCorrect = isRight, QuestionNumber = number },
                new SetProgressByNumber { Value = misses }, new Delay(0.6f), Then("Next"),
            },
            new("End") { Call(mascot, m => m.Feel(MascotMood.Happy)), States.Complete() },
        ];
        return Stage.Activity("cloud-sea", script, play, Questionnaire.Beside<Velosilabas.VelosilabasQuestionData>(),
            [balloons.Object, mascot.Object, Paper.Speech("¡Atrapa los globos!").Object], skills: Skill);
    }

    /// <summary>The places where syllables begin: they come from the right, at any height.</summary>
    static Spot[] Spots(int count) => [.. Enumerable.Repeat(new Spot(640, 500), count)];
}
