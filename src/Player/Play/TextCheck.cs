using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using NV.Activities;
using NV.Activities.DecodableBooks;
using NV.Books;
using NV.Common;
using NV.Engine;
using NV.Input;
using NV.Managers;
using SkiaSharp;

namespace NV.Player;

/// <summary>
/// Looks whether texts can be read and answers be reached: clear of the screen's edges, of pictures, other texts and the bar's buttons, and
/// within what they stand on.
/// </summary>
sealed class TextCheck
{
    /// <summary>
    /// Pixels that a text keeps from the edges, by which it may lie over something else, by which its letters may lie under pictures, and
    /// by which it may reach beyond what it is written on.
    /// </summary>
    const float Edge = 12, Over = 3, Nick = 5, Frame = 14;

    /// <summary>How much of an answer may be hidden, in per cent.</summary>
    const float Most = 40;

    /// <summary>How many looks in a row have to find the same for it to be a fault.</summary>
    const int Looks = 3;

    /// <summary>How much of a line's height lies above its letters, and below them.</summary>
    const float Air = 0.22f;

    readonly List<OnScreen> _shown = [];
    readonly Dictionary<string, (float Pixels, string Thing, string Picture)> _worst = [];
    readonly Dictionary<(Visual, Rect, Rect), Hidden?> _hidden = [];

    /// <summary>What was found, and how often in a row.</summary>
    Dictionary<(string, string, Rect), int> _last = [], _now = [];

    /// <summary>The folder with the moments of what was found, each with a frame around the text.</summary>
    public static string Pictures => Path.Combine(AppContext.BaseDirectory, "texts");

    /// <summary>Texts that are hard to read, the smallest first.</summary>
    public SortedSet<string> Small { get; } = new(StringComparer.Ordinal);

    /// <summary>The picture in which the smallest text is seen.</summary>
    public string SmallestPicture { get; private set; } = "";

    /// <summary>The worst fault of each other kind, and its picture.</summary>
    public IEnumerable<(string Fault, string Picture)> Found => _worst.Select(entry => (string.Create(CultureInfo.InvariantCulture,
        $"'{entry.Value.Thing}' {string.Format(CultureInfo.InvariantCulture, entry.Key, entry.Value.Pixels)}"), entry.Value.Picture));

    /// <summary>The things that are away from where they are read, and go back there.</summary>
    List<SceneObject> _away = [];

    int _untilSeen;

    static Rect Whole => new(0, 0, Screen.Width, Screen.Height);

    /// <summary>What is on its way, or comes and goes, is anywhere for a moment: only what stays that way counts.</summary>
    /// <param name="isFarewell">Only what somebody says is read now; the answers rest wherever they have ended up.</param>
    public void Look(bool isFarewell = false)
    {
        if (_untilSeen > 0 && --_untilSeen == 0) Keep(SmallestPicture, null);
        (_last, _now) = (_now, _last);
        _now.Clear();
        Display.Survey(_shown);
        _away = [.. Scenes.FindAll<ChoiceBoard>().SelectMany(Away)];
        var texts = _shown.Index().Where(entry => IsRead(entry.Item) && IsThere(entry.Item.Visual.Object)
                && (!isFarewell || entry.Item.Visual.Object.GetAbove<SpeechBubble>() is not null))
            .Select(entry => (Rank: entry.Index, Name: NameOf(entry.Item.Visual), Place: LettersOf(entry.Item))).ToList();
        foreach (var (i, (rank, name, place)) in texts.Index())
        {
            Note("is {0:0} pixels too near to the edge", name, place, Edge + Beyond(place, Whole));
            if (FrameOf(rank, place) is { } frame)
                Note("reaches {0:0} pixels beyond what it stands on", name, place, Beyond(place, frame), Frame);
            Note("lies {0:0} pixels under a button", name, place, UnderButton(place));
            if (PictureOver(rank, place) is var (picture, hidden))
                Note($"lies {{0:0}} pixels under the picture '{picture}'", name, hidden.Place, hidden.Least);
            foreach (var other in texts.Skip(i + 1))
                if (place.Common(other.Place) is var both && !IsCovered(both, rank, other.Rank))
                    Note($"lies {{0:0}} pixels under '{other.Name}'", name, both, Math.Min(both.Width, both.Height));
        }
        if (isFarewell) return;
        foreach (var compared in Scenes.FindAll<Clickable>().Where(IsAnswer).Select(WordOf).OfType<Label>().GroupBy(SetOf))
        {
            var largest = compared.MaxBy(word => word.Size)!;
            foreach (var word in compared)
                Note("is {0:0} % smaller than others with which it is compared", NameOf(word), Display.AreaOf(word.Object),
                    100 - 100 * word.Size / largest.Size, most: 4);
        }
        foreach (var answer in Scenes.FindAll<Clickable>().Where(answer => IsAnswer(answer) && IsThere(answer.Object)))
        {
            var area = Display.AreaOf(answer.Object);
            if (area.Width > Screen.Width / 2 || !area.Overlaps(Whole)) continue;
            Note("is cut off by {0:0} pixels", answer.Object.Name, area, Beyond(area, Whole), Frame);
            var look = _shown.Index().Where(entry => entry.Item.Visual is Sprite && entry.Item.Visual.Object.IsBelow(answer.Object))
                .DefaultIfEmpty().MaxBy(entry => entry.Item.Place.Width * entry.Item.Place.Height);
            if (look.Item.Visual != null && answer.Get<TilePlace>() == null // tiles lie over it
                && PictureOver(look.Index, look.Item.Place, answer.Object) is var (picture, hidden))
                Note($"lies {{0:0}} % under the picture '{picture}'", answer.Object.Name, hidden.Place, hidden.Percent, Most);
        }
    }

