using NV.Activities.IntroToMainIdea;

namespace NV.Baker.English;

static class IntroToMainIdeaScene
{
    const string Skill = "Main idea";

    /// <summary>
    /// The child hears a text whose details become pillars, and finds the roof that all of them carry: it learns what a main idea is. The
    /// first time the mascot shows how; stories are read to the child, and what the pillars of other texts say it reads itself.
    /// </summary>
    [Recipe("2-3", Trains.Texts)]
    static Activity IntroToMainIdea()
    {
        var (play, texts) = (new StateMachine("Story"), Table.Beside("texts").ToList());
        var stories = new WordTexts { _words = [.. texts.Select(text => text["Idea"])],
            _texts = [.. texts.Select(text => TextOf(text).Text)] };
        Var<string> story = play.Text("Story"), main = play.Text("MainIdea"),
            question = play.Text("QuestionText"), kind = play.Text("Kind");
        Var<bool> hasMap = play.Bool("useMap"), hasExample = play.Bool("HasExample");
        Var<SceneObject[]> helping = play.Declare<SceneObject[]>("firstIncorrectHighlightBoxes", []);
        Var<AudioClip?> feedback = play.Declare<AudioClip?>("answerFeedbackAudio");
        Var<AudioClip?> own = play.Declare<AudioClip?>("answerFeedbackLanguageAudio");
        var inSpanish = play.Declare<AudioClip?[]>("FeedbackInSpanish",
        [
            Voice.Di("¡Sí! Los detalles sostienen este techo."), Voice.Di("No todos los detalles sostienen este techo."),
            Voice.Di("Los detalles no sostienen este techo."),
        ]);
        var number = play.Int("Number");

        var picture = new Sketch();
        var asks = picture.Mascot.Asks("…");
        var pillars = picture.Things("clue");
        foreach (var pillar in pillars)
        {
            pillar._word.Size = pillar._word.MaxSize = 28 / Stage.PixelsPerFontSize; // alike on all of them
            pillar._word.Object.Add(new SmartText());
        }
        Enlarge(picture["clue"]);
        var pages = new ReadPages { _pages = [.. pillars.Select(pillar => pillar._word.Get<SmartText>()!)] };
        var roofs = picture.Answers("answer", Motions.Becomes("roof-flag", 270)).Spoken().GoTo(Dragging.Target(600, 200).At(470, 315));
        roofs._isMixed = true;
        foreach (var roof in roofs._cards) roof._word.BoxSize += Stage.Units(16, 0);
        foreach (var (i, roof) in roofs.Writable().Index()) roof.Get<NV.Input.CorrectAnswer>()!.IsOn = i == 0;
        SmartText asked = Texts.Passage(""), idea = Texts.Passage("");
        var hidden = Stage.Group("Texts", asked.Object, Stage.Group("Main idea", idea.Object));
        hidden.IsActive = false;
        hidden.Add(stories);
        var script = new IntroToMainIdea
        {
            _json = "questions", _storyFSM = play, _mapMainIdeaText = idea, _mapDetailsObject = picture["clue"], _questionText = asked,
            _answersObject = roofs.Object, _answerFeedbackAudio = ["option_feedback_0", "option_feedback_1", "option_feedback_2"],
        };
        var again = Controls.RoundButton("speaker", Colors.Blue, 72).Reads("Hear the text again").At(1060, 74);
        again.Get<PressButton>()!.Calls = [Call(picture.Mascot, m => m.TellAgain())];
        var rounds = new Rounds
        {
            Play = play, First = 0, SetUp = number => Call(script, s => s.Setup(number), kind),
            Next = number => Call(script, s => s.SetupQuestion(number)),
            Total = play.Int("TotalQuestions"), CountQuestions = total => Call(script, s => s.LeftToAsk, total),
            Introduction =
            [
                new("Announce")
                {
                    Call(script, s => s.Idea, main), Call(stories, s => s.Find(main), story),
                    Voice.Introduce("Listen. What is this text about?", es: "Escucha. ¿De qué trata este texto?"), Then("Hear"),
                },
                new("Hear") { Call(picture.Mascot, m => m.Tell(story)), Then("Look for a map") },
                new("Look for a map") { new If(hasMap, "Map", "None"), On("Map", "Kind"), On("None", "Whose") },
                new("Kind") { new If(kind, "==", "Datasets 2456", "Alone", "Map"), On("Alone", "Alone"), On("Map", "Map") },
                new("Alone")
                {
                    Voice.Introduce("Now read the pillars. What do they tell you?", es: "Ahora lee los pilares. ¿Qué te dicen?"), Then("Next"),
                },
                new("Map") { Call(pages, p => p.Read(true, true, true)), Then("Whose") },
                new("Whose")
                {
                    Call(script, s => s.HasExample, hasExample), new If(hasExample, "First", "Later"),
                    On("First", "Show how"), On("Later", "Next"),
                },
            ],
        };
        var choice = roofs.Ask(rounds, asks, "Tap the roof that fits.", es: "Toca el techo que va aquí.", Skill, question,
            Call(asked, a => a.Text, question), Call(roofs, r => r.DealMarked()))
            .In(picture, hidden, again);
        var picked = play.Thing("Picked");
        MachineAction[] judge = [Call(script, s => s.SetStoryFeedbackAudio(picked)), Call(script, s => s.NumberOf(picked), number),
            new Pick(inSpanish, number, own)];
        choice.BeforeWrong(judge);
        choice.AfterFound(judge);
        choice.Remark = [Call(picture.Mascot, m => m.Help(feedback, own))]; // the roof is in its place by then
        choice.AfterShow(Call(pages, p => p.Point(play.Thing("boxToHighlight"))));
        choice.Helps = [Call(pages, p => p.Explain(feedback, own, helping, play.Int("Misses"))), new Set(feedback, null)];
        rounds = rounds with
        {
            Introduction =
            [
                .. rounds.Introduction, new("Show how") { Call(script, s => s.SetupExample()), Then("Example: Show") },
                .. States.ShowsHow(choice, "Example"), new("Example") { Then("Next") },
            ],
        };
        picture["clue"].Parent!.Add(pages); // also without a map
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfRecords(texts.Select(Read)),
            Stage.Play(rounds, picture.Mascot, choice), Skill).Saying(SpokenLanguage.English, texts.Select(text => TextOf(text).Text))
            .HelpsIn(SpokenLanguage.Spanish, ("What is the text about?", "¿De qué trata el texto?"),
                ("What is the main idea?", "¿Cuál es la idea principal?"), ("Which title fits?", "¿Qué título va aquí?"));
    }

    /// <summary>The pillars are smaller than their map: where the script puts two of them, they carry the roof as well.</summary>
    static void Enlarge(SceneObject map)
    {
        const float small = 0.75f, above = 0.42f;
        var middle = Stage.OnScreen(469, 473);
        foreach (var pillar in map.Children)
        {
            pillar.LocalPosition = ((pillar.LocalPosition - middle) * small) with { Z = pillar.LocalPosition.Z };
            pillar.Scaled(small);
        }
        map.LocalPosition = new(0, above, 0);
        Stage.Group("Map", map.Scaled(1 / small)).LocalPosition = middle - new Vector3(0, above, 0);
    }

    static ShortText TextOf(TableRow row) => ShortText.InEnglish.First(text => text.Title == row["Title"]);

    static IntroToMainIdea.MainIdeaData Read(TableRow row) => new()
    {
        Questions =
        [
            new() { QuestionText = "What is the text about?", Answers = [row["Topic"], row["TopicWrong1"], row["TopicWrong2"]] },
            new() { QuestionText = "What is the main idea?", Answers = [row["Idea"], row["IdeaWrong1"], row["IdeaWrong2"]] },
            new() { QuestionText = "Which title fits?", Answers = [row["Heading"], row["HeadingWrong1"], row["HeadingWrong2"]] },
        ],
        MapData = new()
        {
            MainIdea = row["Idea"], Details = [row["Detail1"], row["Detail2"], row["Detail3"]], BoxToLeaveBlank = 0,
            BoxToHighlight = 0, FirstIncorrectHighlightBoxes = [1, 2, 3],
        },
    };
}
