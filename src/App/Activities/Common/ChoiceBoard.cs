using NV.Input;

namespace NV.Activities;

/// <summary>Holds cards of which one is the answer, dealt anew for each question.</summary>
public class ChoiceBoard : Component
{
    /// <summary>How many seconds lie between one card coming in and the next, and how long each takes to come.</summary>
    public const float DealStep = 0.05f, DealTime = 0.25f;

    /// <summary>For how many seconds a wrong answer without a voice stays in view.</summary>
    const float SilentLook = 0.8f;

    const float HeardTime = 0.1f;

    internal ChoiceCard[] _cards = [];

    /// <summary>
    /// The distance from one card to the next, if all cards stand in a row in the middle of the screen; 0 where each has its own place.
    /// </summary>
    internal float _step;

    /// <summary>
    /// The place of the card if there is only one, then the places of two cards, then of three, and so on. If empty, each card has its own
    /// place.
    /// </summary>
    internal Vector3[] _places = [];

    /// <summary>Whether the answers can only be heard: each is said once the question has been asked.</summary>
    internal bool _saysAll;

    /// <summary>Whether the answers stay on the screen between questions; only their words and pictures change.</summary>
    internal bool _stands;

    /// <summary>Whether a right answer stays with its partner, and can't be chosen again in a later question.</summary>
    internal bool _keepsFound;

    /// <summary>Whether words that are dealt in an order get places of chance.</summary>
    internal bool _isMixed;

    /// <summary>What records say of answers whose words are only names, such as those of films.</summary>
    internal WordTexts? _contents;

    /// <summary>How a chosen answer and its place come together, if it has one.</summary>
    internal Way? _way;

    /// <summary>How much larger an answer becomes while it is heard or seen.</summary>
    internal float _heardSize = 1.12f;

    string _blanks = "";
    Routine? _saying;
    bool _areHeard;
    readonly Dictionary<string, string> _descriptions = new(Wording.Comparer);

    /// <summary>
    /// The places of the answers in the scene, and the size of all of them. If a question has more answers, they stand closer together and
    /// are smaller.
    /// </summary>
    Vector3[] _homes = [];
    float _size = 1;

    /// <summary>The answer that was judged last.</summary>
    ChoiceCard? _judged;

    ChoiceCard? _described;

    /// <summary>The words that have been right among others.</summary>
    readonly HashSet<string> _known = new(Wording.Comparer);

    /// <summary>The card that the child has chosen so far in a test.</summary>
    ChoiceCard? _chosen;

    /// <summary>The word of the right answer.</summary>
    public string Right => Array.Find(_cards, card => card.Object.IsActive && card.Number == 0)?.Word ?? "";

    /// <summary>Whether the question has enough answers, among them a right one. Otherwise it can't be asked.</summary>
    public bool IsDealt { get; protected set; }

    /// <summary>How many answers there are at least. One is enough if other things beside it can be chosen, too.</summary>
    internal int _least = 2;

    protected virtual int LeastAnswers => _least;

    /// <summary>Deals the right word and the wrong ones, in any order. Cards without a word stay away.</summary>
    /// <param name="skill">What a right answer counts for.</param>
    public IEnumerator<Wait> Deal(string skill, string right, string wrong, string secondWrong = "", string thirdWrong = "",
        string fourthWrong = "") => DealInAnyOrder(skill, [right, wrong, secondWrong, thirdWrong, fourthWrong]);

    /// <summary>Deals a list of words in any order; the right one is among them.</summary>
    public IEnumerator<Wait> DealAll(string skill, string right, string[] words) =>
        DealInAnyOrder(skill, [right, .. words.Where(word => !word.Says(right))]);

    /// <summary>
    /// Deals the right word with any of the others, where each of them is wrong. Those come first that have never been right either: else
    /// the right one could be told by that.
    /// </summary>
    public IEnumerator<Wait> DealAmong(string skill, string right, string[] words)
    {
        var others = words.Where(word => !word.Says(right)).Distinct(Wording.Comparer).ToList();
        others.Shuffle();
        string[] dealt = [right, .. others.OrderBy(_known.Contains)];
        _known.Add(right);
        return DealInAnyOrder(skill, dealt);
    }

    /// <summary>
    /// Deals words that look like the right one, and one of those that are asked as well: else the right one would be the only one that
    /// ever is.
    /// </summary>
    public IEnumerator<Wait> DealBeside(string skill, string right, string[] alike, string[] asked)
    {
        var (known, others) = (asked.Where(word => !word.Says(right)).ToList(), alike.Where(word => !word.Says(right)).ToList());
        known.Shuffle();
        others.Shuffle();
        return DealInAnyOrder(skill, [right, .. known.Take(1), .. others]);
    }

