using NV.Activities.AnswerOnYourOwn;
using Kind = NV.Activities.AnswerOnYourOwn.AnswerOnYourOwnFeedBack2Type;

namespace NV.Baker.English;

static class AnswerOnYourOwnScene
{
    /// <summary>How many letters an answer has at most: longer ones would be hard to read beside the book.</summary>
    const int LongestAnswer = 16;

    /// <summary>Questions that aren't asked, as their answers are longer.</summary>
    static readonly string[] _leftOut = ["Where did the ice come from?", "What makes the stone spin?"];

    /// <summary>The pages after the title: a picture, and then the text.</summary>
    const int PicturePage = 2, FirstText = 3;

    /// <summary>What answers count for in the datasets that the script has no skill for.</summary>
    const string LongerTexts = "InfoText_P";

    /// <summary>What is said after a wrong answer, and the picture that lies around the passage's own.</summary>
    const string LookAgain = "Look at what the lamp shows you.", Ring = "around-picture";

    /// <summary>Questions about what can only be seen.</summary>
    static readonly Dictionary<string, (string Question, string Right, string Wrong, string SecondWrong)> _pictures = new()
    {
        ["en-g23-01"] = ("Look at the picture. Which bird is in the sky?", "a stork", "a swallow", "a pigeon"),
        ["en-g23-02"] = ("Look at the picture. What is on the stove?", "a steaming pot", "a birthday cake", "a telephone"),
        ["en-g23-03"] = ("Look at the picture. What is in the jar?", "a crab", "a fish", "a shoe"),
        ["en-g23-04"] = ("Look at the picture. What is in the night sky?", "the moon", "a kite", "a plane"),
        ["en-g23-05"] = ("Look at the picture. What is taped to the jar?", "a ruler", "a leaf", "a spoon"),
        ["en-g45-01"] = ("Look at the picture. What flies above the roof?", "two kites", "two birds", "a balloon"),
        ["en-g45-03"] = ("Look at the picture. Where is the gecko?", "on the ceiling", "on a branch", "in the water"),
        ["en-g45-02"] = ("Look at the picture. What color are the roofs?", "red", "blue", "green"),
        ["en-g45-04"] = ("Look at the picture. What color is the flag?", "red", "white", "blue"),
        ["en-g45-05"] = ("Look at the picture. What is across the lake?", "a red house", "a tall tower", "a long bridge"),
    };

