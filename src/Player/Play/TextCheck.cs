using System.Globalization;
using System.Numerics;
using NV.Activities;
using NV.Books;
using NV.Engine;
using NV.Input;
using NV.Managers;

namespace NV.Player;

/// <summary>
/// Looks whether texts can be read and answers be reached: clear of the screen's edges, of pictures, other texts and the bar's buttons, and
/// within what they stand on.
/// </summary>
sealed class TextCheck
{
    /// <summary>
    /// Pixels that a text keeps from the edges, by which it may lie over something else, and by which what it is written on may.
    /// </summary>
    const float Edge = 12, Touch = 3, Frame = 14;

    /// <summary>How much of a line's height lies above its letters, and below them.</summary>
    const float Air = 0.22f;

    readonly List<OnScreen> _shown = [];
    readonly Dictionary<string, (float Pixels, string Thing)> _worst = [];
    readonly Dictionary<(Visual, Rect, Rect), Rect> _hidden = [];
    HashSet<(string, string, Rect)> _last = [], _now = [];

    /// <summary>The worst of each kind.</summary>
    public IEnumerable<string> Found => _worst.Select(entry => string.Create(CultureInfo.InvariantCulture,
        $"'{entry.Value.Thing}' {string.Format(CultureInfo.InvariantCulture, entry.Key, entry.Value.Pixels)}"));

    static Rect Whole => new(0, 0, Screen.Width, Screen.Height);

    /// <summary>What is on its way is anywhere for a moment: only what is found twice in a row counts.</summary>
    public void Look()
    {
        (_last, _now) = (_now, _last);
        _now.Clear();
        Display.Survey(_shown);
        var texts = _shown.Index().Where(entry => IsRead(entry.Item))
            .Select(entry => (Rank: entry.Index, Name: NameOf(entry.Item.Visual), Place: LettersOf(entry.Item))).ToList();
        foreach (var (i, (rank, name, place)) in texts.Index())
        {
            Note("is {0:0} pixels too near to the edge", name, place, Edge + Beyond(place, Whole));
            if (FrameOf(rank, place) is { } frame)
                Note("reaches {0:0} pixels beyond what it stands on", name, place, Beyond(place, frame), Frame);
            Note("lies {0:0} pixels under a button", name, place, UnderButton(place));
            if (PictureOver(rank, place) is var (picture, hidden))
                Note($"lies {{0:0}} pixels under the picture '{picture}'", name, hidden, Math.Min(hidden.Width, hidden.Height));
            foreach (var other in texts.Skip(i + 1))
                if (place.Common(other.Place) is var both && !IsCovered(both, rank, other.Rank))
                    Note($"lies {{0:0}} pixels under '{other.Name}'", name, both, Math.Min(both.Width, both.Height));
        }
        foreach (var compared in Scenes.FindAll<Clickable>().Where(IsAnswer).Select(WordOf).OfType<Label>().GroupBy(SetOf))
        {
            var largest = compared.MaxBy(word => word.Size)!;
            foreach (var word in compared)
                Note($"is {{0:0}} % smaller than '{NameOf(largest)}', with which it is compared", NameOf(word), Display.AreaOf(word.Object),
                    100 - 100 * word.Size / largest.Size, most: 4);
        }
        foreach (var answer in Scenes.FindAll<Clickable>().Where(IsAnswer))
        {
            var area = Display.AreaOf(answer.Object);
            if (area.Width > Screen.Width / 2 || !area.Overlaps(Whole)) continue;
            Note("is cut off by {0:0} pixels", answer.Object.Name, area, Beyond(area, Whole), Frame);
        }
    }

    void Note(string fault, string thing, Rect place, float pixels, float most = Touch)
    {
        if (pixels <= most) return;
        _now.Add((fault, thing, place));
        if (_last.Contains((fault, thing, place)) && pixels > _worst.GetValueOrDefault(fault).Pixels) _worst[fault] = (pixels, thing);
    }

    static bool IsRead(OnScreen shown) =>
        shown is { IsFlat: true, Opacity: > 0.5f, Visual: Label { MaskInteraction: MaskInteraction.None } text }
        && text.Object.Scene == Scenes.Active && text.Layout.Text.Any(char.IsLetterOrDigit) && text.Object.GetAbove<ScrollView>() == null
        && text.Object.GetAbove<ComicFactory>() == null // shows one panel after another
        && shown.Place.Common(shown.Seen) is { Width: > 0, Height: > 0 };

    /// <summary>Once it was right, it may lie small at its place, and nobody taps it.</summary>
    static bool IsAnswer(Clickable thing) =>
        thing.IsWorking && thing.Get<CorrectAnswer>() != null && thing.Object.Scene == Scenes.Active
        && thing.Object.GetAbove<ScrollView>() == null && thing.Get<ChoiceCard>()?._right.IsActive != true;

    /// <summary>What an answer says, if it is to be read.</summary>
    static Label? WordOf(Clickable answer) => answer.Object.GetAllBelow<Label>()
        .Where(word => word is { IsWorking: true, AutoSize: true } && word.Layout.Text.Any(char.IsLetter)).MaxBy(word => word.Size);

    /// <summary>Answers that lie together are compared.</summary>
    static SceneObject? SetOf(Label word) => word.Object.GetAbove<Clickable>()!.Object.Parent;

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

    /// <summary>What hides a part of a text, and how much of it. What is hidden as a whole isn't meant to be read now.</summary>
    (string Picture, Rect Hidden)? PictureOver(int rank, Rect text)
    {
        var most = Touch;
        (string, Rect)? worst = null;
        foreach (var over in _shown.Skip(rank + 1))
        {
            if (over is not { IsFlat: true, Opacity: > 0.9f, Visual: Sprite { MaskInteraction: MaskInteraction.None } picture }
                || picture.Object.Scene != Scenes.Active || IsMeant(picture)
                || text.Common(over.Place) is not { Width: > Touch, Height: > Touch }) continue;
            if (!_hidden.TryGetValue((picture, over.Place, text), out var hidden))
            {
                hidden = over.Paints(text);
                if (!IsWhole(hidden)) hidden = _shown[rank].Paints(hidden); // only letters count: what fills a gap may lie there
                _hidden[(picture, over.Place, text)] = hidden;
            }
            if (IsWhole(hidden)) return null;
            if (Math.Min(hidden.Width, hidden.Height) <= most) continue;
            (most, worst) = (Math.Min(hidden.Width, hidden.Height), (picture.Picture!.Name, hidden));
        }
        return worst;

        bool IsWhole(Rect hidden) => hidden.Width > text.Width - Touch && hidden.Height > text.Height - Touch;
    }

    /// <summary>A picture in the gap of its question, or a hand that shows how something is done.</summary>
    static bool IsMeant(Sprite picture) =>
        picture.Object.GetAbove<AskedQuestion>()?._picture == picture || picture.Object.GetAbove<HelpingHand>() != null;

    /// <summary>Something between the two hides the one below.</summary>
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

    static string NameOf(Visual text) => ((Label)text).Layout.Text.Replace('\n', ' ');
}