    /// <summary>Deals several right answers and the wrong ones, in any order.</summary>
    public IEnumerator<Wait> DealSeveral(string skill, string[] right, string[] wrong)
    {
        var answers = right.Select(word => (word, 0)).Concat(wrong.Select((word, i) => (word, i + 1)))
            .Where(answer => answer.word != "").ToList();
        answers.ShuffleInRow(answer => answer.word);
        return Lay(skill, answers);
    }

    /// <summary>Lays words out in their order.</summary>
    /// <param name="right">The index of the right one.</param>
    public IEnumerator<Wait> DealInOrder(string skill, string[] words, int right) =>
        Lay(skill, [.. words.Select((word, i) => (word, number: i == right ? 0 : i < right ? i + 1 : i))
            .Where(answer => answer.word != "")]);

    /// <summary>
    /// Asks for another of the words that are there. What was right before stays so, and isn't offered again, unless only one word would be
    /// left: that is no question.
    /// </summary>
    public void AskNext(string skill, string right)
    {
        var (last, next) = (Array.Find(_cards, card => card.Number == 0)!,
            Array.Find(_cards, card => right != "" && card.Word.Says(right)));
        IsDealt = next != null;
        if (next == null)
        {
            PassOver.Because(right == "" ? "there is no right answer" : $"the right answer “{right}” is none of those that are there");
            return;
        }
        (last.Number, next.Number) = (next.Number, 0);
        CorrectAnswer.Mark(last.Object, false);
        CorrectAnswer.Mark(next.Object, true, skill);
        var present = Array.FindAll(_cards, card => card.Object.IsActive);
        if (!_keepsFound && present.Count(card => !card.IsFound) < LeastAnswers)
            foreach (var card in present.Where(card => card.IsFound)) card.ForgetRight();
        foreach (var card in present) card.BeginAgain();
    }

    /// <summary>Lays words out in their order; the right one is among them.</summary>
    public IEnumerator<Wait> DealListed(string skill, string right, string[] words) =>
        DealInOrder(skill, words, Array.FindIndex(words, right.Says));

    /// <summary>
    /// Brings in the answers that a script has written on the cards, and marked. What is right is offered as no wrong one.
    /// </summary>
    public virtual IEnumerator<Wait> DealMarked()
    {
        var wrong = 0;
        var right = _cards.Where(card => CorrectAnswer.IsRight(card.Object)).Select(card => card.Word)
            .ToHashSet(Wording.Comparer);
        return Lay("", [.. _cards.Where(card => card.Word != "" && (CorrectAnswer.IsRight(card.Object) || !right.Contains(card.Word)))
            .Select(card => (card.Word, CorrectAnswer.IsRight(card.Object) ? 0 : ++wrong))]);
    }

    /// <summary>
    /// Brings back the right answer for a student who was interrupted after giving it. If the answers are still on the screen, nothing
    /// changes.
    /// </summary>
    public IEnumerator<Wait> Restore()
    {
        if (_cards.Any(card => card.Object.IsActive)) yield break;
        yield return Start(DealMarked());
        Mark();
    }

    /// <summary>Takes over answers that a script has added to the board.</summary>
    public void TakeIn()
    {
        _cards = [.. Object.GetAllBelow<ChoiceCard>(withInactive: true)];
        _homes = [.. _cards.Select(card => card.Object.LocalPosition)];
    }

    /// <summary>
    /// Lets only the right answer be tapped, so that a child who tries something for the first time can't make a mistake.
    /// </summary>
    public void OpenOnlyRight()
    {
        foreach (var card in _cards.Where(card => card.Object.IsActive && !CorrectAnswer.IsRight(card.Object))) card.Close();
    }

    /// <summary>Takes all answers away until new ones are dealt.</summary>
    public void Clear()
    {
        foreach (var card in _cards) card.Object.IsActive = false;
    }

    /// <summary>Makes sure that there are at least this many answers, and returns all of them, for a script that writes on them.</summary>
    public SceneObject[] MakeRoom(int count)
    {
        var known = _cards.Length;
        _cards = _cards.Grown(count);
        foreach (var card in _cards.Skip(known)) Join(card);
        return [.. _cards.Select(card => card.Object)];
    }

    protected override void Created()
    {
        _homes = [.. _cards.Select(card => card.Object.LocalPosition)];
        Clear();
    }

