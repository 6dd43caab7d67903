using NV.Activities.AnswerOnYourOwn;
using Kind = NV.Activities.AnswerOnYourOwn.AnswerOnYourOwnFeedBack2Type;

namespace NV.Baker.English;

static class AnswerOnYourOwnScene
{
    const int Questions = 4;

    /// <summary>
    /// The child answers questions about a passage that lies open beside them. After a wrong answer a lamp shines on the words that help: it
    /// learns to look again.
    /// </summary>
    [Recipe("2-5", Trains.Texts)]
    static Activity AnswerOnYourOwn()
    {
        StateMachine play = new("Gameplay"), intro = new("Intro");
        Var<string> question = play.Text("Question"), target = play.Text("Target"), skill = play.Text("SkillId"),
            graphic = play.Text("GraphicOverlay");
        Var<string>[] wrong = [play.Text("Distractor1"), play.Text("Distractor2")];
        Var<string[]> texts = play.Declare<string[]>("FeedbackTexts", []), clips = play.Declare<string[]>("FeedbackAudios", []);
        play.Declare<string[]>("FeedbackMainAudios", []);
        var groups = play.Declare<int[]>("FeedbackPages", []);
        var sides = play.Declare<bool[]>("FeedbackOnLeftPage", []);
        Var<int> total = play.Int("NumQuestions"), group = play.Int("FeedbackPage"), start = play.Int("StartingPageNumber");
        Var<bool> isOnLeft = play.Bool("GraphicOnLeft"), hasGraphic = play.Bool("HasGraphic");
        var kind = play.Declare<Kind>("FeedbackType");
        foreach (var name in (string[])["ShowSpeaker", "HasVenn", "LeftVennShaded", "CenterVennShaded", "RightVennShaded"]) play.Bool(name);
        foreach (var name in (string[])["LeftVennHeader", "RightVennHeader", "LeftVennText", "CenterVennText", "RightVennText"]) play.Text(name);
        var book = play.Thing("TTR_GO");
        play.Thing("TTR_FSM");
        intro.Thing("TTR_GO");
        intro.Thing("TTR_FSM");
        intro.States = [new("Wait")];

        var mascot = Stage.LiveMascot(146).At(1055, 525);
        var words = Stage.FittingText(30, 246, 88);
        var asks = new NV.Activities.WordPicture { _word = words.Get<Label>()! };
        var paper = Stage.Card(270, 100, 24, words).Reads().At(975, 84);
        paper.Add(asks);
        var answers = Stage.Phrases(3, 270, 72, hasLines: true);
        answers.Object.At(975, 270);
        SceneObject off = Stage.Art("lighthouse-lamp", 204).At(913, 506), on = Stage.Art("lighthouse-lamp-light", 204).At(913, 506),
            ray = Stage.Picture("beam"), beam = Stage.Group("Beam", ray), overlay = new("Overlay") { new Sprite { Size = Stage.Units(268, 268), Order = 4 } };
        ray.Get<Sprite>()!.Size = new(1, 1.2f);
        ray.Get<Sprite>()!.Order = 3;
        ray.LocalPosition = new(-0.5f, 0, 0);
        var light = new LampLight { _off = off, _on = on, _beam = beam.At(890, 482), _overlay = overlay.Get<Sprite>()! };
        var station = Stage.Group("Lamp", off, on, beam, overlay);
        station.Add(light);

        var script = new AnswerOnYourOwn { _json = "questions", _gameplayFsm = play, _introFsm = intro, _gameplay = station, _loading = new() };
        var choice = Stage.Choice(play, answers, [skill],
            show:
            [
                Call(light, l => l.GoOut()), Call(asks, a => a.Show(question)),
                new CallMethod(answers, nameof(NV.Activities.ChoiceBoard.Deal), [skill, target, .. wrong]),
            ],
            ask: Stage.AsksWord(play, asks, "", es: ""));
        choice.Wrong = [.. choice.Wrong, Call(light, l => l.ShowTexts(book, groups, sides, texts, clips))];
        choice.Tell = [Call(light, l => l.GoOut()), .. choice.Tell];
        play.States = Stage.Questions(new()
        {
            Play = play, First = 0, Total = total, SetUp = dataset => Call(script, s => s.Setup(dataset)),
            Next = number => Call(script, s => s.PopulateQuestionData(number)),
        }, mascot, [choice], isTest: false, new("Bring the book") { Call(script, s => s.LoadTimeToRead(play.Int("Dataset"))), Then("Lay it down") },
        new("Lay it down")
        {
            new MoveTo { Target = book, Position = Stage.OnScreen(TimeToReadScene.BookX, TimeToReadScene.BookY), Seconds = 0 }, Then("Next"),
        });
        var loading = new SceneObject("Loading") { script._loading, intro };
        return Stage.Activity("lamp-room", script, play, Questionnaire.OfList(TimeToReadScene.Passages.Select(Record)),
            [paper, answers.Object, station, mascot.Object, loading], skills: "");
    }

    /// <summary>Questions whose proof stands on one page.</summary>
    static AnswerOnYourOwnDatasetData Record(string passage, int number)
    {
        var pages = TimeToReadScene.PagesOf(passage);
        return new()
        {
            Dataset = number + 1,
            Questions = [.. Table.Of("passage-questions").Where(row => row["id"] == passage)
                .Select(row => (row, page: pages.ToList().FindIndex(page => page.Contains(row["proof"], StringComparison.Ordinal))))
                .Where(found => found.page >= 0).Take(Questions).Select(found => new AnswerOnYourOwnQuestionData
                {
                    Question = found.row["question"], StartingPageNumber = 2, CorrectAnswer = found.row["right"],
                    Distractor1 = found.row["wrong_1"], Distractor2 = found.row["wrong_2"], FeedbackType = nameof(Kind.Sentence),
                    Sentences = [new() { Page = found.page + 3, Text = found.row["proof"], AudioName = found.row["proof"] }],
                })],
        };
    }
}
