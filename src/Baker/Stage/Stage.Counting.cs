using System.Runtime.CompilerServices;

namespace NV.Baker;

// Words whose parts are counted: one light for each.
public static partial class Stage
{
    const int Lamps = 5;

    /// <summary>
    /// Five things, of which the child switches one on for each part of a word: <c>Lights("lantern", "lantern-light", 210)</c>.
    /// </summary>
    /// <param name="height">Of the thing, on the screen.</param>
    /// <param name="layout">Left out, all stand side by side.</param>
    public static CountBoard Lights(string off, string on, float height, float feet = 588, string? under = "lamp-board",
        Layout? layout = null, [CallerFilePath] string recipe = "")
    {
        const float Step = 176;
        var spots = (layout ?? new(count => Row(count, feet, Step))).Spots(Lamps);
        var lamps = spots.Select((spot, i) =>
        {
            SceneObject dark = Art(off, height, recipe), light = Art(on, height, recipe).Named("Light"),
                face = Group("Face", dark, light);
            light.IsActive = false;
            var size = dark.Get<Sprite>()!.Size;
            var focus = Shaped("Focus", FocusFrame(size.X * PixelsPerUnit, height, 24));
            focus.IsActive = false;
            face.Add(focus);
            return new SceneObject($"Lamp {i + 1}")
            {
                face, new BoxCollider(size.X, size.Y), new Clickable(),
                new PressButton { Looks = [new(face) { HoveredRise = 3 / PixelsPerUnit, PressedRise = -3 / PixelsPerUnit },
                    new(focus) { ShownIn = ControlState.Focused }] },
            }.Reads($"{i + 1}").At(spot.X, spot.Feet - height / 2);
        }).ToList();
        var board = new CountBoard
        {
            _lamps = [.. lamps.Select(lamp => lamp.Get<Clickable>()!)], _lights = [.. lamps.Select(lamp => lamp.Child("Face/Light")!)],
            _tapSound = "tap", _verdict = FloatingVerdict(),
        };
        if (under != null) lamps.Insert(0, Art(under).At(MiddleX, feet + 11));
        Group("Lamps", [.. lamps, board._verdict.Object]).Add(board);
        return board;
    }

    /// <summary>An activity in which the single sounds of English words are counted; the script writes the numbers into a list.</summary>
    /// <param name="setUp">Lets it read a dataset.</param>
    /// <param name="among">The words to be asked.</param>
    public static Activity CountSounds(string place, Component script, StateMachine play, Func<Var<int>, MachineAction> setUp,
        string numbers, CountBoard lamps, string question, string say, string es, Func<PictureWord, bool> among, Sketch? picture = null)
    {
        const int Each = 8;
        Var<string[]> all = play.Declare<string[]>(numbers, []), words = play.Declare<string[]>("Words", []);
        var number = play.Text("Number");
        var rounds = Rounds.OverList(play, setUp, words);
        var asked = PictureWord.Mix(PictureWord.English.Where(word => word.Sounds.Length > 1 && among(word)), Each,
            word => word.Sounds.Length);
        var questions = Questionnaire.OfRecords(asked.Chunk(Each).Where(set => set.Length == Each).Select(set => new CountedSet
        {
            Words = [.. set.Select(word => new CountedSet.Entry { Word = word.Text, NumberOfSounds = word.Sounds.Length })],
        }));
        return Activity(place, script, play, questions.InParts(), Count(rounds, lamps, question, say, es, "Phonemes", rounds.Item, number, picture,
            new Pick(all, play.Int("Question"), number)), skills: "Phonemes");
    }

    sealed class CountedSet
    {
        public Entry[] Words = [];

        public sealed class Entry
        {
            public string Word = "";
            public int NumberOfSounds;
        }
    }

    /// <summary>
    /// All that an activity needs in which the parts of words are counted. The check mark of the bar hands an answer in.
    /// </summary>
    /// <param name="number">The variable with the number of parts.</param>
    /// <param name="picture">What else is seen.</param>
    /// <param name="deal">Sets the variables, if no field of the question does.</param>
    public static IEnumerable<SceneObject> Count(Rounds rounds, CountBoard lamps, string question, string say, string es,
        Var<string> skill, Var<string> word, Var number, Sketch? picture, params MachineAction[] deal)
    {
        var play = rounds.Play;
        var mascot = picture?.Mascot ?? LiveMascot();
        var asks = picture == null ? mascot.Asks(question).WithPicture() : mascot.Asks(question, most: 420).WithPicture(1008, 106);
        Var<int> lit = play.Int("Lit");
        Var<bool> isAskable = play.Bool("IsAskable"), isRight = play.Bool("IsRight"), isAnswer = play.Bool("IsAnswer");
        var clip = play.Declare<AudioClip?>("WordClip");
        lamps._play = play;
        play.States = Questions(rounds, mascot, [new(skill)
        {
            Show =
            [
                .. deal, new CallMethod(lamps, nameof(CountBoard.SetUp), number), Call(lamps, l => l.IsAskable, isAskable),
                Call(asks, a => a.Show(word)),
            ],
            IsAskable = isAskable, Ask = [Call(asks, a => a.Clip, clip), .. Asks(play, say, es, clip)],
            Answer = [new TrackIAutomatable { IAutomatableScript = lamps }, Call(lamps, l => l.Open(true)), new WaitForChange(lit)],
            IsAnswer = isAnswer, Look = [Call(lamps, l => l.IsAnswer, isAnswer)],
            IsSubmitted = true, Judge = [Call(lamps, l => l.Open(false)), Call(lamps, l => l.Judge(word), isRight)],
            Wrong = [Call(lamps, l => l.ShowWrong())], Return = [Call(lamps, l => l.PutOut())], Tell = [Call(lamps, l => l.ShowRight(asks))],
        }]);
        return ((SceneObject[])[.. picture?.Layers.Select(layer => layer.Root) ?? [], mascot.Object, asks.Object, lamps.Object]).Distinct();
    }
}