    /// <summary>Takes a card in; called for each that is added to the board.</summary>
    protected virtual void Join(ChoiceCard card)
    {
        card.Object.IsActive = false;
        _way.Live?.Join(card);
    }

    /// <summary>Places the first cards as that many answers stand, and returns their size.</summary>
    protected virtual float Arrange(int count, int[] order)
    {
        var known = Math.Min(count, _homes.Length);
        var card = Crowding.SizeOf(_cards[0]);
        var homes = _places.Length > 0 ? _places[(known * (known - 1) / 2)..(known * (known + 1) / 2)] : _homes;
        var (places, size) = homes.Arranged(count, _step, card);
        var lower = _places.Length > 0 ? (1 - size) * card.Y / 2 : 0; // feet stay on the ground
        for (var i = 0; i < count; i++) _cards[i].Object.LocalPosition = places[order[i]] - new Vector3(0, lower, 0);
        return size;
    }

    IEnumerator<Wait> DealInAnyOrder(string skill, string[] words)
    {
        var answers = words.Select((word, number) => (word, number)).Where(answer => answer.word != "")
            .DistinctBy(answer => answer.word, Wording.Comparer) // what is there twice can't be right and wrong
            .Take(_cards.Length).ToList();
        answers.ShuffleInRow(answer => answer.word);
        return Lay(skill, answers);
    }

    /// <summary>Deals the answers; 0 is the number of the right one.</summary>
    protected IEnumerator<Wait> Lay(string skill, IReadOnlyList<(string Word, int Number)> answers)
    {
        _saying?.Stop(); // those of an example that was skipped
        _way.Live?.Begin(); // what has arrived stays as it is now
        _described.Live?.Describe("");
        _described = null;
        MakeRoom(answers.Count);
        foreach (var card in _cards) card.Object.IsActive = false;
        _chosen = null;
        _areHeard = false;
        answers = [.. answers.Where(answer => _cards[0].CanShow(answer.Word))];
        IsDealt = answers.Count >= LeastAnswers && answers.Any(answer => answer.Number == 0);
        if (!IsDealt)
        {
            var right = answers.FirstOrDefault(answer => answer.Number == 0).Word;
            PassOver.Because(right == null ? "there is no right answer" : $"there is no wrong answer beside “{right}”");
            yield break;
        }
        var preparations = new List<Routine>();
        var row = Enumerable.Range(0, answers.Count).ToArray();
        if (_isMixed) row.ShuffleInRow(number => answers[number].Word);
        int[] places = [.. row.Select((_, number) => Array.IndexOf(row, number))];
        _size = Arrange(answers.Count, places);
        for (var i = 0; i < answers.Count; i++)
        {
            preparations.Add(_cards[i].Start(_cards[i].Prepare(answers[i].Word, answers[i].Number, skill)));
            if (_stands) _cards[i].Object.LocalScale = Vector3.One;
        }
        foreach (var preparation in preparations) yield return preparation;
        WordPicture.MakeEqual(_cards.Take(answers.Count));
        foreach (var card in _cards.Take(answers.Count))
            if (_descriptions.TryGetValue(card.Word, out var text)) card.Object.GetOrAdd<ScreenReaderElement>().Text = text;
        if (_stands) yield break;
        for (var i = 0; i < answers.Count; i++)
        {
            Appear(_cards[i], _size);
            yield return Wait.Seconds(DealStep);
        }
        yield return Wait.Seconds(DealTime);
    }

    /// <summary>Brings an answer in that can't be seen yet.</summary>
    protected virtual void Appear(ChoiceCard card, float size) => Tween.Scale(card.Object, size, DealTime);

    /// <summary>What is offered, in the order in which one reads it: that of the cards would tell which is right.</summary>
    List<ChoiceCard> Offered => ReadingOrder.Of([.. _cards.Where(card => card.Object.IsActive)], card =>
        Rect.FromCenter(new(card.Object.Position.X, card.Object.Position.Y), _size * Crowding.SizeOf(card)));

    /// <summary>
    /// Says all answers one after another; each grows while it is heard. Whoever asks for the question again meanwhile hears all of them
    /// with it, and not once more.
    /// </summary>
    protected IEnumerator<Wait> SayAll()
    {
        var areTold = false;
        while (_saysAll && IsSpoken()) yield return Wait.Frame; // the question comes first
        foreach (var card in Offered.Where(card => !card._wrong.IsActive))
        {
            while (_saysAll && IsSpoken()) yield return Wait.Frame; // the child has asked for a page of its book, say
            if (areTold) break;
            if (!card.Object.IsActiveInScene) yield break; // the child has gone on meanwhile
            StandOut(card, true);
            for (var saying = card.Start(card.Say()); !saying.IsDone; IsSpoken()) yield return Wait.Frame;
            StandOut(card, false);
        }
        _areHeard = true;

        bool IsSpoken()
        {
            if (AudioManager.Instance?.Voice is not { } voice) return false;
            areTold |= voice is AudioClipYieldable told
                && Array.TrueForAll(_cards, card => !card.Object.IsActive || card._wrong.IsActive || told.Says(card.Clip));
            return true;
        }
    }