    /// <summary>
    /// Whoever taps the first, the middle or the last letter of an answer, or of a phrase in a text, gets that and nothing else, unless
    /// something is seen to lie over it.
    /// </summary>
    public void Touch()
    {
        Display.Survey(_shown);
        foreach (var (rank, shown) in _shown.Index())
        {
            if (shown is not { Opacity: > 0.5f, Place.Height: > 8, Visual: Label { Layout: { Characters.Length: > 0 } text } label })
                continue;
            foreach (var (part, first, last) in Tapped(label))
                foreach (var letter in (int[])[first, (first + last) / 2, last])
                {
                    if (text.Characters[letter] is not { IsVisible: true, Box: var box }) continue;
                    var place = shown.PlaceOf(box.Center);
                    if (!shown.Seen.Contains(place)) continue;
                    var got = PointerInput.HitsAt(place).FirstOrDefault().Object?.GetAbove<Clickable>();
                    if (got?.Object == part || (got != null && !IsAnswer(got)) || IsUnder(place, rank)) continue;
                    Note($"reacts for '{got?.Object.Name}' where '{text.Read(letter)}' stands", part.Name, Display.AreaOf(part), 100,
                        now: true);
                }
        }
    }

    /// <summary>What is tapped on a text, with its first and last letter: phrases, or the answer that it stands on.</summary>
    static IEnumerable<(SceneObject Part, int First, int Last)> Tapped(Label label)
    {
        if (label.Get<LinkedPassage>() is { } passage)
            return passage.Phrases.Where(phrase => phrase.IsOpen)
                .Select(phrase => (phrase.Object, phrase.First, phrase.First + phrase.Count - 1));
        return label.Object.GetAbove<Clickable>() is { Enabled: true, _answersToPress: false } answer && IsAnswer(answer)
            && answer.Get<BouncingBall>() == null // whatever moves meets others
            ? [(answer.Object, 0, label.Layout.Characters.Length - 1)] : [];
    }

    bool IsUnder(Vector2 place, int rank) => _shown.Skip(rank + 1).Any(over =>
        over.Visual is not Label && over.Opacity > 0.5f && over.Paints(Rect.FromCenter(place, new(2, 2))).HasAnySet());

    /// <summary>Notes that something is hard to read that will be seen soon.</summary>
    public void NoteSmall(string fault)
    {
        if (Small.Add(fault) && Small.Min == fault)
            (SmallestPicture, _untilSeen) = ($"{Scenes.Active.Name}-{Screen.Width}-small.png", Looks);
    }

    void Note(string fault, string thing, Rect place, float pixels, float most = Over, bool now = false)
    {
        if (pixels <= most) return;
        var times = _now[(fault, thing, place)] = _last.GetValueOrDefault((fault, thing, place)) + 1;
        if ((times < Looks && !now) || pixels <= _worst.GetValueOrDefault(fault).Pixels) return;
        var picture = _worst.TryGetValue(fault, out var known) ? known.Picture
            : $"{Scenes.Active.Name}-{Screen.Width}-{_worst.Count + 1}.png";
        _worst[fault] = (pixels, thing, picture);
        Keep(picture, place);
    }

