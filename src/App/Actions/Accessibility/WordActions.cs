using System.Globalization;
using NV.Input;

namespace NV.FSMActions.Accessibility;

/// <summary>What an action has laid over a text for the reader. It goes when the action comes again.</summary>
sealed class ReadingPlace : Component
{
    internal required Type MadeBy { get; init; }
    internal string Text { get; init; } = "";

    /// <param name="goes">Which ones; left out, all of this action.</param>
    public static void Clear<TAction>(SceneObject text, Func<ReadingPlace, bool>? goes = null)
    {
        foreach (var child in text.Children.ToArray())
            if (child.Get<ReadingPlace>() is { } place && place.MadeBy == typeof(TAction) && goes?.Invoke(place) != false) child.Destroy();
    }
}

/// <summary>Lets the reader stop at each paragraph of a text.</summary>
public class AddAccessibilityLabelLineByLine : OneShotAction
{
    public Var<SceneObject?>? labelGameobject;

    protected override void Act()
    {
        if (labelGameobject?.Value?.Get<Label>() is not { } label) return;
        ReadingPlace.Clear<AddAccessibilityLabelLineByLine>(label.Object);
        var layout = label.Layout;
        for (int first = 0, line = 0; line < layout.Lines.Length; line++)
        {
            var end = layout.Lines[line].First + layout.Lines[line].Count;
            var isLast = line == layout.Lines.Length - 1;
            if (!isLast && layout.Read(end - 1) != "\n") continue;
            var start = layout.Lines[first].First;
            var text = layout.Text[layout.TextOf(start)..layout.TextOf(end)].TrimEnd('\n');
            var box = layout.Lines[first..(line + 1)].Select(static line => line.Box).Aggregate(static (a, b) => a.Union(b));
            if (text != "") Add(label.Object, text, box);
            first = line + 1;
        }
    }

    static void Add(SceneObject label, string text, Rect box)
    {
        var paragraph = new SceneObject(text)
        {
            new Rectangle(box.Width, box.Height), new ScreenReaderElement { Text = text },
            new ReadingPlace { MadeBy = typeof(AddAccessibilityLabelLineByLine) },
        };
        label.Add(paragraph);
        paragraph.LocalPosition = new(box.Center, 0);
        paragraph.LocalScale = new(1.05f, 1.4f, 1);
    }
}

/// <summary>Lets keys come to each word of a text and click it.</summary>
public class MakeWordsInSentenceAccessibleButtons : OneShotAction
{
    public Var<SceneObject?>? Sentence;
    [Output] public Var<SceneObject?[]>? accessibleWords;

    protected override void Act()
    {
        if (Sentence?.Value?.Get<Label>() is not { } label) return;
        ReadingPlace.Clear<MakeWordsInSentenceAccessibleButtons>(label.Object);
        var words = label.Layout.Words;
        var buttons = new SceneObject?[words.Length];
        for (var i = 0; i < words.Length; i++)
        {
            var size = label.CalculateWordVisibleBounds(words[i], out var center);
            if (size.X <= 0) continue;
            var unit = label.Object.Scale;
            buttons[i] = new(string.Create(CultureInfo.InvariantCulture, $"AccessibleButton {i}"))
            {
                new Rectangle(size.X / unit.X, size.Y / unit.Y), new AccessibleButton_3D { Text = words[i].Text }, new Clickable(),
                new ReadingPlace { MadeBy = typeof(MakeWordsInSentenceAccessibleButtons) },
            };
            label.Object.Add(buttons[i]!);
            buttons[i]!.Position = new(center, 0);
        }
        accessibleWords?.Value = buttons;
    }
}

/// <summary>Lets keys come to chosen words of a text, wherever they stand in it, and click them.</summary>
public class AddGlossaryAccessibility : OneShotAction
{
    public Var<SceneObject?>? Text;
    public Var<string> wordToAddAccessibility = "";
    public Var<string[]>? wordsToAddAccessibility;

    /// <summary>Makes the places larger than the words.</summary>
    public Var<Vector2> padding = default(Vector2);

    protected override void Act()
    {
        if (Text?.Value?.Get<SmartText>() is not { } text) return;
        var wanted = (wordsToAddAccessibility?.Value ?? []).Append(wordToAddAccessibility.Value).Where(static word =>
            word != "").ToHashSet();
        // Other words of the same text stay: a scene may add them one by one.
        ReadingPlace.Clear<AddGlossaryAccessibility>(text.Object, place =>
            place.Text != text.TextComponent.Layout.Text || wanted.Contains(place.Object.Name));
        var (counts, order) = (new Dictionary<string, int>(), 0);
        foreach (var word in text.TextComponent.Layout.Words)
        {
            if (!wanted.Contains(word.Text)) continue;
            var occurrence = counts.GetValueOrDefault(word.Text);
            counts[word.Text] = occurrence + 1;
            order++;
            if (text.TextComponent.GetFirstVisibleCharacterIndex(word) is >= 0 and var first)
                Add(text, order, text.TextComponent.Layout.BoxOf(first, word.Count),
                    new() { Word = word.Text, Instance = occurrence, Index = word.First });
        }
    }

    void Add(SmartText text, int order, Rect box, WordInstanceArgs word)
    {
        var clickable = new Clickable();
        var size = box.Size * 1.1f + padding.Value;
        text.Object.Add(new SceneObject(word.Word)
        {
            new Rectangle(size.X, size.Y, box.Center.X, box.Center.Y),
            new AccessibleButton_3D { Text = word.Word, ManualPositionOrder = order }, clickable,
            new ReadingPlace { MadeBy = typeof(AddGlossaryAccessibility), Text = text.TextComponent.Layout.Text },
        });
        clickable.PointerDown += (_, _) => text.Live?.OnAccessiblityClick(word);
    }
}
