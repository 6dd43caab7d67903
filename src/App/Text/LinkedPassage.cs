using System.Text.RegularExpressions;
using AssetBundles;
using NV.Activities;
using NV.Input;

namespace NV.Common;

/// <summary>
/// Lets the student tap the links of the text beside it, which stands in an interface rectangle. Each is a <see cref="Phrase"/>: an answer
/// like any other, right if it is among those asked for, and lies where its words do, however often the text is laid out anew.
/// </summary>
public class LinkedPassage : LayoutPart
{
    /// <summary>How far a phrase's ground reaches from the baseline, and its round corners, in parts of the font size.</summary>
    const float Top = 1, Bottom = -0.4f, Radius = 0.22f;

    /// <summary>The size and height of signs: they stand between the letters of a line and those above it.</summary>
    const float SignSize = 0.75f, SignPlace = 1.14f;

    /// <summary>How many seconds a child has for what it has scrolled to.</summary>
    const double TimeToRead = 10;

    static readonly Color _pointed = "#5B3FD0";

    /// <summary>How phrases look, by <see cref="PhraseState"/>.</summary>
    internal PhraseLook[] _looks = [];

    /// <summary>How far a phrase goes beyond its letters at both sides, in parts of the font size.</summary>
    internal float _margin = 0.11f;

    /// <summary>How a phrase looks under the pointer, or reached by keys.</summary>
    internal PhraseLook _active = new();

    /// <summary>The signs that stand on the corner of what was judged.</summary>
    internal Picture? _rightSign, _wrongSign;

    /// <summary>Whether a phrase that stands in several places has to be found in all of them. Otherwise one is enough.</summary>
    internal bool _countsEach;

    /// <summary>Keeps what has been found.</summary>
    internal FoundPhrases? _found;

    readonly List<Phrase> _phrases = [];

    /// <summary>The layout of the text for which the phrases are placed.</summary>
    TextLayout? _layout;

    /// <summary>The text that was shown last. A script may already have written the next one.</summary>
    string _last = "";

    /// <summary>Raised when a phrase is tapped, for activities in which phrases are taken out of the passage.</summary>
    public event EventHandler<GameObjectArgs>? PhraseTapped;

    /// <summary>
    /// Called when a phrase is pulled. Returns the thing to drag in its place; if it returns null, or isn't set, the passage scrolls.
    /// </summary>
    public Func<SceneObject, PointerEvent, Clickable?>? TakeOut { get; set; }

    /// <summary>Whether a phrase is still to be tapped: what is right and hasn't been found, unless somebody says otherwise.</summary>
    internal Predicate<Phrase> IsWanted { get; set; } = IsToBeFound;

    public IReadOnlyList<Phrase> Phrases => _phrases;

    /// <summary>The colour behind every phrase that has no other look.</summary>
    public Color Ground
    {
        get => _looks[(int)PhraseState.Plain].Ground;
        set => _looks[(int)PhraseState.Plain].Ground = value;
    }

    /// <summary>What scrolls the passage.</summary>
    public ScrollView? View => Object.GetAbove<ScrollView>();

    /// <summary>Whether there is something to be found that hasn't been.</summary>
    public bool HasRight => _phrases.Exists(IsToBeFound);

    /// <summary>Whether everything that was asked for has been found, now that this phrase is.</summary>
    public bool CompletedBy(SceneObject? phrase) => _phrases.TrueForAll(known => known.State == PhraseState.Right
        || !CorrectAnswer.IsRight(known.Object) || IsSame(known, phrase));

    protected override void SwitchedOn() => GlobalEventManager.Instance.Live?.OnTimeout += OnTimeout;
    protected override void SwitchedOff() => GlobalEventManager.Instance.Live?.OnTimeout -= OnTimeout;

    /// <summary>
    /// Whoever hears the task again also sees where to go on. Whoever has done nothing for so long that it comes a second time, and has
    /// nothing left to tap in sight, may not know that the text goes on, and is brought to the next phrase, right or wrong.
    /// </summary>
    void OnTimeout(object? sender, EventArgs e)
    {
        if (IsSearched && HasRight && TimerManager.Instance is { NumberOfTimeouts: > 1 }) Reveal(static phrase => phrase.IsOpen);
        else RevealNext();
    }