    /// <summary>
    /// The child answers questions about a passage that lies open beside them. After a wrong answer a lamp shines on the words that help:
    /// it learns to look again.
    /// </summary>
    [Recipe("2-5", Trains.Texts)]
    static Activity AnswerOnYourOwn()
    {
        StateMachine play = new("Gameplay"), intro = new("Intro");
        Var<string> question = play.Text("Question"), target = play.Text("Target"), skill = play.Text("SkillId", LongerTexts);
        play.Text("GraphicOverlay");
        Var<string>[] wrong = [play.Text("Distractor1"), play.Text("Distractor2")];
        Var<string[]> texts = play.Declare<string[]>("FeedbackTexts", []), clips = play.Declare<string[]>("FeedbackAudios", []);
        play.Declare<string[]>("FeedbackMainAudios", []);
        var groups = play.Declare<int[]>("FeedbackPages", []);
        var sides = play.Declare<bool[]>("FeedbackOnLeftPage", []);
        Var<int> total = play.Int("NumQuestions"), group = play.Int("FeedbackPage"), start = play.Int("StartingPageNumber");
        Var<bool> isOnLeft = play.Bool("GraphicOnLeft"), hasGraphic = play.Bool("HasGraphic");
        var kind = play.Declare<Kind>("FeedbackType");
        foreach (var name in (string[])["ShowSpeaker", "HasVenn", "LeftVennShaded", "CenterVennShaded", "RightVennShaded"]) play.Bool(name);
        foreach (var name in (string[])["LeftVennHeader", "RightVennHeader", "LeftVennText", "CenterVennText", "RightVennText"])
            play.Text(name);
        var book = play.Thing("TTR_GO");
        play.Thing("TTR_FSM");
        intro.Thing("TTR_GO");
        intro.Thing("TTR_FSM");
        intro.States = [new("Wait")];

        var mascot = Cast.Mascot(146).At(1055, 525);
        var words = Texts.Fitting(30, 246, 116);
        var asks = new NV.Activities.WordPicture { _word = words.Get<Label>()! };
        var paper = Paper.Card(270, 128, 24, words).Reads().At(975, 92);
        paper.Add(asks);
        var answers = Boards.Phrases(3, 270, 72, hasLines: true);
        answers.Object.At(975, 288);
        SceneObject off = Art.Of("lighthouse-lamp", 204).At(913, 506), on = Art.Of("lighthouse-lamp-light", 204).At(913, 506),
            ray = Art.Picture("beam"), beam = Stage.Group("Beam", ray),
            overlay = new("Overlay") { new Sprite { Size = Stage.Units(268, 268), Order = 4 } };
        ray.Get<Sprite>()!.Size = new(1, 1.2f);
        ray.Get<Sprite>()!.Order = 3;
        ray.LocalPosition = new(-0.5f, 0, 0);
        var light = new LampLight { _off = off, _on = on, _beam = beam.At(890, 482), _overlay = overlay.Get<Sprite>()! };
        var station = Stage.Group("Lamp", off, on, beam, overlay);
        station.Add(light);

        var venn = Venn(play);
        var speakers = Boards.Speakers(answers, -135, 0, size: 40, isPale: true);
        var script = new AnswerOnYourOwn { _speakers = speakers, _json = "questions", _gameplayFsm = play, _introFsm = intro,
            _gameplay = station, _loading = new() };
        var choice = Exercises.Choice(play, answers, [skill],
            show:
            [
                Call(light, l => l.OpenAt(book, start)), Call(asks, a => a.Show(question)), Call(venn, v => v.Show()),
                new CallMethod(answers, nameof(NV.Activities.ChoiceBoard.Deal), [skill, target, .. wrong]),
            ],
            ask: Voice.AsksWord(play, asks, "", es: "Toca la respuesta."));
        choice.Helps = [Call(light, l => l.Help(play))];
        choice.BeforeTell(Call(light, l => l.GoOut()), Call(venn, v => v.Complete(target)));
        play.States = States.Questions(new()
        {
            Play = play, First = 0, Total = total, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = number => Call(script, s => s.PopulateQuestionData(number)),
        }, mascot, [choice], isTest: false, new("Bring the book") { Call(script, s => s.LoadTimeToRead(play.Int("Dataset"))),
        Then("Lay it down") }, new("Lay it down")
        {
            new MoveTo { Target = book, Position = Stage.OnScreen(TimeToReadScene.BookX, TimeToReadScene.BookY), Seconds = 0 },
            Then("Next"),
        });
        var loading = new SceneObject("Loading") { script._loading, intro };
        var activity = Stage.Activity("lamp-room", script, play, Questionnaire.OfList(TimeToReadScene.Passages.Select(Record))
            .For([.. TimeToReadScene.Passages.Select(passage => $"{passage[4]}-{passage[5]}")]),
            [paper, answers.Object, speakers, station, mascot.Object, loading, venn.Object]).Saying(SpokenLanguage.English,
            [LookAgain]).HelpsIn(SpokenLanguage.Spanish, (LookAgain, "Mira lo que te muestra la lámpara."));
        var ring = new ContentBundle("");
        ring.AddDrawing(Ring, """
            <svg xmlns="http://www.w3.org/2000/svg" width="268" height="268"><rect x="6" y="6" width="256" height="256" rx="24" fill="none"
            stroke="#FFC53D" stroke-width="12"/></svg>
            """u8.ToArray());
        activity.Add(ring);
        activity.SkillsIn = dataset => [script.SkillOf(dataset) ?? LongerTexts];
        return activity;
    }

