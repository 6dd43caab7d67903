using NV.Input;
using NVEAutomation;

namespace NV.Activities;

/// <summary>A word that is being split, each letter on a thing of its own; between two of them there is room for the splitter.</summary>
public class SplitThings : Component
{
    /// <summary>Lays out the word. Its own letters can't be seen.</summary>
    internal WordSplitter _splitter = null!;

    internal SceneObject[] _things = [];

    /// <summary>The size of letters in a word that fits without shrinking.</summary>
    internal float _fontSize;

    /// <summary>How far the parts hop apart once they are right.</summary>
    internal float _apart;

    /// <summary>
    /// By how many degrees the parts then open like a bridge, each around its outer end; and how far that end is below the middle of a
    /// thing.
    /// </summary>
    internal float _opening, _hinge;

    TextLayout? _shown;

    /// <summary>The two parts, for the records.</summary>
    public string Parts => Join(_splitter.WordParts[0], _splitter.WordParts[1]);

    /// <summary>All ways to split the word.</summary>
    public string[] Offered
    {
        get
        {
            var word = _splitter.CompleteWord;
            return [.. Enumerable.Range(1, word.Length - 1).Select(cut => Join(word[..cut], word[cut..]))];
        }
    }

    /// <summary>Whether the word is cut, as the bar stands neither before nor after all of it.</summary>
    public bool IsCut => _splitter.WordParts is [not "", not ""];

    public string Join(string first, string second) => $"{first}·{second}";

    /// <summary>Whether the word is made of two parts; otherwise there is no right place for the bar.</summary>
    public bool IsMadeOf(string first, string second)
    {
        if (first != "" && second != "" && _splitter.CompleteWord.Says(first + second)) return true;
        PassOver.Because(_splitter.CompleteWord.Says($"{first} {second}") ? $"“{_splitter.CompleteWord}” is two words as it is"
            : $"“{first}” and “{second}” don't make “{_splitter.CompleteWord}”");
        return false;
    }

    public bool IsSplitInto(string first, string second) =>
        _splitter.WordParts is [var one, var other] && one.Says(first) && other.Says(second);

    public void SplitInto(string first, string second)
    {
        if (!_splitter.CompleteWord.Says(first + second)) _splitter.ChangeWord(first + second);
        _splitter.SplitText(first.Length);
        _splitter.MoveSplitterToSplit();
    }

    /// <summary>Tells the auto-player to let go of the bar at a place.</summary>
    public void LeadTo(Vector3 place)
    {
        var bar = _splitter.SplitterSprite.Object.Position;
        AutomationManager.Instance.Live?.Track([new(bar.X, bar.Y), new Vector2(place.X, place.Y), new Vector2(place.X, place.Y)]);
    }

    /// <summary>Makes the word whole again: the bar goes back to where it came from.</summary>
    public void Unite() => _splitter.ChangeWord(_splitter.CompleteWord);

    /// <summary>Lets the right parts leave each other.</summary>
    public IEnumerator<Wait> Part()
    {
        const float Time = 0.6f, Height = 0.12f, Near = 1.12f, Way = 0.2f;
        yield return Wait.Frame; // by then they stand where the word has been cut
        for (var part = 0; part < 2; part++)
        {
            SceneObject[] things = [.. ThingsOf(part)];
            if (things.Length == 0) continue;
            var (side, outer) = part == 0 ? (-1, things[0]) : (1, things[^1]);
            var (angle, width) = (-side * _opening, outer.Get<BoxCollider>()!.Size.X);
            var hinge = outer.LocalPosition + new Vector3(side * width / 2, -_hinge, 0) * outer.LocalScale.X;
            foreach (var thing in things)
            {
                var place = hinge + Vector3.Transform(thing.LocalPosition - hinge, Matrix4x4.CreateRotationZ(angle * MathF.PI / 180));
                Tween.MoveLocal(thing, Axis.X, place.X + side * _apart, Time);
                if (_apart > 0) thing.Jump(Height);
                else Tween.MoveLocal(thing, Axis.Y, place.Y, Time);
                Tween.RotateLocal(thing, new(0, 0, angle), Time);
            }
        }
        if (_opening == 0) yield break;
        var bar = _splitter.SplitterSprite.Object; // on a boat, which sails on
        Tween.Scale(bar, Near, 2 * Time).Delay(Time);
        Tween.Move(bar, Axis.Y, bar.Position.Y - Way, 2 * Time).Delay(Time);
    }

    /// <summary>Says the parts one after another, and then the whole word. What is heard grows.</summary>
    public IEnumerator<Wait> Say()
    {
        for (var i = 0; i < _splitter.WordParts.Length; i++)
        {
            foreach (var thing in ThingsOf(i)) Tween.Scale(thing, 1.08f * thing.LocalScale.X, 0.1f);
            yield return Start(SpokenText.Say(_splitter.WordParts[i]));
            foreach (var thing in ThingsOf(i)) Tween.Scale(thing, thing.LocalScale.X / 1.08f, 0.1f);
        }
        yield return Start(SpokenText.Say(_splitter.CompleteWord));
    }

    /// <summary>Watches the bar: let go, it stands in the middle between the parts.</summary>
    protected override void Created() => _splitter.SplitterSprite.DragEnd += OnDragEnd;

    protected override void Destroyed() => _splitter.SplitterSprite.DragEnd -= OnDragEnd;

    protected override void LateUpdate()
    {
        var layout = _splitter.Get<Label>()!.Layout;
        if (ReferenceEquals(layout, _shown) || layout.Characters.Length < 2) return;
        _shown = layout;
        Arrange(layout, _splitter.GetSplitIndex());
    }

    /// <summary>What a part of the word stands on.</summary>
    IEnumerable<SceneObject> ThingsOf(int part) => part == 0
        ? _things.Take(_splitter.WordParts[0].Length)
        : _things.Skip(_splitter.WordParts[0].Length).Where(thing => thing.IsActive);

    /// <param name="cut">The number of letters before the splitter, which has a place in the text itself.</param>
    void Arrange(TextLayout layout, int cut)
    {
        var word = _splitter.CompleteWord;
        _things = _things.Grown(word.Length);
        if (cut == 0) _splitter.SplitterSprite.Object.LocalScale = Vector3.One;
        for (var i = 0; i < _things.Length; i++)
        {
            var thing = _things[i];
            thing.IsActive = i < word.Length;
            if (!thing.IsActive) continue;
            thing.LocalPosition = new(layout.Characters[i < cut ? i : i + 1].Box.Center.X, 0, thing.LocalPosition.Z);
            thing.LocalAngle = 0;
            thing.LocalScale = new(layout.Size / _fontSize, layout.Size / _fontSize, 1);
            thing.GetBelow<Label>()!.Text = word[i..(i + 1)];
        }
    }

    void OnDragEnd(object? sender, PointerEventArgs e) => _splitter.MoveSplitterToSplit();
}