    static bool IsToBeFound(Phrase phrase) => CorrectAnswer.IsRight(phrase.Object) && phrase.State != PhraseState.Right;

    /// <summary>Lets found phrases go to these tiles from now on. Those that were found before stay where they are.</summary>
    public void KeepIn(FoundPhrases found) => _found = found;

    /// <summary>
    /// Shows a text, whose links are what can be tapped. None of them is right until <see cref="AskFor"/> says so. A further question about
    /// the same text leaves it where it is.
    /// </summary>
    public void Show(string text)
    {
        foreach (var phrase in _phrases) phrase.Object.Destroy();
        _phrases.Clear();
        Get<CuePointHighlighter>()?.StartIndex = 0;
        var before = Text.Text;
        Text.SetText(text, raiseEvent: true);
        _layout = Text.TextComponent.Layout;
        foreach (var link in _layout.Links)
            if (LinesOf(link.First, link.Count) is { Count: > 0 } lines) _phrases.Add(Make(link, lines));
        if (Text.Text != before || Text.Text != _last) View?.VerticalPosition = 1;
        _last = Text.Text;
    }

    /// <summary>
    /// Call it after the words of links have changed. Each link keeps its state, and is at least as wide as before, so that the words
    /// around it don't move.
    /// </summary>
    public void Refresh()
    {
        _layout = Text.TextComponent.Layout;
        foreach (var (i, link) in _layout.Links.Index().Take(_phrases.Count))
        {
            var old = _phrases[i];
            if (LinesOf(link.First, link.Count, old.Object.Rectangle!.Size.X) is not { Count: > 0 } lines) continue;
            _phrases[i] = Make(link, lines, old.Object.Rectangle!.Size.X);
            _phrases[i].State = old.State;
            old.Object.Destroy();
        }
    }

    /// <summary>Writes a line below what is there; it is the one that is read next.</summary>
    public IEnumerator<Wait> Write(string line)
    {
        var before = Text.Text;
        Get<CuePointHighlighter>()?.StartIndex = before == "" ? 0 : before.Length + 1;
        Text.SetText(before == "" ? line : $"{Text.HtmlEncodedText}\n{line}", raiseEvent: false);
        yield return Wait.Frame;
        View?.VerticalPosition = 0;
    }

    /// <summary>Shows a text and lets phrases of it be tapped, right ones and others.</summary>
    public void Offer(string text, string[] right, string[] others)
    {
        Show(text.LinkPhrases([.. right, .. others], phrase => $"<link=\"{phrase + 1}\">"));
        AskFor(right);
    }

    /// <summary>Shows a text whose links can be tapped.</summary>
    public void OfferLinks(string text, string[] right)
    {
        Show(text);
        AskFor(right);
    }

    /// <summary>Shows a text whose links can be tapped, of which the right one is known by its id.</summary>
    public void OfferLink(string text, string id)
    {
        Show(text);
        AskForLink(id);
    }

    /// <summary>Lets every sentence be tapped.</summary>
    public void OfferSentences(string text, string[] right)
    {
        var tagged = new TaggedText(text);
        Show(tagged.Wrap(tagged.Text.Sentences().Select((sentence, i) => (sentence, $"<link=\"{i + 1}\">")), "</link>"));
        AskFor(right);
    }

    /// <summary>Asks a further question about the text, whose sentences can be tapped: what was found before keeps its mark.</summary>
    public void OfferOtherSentences(string text, string[] right)
    {
        string[] found = [.. _phrases.Where(phrase => phrase.State == PhraseState.Right).Select(phrase => phrase.Object.Name)];
        OfferSentences(text, right);
        foreach (var phrase in _phrases.Where(phrase => phrase.Object.Name.IsAmong(found) && !CorrectAnswer.IsRight(phrase.Object)))
            Mark(phrase, PhraseState.Right);
    }