    static void Keep(string picture, Rect? framed)
    {
        Directory.CreateDirectory(Pictures);
        SteppedApplication.SavePicture(Path.Combine(Pictures, picture), canvas =>
        {
            if (framed is not { } place) return;
            using var frame = new SKPaint { Color = SKColors.Red, Style = SKPaintStyle.Stroke, StrokeWidth = 2 };
            canvas.DrawRect(place.Left - 3, Screen.Height - place.Top - 3, place.Width + 6, place.Height + 6, frame);
        });
    }

    static bool IsRead(OnScreen shown) =>
        shown is { IsFlat: true, Opacity: > 0.5f, Visual: Label { MaskInteraction: MaskInteraction.None } text }
        && text.Object.Scene == Scenes.Active && text.Layout.Text.Any(char.IsLetterOrDigit) && text.Object.GetAbove<ScrollView>() == null
        && text.Object.GetAbove<ComicFactory>() == null // shows one panel after another
        && shown.Place.Common(shown.Seen) is { Width: > 0, Height: > 0 };

    /// <summary>Whether a thing is an answer to be tapped: once it was right, it may lie small at its place.</summary>
    static bool IsAnswer(Clickable thing) =>
        thing.IsWorking && thing.Get<CorrectAnswer>() != null && thing.Object.Scene == Scenes.Active
        && thing.Object.GetAbove<ScrollView>() == null && thing.Get<ChoiceCard>()?._right.IsActive != true;

    /// <summary>Whether a thing is where it is read: while one answer is judged and told, the others rest wherever they are.</summary>
    bool IsThere(SceneObject thing) => !_away.Exists(thing.IsBelow)
        && !(thing.GetAbove<ChoiceCard>() is { IsHeld: false } && thing.GetAbove<ChoiceBoard>() is { } board
            && Array.Exists(board._cards, card => card.IsHeld));

    /// <summary>An answer that has grown while it is heard, and what was brought to a wrong one.</summary>
    static IEnumerable<SceneObject> Away(ChoiceBoard board)
    {
        foreach (var card in board._cards)
            if (board.IsHeard(card)) yield return card.Object;
            else if (card is { IsHeld: true, _wrong.IsActive: true } && board._way.Live?._carried.Live is { } brought)
                yield return brought;
    }

    /// <summary>What an answer says, if it is to be read.</summary>
    static Label? WordOf(Clickable answer) => answer.Object.GetAllBelow<Label>()
        .Where(word => word is { IsWorking: true, AutoSize: true } && word.Layout.Text.Any(char.IsLetter)).MaxBy(word => word.Size);

    /// <summary>The texts with which a word is compared: those at the same place of answers that lie together.</summary>
    static (SceneObject?, float) SetOf(Label word)
    {
        var answer = word.Object.GetAbove<Clickable>()!.Object;
        return (answer.Parent, MathF.Round(answer.ToLocal(word.Object.Position).Y));
    }

    static Rect LettersOf(OnScreen shown)
    {
        var air = Air * shown.Place.Height / ((Label)shown.Visual).Layout.Lines.Length;
        return Rect.FromEdges(shown.Place.Left, shown.Place.Bottom + air, shown.Place.Right, shown.Place.Top - air);
    }

    /// <summary>What lies right behind a text, unless that is a background.</summary>
    Rect? FrameOf(int rank, Rect text)
    {
        for (var i = rank - 1; i >= 0; i--)
            if (_shown[i] is { IsFlat: true, Opacity: > 0.9f, Visual: not Label and { MaskInteraction: MaskInteraction.None },
                Place: var place }
                && place.Contains(text.Center) && place.Height > text.Height * 0.8f && place.Width > text.Width / 2)
                return place.Width < Screen.Width * 0.9f ? place : null;
        return null;
    }

