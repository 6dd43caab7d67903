using System.Runtime.CompilerServices;

namespace NV.Baker;

// Words whose parts are counted: one light for each.
public static partial class Stage
{
    const int Lamps = 5;

    /// <summary>
    /// Five things, of which the child switches one on for each part of a word: <c>Lights(["candle"], ["candle-light"], 198, layout)</c>.
    /// In the end the parts can be read on them.
    /// </summary>
    /// <param name="on">What they are then; several take turns.</param>
    /// <param name="height">Of the thing, on the screen.</param>
    /// <param name="written">What shows where the parts stand, if that needs paper then.</param>
    public static CountBoard Lights(string[] off, string[] on, float height, Layout layout, string? written = null,
        [CallerFilePath] string recipe = "") => Lights<CountBoard>(off, on, height, layout, written, recipe);

    /// <summary>The same for a board that does something else with them.</summary>
    public static T Lights<T>(string[] off, string[] on, float height, Layout layout, string? written = null,
        [CallerFilePath] string recipe = "")
        where T : CountBoard, new()
    {
        const float Radius = 24, Part = 0.8f;
        var size = Units(0, 0);
        var folder = Path.GetDirectoryName(recipe)!;
        SceneObject[] lamps = [.. layout.Spots(Lamps).Select((spot, i) =>
        {
            SceneObject dark = Art(off[i % off.Length], height, recipe), light = Art(on[i % on.Length], height, recipe).Named("Light"),
                face = Group("Face", dark, light);
            light.IsActive = false;
            size = dark.Get<Sprite>()!.Size;
            var (place, scale) = (ArtPlace.Of(written ?? on[0])!, height / Ingredients.SizeOf(Ingredients.ThingOf(on[0], folder),
                folder).Y);
            var (room, middle) = (new Vector2(place.Width, place.Height) * scale, place.MiddleIn(light.Get<Sprite>()!.Size * PixelsPerUnit,
                scale));
            var part = FittingText(Math.Min(MostWord, room.Y * Part), room.X * Part);
            var sign = Group("Part", written == null ? [part] : [Panel(room.X, room.Y, Math.Min(room.X, room.Y) / 2), part]);
            sign.IsActive = false;
            face.Add(sign.Beside(middle.X, middle.Y));
            var focus = Shaped("Focus", FocusFrame(size.X * PixelsPerUnit, height, Radius));
            focus.IsActive = false;
            face.Add(focus);
            return new SceneObject($"Lamp {i + 1}")
            {
                face, new BoxCollider(size.X, size.Y), new Clickable(),
                new PressButton { Looks = [new(face) { HoveredRise = 3 / PixelsPerUnit, PressedRise = -3 / PixelsPerUnit },
                    new(focus) { ShownIn = ControlState.Focused }] },
            }.Reads($"{i + 1}").At(spot.X, spot.Feet - height / 2);
        })];
        var missing = Shaped("Missing", new(size.X * PixelsPerUnit, height, Radius, BlueTint.WithAlpha(0.5f))
            { IsDotted = true, Edge = 6, EdgeColor = BlueColor });
        missing.IsActive = false;
        var board = new T
        {
            _lamps = [.. lamps.Select(lamp => lamp.Get<Clickable>()!)], _lights = [.. lamps.Select(lamp => lamp.Child("Face/Light")!)],
            _words = [.. lamps.Select(lamp => lamp.GetBelow<Label>(withInactive: true)!)], _missing = missing, _tapSound = "tap",
            _verdict = FloatingVerdict(),
        };
        Group("Lamps", [.. lamps, missing, board._verdict.Object]).Add(board);
        return board;
    }

    /// <summary>An activity in which the single sounds of English words are counted; the script writes the numbers into a list.</summary>
    /// <param name="setUp">Lets it read a dataset.</param>
    /// <param name="among">The words to be asked.</param>
    /// <param name="picture">What else is seen.</param>
    public static Activity CountSounds(Sketch picture, Component script, StateMachine play, Func<Var<int>, MachineAction> setUp,
        string numbers, CountBoard lamps, string question, string say, string es, Func<PictureWord, bool> among)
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
        var known = asked.Distinct().ToList();
        var sounds = new WordTexts { _words = [.. known.Select(word => word.Text)],
            _texts = [.. known.Select(word => string.Join(' ', word.Sounds.Select(sound => sound.Letters)))] };
        lamps.Object.Add(sounds);
        var parts = play.Text("Sounds");
        return Activity(picture.Place, script, play, questions.InParts(), Count(rounds, lamps, question, say, es, "Phonemes", rounds.Item,
            number, picture,
            new Pick(all, play.Int("Question"), number), Call(sounds, t => t.Find(rounds.Item), parts), Call(lamps, l => l.Expect(parts))),
            skills: "Phonemes");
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
    /// <param name="deal">Sets the variables, if no field of the question does, and tells the board what the parts are.</param>
    public static IEnumerable<SceneObject> Count(Rounds rounds, CountBoard lamps, string question, string say, string es,
        Var<string> skill, Var<string> word, Var number, Sketch picture, params MachineAction[] deal)
    {
        var play = rounds.Play;
        var (mascot, card) = (picture.Mascot, picture["card"].LocalPosition * PixelsPerUnit);
        var asks = mascot.Asks(question, most: 420).WithPicture(MiddleX + card.X, MiddleY - card.Y);
        Var<int> lit = play.Int("Lit"), misses = play.Int("Misses");
        Var<bool> isAskable = play.Bool("IsAskable"), isRight = play.Bool("IsRight"), isAnswer = play.Bool("IsAnswer");
        var clip = play.Declare<AudioClip?>("WordClip");
        lamps._play = play;
        asks._helpsInParts = lamps._saysParts;
        play.States = Questions(rounds, mascot, [new(skill)
        {
            Show =
            [
                .. deal, new CallMethod(lamps, nameof(CountBoard.SetUp), number), Call(lamps, l => l.IsAskable, isAskable),
                Call(asks, a => a.Show(word)),
            ],
            IsAskable = isAskable, Ask = [Call(asks, a => a.ClipAfter(misses), clip), .. Asks(play, say, es, clip)],
            Answer = [new TrackIAutomatable { IAutomatableScript = lamps }, Call(lamps, l => l.Open(true)), new WaitForChange(lit)],
            IsAnswer = isAnswer, Look = [Call(lamps, l => l.IsAnswer, isAnswer)],
            IsSubmitted = true, Judge = [Call(lamps, l => l.Open(false)), Call(lamps, l => l.Judge(word), isRight)],
            Wrong = [Call(lamps, l => l.ShowWrong())], Return = [Call(lamps, l => l.PutOut())],
            Tell = [Call(lamps, l => l.ShowRight(asks))],
        }]);
        return ((SceneObject[])[.. picture.Layers.Select(layer => layer.Root), mascot.Object, asks.Object, lamps.Object]).Distinct();
    }
}