    /// <summary>
    /// Makes an answer larger while it is heard; a broad one less, or it would reach over its neighbours and the window's edge.
    /// </summary>
    void StandOut(ChoiceCard card, bool isHeard)
    {
        const float InFront = -0.5f;
        var area = Crowding.SizeOf(card);
        var grows = (_heardSize - 1) * Math.Min(1, 2 * area.Y / area.X);
        card.Object.LocalPosition = card.Object.LocalPosition with { Z = isHeard ? InFront : 0 };
        Tween.Scale(card.Object, isHeard ? (1 + grows) * _size : _size, HeardTime);
    }

    /// <summary>Whether an answer is heard now: it is larger than at any other time then.</summary>
    internal bool IsHeard(ChoiceCard card) => card.Object.LocalScale.X > _size;

    /// <summary>Sets whether the answers are said: in some datasets the child has to read them itself.</summary>
    public void SayAnswers(bool areSaid) => _saysAll = areSaid;

    /// <summary>
    /// Says all answers while the child may already choose, which ends it. After a wrong answer those that are left are heard again,
    /// unless pictures show what they are.
    /// </summary>
    public void SayUntilChosen()
    {
        if (!_saysAll) return;
        if (!_areHeard || !_cards.Any(card => card._picture.Live is { Picture: not null })) _saying = Start(SayAll());
        AudioManager.Instance?.AddToInstruction(Offered.Select(card => card.Clip));
    }

    /// <summary>Lets the answers be said by the clips that the data name for them.</summary>
    /// <param name="clips">One for each word, or nothing.</param>
    public IEnumerator<Wait> TakeVoices(string[] words, string[] clips)
    {
        foreach (var (word, clip) in words.Zip(clips).Where(said => said.Second != "" && said.Second != said.First))
            foreach (var card in _cards.Where(card => card.Object.IsActive && card.Word.Says(word)))
                yield return card.Start(card.TakeVoice(clip));
    }

    /// <summary>Shows the next answers by their pictures, or by their letters.</summary>
    public void ShowPictures(bool haveThem)
    {
        foreach (var card in _cards) card._isWritten = !haveThem;
    }

    /// <summary>Tells those who can't see the picture of an answer what it shows, without its word.</summary>
    public void Describe(string answer, string text)
    {
        if (text != "") _descriptions[answer] = text;
    }

    /// <summary>Tells what the picture of the right answer shows, once it is known: before that it would give it away.</summary>
    public void DescribeRight(string text)
    {
        if (text != "") (_described = RightCard).Describe(text);
    }

    /// <summary>Lets the screen reader say all answers in a language, whichever the activity teaches.</summary>
    public void ReadIn(ScreenReaderLanguages language)
    {
        foreach (var card in _cards) card.ReadIn(language);
    }

    /// <summary>Takes the cross off wrong answers once the question is solved: they are parts of the same whole.</summary>
    public void ForgetWrong()
    {
        foreach (var card in _cards.Where(card => card._wrong.IsActive)) card.ForgetWrong();
    }

    /// <summary>Lets the answers that aren't needed any more move as wrong ones do.</summary>
    public void CloseOthers()
    {
        foreach (var card in _cards.Where(card => card.Object.IsActive && card.Number != 0)) card._game.Live?.Play("wrong");
    }

    /// <summary>Lets letters stand out once the right word is revealed.</summary>
    /// <param name="blanks">The word with '_' for each of them: "le__e".</param>
    public void StandOut(string blanks) => _blanks = blanks;

    /// <summary>Writes the word into the gap of the right answer, "Bats are ….", and reads that with it.</summary>
    public IEnumerator<Wait> Fill(string word)
    {
        const string Apart = "\u200A"; // keeps a full stop from the dots
        var text = RightCard._word;
        var sentence = text.Text.Replace("…" + Apart, "…", StringComparison.Ordinal);
        word = Gaps.Fitting(sentence, word);
        text.Text = sentence.Replace("…", word.InGreen(), StringComparison.Ordinal);
        RightCard.Get<ScreenReaderElement>()?.Text = ""; // which told of the gap
        return SpokenText.Say(sentence.Replace("…", word, StringComparison.Ordinal), atOnce: true);
    }

