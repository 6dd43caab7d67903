using NV.Activities.ComicTalk;

namespace NV.Baker.English;

static class ComicTalkScene
{
    const string Skill = "Speaking";
    const int Datasets = 4, Each = 4;

    /// <summary>What lies between the two figures, by the first one's words.</summary>
    static readonly Dictionary<string, string> _props = new()
    {
        ["I missed you!"] = "suitcase", ["This is for you."] = "present", ["My toast is cold again."] = "toast",
        ["Can you drum later?"] = "drum", ["Are you ready to fly?"] = "suitcase", ["Sorry, I ate your banana."] = "fruit-banana",
        ["I won! I really won!"] = "trophy", ["Help! This is too heavy."] = "suitcase", ["Which way is the city?"] = "map",
    };

    /// <summary>
    /// The child brings a figure into a comic and speaks for it: it learns to answer somebody, and to speak with feeling.
    /// </summary>
    [Recipe("K-2", Trains.Sentences)]
    static Activity ComicTalk()
    {
        var play = new StateMachine("Gameplay");
        Var<Picture?> still = play.Declare<Picture?>("staticCharacter");
        Var<Picture?[]> figures = play.Declare<Picture?[]>("selectableCharacters", [null, null, null]);
        Var<bool> isLeft = play.Bool("firstStatic");
        Var<string> line = play.Text("phrase"), target = play.Text("targetPhrase"), recording = play.Text("recordingName"),
            scored = play.Text("scoringName"), situation = play.Text("Situation"), prop = play.Text("Prop");
        Var<Vector3> place = play.Declare<Vector3>("propLocation");
        var (told, situations) = (play.Declare<string[]>("Told", []), Comics.ComicSituations());
        var (record, chosen) = (play.Int("Record"), play.Thing("Chosen"));
        var records = play.Declare<int[]>("Records", []);
        var script = new ComicTalk
        {
            Json = "questions", GameplayFsm = play, FirstMale = Figures("pirate", "child-1"),
            FirstFemale = Figures("queen", "child-2"), FirstSpecial = Figures("monkey"),
            SecondMale = Figures("child-3", "child-5"),
            SecondFemale = Figures("astronaut", "child-4"), SecondSpecial = Figures("cat-hero", "robot"),
        };
        var rounds = new Rounds
        {
            Play = play, First = 0, Total = play.Int("Comics"),
            SetUp = dataset => Call(script, s => s.Following(dataset, Datasets, Each), records),
            Next = question => new Pick(records, question, record), CountQuestions = total => new Length(records, total),
        };
        var picture = new Sketch();
        var asks = picture.Mascot.Asks("Who answers?");
        var (panel, says, choices) = Comics.Comic(344, 652, 476, 262, (986, 112), (986, 262), (986, 412));
        panel._props = Comics.FiguresOf([.. _props.Values.Distinct()]);
        var (clip, module) = (play.Declare<AudioClip?>("WordClip"), Recordings.RecordingModule());
        play.States = States.OneAfterTheOther(rounds, picture.Mascot, isTest: false, [], (_, number) =>
        [
            new("Deal")
            {
                Call(script, s => s.Setup(record)), Call(panel, p => p.Begin(still, figures, isLeft, line)),
                Call(script, s => s.Prop, prop), Call(panel, p => p.Put(prop, place)),
                Call(picture.Mascot, m => m.Feel(NV.Activities.MascotMood.Neutral)), Call(situations, s => s.Find(line), situation),
                Call(asks._bubble, b => b.Show(situation)), new If(isLeft, "Hear", "Begin"), On("Hear", "Hear"), On("Begin", "Begin"),
            },
            new("Hear") { new Gather(told, situation, line), Call(picture.Mascot, m => m.Say(told)), Then("Choose") },
            new("Begin") { Call(picture.Mascot, m => m.Say(situation)), Then("Choose the first") },
            new("Choose the first")
            {
                Voice.Say("Who speaks first? Tap a figure.", es: "¿Quién habla primero? Toca una figura.", isAwaited: false),
                new WaitForAnyInput { ParentObject = choices, StoreClickedGameObject = chosen }, Then("Bring"),
            },
            new("Choose")
            {
                Voice.SayOnce(play, "Who answers? Tap a figure.", es: "¿Quién responde? Toca una figura.", isAwaited: false),
                new WaitForAnyInput { ParentObject = choices, StoreClickedGameObject = chosen }, Then("Bring"),
            },
            new("Bring")
            {
                Call(asks._bubble, b => b.Show("")), Call(panel, p => p.Bring(chosen)), Call(says, w => w.Show(target)), Then("Record"),
            },
            .. Answered(Recordings.Recorded(play, picture.Mascot, module,
                [
                    Call(says, w => w.Clip, clip),
                    .. Voice.Asks(play, "Tap the microphone and say it:", es: "Toca el micrófono y dilo:", clip),
                ],
                scored, target, number, longest: 8, called: recording)),
        ]);
        var rows = Comics.ComicTalkOf(["K", "1", "2"], Datasets, Each);
        return Stage.Activity(picture.Place, script, play, Questionnaire.OfList(rows.Select((row, i) =>
        {
            var isFirst = i / Datasets == 2; // the child says the first words once, too
            return new ComicTalkDataset
            {
                DatasetNumber = i + 1, ScoringName = Skill, TargetPhrase = row[isFirst ? "says" : "right"],
                FirstText = isFirst ? "" : row["says"], SecondText = isFirst ? row["right"] : "record_button",
                Props = _props.GetValueOrDefault(row["says"], ""), PropLocation = Stage.OnScreen(490, 434),
            };
        })).In(Datasets).For("K", "1", "2", "2").With(Comics._situations.Values),
            [new("Situations") { situations }, .. picture.Layers.Select(layer
            => layer.Thing), panel.Object, choices, asks.Object, module], Skill);

        // whoever was spoken to says its line in the end
        State[] Answered(State[] recorded)
        {
            recorded[^1].Add([Call(panel, p => p.Answer()), new Show(asks._bubble.Object)]); // still empty, it is there for the farewell
            return recorded;
        }

        static List<Picture?> Figures(params string[] names) => [.. Comics.FiguresOf(names)];
    }
}