    /// <summary>Lets every word be tapped, and what the text has as links.</summary>
    /// <param name="right">For each word that is right its text, a comma and how often it came before.</param>
    public void OfferWords(string text, string[] right)
    {
        text = text.Normalize(); // an accent is no letter of its own, however the data has it
        var tagged = new TaggedText(text);
        var counts = new Dictionary<string, int>(StringComparer.InvariantCultureIgnoreCase);
        var links = text.GetLinks()
            .Select(link => (Start: tagged.TextOf(link.LinkStartIndex), End: tagged.TextOf(link.LinkStartIndex + link.LinkLength)))
            .ToList();
        var words = new List<(Range, string)>();
        foreach (Match word in TextLayout.WordPattern.Matches(tagged.Text))
        {
            if (links.Exists(link => word.Index >= link.Start && word.Index < link.End)) continue;
            var count = counts[word.Value] = counts.GetValueOrDefault(word.Value, -1) + 1;
            words.Add((word.Index..(word.Index + word.Length), $"<link=\"{word.Value},{count}\">"));
        }
        Show(tagged.Wrap(words, "</link>"));
        Ask(phrase => phrase.Id.IsAmong(right) || (phrase.Id + ",0").IsAmong(right));
    }

    /// <summary>Lets the right phrases be tapped, and also the parts of the text between them.</summary>
    public void OfferAll(string text, string[] right)
    {
        var tagged = new TaggedText(text);
        var parts = new List<Range>();
        var at = 0;
        foreach (var (place, _) in tagged.Text.FindPhrases(right))
        {
            parts.AddRange(tagged.Text.Clauses(at..place.Start));
            parts.Add(place);
            at = place.End.Value;
        }
        parts.AddRange(tagged.Text.Clauses(at..));
        Show(tagged.Wrap(parts.Select((part, i) => (part, $"<link=\"{i + 1}\">")), "</link>"));
        AskFor(right);
    }

    /// <summary>
    /// Lets the clues be tapped, and phrases that are surely wrong. Other parts of the text might help as well, so they are offered only if
    /// the data name no wrong phrases.
    /// </summary>
    public void OfferClues(string text, string[] clues, string[] others)
    {
        if (others.Length > 0) Offer(text, clues, others);
        else OfferAll(text, clues);
    }

    /// <summary>Says which phrases are right, by their words; all can be tapped anew.</summary>
    public void AskFor(string[] right)
    {
        Ask(phrase => phrase.Object.Name.IsAmong(right));
        if (!HasRight) PassOver.Because($"its text doesn't say “{string.Join("” or “", right.Where(phrase => phrase != ""))}”");
    }

    /// <summary>Says which link is right, by its id; all can be tapped anew.</summary>
    public void AskForLink(string id) => Ask(phrase => phrase.Id == id);

    /// <summary>Lets only some of the phrases be tapped, of which one or more are right. What has been found before stays.</summary>
    /// <param name="look">What voices call them, for those who can't see it.</param>
    public void AskWithin(string[] phrases, string[] right, string look)
    {
        foreach (var phrase in _phrases.Where(phrase => phrase.State != PhraseState.Right))
        {
            CorrectAnswer.Mark(phrase.Object, phrase.Object.Name.IsAmong(right));
            phrase.State = PhraseState.Plain;
            phrase.IsOpen = phrase.Object.Name.IsAmong(phrases);
            phrase.Get<ScreenReaderElement>()!.Look = phrase.IsOpen ? look : "";
            Sign(phrase, null);
        }
        if (_phrases.FindAll(phrase => phrase.Object.Name.IsAmong(phrases)) is [var first, ..] open) Start(Bring(first, open[^1]));
    }

    /// <summary>Where a phrase begins in the text, without tags.</summary>
    public int PlaceOf(SceneObject? phrase) =>
        phrase.Live?.Get<Phrase>() is { } known ? Text.TextComponent.Layout.TextOf(known.First) : -1;

