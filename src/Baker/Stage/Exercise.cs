namespace NV.Baker;

/// <summary>
/// One thing that is asked, and asked again after a wrong answer. The recipe says how the child answers and what judges the answer.
/// </summary>
/// <param name="skills">What an answer counts for, the most precise one first.</param>
public sealed class Exercise(params Var<string>[] skills)
{
    /// <summary>Tells the exercises of a question apart, if it has several.</summary>
    public string Name { get; set => Write(ref field, value); } = "";

    public Var<string>[] Skills { get; set => Write(ref field, value); } = skills;

    /// <summary>Whether nothing in it counts, because it comes before the first question or after the last one.</summary>
    public bool IsPractice { get; set => Write(ref field, value); }

    /// <summary>Whether it earns the coin; false if something else does.</summary>
    public bool HasCoin { get; set => Write(ref field, value); } = true;

    /// <summary>Whether the coin belongs to the next exercise of the question. It also shows the mistakes made in this one.</summary>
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
    /// The child itself chooses what to answer next, and each thing is a question of its own. <see cref="Judge"/> writes the number of that
    /// question into "AnswerNumber", and into "Attempt" the number of tries at it. Wrong answers count for their own thing, even if the
    /// child answers others in between.
    /// </summary>
    public bool IsChosen { get; set => Write(ref field, value); }

    /// <summary>The things that are seen only while this exercise is asked.</summary>
    public SceneObject[] Things { get; set => Write(ref field, value); } = [];

    /// <summary>Parts of things that stay on the screen; the parts are seen only while this exercise is asked.</summary>
    public SceneObject[] Parts { get; set => Write(ref field, value); } = [];

    /// <summary>The state that follows the exercise.</summary>
    public string Next { get; set => Write(ref field, value); } = "Following";

    /// <summary>
    /// What the child sees and hears before the question, step by step. What only these steps show, they have to hide again.
    /// </summary>
    public MachineAction[][] Before { get; set => Write(ref field, value); } = [];

    /// <summary>Whether the mascot first solves an example, with these steps, too, in an activity that introduces something.</summary>
    public bool HasExample { get; set => Write(ref field, value); }

    /// <summary>Shows what is asked, once the variables of the question are set.</summary>
    public MachineAction[] Show { get; set => Write(ref field, value); } = [];

    /// <summary>Whether the question can be asked. If not, it is passed over, and the log says so.</summary>
    public Var<bool>? IsAskable { get; set => Write(ref field, value); }

    /// <summary>Sets <see cref="IsAskable"/>, if that is known only after everything is shown.</summary>
    public MachineAction[] Check { get; set => Write(ref field, value); } = [];

    /// <summary>The text that the question is about. If it is empty, the question can't be asked.</summary>
    public Var<string>? Subject { get; set => Write(ref field, value); }

    /// <summary>Texts that other exercises show, but that this one can't be asked without, such as a passage.</summary>
    public Var<string>[] Needs { get; set => Write(ref field, value); } = [];

    /// <summary>Texts that this exercise shows but can do without. It isn't asked if any other text that it reads is missing.</summary>
    public Var<string>[] Extras { get; set => Write(ref field, value); } = [];

    /// <summary>Whether it may be left out: not every question has it. That is no fault, and the bar has no step for it.</summary>
    public bool IsOptional { get; set => Write(ref field, value); }

    /// <summary>Holds the marked answers, if there are any.</summary>
    public SceneObject? Answers { get; set => Write(ref field, value); }

    /// <summary>Whether records call the answers by the names of their objects, because the texts on them don't tell them apart.</summary>
    public bool AreNamed { get; set => Write(ref field, value); }

    /// <summary>How records compare answers with what is right.</summary>
    public ScoredQuestionType RecordType { get; set => Write(ref field, value); }

    /// <summary>
    /// Whether anybody can judge the answer. If not, it earns its coin, counts for no skill and is no mistake; the records say what it was.
    /// </summary>
    public bool IsJudged { get; set => Write(ref field, value); } = true;

    /// <summary>Says the question, before each attempt. The child may answer before the end.</summary>
    public MachineAction[] Ask { get; set => Write(ref field, value); } = [];

    /// <summary>Waits until the child has answered.</summary>
    public MachineAction[] Answer { get; set => Write(ref field, value); } = [];

