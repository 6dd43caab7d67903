namespace NV.Baker;

/// <summary>
/// One thing that is asked, and asked again after a wrong answer. How the child answers and who judges that is up to the recipe.
/// </summary>
/// <param name="skills">What an answer counts for, the most precise one first.</param>
public sealed class Exercise(params Var<string>[] skills)
{
    /// <summary>Tells it from the others where a question has several.</summary>
    public string Name { get; set => Write(ref field, value); } = "";

    public Var<string>[] Skills { get; set => Write(ref field, value); } = skills;

    /// <summary>Nothing of it counts: it comes before the first question, or after the last one.</summary>
    public bool IsPractice { get; set => Write(ref field, value); }

    /// <summary>Off where something else earns the coins.</summary>
    public bool HasCoin { get; set => Write(ref field, value); } = true;

    /// <summary>The next exercise of the question has the coin, which also shows the mistakes made here.</summary>
    public bool SharesCoin
    {
        get;
        set
        {
            Write(ref field, value);
            HasCoin = !value;
        }
    }

    /// <summary>
    /// The child chooses itself what it answers next, and each thing is a question of its own: <see cref="Judge"/> finds out its number, in
    /// "AnswerNumber", and in "Attempt" which try at it this was. Misses count for that thing, whatever comes between.
    /// </summary>
    public bool IsChosen { get; set => Write(ref field, value); }

    /// <summary>All that is seen only while it is asked.</summary>
    public SceneObject[] Things { get; set => Write(ref field, value); } = [];

    /// <summary>Parts of something that stays, which are seen only while it is asked.</summary>
    public SceneObject[] Parts { get; set => Write(ref field, value); } = [];

    /// <summary>The state that comes after it.</summary>
    public string Next { get; set => Write(ref field, value); } = "Following";

    /// <summary>What the child sees and hears before that, one step after the other; things of its own have to be hidden again.</summary>
    public MachineAction[][] Before { get; set => Write(ref field, value); } = [];

    /// <summary>In an introduction, the mascot solves one with these steps, too.</summary>
    public bool HasExample { get; set => Write(ref field, value); }

    /// <summary>Shows what is asked, once the variables of the question are set.</summary>
    public MachineAction[] Show { get; set => Write(ref field, value); } = [];

    /// <summary>Where it can't be asked, it is passed over, and the log says so.</summary>
    public Var<bool>? IsAskable { get; set => Write(ref field, value); }

    /// <summary>Finds that out where it is known only once all is shown.</summary>
    public MachineAction[] Check { get; set => Write(ref field, value); } = [];

    /// <summary>What it is about: where the data leave that text empty, it can't be asked either.</summary>
    public Var<string>? Subject { get; set => Write(ref field, value); }

    /// <summary>Texts that it can't be asked without though others show them: the passage that it is about.</summary>
    public Var<string>[] Needs { get; set => Write(ref field, value); } = [];

    /// <summary>Texts that it shows, and is the same without. Others cost it where the data leave them out.</summary>
    public Var<string>[] Extras { get; set => Write(ref field, value); } = [];

    /// <summary>Not every question has it: that it can't be asked is no fault, and the steps on the bar are counted without it.</summary>
    public bool IsOptional { get; set => Write(ref field, value); }

    /// <summary>Holds the marked answers, if there are any.</summary>
    public SceneObject? Answers { get; set => Write(ref field, value); }

    /// <summary>They are recorded by the names of their objects: what is seen on them doesn't tell one from the other.</summary>
    public bool AreNamed { get; set => Write(ref field, value); }

    /// <summary>How records compare answers with what is right.</summary>
    public ScoredQuestionType RecordType { get; set => Write(ref field, value); }

    /// <summary>
    /// Nobody can tell whether an answer is right: it earns its coin, counts for no skill and is no mistake. The records say what it was.
    /// </summary>
    public bool IsJudged { get; set => Write(ref field, value); } = true;

    /// <summary>Says it, before each attempt. The child need not hear it out.</summary>
    public MachineAction[] Ask { get; set => Write(ref field, value); } = [];