    /// <summary>The number of a phrase: 0 for a right one, else which of the others it is.</summary>
    public int NumberOf(SceneObject? phrase) => CorrectAnswer.IsRight(phrase) ? 0
        : _phrases.Where(known => !CorrectAnswer.IsRight(known.Object)).Select(known => known.Object).ToList().IndexOf(phrase!) + 1;

    public string IdOf(SceneObject? phrase) => phrase.Live?.Get<Phrase>()?.Id ?? "";

    /// <summary>Colours a word that the student is asked about. The text stays where it begins: it may explain the word there.</summary>
    public void PointOut(string word) => Text.HighlightWord(word, 0, additive: true, _pointed);

    /// <summary>Whether somebody reads it: whoever has scrolled reads on there for a while, and would lose the place.</summary>
    internal bool IsBeingRead => View is { } view && Clock.RealNow - view.PulledAt < TimeToRead;

    /// <summary>Whether some phrases are wrong. Those that are wanted are found by reading.</summary>
    bool IsSearched => _phrases.Exists(phrase => phrase.State == PhraseState.Plain && !IsWanted(phrase));

    /// <summary>Scrolls to what is still wanted, unless that gives an answer away.</summary>
    public void RevealNext()
    {
        if (!IsSearched) Reveal(IsWanted);
    }

    /// <summary>Scrolls to the first phrase that fits, if none of these is in sight.</summary>
    void Reveal(Predicate<Phrase> isMeant)
    {
        if (View?.Viewport is not { } window) return;
        var (corners, meant) = (window.WorldCorners(), _phrases.FindAll(isMeant));
        if (meant.Count > 0 && !meant.Exists(IsInSight)) Start(Bring(meant[0]));

        bool IsInSight(Phrase phrase) => phrase.Object.Rectangle!.WorldCorners() is var own && own[1].Y <= corners[1].Y
            && own[0].Y >= corners[0].Y;
    }

    /// <summary>Marks a phrase from the beginning, to show what is meant.</summary>
    /// <param name="look">What voices call it, for those who can't see it.</param>
    public void ShowExample(string words, string look)
    {
        if (_phrases.Find(phrase => phrase.Object.Name.Says(words)) is not { } example) return;
        Mark(example, PhraseState.Right);
        Sign(example, null);
        example.Get<ScreenReaderElement>()!.Look = look;
    }

    /// <summary>Marks a phrase as right.</summary>
    public void ShowRight(SceneObject? phrase)
    {
        if (phrase.Live is not { } found) return;
        foreach (var same in _phrases.FindAll(known => IsSame(known, found) && known.State <= PhraseState.Chosen))
            Mark(same, PhraseState.Right);
        _found.Live?.Take(found.Name, found.Position);
        AudioManager.PlayOutcome(true);
        ProgressManager.Instance.Live?.BringCoinFrom(found);
    }

    public void ShowWrong(SceneObject? phrase)
    {
        if (phrase.Live?.Get<Phrase>() is not { } chosen) return;
        Mark(chosen, PhraseState.Wrong);
        AudioManager.PlayOutcome(false);
        _found.Live?.ShowWrong();
    }

    /// <summary>Tells the records that any right phrase would have been an answer, even one that was found before.</summary>
    public void RecordAllRight() => TrackingManager.Instance.Live?.QuestionTargetsOverride =
        [.. Distinct(_phrases.Where(phrase => CorrectAnswer.IsRight(phrase.Object))).Select(phrase => phrase.Object.Name)];

    /// <summary>Shows and reads the phrases that haven't been found, one after another.</summary>
    public IEnumerator<Wait> ShowMissing() => ShowMissing(int.MaxValue);