    /// <summary>The event that ends the waiting, if it doesn't end with its actions.</summary>
    public string AnsweredBy { get; set => Write(ref field, value); } = Transition.Finished;

    /// <summary>
    /// Whether the answer is whole, if it takes several steps: <see cref="Look"/> runs after each step, and sets this once it is.
    /// </summary>
    public Var<bool>? IsAnswer { get; set => Write(ref field, value); }
    public MachineAction[] Look { get; set => Write(ref field, value); } = [];

    /// <summary>Whether the child can change its answer until it taps the check in the bar.</summary>
    public bool IsSubmitted { get; set => Write(ref field, value); }

    /// <summary>
    /// Runs while the child can still change its answer. Sends the event "Changed" after each change, since the answer may not be whole any
    /// more.
    /// </summary>
    public MachineAction[] Change { get; set => Write(ref field, value); } = [];

    /// <summary>
    /// Sets "IsRight", and "Response" where answers have numbers. Answers that aren't marked things also have to be named for the records:
    /// see <see cref="Exercises.Record"/>.
    /// </summary>
    public MachineAction[] Judge { get; set => Write(ref field, value); } = [];

    /// <summary>Shows that an answer was wrong.</summary>
    public MachineAction[] Wrong { get; set => Write(ref field, value); } = [];

    /// <summary>Explains something after a wrong answer. It is heard to its end before anything else is said.</summary>
    public MachineAction[] Helps { get; set => Write(ref field, value); } = [];

    /// <summary>Clears the way for another attempt.</summary>
    public MachineAction[] Return { get; set => Write(ref field, value); } = [];

    /// <summary>After how many wrong answers the right one is shown.</summary>
    public int MostMisses { get; set => Write(ref field, value); } = Exercises.MostMisses;

    /// <summary>Praises the child for a right answer.</summary>
    public MachineAction[] Found { get; set => Write(ref field, value); } = [];

    /// <summary>Whether all right answers have been given, if there are several: <see cref="Judge"/> sets it.</summary>
    public Var<bool>? IsComplete { get; set => Write(ref field, value); }

    /// <summary>
    /// Says how to go on once a part of the answer is given, to whoever does nothing for a moment. Without it, that is only said where
    /// nothing on the screen tells how many parts there are.
    /// </summary>
    internal StillMore? Further { get; set => Write(ref field, value); }

    /// <summary>
    /// Whether each right answer counts for its own skill, by the first try at it. <see cref="Judge"/> finds that skill, and writes the
    /// number of the try into "Attempt" if several answers can be tried in turn.
    /// </summary>
    public bool CountsParts { get; set => Write(ref field, value); }

    /// <summary>The skill that records name for the whole question if its parts count for different skills.</summary>
    public Var<string>? SkillOfQuestion { get; set => Write(ref field, value); }

    /// <summary>
    /// Whether the child has tried enough, in exercises that end after something else than a number of wrong answers: <see cref="Return"/>
    /// sets it.
    /// </summary>
    public Var<bool>? IsOver { get; set => Write(ref field, value); }

    /// <summary>Brings something to the right answer, which counts only after that.</summary>
    public MachineAction[] Meet { get; set => Write(ref field, value); } = [];

    /// <summary>Shows the right answer, whether the child has found it or not.</summary>
    public MachineAction[] Tell { get; set => Write(ref field, value); } = [];

    /// <summary>What is added after the answer has been heard: the meaning of the word, or a rule.</summary>
    public MachineAction[] Remark { get; set => Write(ref field, value); } = [];

    /// <summary>Whether the arrow of the bar leads past the remark at once, because that is long.</summary>
    public bool CanSkipRemark { get; set => Write(ref field, value); }

    /// <summary>Shows in tests that an answer was taken, right or wrong.</summary>
    public MachineAction[] Take { get; set => Write(ref field, value); } = [];

    /// <summary>Whether nobody says if an answer is right: see <see cref="Asking.AsTest"/>.</summary>
    public bool IsTest { get; set => Write(ref field, value); }

    bool _isPlayed;

    /// <summary>Called when the states of the machine are made: a later change would have no effect, and is refused.</summary>
    internal void Close() => _isPlayed = true;