    /// <summary>Waits for what the child does.</summary>
    public MachineAction[] Answer { get; set => Write(ref field, value); } = [];

    /// <summary>The event that ends this, where it isn't over with its actions.</summary>
    public string AnsweredBy { get; set => Write(ref field, value); } = Transition.Finished;

    /// <summary>
    /// Where it takes several steps to an answer: set by <see cref="Look"/> after each of them. Until then the child goes on.
    /// </summary>
    public Var<bool>? IsAnswer { get; set => Write(ref field, value); }
    public MachineAction[] Look { get; set => Write(ref field, value); } = [];

    /// <summary>The child can change its answer until it taps the check in the bar.</summary>
    public bool IsSubmitted { get; set => Write(ref field, value); }

    /// <summary>Until then, tells of every change with the event "Changed": part of the answer may be gone.</summary>
    public MachineAction[] Change { get; set => Write(ref field, value); } = [];

    /// <summary>
    /// Sets "IsRight", and "Response" where answers have numbers. Answers that aren't marked things also have to be named for the records:
    /// see <see cref="Exercises.Record"/>.
    /// </summary>
    public MachineAction[] Judge { get; set => Write(ref field, value); } = [];

    /// <summary>Shows that an answer was wrong.</summary>
    public MachineAction[] Wrong { get; set => Write(ref field, value); } = [];

    /// <summary>What is explained after a wrong answer, and heard to its end before anything else is said.</summary>
    public MachineAction[] Helps { get; set => Write(ref field, value); } = [];

    /// <summary>Takes back what stands in the way of another attempt.</summary>
    public MachineAction[] Return { get; set => Write(ref field, value); } = [];

    /// <summary>After so many wrong answers the right one is shown.</summary>
    public int MostMisses { get; set => Write(ref field, value); } = Exercises.MostMisses;

    /// <summary>Praises the child for a right answer.</summary>
    public MachineAction[] Found { get; set => Write(ref field, value); } = [];

    /// <summary>Where there is more than one right answer: set by <see cref="Judge"/> once all have been given.</summary>
    public Var<bool>? IsComplete { get; set => Write(ref field, value); }

    /// <summary>
    /// Each right answer counts by itself, by the first try at it: <see cref="Judge"/> finds out for what, and in "Attempt" which try it
    /// was, where several can be tried in turn.
    /// </summary>
    public bool CountsParts { get; set => Write(ref field, value); }

    /// <summary>What records say of a question whose parts count for different skills: the same whichever is tried first.</summary>
    public Var<string>? SkillOfQuestion { get; set => Write(ref field, value); }

    /// <summary>Set by <see cref="Return"/> where not the number of wrong answers decides that the child has tried enough.</summary>
    public Var<bool>? IsOver { get; set => Write(ref field, value); }

    /// <summary>What has to come to the right answer before that counts.</summary>
    public MachineAction[] Meet { get; set => Write(ref field, value); } = [];

    /// <summary>Shows the right answer, whether the child has found it or not.</summary>
    public MachineAction[] Tell { get; set => Write(ref field, value); } = [];

    /// <summary>What there is to add once that has been heard: the word's meaning, a rule.</summary>
    public MachineAction[] Remark { get; set => Write(ref field, value); } = [];

    /// <summary>It takes long: the arrow of the bar leads on at once.</summary>
    public bool CanSkipRemark { get; set => Write(ref field, value); }

    /// <summary>Shows in tests that an answer was taken, whatever it is.</summary>
    public MachineAction[] Take { get; set => Write(ref field, value); } = [];

    /// <summary>Nobody tells whether an answer is right: see <see cref="Asking.AsTest"/>.</summary>
    public bool IsTest { get; set => Write(ref field, value); }

    bool _isPlayed;

    /// <summary>The machine has its states now: what is changed from here on would be lost.</summary>
    internal void Close() => _isPlayed = true;

    void Write<T>(ref T field, T value) => field = _isPlayed
        ? throw new RecipeException("Its machine has been made already: change an exercise before `Stage.Play`.") : value;

