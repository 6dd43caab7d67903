namespace NV.Baker;

// Words whose parts are counted: one light for each.
public static partial class Stage
{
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
        var asked = PictureWord.Mix(PictureWord.English.Where(word => word.HasSureNumberOfSounds
            && word.Sounds.Length > 1 && among(word)), Each,
            word => word.Sounds.Length);
        var questions = Questionnaire.OfRecords(asked.Chunk(Each).Where(set => set.Length == Each).Select(set => new CountedSet
        {
            Words = [.. set.Select(word => new CountedSet.Entry { Word = word.Text, NumberOfSounds = word.Sounds.Length })],
        }));
        var known = asked.Distinct().ToList();
        var sounds = new WordTexts { _words = [.. known.Select(word => word.Text)],
            _texts = [.. known.Select(word => word.LettersBySound)] };
        lamps.Object.Add(sounds);
        play.Declare<string[]>("KnownWords", sounds._texts);
        var parts = play.Text("Sounds");
        return Activity(picture.Place, script, play, questions.InParts(), Count(rounds, lamps, question, say, es, "Phonemes", rounds.Item,
            number, picture,
            new Pick(all, play.Int("Question"), number), Call(lamps, l => l.Compare(all)), Call(sounds, t => t.Find(rounds.Item), parts),
            Call(lamps, l => l.Expect(parts))),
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
        var asks = mascot.Asks(question, most: 300).WithPicture(MiddleX + card.X, MiddleY - card.Y);
        Var<int> lit = play.Int("Lit"), misses = play.Int("Misses");
        Var<bool> isAskable = play.Bool("IsAskable"), isRight = play.Bool("IsRight"), isAnswer = play.Bool("IsAnswer");
        var clip = play.Declare<AudioClip?>("WordClip");
        lamps._play = play;
        asks._helpsInParts = true;
        play.States = States.Questions(rounds, mascot, [new(skill)
        {
            Show =
            [
                .. deal, new CallMethod(lamps, nameof(CountBoard.SetUp), number), Call(lamps, l => l.IsAskable, isAskable),
                Call(asks, a => a.Show(word)),
            ],
            IsAskable = isAskable, Ask = [Call(asks, a => a.ClipAfter(misses), clip), .. Voice.Asks(play, say, es, clip)],
            Answer = [new TrackIAutomatable { IAutomatableScript = lamps }, Call(lamps, l => l.Open(true)), new WaitForChange(lit)],
            IsAnswer = isAnswer, Look = [Call(lamps, l => l.IsAnswer, isAnswer)],
            IsSubmitted = true, Judge = [Call(lamps, l => l.Open(false)), Call(lamps, l => l.Judge(word), isRight)],
            Wrong = [Call(lamps, l => l.ShowWrong())], Return = [Call(lamps, l => l.PutOut())],
            Tell = [Call(lamps, l => l.ShowRight(asks))],
        }]);
        return ((SceneObject[])[.. picture.Layers.Select(layer => layer.Root), mascot.Object, asks.Object, lamps.Object]).Distinct();
    }
}