    void Write<T>(ref T field, T value) => field = _isPlayed
        ? throw new RecipeException("Its machine has been made already: change an exercise before `Stage.Play`.") : value;

    // Further actions for a step, before or after its own.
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

    /// <summary>
    /// All things of a picture that are seen with the exercise, without the answers of other exercises. Some of the things show texts of
    /// the question.
    /// </summary>
    public Exercise In(Sketch picture, params Layer[] shown) => In([.. picture.LayersFor(this), .. shown]);

    /// <summary>Lets a text of the question be heard before it: a story, a message.</summary>
    public Exercise After(Mascot teller, Var<string> text)
    {
        AfterShow(Call(teller, t => t.Say(text)));
        return this;
    }

    /// <summary>
    /// Texts that were told before the question, or heard in a film. They are told again after a mistake, and when the child asks for the
    /// question again.
    /// </summary>
    public Exercise Recalls(StateMachine play, params Var<string>[] texts)
    {
        var asks = Ask.OfType<SayInstruction>().First();
        (asks.Told, asks.Misses) = (ClipsOf(play, "Told", texts), play.Int("Misses"));
        return this;
    }

    /// <summary>Texts that the child reads beside the question are heard after it, and whenever the child asks for it again.</summary>
    public Exercise ReadsAloud(StateMachine play, params Var<string>[] texts)
    {
        var asks = Ask.OfType<SayInstruction>().First();
        (asks.Texts, asks.Misses) = (ClipsOf(play, "Read", texts), play.Int("Misses"));
        return this;
    }

    /// <summary>Lets answers that are handed in together be heard after the question, and whenever the child asks for it again.</summary>
    public Exercise ReadsAloud(StateMachine play, MultiAnswerBase answers)
    {
        var offered = play.Text("OfferedLines");
        AfterShow(Call(answers, a => a.OfferedLines, offered));
        return ReadsAloud(play, offered);
    }

    Var<AudioClip?[]> ClipsOf(StateMachine play, string name, Var<string>[] texts)
    {
        var (heard, all, clips) = (Prompts.Heard(), play.Text(name + "Texts"), play.Declare<AudioClip?[]>(name + "Clips", []));
        AfterShow(new Format(all, string.Join('\n', texts.Select((_, i) => $"{{{i}}}")), texts), Call(heard, h => h.Show(all)));
        Ask = [Call(heard, h => h.Clips, clips), .. Ask];
        Things = [.. Things, heard.Object];
        return clips;
    }

    /// <summary>Lets a text of the question be heard first: question and answers come after it.</summary>
    /// <param name="again">A button that repeats it, as often as the child likes.</param>
    /// <param name="find">Finds the text, if it isn't there yet.</param>
    public Exercise AfterHearing(Mascot teller, AskedQuestion asks, Var<string> text, SceneObject again, params MachineAction[] find) =>
        AfterHearing(teller, asks._bubble, "Listen!", text, again, find);

    /// <param name="listen">What the bubble shows while the text is told.</param>
    internal Exercise AfterHearing(Mascot teller, SpeechBubble bubble, string listen, Var<string> text, SceneObject again,
        params MachineAction[] find)
    {
        again.Get<PressButton>()!.Calls = [Call(teller, t => t.TellAgain())];
        MachineAction[] clear = Answers?.Get<ChoiceBoard>() is { } answers ? [Call(answers, b => b.Clear())] : [];
        Before = [.. Before, [.. clear, Call(bubble, b => b.Show(listen)), .. find, Call(teller, t => t.Tell(text))]];
        return this;
    }

    /// <summary>Use it after <c>AfterHearing</c>: shows a picture of what the text is about while it is told.</summary>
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

    /// <summary>Shows and says the words of a text that help after a wrong answer; then the question is asked again.</summary>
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
}

/// <summary>A thing of the picture.</summary>
/// <param name="Show">Brings the present question to it.</param>
/// <param name="Tell">What it does once the answer is known.</param>
public readonly record struct Layer(SceneObject Thing, MachineAction? Show = null, MachineAction? Tell = null)
{
    /// <summary>The outermost thing that it is a part of.</summary>
    internal SceneObject Root => Stage.RootOf(Thing);

    public static implicit operator Layer(SceneObject thing) => new(thing);
    public static implicit operator Layer(Component part) => new(part.Object);
}
