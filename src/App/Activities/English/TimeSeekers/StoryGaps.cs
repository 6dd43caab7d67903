using System.Text.RegularExpressions;
using NV.Input;

namespace NV.Activities;

/// <summary>Lines of a story with gaps, and the tiles with the words that go there. A tile can be used again.</summary>
public partial class StoryGaps : Component
{
    const float MoveTime = 0.25f, Look = 0.5f;

    /// <summary>How far a tile lies before the gap, and the verdict before the tile.</summary>
    const float Before = 0.1f;

    /// <summary>The buttons, each of which holds a tile.</summary>
    SceneObject[] _buttons = [];
    string _lines = "";
    internal SmartText _text = null!;

    /// <summary>The gap, whose first child is what is seen of it.</summary>
    internal SceneObject _gap = null!;
    internal Verdict _verdict = null!;

    /// <summary>How far it is from the middle of a button to that of the next.</summary>
    internal float _step;

    /// <summary>How many buttons fill a row.</summary>
    internal int _most;

    SceneObject[] Tiles => Array.ConvertAll(_buttons, button => button.Children[0]);

    /// <summary>Shows lines that aren't there yet, and the tiles side by side. The more there are, the smaller they are.</summary>
    public void Begin(string lines, SceneObject?[] buttons)
    {
        if (lines == _lines) return;
        (_text.Text, _lines, _buttons) = (lines, lines, [.. buttons.OfType<SceneObject>()]);
        var size = Math.Min(1, (float)_most / buttons.Length);
        foreach (var (i, button) in _buttons.Index())
        {
            button.LocalPosition = button.LocalPosition with { X = (i - (buttons.Length - 1) / 2f) * _step * size };
            button.LocalScale = new(size, size, 1);
            button.Children[0].Name = button.Children[0].Get<SmartText>()!.Text;
        }
        WordPicture.MakeEqual(Tiles.Select(tile => tile.Get<Label>()!), size);
    }

    /// <summary>The number of a tile; 0 stands for the right word.</summary>
    public int NumberOf(SceneObject? tile) => CorrectAnswer.IsRight(tile) ? 0 : 1 + Array.IndexOf(Tiles, tile);

    public void LetTake(bool areFree)
    {
        foreach (var tile in Tiles) tile.Get<Clickable>()!.Enabled = areFree;
    }

    public IEnumerator<Wait> Refuse(SceneObject? tile)
    {
        tile.Live?.Get<Dragable>()?.ReturnToStartPosition(true, true);
        return _verdict.ShowWrong();
    }

    /// <summary>Brings the right tile to the gap, where its word stays, and reads the line.</summary>
    public IEnumerator<Wait> Fill(SceneObject? tile)
    {
        if (tile.Live is not { } right) yield break;
        var start = _text.Text.LastIndexOf('\n', Math.Max(0, _text.Text.IndexOf("____", StringComparison.Ordinal))) + 1; // of the line
        yield return Wait.Frame; // by then it has been dropped, and would settle in the middle of the line
        Tweens.Grab(right);
        Tween.Move(right, _gap.Children[0].Position - new Vector3(0, 0, Before), MoveTime);
        yield return Wait.Seconds(MoveTime);
        _verdict.ShowRight();
        yield return Wait.Seconds(Look);
        _text.Text = Blank.Replace(_text.HtmlEncodedText, _ => right.Name.InGreen(), 1);
        _gap.IsActive = false;
        _verdict.Forget();
        right.LocalPosition = default;
        right.LocalScale = new(0, 0, 1);
        Tween.Scale(right, 1, MoveTime);
        _text.Get<CuePointHighlighter>()!.StartIndex = start;
        yield return Start(SpokenText.Say(_text.Text[Math.Min(start, _text.Text.Length)..].Split('\n')[0]));
    }

    [GeneratedRegex("(?:<mspace=[^>]*>)?____(?:</mspace>)?")]
    private static partial Regex Blank { get; }
}
