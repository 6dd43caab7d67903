using NV.Activities.CreateAComic;

namespace NV.Baker.English;

static class CreateAComicScene
{
    const string Skill = "Conversation";
    const int Datasets = 4, Each = 4;

    /// <summary>
    /// The child makes a comic of figures and stickers, and pastes in the words that answer the first figure: it learns to take up what
    /// somebody has said.
    /// </summary>
    [Recipe("1-3", Trains.Sentences, after: "ComicTalk")]
    static Activity CreateAComic()
    {
        var play = new StateMachine("Gameplay");
        var (record, next, chosen, line) = (play.Int("Record"), play.Int("NextRecord"), play.Thing("Chosen"), play.Text("Line"));
        var (told, situation, situations) = (play.Declare<string[]>("Told", []), play.Text("Situation"), Comics.ComicSituations());
        var offered = play.Declare<int[]>("Offered", []);
        var picture = new Sketch();
        var asks = picture.Mascot.Asks("What is the answer?", most: 312);
        var (figures, says, choices) = Comics.Comic(328, 632, 440, 246, (966, 100), (966, 246), (966, 392));
        figures._all = Comics.FiguresOf(
            "pirate", "child-1", "child-2", "monkey", "robot", "queen", "fox", "astronaut", "child-3", "child-4", "owl", "frog", "teacher",
            "turtle", "cat-hero", "child-5", "child-6", "dragon", "reporter", "alien");
        var words = Boards.Labels(276, 100, (966, 100), (966, 236), (966, 372)).Spoken()
            .GoTo(picture.PlaceOn("comic", 632, 140));
        words._isMixed = true;
        var texts = words.Writable();
        foreach (var (i, text) in texts.Index()) text.Get<NV.Input.CorrectAnswer>()!.IsOn = i == 0;
        figures._line.Object.Add(new SmartText());
        var tray = Paper.Panel(380, 112, 28).At(917, 540);
        SceneObject[] stickers = [.. new[] { ("kite#!plate", 801f), ("trophy", 917f), ("ball", 1033f) }.Select(prop => Sticker(prop.Item1,
            prop.Item2))];
        SceneObject[] paper = [Dragging.Target(608, 414).At(480, 240), Dragging.Target(380, 112).At(917, 540)]; // the comic, and the tray
        foreach (var place in paper) place.Get<DropZone>()!._desiredDropObjects = [.. stickers];
        var script = new CreateAComic
        {
            _json = "questions", _propTrayPanel = tray, _prop1 = stickers[0], _prop2 = stickers[1], _prop3 = stickers[2],
            _leftText = figures._line.Get<SmartText>()!, _correctText = Label(0), _distractorText1 = Label(1), _distractorText2 = Label(2),
        };
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("Total"), SetUp = dataset => new Set(next, dataset),
            CountQuestions = total => Call(script, s => s.CountFrom(next, Datasets, Each), total),
            Introduction =
            [
                new("Empty") { Call(figures, f => f.Clear()), Call(script, s => s.ScaleProps()), Then("Offer") },
                new("Offer") { Call(script, s => s.GetNeutralCharactersToUse(), offered), Call(figures, f => f.Offer(offered)),
                    Then("Choose") },
                new("Choose")
                {
                    Voice.Say("Tap a figure for your comic.", es: "Toca una figura para tu cómic.", isAwaited: false), Picks(),
                    Then("Enter"),
                },
                new("Enter")
                {
                    Call(figures, f => f.BringFirst(chosen)), Call(script, s => s.GetNeutralCharactersToUse(), offered),
                    Call(figures, f => f.Offer(offered)), Then("Choose another"),
                },
                new("Choose another") { Voice.Say("And who else?", es: "¿Y quién más?", isAwaited: false), Picks(), Then("Enter as well") },
                new("Enter as well")
                {
                    Call(figures, f => f.Bring(chosen)), new Hide(choices),
                    Voice.Introduce("You can add stickers, too.", es: "También puedes poner calcomanías."),
                    Then("Next"),
                },
            ],
        };
        var answer = words.Ask(rounds, asks, "Which words answer that?", es: "¿Qué palabras responden a eso?", Skill, "",
            Call(words, w => w.DealMarked())).In([.. picture.Layers, .. paper, figures, choices, tray, .. stickers]);
        answer.Recalls(play, situation, line).Before =
        [
            [
                new Set(record, next), new Add(next, Datasets), // before anything can be wrong with this one
                Call(words, w => w.Clear()), Call(script, s => s.Setup(record)),
                Call(figures._line.Get<SmartText>()!, l => l.Text, line), Call(situations, s => s.Find(line), situation),
                Call(asks._bubble, b => b.Show(situation)), new Gather(told, situation, line), Call(picture.Mascot, m => m.Say(told)),
            ],
        ];
        return Stage.Activity(picture.Place, script, play,
            Questionnaire.OfRecords(Comics.ComicTalkOf(["1", "2", "3"], Datasets, Each).Select(row => new CreateAComicDatasetData
        {
            FirstText = row["says"], SecondText = row["right"], DistractorTexts = [row["wrong_1"], row["wrong_2"]],
        })).In(Datasets).For("1", "2", "2", "3").With(Comics._situations.Values),
            Stage.Play(rounds, picture.Mascot, answer).Append(new("Situations") { situations }), Skill);

        SmartText Label(int answer) => texts[answer].GetBelow<SmartText>()!;

        WaitForAnyInput Picks() => new() { ParentObject = choices, StoreClickedGameObject = chosen };
    }

    /// <summary>Stays wherever the child puts it on the comic, and comes back from below the answers, where nobody would find it.</summary>
    static SceneObject Sticker(string thing, float x)
    {
        var sticker = Art.Of(thing, 88).At(x, 536);
        var size = sticker.Get<Sprite>()!.Size;
        sticker.Get<Sprite>()!.Order = 2;
        sticker.Add(new BoxCollider(size.X, size.Y));
        sticker.Add(new Clickable());
        var dragging = Dragging.Free();
        dragging.dropZoneBehavior = DropZoneBehavior.STAY_WHERE_DROPPED;
        sticker.Add(dragging);
        return sticker.Reads(thing.Split('#')[0]);
    }
}