    /// <param name="wanted">How many are to be found by now.</param>
    public IEnumerator<Wait> ShowMissing(int wanted)
    {
        while (Distinct(_phrases.Where(phrase => CorrectAnswer.IsRight(phrase.Object) && phrase.State == PhraseState.Right)).Count()
            < wanted && _phrases.Find(phrase => phrase.State <= PhraseState.Chosen && CorrectAnswer.IsRight(phrase.Object)) is { } missing)
        {
            foreach (var same in _phrases.FindAll(known => IsSame(known, missing.Object) && known.State <= PhraseState.Chosen))
                Mark(same, PhraseState.Right);
            _found.Live?.Take(missing.Object.Name, missing.Object.Position);
            yield return Start(Bring(missing));
            yield return Start(Read(missing.Object));
        }
    }

    /// <summary>Reads a phrase, if there is a voice for it.</summary>
    IEnumerator<Wait> Read(SceneObject phrase)
    {
        if (AssetBundleManager.Instance?.AssetBundleContains<AudioClip>(phrase.Name) != true
            || Get<CuePointHighlighter>() is not { } words) yield break;
        var before = words.StartIndex;
        words.StartIndex = PlaceOf(phrase);
        yield return Start(SpokenText.Say(phrase.Name));
        words.StartIndex = before;
    }

    /// <summary>Scrolls to the first phrase that is marked as right.</summary>
    public void RevealRight()
    {
        if (_phrases.Find(phrase => phrase.State == PhraseState.Right) is { } first) Start(Bring(first));
    }

    /// <summary>Puts a check or a cross on a phrase, or takes it away.</summary>
    public void Sign(Phrase phrase, bool? isRight)
    {
        phrase.Object.Child("Sign")?.Destroy();
        if ((isRight == null ? null : isRight.Value ? _rightSign : _wrongSign) is not { } sign) return;
        var thing = new SceneObject("Sign") { new Rectangle(0, 0), new Image(sign) { Order = 1 } };
        phrase.Object.Add(thing);
        Place(thing, phrase);
    }

    /// <summary>Puts a sign onto the end of its phrase.</summary>
    void Place(SceneObject sign, Phrase phrase)
    {
        var size = Text.TextComponent.Layout.Size;
        sign.Rectangle!.Size = new(SignSize * size);
        sign.Position = phrase._grounds[^1].Object.Rectangle!.WorldCorners()[2];
        var line = Text.TextComponent.LineSpacing * FontFace.Reading.LineHeight; // the letters above it stay free
        sign.LocalPosition += new Vector3(0, (Math.Min(SignPlace, line - SignSize / 2) - Top) * size, 0);
        if (View?.Viewport is not { } window) return;
        var beyond = sign.Rectangle.WorldCorners()[2].X - window.WorldCorners()[2].X; // where the line is full
        if (beyond > 0) sign.Position -= new Vector3(beyond, 0, 0);
    }

    internal void Tell(Phrase phrase)
    {
        Text.SelectLinkAt(phrase.First);
        PhraseTapped.RaiseEvent(this, new() { GameObject = phrase.Object });
    }

    internal PhraseLook LookOf(PhraseState state, bool isActive) => isActive && state == PhraseState.Plain ? _active : _looks[(int)state];

    SmartText Text => Get<SmartText>()!;

    /// <summary>Whether somebody is tapping a phrase.</summary>
    internal bool IsPressed => _phrases.Exists(static phrase => phrase.IsPressed);

    /// <summary>Waits until nobody taps a phrase: none may change or move below a finger.</summary>
    internal IEnumerator<Wait> LetTap()
    {
        yield return Wait.Frame;
        for (var end = Clock.Now + Phrase.LongestTap; IsPressed && Clock.Now < end;) yield return Wait.Frame;
    }

    /// <summary>Scrolls to a phrase, as soon as the page is as long as its text.</summary>
    /// <param name="last">With all that lies between them.</param>
    IEnumerator<Wait> Bring(Phrase phrase, Phrase? last = null)
    {
        yield return Start(LetTap());
        yield return Wait.Frame;
        if (View is not { Viewport: { } window, Content: { } page } view || phrase.Live is not { } there) yield break;
        Vector3 first = there._grounds[0].Object.Position, end = (last.Live ?? there)._grounds[^1].Object.Position;
        var corners = window.WorldCorners();
        var (height, line) = (corners[1].Y - corners[0].Y, LineHeight);
        // neither a line nor the title is cut in half at the upper edge, and there is a little air above it
        float edge = first.Y + line * 0.7f, upper = edge + MathF.Round(((first.Y + end.Y + height) / 2 - edge) / line) * line;
        float text = Object.Rectangle!.WorldCorners()[1].Y, title = page.WorldCorners()[1].Y;
        if (upper > text + line / 2) upper = title - height < end.Y - line ? title : text;
        view.ScrollTo(first with { Y = upper - height / 2 }, 0.2f);
    }

