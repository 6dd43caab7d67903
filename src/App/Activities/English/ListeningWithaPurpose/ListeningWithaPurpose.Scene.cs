using Question = ListeningWithaPurpose.ListeningWithAPurposeQuestionData;

namespace NV.Baker.English;

static class ListeningWithaPurposeScene
{
    const string Skill = "Listening";

    /// <summary>The question that is looked at word by word, from 0 on.</summary>
    const int Looked = 2;

    /// <summary>How many words have room side by side.</summary>
    const int InRow = 5;

    /// <summary>Texts, of which the third one has words that matter in its question.</summary>
    static readonly (string[] Titles, string Word, string[] Important)[] _datasets =
    [
        (["Why Popcorn Pops", "The Train to the Beach", "The Wrong Cake", "Ding-Dong!", "Hold a Bubble", "The Moon Is a Mirror",
            "Read to a Dog", "The Cliff Talks Back"], "Who", ["cake"]),
        (["A Secret Message", "Take the Stairs", "We Have Your Hamster", "Hello, Cup!", "A Tooth Like a Spear", "Three Years of Cake",
            "Closing Time", "About Your Rooster"], "Where", ["hamster", "sleeping"]),
    ];

    /// <summary>
    /// By the fire the child hears a text, and feeds the fire with the log that answers a question: it learns which words of a question
    /// tell what to listen for.
    /// </summary>
    [Recipe("2-3", Trains.Texts, after: "ListenUp")]
    static Activity ListeningWithaPurpose()
    {
        var play = new StateMachine("Gameplay");
        Var<string> question = play.Text("QuestionText"), title = play.Text("Title"), story = play.Text("Story"),
            proof = play.Text("Proof"), looked = play.Text("SelectQuestionText"), word = play.Text("SelectCorrectWord"),
                skill = play.Text("Skill");
        var areSaid = play.Bool("playQuestionAnswerAudio");
        var important = play.Declare<string[]>("ImportantWords", []);
        Var<int> number = play.Int("Question"), part = play.Int("Part");

        var picture = new Sketch();
        var asks = picture.Mascot.Asks("…", most: 590); // beside the speaker
        var logs = picture.Answers("answer").Spoken().GoTo(picture.PlaceOn("fire", 640, 322));
        var answers = logs.Writable();
        foreach (var answer in answers) answer.Add(new InteractiveAudio());
        var words = Boards.Labels(178, 76, [.. Enumerable.Range(0, 2 * InRow).Select(i => (276 + 182f * (i % InRow), 250f))]);
        words._places = [.. Enumerable.Range(1, 2 * InRow).SelectMany(Places)];
        words.Writable();
        var looks = new QuestionWords { _board = words };
        SmartText shownQuestion = Texts.Passage(""), shownTitle = Texts.Passage("");
        ShortText[] all = [.. _datasets.SelectMany(set => set.Titles).Select(Of)];
        var texts = new WordTexts { _words = [.. all.Select(text => text.Title), .. all.Select(text => text.Question)],
            _texts = [.. all.Select(text => text.Text), .. all.Select(text => text.Text)], _otherwise = "" };
        var hidden = Stage.Group("Texts", shownQuestion.Object, shownTitle.Object);
        hidden.IsActive = false;
        var script = new ListeningWithaPurpose
        {
            _json = "questions", _gamePlay = play, _question = shownQuestion, _passageTitle = shownTitle, _answers = answers,
        };
        var rounds = new Rounds
        {
            Play = play, First = 0, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = _ => Call(script, s => s.FirstTask(number), part),
            Total = play.Int("TotalQuestions"), CountQuestions = total => Call(script, s => s.QuestionCount, total), AnswersPerQuestion = 2,
            CountAnswers = count => Call(script, s => s.AnswerCount, count),
            Number = turn => Call(script, s => s.NumberOf(turn), turn),
        };
        var again = Controls.RoundButton("speaker", Colors.Blue, 72).Reads("Hear the text again").At(1060, 98);
        var fire = picture.Thing("fire", right: Motions.Becomes("campfire-high"));
        var select = words.AskForAll(rounds, asks, "Tap the words that tell you what to listen for.",
            es: "Toca las palabras que te dicen a qué prestar atención.", skill, "Which words matter?",
            Call(script, s => s.SkillOf(number), skill), Call(looks, l => l.Write(looked, word, important)))
            .In(picture, fire);
        var choice = logs.Ask(rounds, asks, "Put the answer on the fire.", es: "Pon la respuesta en el fuego.", skill, question,
            Call(script, s => s.SkillOf(number), skill), Call(logs, l => l.DealMarked()))
            .In(picture, fire.JoinsIn(), again).AfterHearing(picture.Mascot, asks, story, again, Call(script, s => s.SetupQuestion(number)),
                Call(logs, l => l.SayAnswers(areSaid)), Call(shownTitle, t => t.Text, title), Call(shownQuestion, q => q.Text, question),
                Call(texts, t => t.OfEither(title, question), story), Call(asks._bubble, b => b.Show(title)))
            .Seeing(play, story, all, 640, 244, 150)
            .Proved(asks, question, proof).Knowing(proof, question, all.Select(text => (text.Question, text.Proof)), otherwise: "");
        choice.Recorded().Name = "Answer";
        return Stage.Activity(picture.Place, script, play,
            Questionnaire.OfDatasets(_datasets.Select(set => set.Titles.Select(Of).Select((text, i) =>
            new Question
            {
                PassageTitle = text.Title, SkillName = Skill, Question = text.Question, Answer = text.Answers[0],
                Distractor1 = text.Answers[1],
                Distractor2 = text.Answers[2], Distractor3 = text.Answers[3], QuestionWord = i == Looked ? set.Word : "",
                ImportantWords = i == Looked ? [.. set.Important] : [],
            }).ToArray())).With([.. all.SelectMany(text => new[] { text.Text, text.Proof, text.Seen }), "Which words matter?",
                .. _datasets.SelectMany(set => Of(set.Titles[Looked]).Question.TrimEnd('?').Split(' '))]),
            [.. Stage.Play(rounds, picture.Mascot, select, choice), hidden, new("Stories") { texts, looks }])
            .HelpsIn(SpokenLanguage.Spanish, ("Which words matter?", "¿Qué palabras importan?"));
    }

    /// <summary>The places for the words of a question, in one row or in two.</summary>
    static IEnumerable<Vector3> Places(int count)
    {
        var first = count <= InRow ? count : (count + 1) / 2;
        return Enumerable.Range(0, count).Select(i => i < first ? Place(i, first, count > InRow ? 210 : 250)
            : Place(i - first, count - first, 296));

        static Vector3 Place(int i, int all, float y) => Stage.OnScreen(640 + (i - (all - 1) / 2f) * 182, y);
    }

    static ShortText Of(string title) => ShortText.InEnglish.First(text => text.Title == title);
}