    // What else a step does, before or after what it does already.
    public void BeforeShow(params IEnumerable<MachineAction> actions) => Show = [.. actions, .. Show];
    public void AfterShow(params IEnumerable<MachineAction> actions) => Show = [.. Show, .. actions];
    public void AfterAsk(params IEnumerable<MachineAction> actions) => Ask = [.. Ask, .. actions];
    public void BeforeAnswer(params IEnumerable<MachineAction> actions) => Answer = [.. actions, .. Answer];
    public void AfterLook(params IEnumerable<MachineAction> actions) => Look = [.. Look, .. actions];
    public void BeforeJudge(params IEnumerable<MachineAction> actions) => Judge = [.. actions, .. Judge];
    public void AfterJudge(params IEnumerable<MachineAction> actions) => Judge = [.. Judge, .. actions];
    public void BeforeWrong(params IEnumerable<MachineAction> actions) => Wrong = [.. actions, .. Wrong];
    public void AfterWrong(params IEnumerable<MachineAction> actions) => Wrong = [.. Wrong, .. actions];
    public void BeforeHelps(params IEnumerable<MachineAction> actions) => Helps = [.. actions, .. Helps];
    public void AfterHelps(params IEnumerable<MachineAction> actions) => Helps = [.. Helps, .. actions];
    public void AfterReturn(params IEnumerable<MachineAction> actions) => Return = [.. Return, .. actions];
    public void BeforeFound(params IEnumerable<MachineAction> actions) => Found = [.. actions, .. Found];
    public void AfterFound(params IEnumerable<MachineAction> actions) => Found = [.. Found, .. actions];
    public void BeforeMeet(params IEnumerable<MachineAction> actions) => Meet = [.. actions, .. Meet];
    public void BeforeTell(params IEnumerable<MachineAction> actions) => Tell = [.. actions, .. Tell];
    public void AfterTell(params IEnumerable<MachineAction> actions) => Tell = [.. Tell, .. actions];

    /// <summary>
    /// All that is seen while it is asked, from back to front. Whoever asks, the question and the answers come last unless they are named.
    /// </summary>
    public Exercise In(params IEnumerable<Layer> layers)
    {
        var carried = Answers.Live?.Get<Way>()?._carried; // over all that it comes to
        Things = [.. layers.Select(layer => layer.Root).Union(Things).OrderBy(thing => thing == carried)];
        BeforeShow(layers.Select(layer => layer.Show).OfType<MachineAction>());
        AfterTell(layers.Select(layer => layer.Tell).OfType<MachineAction>());
        return this;
    }

    /// <summary>A text of the question is heard before it: a story, a message.</summary>
    public Exercise After(Mascot teller, Var<string> text)
    {
        AfterShow(Call(teller, t => t.Say(text)));
        return this;
    }

    /// <summary>
    /// Texts that were told before the question, or seen in a film: they are told again after a mistake, and whenever the child asks for
    /// the question.
    /// </summary>
    public Exercise Recalls(StateMachine play, params Var<string>[] texts)
    {
        var (heard, all, clips) = (Prompts.Heard(), play.Text("ToldBefore"), play.Declare<AudioClip?[]>("ToldClips", []));
        var asks = Ask.OfType<SayInstruction>().First();
        (asks.Told, asks.Misses) = (clips, play.Int("Misses"));
        AfterShow(new Format(all, string.Join('\n', texts.Select((_, i) => $"{{{i}}}")), texts), Call(heard, h => h.Show(all)));
        Ask = [Call(heard, h => h.Clips, clips), .. Ask];
        Things = [.. Things, heard.Object];
        return this;
    }

    /// <summary>A text of the question is heard first: question and answers come after it.</summary>
    /// <param name="again">A button that repeats it, as often as the child likes.</param>
    /// <param name="find">Finds the text out, if nothing else does.</param>
    public Exercise AfterHearing(Mascot teller, AskedQuestion asks, Var<string> text, SceneObject again, params MachineAction[] find) =>
        AfterHearing(teller, asks._bubble, "Listen!", text, again, find);