    /// <summary>
    /// What hides the most of a text or an answer. What is hidden as a whole, also by several things together, isn't meant to be seen now.
    /// </summary>
    /// <param name="answer">What is on it belongs to it, and so do the marks.</param>
    (string Picture, Hidden Part)? PictureOver(int rank, Rect text, SceneObject? answer = null)
    {
        var most = Nick;
        (string, Hidden)? worst = null;
        Hidden? all = null;
        foreach (var over in _shown.Skip(rank + 1))
        {
            if (over is not { IsFlat: true, Opacity: > 0.9f,
                    Visual: (Sprite or Image) and { MaskInteraction: MaskInteraction.None } picture }
                || picture.Object.Scene != Scenes.Active || IsMeant(picture, _shown[rank].Visual)
                || _away.Exists(picture.Object.IsBelow)
                || (answer != null && (picture.Object.IsBelow(answer) || (picture as Sprite)?.Picture!.Name is "check" or "cross"))
                || text.Common(over.Place) is not { Width: > Over, Height: > Over }) continue;
            if (!_hidden.TryGetValue((picture, over.Place, text), out var hidden))
                _hidden[(picture, over.Place, text)] = hidden = Hidden.Of(_shown[rank], over, text);
            if (hidden == null) continue;
            all = all == null ? hidden : all with { Pixels = new BitArray(all.Pixels).Or(hidden.Pixels) };
            if (all.IsWhole) return null;
            if (hidden.Least > most)
                (most, worst) = (hidden.Least, (picture is Sprite sprite ? NameOf(sprite) : picture.Object.Name, hidden));
        }
        return worst;
    }

    /// <summary>Pixels of a text or an answer that something else covers.</summary>
    /// <param name="All">How many pixels it has in all.</param>
    sealed record Hidden(BitArray Pixels, int All, Rect Place)
    {
        public bool IsWhole => Percent > 90;
        public float Percent => 100f * Count(Pixels) / All;
        public float Least => Math.Min(Place.Width, Place.Height);

        public static Hidden? Of(OnScreen text, OnScreen over, Rect place)
        {
            var pixels = text.Paints(place);
            var letters = Count(pixels);
            pixels.And(over.Paints(place));
            if (!pixels.HasAnySet()) return null;
            var (width, left, right, top, bottom) = ((int)place.Width, place.Width, 0f, place.Height, 0f);
            for (var i = 0; i < pixels.Length; i++)
                if (pixels[i])
                    (left, right, top, bottom) = (Math.Min(left, i % width), Math.Max(right, i % width + 1), Math.Min(top, i / width),
                        Math.Max(bottom, i / width + 1));
            return new(pixels, letters, Rect.FromEdges(place.Left + left, place.Top - bottom, place.Left + right, place.Top - top));
        }

        static int Count(BitArray pixels)
        {
            var words = new int[(pixels.Length + 31) / 32];
            pixels.CopyTo(words, 0);
            return words.Sum(word => BitOperations.PopCount((uint)word));
        }
    }

    /// <summary>
    /// A picture in the gap of its question, a hand that shows how something is done, or the card of a word, which is closed again.
    /// </summary>
    static bool IsMeant(Visual picture, Visual below) =>
        picture.Object.GetAbove<AskedQuestion>()?._picture == picture || picture.Object.GetAbove<HelpingHand>() != null
        || (picture.Object.GetAbove<Glossary>() is { } card && !below.Object.IsBelow(card.Object));

    /// <summary>Whether something between the two hides the one below.</summary>
    bool IsCovered(Rect place, int rank, int over)
    {
        for (var i = rank + 1; i < over; i++)
            if (_shown[i] is { Opacity: > 0.9f, Visual: not Label } between && place.Common(between.Place) == place) return true;
        return false;
    }

    /// <summary>How far the round button that leads on, which lies over everything, covers a place.</summary>
    static float UnderButton(Rect place)
    {
        if (NavBarManager.Instance is not { nextButton: { Object.IsActive: true } next }) return 0;
        var button = Display.AreaOf(next.Object);
        var nearest = Vector2.Clamp(button.Center, new(place.Left, place.Bottom), new(place.Right, place.Top));
        return button.Width / 2 - Vector2.Distance(nearest, button.Center);
    }

    static float Beyond(Rect place, Rect frame) => Math.Max(Math.Max(frame.Left - place.Left, place.Right - frame.Right),
        Math.Max(frame.Bottom - place.Bottom, place.Top - frame.Top));

    /// <summary>The name of a picture. What the kit draws has a name only in its scene.</summary>
    static string NameOf(Sprite picture) => picture.Picture!.Name is var name && !name.StartsWith("shape-", StringComparison.Ordinal) ? name
        : $"{picture.Object.Parent?.Name}/{picture.Object.Name}";

    /// <summary>The words of a text, by which it is named. A gap has letters in it that nobody sees.</summary>
    static string NameOf(Visual text) => Regex.Replace(((Label)text).Layout.Text.Replace('\n', ' '), "n{4,}", "…");
}
