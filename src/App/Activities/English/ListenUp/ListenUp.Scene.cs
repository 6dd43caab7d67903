using NV.Activites.ListenUp;

namespace NV.Baker.English;

static class ListenUpScene
{
    const string Skill = "Listening";
    const int First = 7, Each = 8, LongestAnswer = 16;

    /// <summary>Texts that aren't asked about: their answers are too long for a can.</summary>
    static readonly string[] _leftOut =
        ["A House on Its Back", "Up and Down", "Hic!", "The Pool Is Full", "A Bath for Bear", "The Bee Dance"];

    /// <summary>
    /// A short text comes out of a tin can, and the child sends the answer along the string to the owl: it learns to listen for what
    /// matters.
    /// </summary>
    [Recipe("K-1", Trains.Texts)]
    static Activity ListenUp()
    {
        var play = new StateMachine("Gameplay");
        var script = new ListenUp { _json = "questions", _gameplayFSM = play };
        var sets = ShortText.InEnglish.Where(text => !_leftOut.Contains(text.Title)).Take(2 * Each).Chunk(Each).ToList();
        foreach (var text in sets.SelectMany(set => set)) text.Row.WithAnswersUpTo(LongestAnswer);
        Var<string[]> questions = Texts("Questions", text => text.Question), right = Texts("Answers", text => text.Answers[0]),
            wrong = Texts("Distractor1", text => text.Answers[1]), secondWrong = Texts("Distractor2", text => text.Answers[2]),
            stories = Texts("PassInfo", text => text.Text);
        Var<int> number = play.Int("Question");
        Var<string> answer = play.Text("Answer"), other = play.Text("Other"), last = play.Text("Last"), story = play.Text("Story"),
            proof = play.Text("Proof");
        var numbers = play.Declare<int[]>("Numbers", [.. Enumerable.Range(1, Each)]);
        var rounds = Rounds.OverList(play, dataset => Call(script, s => s.Setup(dataset)), questions) with
        {
            Number = turn => new Pick(numbers, number, turn),
        };

        var picture = new Sketch();
        var asks = picture.Mascot.Asks("…", BubbleAt.Above, 480, above: 116);
        var again = Controls.RoundButton("speaker", Colors.Blue, 60).Reads("Hear the story again").At(343, 318);
        var board = picture.Answers("answer", Motions.Becomes("tin-can-on")).Spoken().GoTo(picture.PlaceFor("place"));
        var waves = picture["waves"]; // they run along the string as long as somebody speaks
        var starts = Enumerable.Range(0, 16).Select(i => i * 1.3f).ToArray();
        var speaks = waves.Does(("right",
        [
            Motions.Fades(waves, [.. starts.SelectMany(at => new[] { (at, 0f), (at + 0.2f, 1), (at + 1, 1), (at + 1.2f, 0) })]),
            Motions.Moves(waves, [.. starts.SelectMany(at => new[] { (at, 0f, 0f), (at + 1.2f, 330, 0) })]),
        ]));
        var owl = picture.Thing("friend", right: Motions.Becomes("owl-happy").And(Motions.Hop));
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfList(sets.Select((set, i) => new ListenUpDataSetData
        {
            Dataset = First + i, QuestionData = [.. set.Select((text, j) => new ListenUpQuestionData
            {
                QuestionNum = j + 1, QuestionText = text.Question, AnswerText = text.Answers[0], DistractorOne = text.Answers[1],
                DistractorTwo = text.Answers[2], PassInfo = text.Text,
            })],
        })).With(sets.SelectMany(set => set).SelectMany(text => new[] { text.Proof, text.Seen })
            .Concat(sets[0].SelectMany(text => text.Answers.Take(3).Append(text.Question).Append(text.Text)))),
            Stage.Play(rounds, picture.Mascot,
            board.Ask(rounds, asks, "Send the answer to the owl.", es: "Manda la respuesta al búho.", Skill, rounds.Item,
                new Pick(right, number, answer), new Pick(wrong, number, other),
                new Pick(secondWrong, number, last), new CallMethod(board, nameof(NV.Activities.ChoiceBoard.Deal),
                    [Skill, answer, other, last]))
            .In(picture, owl.JoinsIn(), again).AfterHearing(picture.Mascot, asks, story, again, new Pick(stories, number, story),
                Call(speaks, s => s.Play("right")))
            .Seeing(play, story, sets.SelectMany(set => set), 640, 500, 150).Proved(asks, rounds.Item, proof)
            .Knowing(proof, rounds.Item, sets.SelectMany(set => set).Select(text => (text.Question, text.Proof)), otherwise: "")), Skill);

        // what a school deals of the first datasets is asked as well
        Var<string[]> Texts(string variable, Func<ShortText, string> text) => play.Declare<string[]>(variable, [.. sets[0].Select(text)]);
    }
}