    /// <param name="listen">What the bubble shows meanwhile.</param>
    internal Exercise AfterHearing(Mascot teller, SpeechBubble bubble, string listen, Var<string> text, SceneObject again,
        params MachineAction[] find)
    {
        again.Get<PressButton>()!.Calls = [Call(teller, t => t.TellAgain())];
        MachineAction[] clear = Answers?.Get<ChoiceBoard>() is { } answers ? [Call(answers, b => b.Clear())] : [];
        Before = [.. Before, [.. clear, Call(bubble, b => b.Show(listen)), .. find, Call(teller, t => t.Tell(text))]];
        return this;
    }

    /// <summary>Behind that: a picture of what the text is about, as long as it is told.</summary>
    /// <param name="texts">The questions need <see cref="ShortText.Seen"/> of each as a further word.</param>
    internal Exercise Seeing(StateMachine play, Var<string> text, IEnumerable<ShortText> texts, float x, float y, float size)
    {
        var known = texts.DistinctBy(told => told.Text).ToList();
        var things = new WordTexts { _words = [.. known.Select(told => told.Text)], _texts = [.. known.Select(told => told.Seen)] };
        var shown = new WordPicture { _picture = new() { Size = Stage.Units(size, size) }, _word = new("") { IsOn = false },
            _isSecret = true, _isSilent = true };
        SceneObject word = new("Word") { shown._word }, picture = new("Seen") { things, shown, shown._picture, word };
        word.IsActive = false;
        var thing = play.Text("Seen");
        Before =
        [
            [.. Before[0], new Show(picture), Call(things, t => t.Find(text), thing), Call(shown, s => s.Show(thing))], .. Before[1..],
        ];
        AfterShow(new Hide(picture));
        Things = [.. Things, picture.At(x, y)];
        return this;
    }

    /// <summary>After a wrong answer the words of a text that help are seen and heard, then the question is asked again.</summary>
    public Exercise Proved(AskedQuestion asks, Var<string> question, Var<string> proof)
    {
        AfterHelps(Call(asks, a => a.Explain(proof, question)));
        return this;
    }

    /// <summary>
    /// Clues on things, of which the next one comes to light after a wrong answer, when the child waits for long, and when it taps one.
    /// What a thing does then is its motion for right answers.
    /// </summary>
    /// <param name="atFirst">How many are lit from the start.</param>
    public Exercise Helped(int atFirst, params Layer[] clues)
    {
        if (atFirst >= clues.Length) throw new RecipeException($"`Helped({atFirst}, …)` lights all clues at first, and none is left to help.");
        var helps = new Helps { _clues = [.. clues.Select(clue => clue.Thing.Get<WordPicture>()!)], _atFirst = atFirst };
        foreach (var clue in clues) clue.Thing.GetOrAdd<Clickable>();
        Things = [new("Helps") { helps }, .. Things, .. clues.Select(clue => clue.Root).Distinct()];
        BeforeShow(new Show([.. clues.Select(clue => clue.Thing)])); // one that had nothing to tell was put away
        AfterShow([.. clues.Select(clue => clue.Show!), Call(helps, h => h.Begin())]);
        AfterAsk(Call(helps, h => h.Open()));
        BeforeJudge(Call(helps, h => h.Close()));
        AfterHelps(Call(helps, h => h.Next()));
        AfterTell(Call(helps, h => h.LightAll()));
        return this;
    }

    /// <summary>All that is seen with it of a picture, without the answers of other exercises, and what some things show.</summary>
    public Exercise In(Sketch picture, params Layer[] shown) => In([.. picture.LayersFor(this), .. shown]);
}

/// <summary>A thing of the picture.</summary>
/// <param name="Show">Brings the present question to it.</param>
/// <param name="Tell">What it does once the answer is known.</param>
public readonly record struct Layer(SceneObject Thing, MachineAction? Show = null, MachineAction? Tell = null)
{
    /// <summary>What it belongs to, and comes with.</summary>
    internal SceneObject Root => Stage.RootOf(Thing);

    public static implicit operator Layer(SceneObject thing) => new(thing);
    public static implicit operator Layer(Component part) => new(part.Object);
}