    /// <summary>
    /// Makes the questions of a dataset, whose proof stands on one page. What was added to a table after the first ones about the passage
    /// isn't among them.
    /// </summary>
    static AnswerOnYourOwnDatasetData Record(string passage, int number)
    {
        var pages = TimeToReadScene.PagesOf(passage);
        return new()
        {
            Dataset = number + 1,
            Questions = [.. new[] { Table.Of("passage-questions"), Table.Beside("short-answers") }
                .SelectMany(table => table.Where(row => row["id"] == passage).GroupBy(row => row.Addition).Take(1))
                .SelectMany(rows => rows).Where(row => !_leftOut.Contains(row["question"]))
                .Select(row => (row: row.WithAnswersUpTo(LongestAnswer), page: row.PageIn(pages)))
                .OrderBy(found => found.page).ThenBy(found => pages[found.page].IndexOf(found.row["proof"], StringComparison.Ordinal))
                .Select(found => new AnswerOnYourOwnQuestionData
                {
                    Question = found.row["question"], StartingPageNumber = found.page + FirstText, CorrectAnswer = found.row["right"],
                    Distractor1 = found.row["wrong_1"], Distractor2 = found.row["wrong_2"], FeedbackType = nameof(Kind.Sentence),
                    Feedback1MediaName = LookAgain, Sentences = [Proof(found.page, found.row["proof"])],
                }), AboutPicture(_pictures[passage]), .. passage == "en-g23-01" ? [Compare()] : (AnswerOnYourOwnQuestionData[])[]],
        };
    }

    static TextAudio Proof(int page, string text) => new() { Page = page + FirstText, Text = text, AudioName = text };

    static AnswerOnYourOwnQuestionData AboutPicture((string Question, string Right, string Wrong, string SecondWrong) asked) => new()
    {
        Question = asked.Question, StartingPageNumber = PicturePage, CorrectAnswer = asked.Right, Distractor1 = asked.Wrong,
        Distractor2 = asked.SecondWrong, Feedback1MediaName = LookAgain, FeedbackType = nameof(Kind.Graphic),
        GraphicOverlay = new() { Page = PicturePage, GraphicName = Ring },
    };

    static AnswerOnYourOwnQuestionData Compare()
    {
        const string storks = "Marta saw that storks glide in wide, lazy circles.",
            swallows = "She saw that swallows tilt one wing just before they turn.";
        var pages = TimeToReadScene.PagesOf("en-g23-01").ToList();
        return new()
        {
            Question = "What is true for both birds?", StartingPageNumber = PicturePage, CorrectAnswer = "They fly.",
            Distractor1 = "They swim.", Distractor2 = "They hoot.", Feedback1MediaName = LookAgain, FeedbackType = nameof(Kind.Sentence),
            Sentences = [.. new[] { storks,
                swallows }.Select(text => Proof(pages.FindIndex(page => page.Contains(text, StringComparison.Ordinal)), text))],
            VennDiagramTexts = new() { LeftHeading = "Storks", RightHeading = "Swallows",
                Texts = ["glide in circles", "", "tilt one wing"] },
        };
    }

    /// <summary>Makes two circles, one above the other, as the page is narrow.</summary>
    static VennPage Venn(StateMachine play)
    {
        const float circle = 224, apart = 71;
        var (first, second) = (Heading(-208), Heading(208));
        SceneObject[] shades = [Shade(-128), Shade(0), Shade(128)];
        var texts = new[] { -128f, 0, 128 }.Select(y => Texts.Fitting(25, 150, 66).Beside(0, y)).ToArray();
        var diagram = Stage.Group("Diagram", [Paper.Panel(282, 462, 20, Colors.PaperColor), Circle(-apart, Colors.BlueColor),
            Circle(apart, Colors.GrapeColor), .. shades, first, second, .. texts]);
        diagram.LocalPosition = new(0, 0, -0.5f);
        var venn = new VennPage
        {
            _gameplayFsm = play, _diagram = diagram, _leftHeader = first.Get<Label>()!, _rightHeader = second.Get<Label>()!,
            _texts = [.. texts.Select(text => text.Get<Label>()!)], _shades = shades,
        };
        Stage.Group("Venn", diagram).At(TimeToReadScene.BookX - 152, 274).Add(venn);
        return venn;

        static SceneObject Heading(float y) => Texts.Title("", 27, width: 260).Beside(0, y);
        static SceneObject Shade(float y) => Art.Shaped("Shade", new(164, 62, 31, "#FFE9AE")).Beside(0, y);
        static SceneObject Circle(float y, Color color) =>
            Art.Shaped("Circle", new(circle, circle, circle / 2, color.WithAlpha(0.12f)) { Edge = 4, EdgeColor = color }).Beside(0, y);
    }
}
