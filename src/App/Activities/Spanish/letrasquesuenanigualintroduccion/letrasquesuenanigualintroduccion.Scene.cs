/*
 * Builds the state machine that leads a child through words that sound alike. Each question goes
 * from Words and Invite through the hearing of the words, a sentence if there is one and the
 * review lists to Following, which adds one to Question and returns to Next. The script loads the
 * questions, and the boards and the sentence take their texts from the machine's variables. For
 * that reason SetupQuestion runs before LayOut in each round.
 */
using NV.Activities.letrasquesuenanigualintroduccion;

namespace NV.Baker.Spanish;

static class LetrasQueSuenanIgualIntroduccionScene
{
    /// <summary>The child taps words, hears a sentence and then more words, and learns which letters sound alike.</summary>
    [Recipe("2-3", Trains.Words)]
    static Activity LetrasQueSuenanIgualIntroduccion()
    {
        var play = new StateMachine("Gameplay");
        var script = new letrasquesuenanigualintroduccion { _json = "questions", _gameplayFSM = play };
        // Stands before the lookups by name, which expect the variables to be there already; their
        // ! checks nothing at run time.
        States.Declare(play, script);
        // Question counts from 1, and Next goes on while it is at most the total: of two questions
        // it plays 1 and 2 and ends at 3.
        Var<int> dataset = play.Int("Dataset"), question = play.Int("Question", 1), total = play.Find<int>("TotalQuestions")!;
        var text = play.Find<string>("TargetSentenceWithTags")!;

        var mascot = Cast.Mascot();
        ListeningBoard words = Boards.ToBeHeard(withPictures: true), lists = Boards.ToBeHeard(withPictures: false);
        var sentence = Prompts.Shown(900, 220, size: 50);
        play.States =
        [
            new("Start")
            {
                // The order matters: SetupDataset needs the number that GetDataset fetches, and
                // BeginSteps reads the total only after the dataset is set up.
                new Hide(words.Object, lists.Object, sentence.Object), new GetDataset { Dataset = dataset }, new AnswersSetup(),
                Call(script, s => s.SetupDataset(dataset)),
                new BeginSteps { Count = total }, Then("Next"),
            },
            new("Next") { new If(question, "<=", total, "Question", "End"), On("Question", "Words"), On("End", "End") },
            new("Words")
            {
                Call(script, s => s.SetupQuestion(question)), Call(mascot, m => m.Feel(MascotMood.Neutral)), new Hide(lists.Object),
                new Show(words.Object),
                LayOut(words, "TargetLetter{0}", "TargetWord{0}WithTags"), Then("Invite"),
            },
            new("Invite")
            {
                Voice.SayOnce(play, "Tap and listen: they sound the same!", es: "Toca y escucha: ¡suenan igual!"), Then("Hear words"),
            },
            .. States.HearAll(play, words, "words", "Sentence"),
            new("Sentence") { new Hide(words.Object), new If(text, "==", "", "None", "Some"), On("None", "Lists"), On("Some", "Write") },
            new("Write") { new Show(sentence.Object), Call(sentence, s => s.Show(text)), Then("Read") },
            new("Read") { Call(sentence, s => s.Say()), new Delay(2.5f), Then("Lists") },
            new("Lists")
            {
                new Hide(sentence.Object), new Show(lists.Object),
                LayOut(lists, "HeadingReviewWordsColumn{0}", "ReviewWordsColumn{0}WithTags"), Then("Hear lists"),
            },
            .. States.HearAll(play, lists, "lists", "Following"),
            new("Following") { new SetProgress { Value = ProgressState.Correct }, Call(mascot, m => m.Feel(MascotMood.Happy)), new Delay(1),
                new Add(question, 1), Then("Next") },
            new("End") { Call(mascot, m => m.Feel(MascotMood.Happy)), States.Complete() },
        ];
        return new("letrasquesuenanigualintroduccion", datasets: "1-2") { Art.Background("camper-van"), script, play, mascot.Object,
            Paper.Asks(), words.Object, lists.Object, sentence.Object };

        // Hands over heading and text in pairs, column by column: TargetLetter1,
        // TargetWord1WithTags, TargetLetter2 and so on, six variables in all. The third pair may
        // be empty, as the script lets fields with a 3 be lacking.
        CallMethod LayOut(ListeningBoard board, string heading, string text) =>
            new(board, nameof(ListeningBoard.LayOut),
                [.. Enumerable.Range(1, 3)
                .SelectMany(i => new[] { play.Find(string.Format(null, heading, i))!, play.Find(string.Format(null, text, i))! })]);
    }
}