    /// <summary>
    /// Takes an answer as the one that is judged, which ends what is being said. Returns its number: 0 for the right one.
    /// </summary>
    public int NumberOf(SceneObject? answer)
    {
        _judged = answer.Live?.Get<ChoiceCard>();
        _judged.Live?.IsHeld = true;
        // since then the child may have touched another one
        if (answer.Live is { } judged) TrackingManager.Instance.Live?.TrackChoice(judged);
        if (_saying is { IsDone: false })
        {
            _saying.Stop();
            foreach (var card in _cards) StandOut(card, false);
        }
        return _judged.Live?.Number ?? -1;
    }

    /// <summary>Tells the records what was chosen and offered, if the words on the answers don't say enough.</summary>
    /// <param name="about">What the answers are about; empty if their words are enough.</param>
    public void Record(string about)
    {
        if (TrackingManager.Instance is not { } tracking || _judged.Live is not { } judged) return;
        ChoiceCard[] offered = [.. TrackingManager.ByPlace(_cards.Select(card => card.Object).Where(answer => answer.IsActive))
            .Select(answer => answer.Get<ChoiceCard>()!)];
        tracking.QuestionChoice = [Name(judged)];
        tracking.SayOffered(offered.Select(Name), offered.Where(card => card.Number == 0).Select(Name));

        string Name(ChoiceCard card) => about == "" ? RecordOf(card) : $"{about} > {RecordOf(card)}";
    }

    /// <summary>Takes away the letter in front that shows the answer's place: "A. steam" becomes "steam".</summary>
    private protected virtual string RecordOf(ChoiceCard card) => _contents.Live?.Find(card.Word) is { Length: > 0 } content ? content
        : card.Word is [>= 'A' and <= 'H', '.', ' ', .. var text] ? text : card.Word;

    /// <summary>Marks a wrong answer and says its word, so that the child hears the difference.</summary>
    public IEnumerator<Wait> ShowWrong(SceneObject? answer)
    {
        if (answer.Live?.Get<ChoiceCard>() is not { } card) yield break;
        if (_way.Live is { } way) yield return Start(way.Try(card));
        card.ShowWrong();
        yield return card.Clip == null ? Wait.Seconds(SilentLook) : card.Start(card.Say());
        _way.Live?.Return();
        card.IsHeld = false;
    }

    /// <summary>The word that a test would take now.</summary>
    public string Chosen => _chosen.Live?.Word ?? "";

    /// <summary>Marks the answer that a test would take now, in place of the one before.</summary>
    public void Choose(SceneObject? answer)
    {
        if (answer.Live?.Get<ChoiceCard>() is not { } card || card == _chosen) return;
        _chosen.Live?.ForgetChosen();
        _way.Live?.Choose(card);
        (_chosen = card).ShowChosen();
    }

    /// <summary>Marks the answer that a test takes, whatever it is.</summary>
    public void ShowChosen(SceneObject? answer) => answer.Live?.Get<ChoiceCard>()?.ShowChosen();

    /// <summary>Lets the carried thing arrive at the right answer.</summary>
    public IEnumerator<Wait> Meet() => _way!.Meet(RightCard);

    /// <summary>
    /// Marks the right answer, shows what it hides and says it. The coin that the question has earned flies from there to the bar.
    /// </summary>
    public virtual IEnumerator<Wait> ShowRight()
    {
        _way.Live?.Go(RightCard);
        return MarkRight().Say();
    }

    /// <summary>Marks the right answer and shows what it hides. It is said, too, unless the child knows it already.</summary>
    public IEnumerator<Wait> Show(bool isKnown)
    {
        if (isKnown) Mark();
        else yield return Start(ShowRight());
    }

    /// <summary>Marks the right answer, where something else says it.</summary>
    public void Mark()
    {
        _way.Live?.Go(RightCard);
        MarkRight();
    }

    internal ChoiceCard RightCard =>
        _judged.Live is { Number: 0 } judged ? judged : Array.Find(_cards, card => card.Object.IsActive && card.Number == 0)!;

    protected ChoiceCard MarkRight()
    {
        var right = RightCard;
        right.StandOut(_blanks);
        right.ShowRight();
        if (_way != null) right.IsOpen = false; // nobody catches it on its way
        ProgressManager.Instance.Live?.BringCoinFrom(right.Object);
        return right;
    }
}