    /// <summary>How far it is from one line to the next, in the world.</summary>
    float LineHeight
    {
        get
        {
            var words = Text.TextComponent;
            return words.Layout.Size * words.LineSpacing * FontFace.Reading.LineHeight * Object.Scale.Y;
        }
    }

    bool IsSame(Phrase known, SceneObject? phrase) => _countsEach ? known.Object == phrase : phrase?.Name.Says(known.Object.Name) == true;

    IEnumerable<Phrase> Distinct(IEnumerable<Phrase> phrases) => _countsEach ? phrases : phrases.DistinctBy(phrase => phrase.Object.Name,
        Wording.Comparer);

    void Ask(Func<Phrase, bool> isRight)
    {
        foreach (var phrase in _phrases)
        {
            CorrectAnswer.Mark(phrase.Object, isRight(phrase));
            phrase.State = PhraseState.Plain;
            Sign(phrase, null);
        }
        _found.Live?.Begin(Distinct(_phrases.Where(phrase => CorrectAnswer.IsRight(phrase.Object))).Count());
    }

    void Mark(Phrase phrase, PhraseState state)
    {
        phrase.State = state;
        if (_looks[(int)state].Ink is { A: > 0 } ink) Text.HighlightSubstring(phrase.First, phrase.Count, ink, additive: true);
        Sign(phrase, state == PhraseState.Right);
    }

    /// <summary>Places the phrases once the text has its width.</summary>
    internal override void Place(int axis)
    {
        if (axis == 0 || _phrases.Count == 0 || ReferenceEquals(Text.TextComponent.Layout, _layout)) return;
        _layout = Text.TextComponent.Layout;
        foreach (var phrase in _phrases)
            if (LinesOf(phrase.First, phrase.Count, phrase.LeastWidth) is { Count: > 0 } lines && !lines.SequenceEqual(phrase.Lines))
            {
                phrase.Lie(lines, Radius * _layout.Size);
                if (phrase.Object.Child("Sign") is { } sign) Place(sign, phrase);
            }
    }

    Phrase Make(Engine.TextLink link, List<Rect> lines, float leastWidth = 0)
    {
        var phrase = new Phrase { _passage = this, Id = link.Id, First = link.First, Count = link.Count, LeastWidth = leastWidth };
        var thing = new SceneObject(link.Text) { new Rectangle(0, 0) { AnchorMin = new(0.5f, 1), AnchorMax = new(0.5f, 1) },
            new Clickable(), new PressButton(), phrase, new ScreenReaderElement { Text = link.Text } };
        phrase.Lie(lines, Radius * _layout!.Size);
        Object.Add(thing);
        return phrase;
    }

    /// <summary>The places of some words, line by line.</summary>
    /// <param name="leastWidth">Of the first line.</param>
    List<Rect> LinesOf(int first, int count, float leastWidth = 0)
    {
        var size = _layout!.Size;
        List<Rect> lines = [.. _layout.Characters.Skip(first).Take(count).Where(character => character.IsVisible)
            .GroupBy(character => character.Line).Select(line =>
            {
                float left = line.First().Left, right = line.Last().Right, baseline = line.First().Baseline;
                return Rect.FromEdges(left - _margin * size, baseline + Bottom * size, right + _margin * size, baseline + Top * size);
            })];
        if (lines is [var start, ..] && start.Width < leastWidth) lines[0] = Rect.FromCenter(start.Center, new(leastWidth, start.Height));
        return lines;
    }
}
