namespace NV.Common;

/// <summary>Turns a click into a selection: of a link, else of a word, else of a letter.</summary>
public partial class SmartText
{
    static readonly PerRun<(SmartText Text, WordInstanceArgs Word)?> _unheard = new();

    /// <summary>What was clicked last, in whatever text, as long as nobody has waited for it.</summary>
    internal static (SmartText Text, WordInstanceArgs Word)? Unheard { get => _unheard.Value; set => _unheard.Value = value; }

    public void OnClick(PointerEvent eventData)
    {
        if (!_perWordClickable)
        {
            eventData.Use();
            return;
        }
        if ((_returnClickedLetter ? null : IsOverLink(eventData.Position) ?? WordUnder(eventData.Position)) is not { } selected)
        {
            if (TextComponent.CharacterAt(eventData.Position, Camera) is not (>= 0 and var character)) return;
            selected = Letter(character);
        }
        eventData.Use();
        TrackClickedItem(selected.Word);
        Unheard = (this, selected);
        OnWordSelected.RaiseEvent(this, selected);
    }

    /// <summary>The link under a point of the screen, with its id as the word.</summary>
    public WordInstanceArgs? IsOverLink(Vector2 position) => TextComponent.LinkAt(position, Camera) is >= 0 and var link
        ? Link(link) : null;

    /// <summary>What can be selected, in its order: words, and each link in place of its own.</summary>
    internal IEnumerable<string> Selectable() => TextComponent.Layout.Words
        .Select((word, number) => LinkOf(word.First) is >= 0 and var link ? Link(link) : Word(number))
        .DistinctBy(selected => selected.Index).Select(selected => selected.Word);

    /// <summary>Selects a word for the screen reader.</summary>
    public void OnAccessiblityClick(WordInstanceArgs args) => OnWordSelected.RaiseEvent(this, args);

    /// <summary>Selects the link that begins with a character, if there is still one.</summary>
    public void SelectLinkAt(int character)
    {
        if (LinkOf(character) is >= 0 and var link) OnWordSelected.RaiseEvent(this, Link(link));
    }

    /// <summary>Names what was touched last by its word in place of its object.</summary>
    public void TrackClickedItem(string item)
    {
        if (TrackingManager.Instance is not { } tracking) return;
        tracking.PopTrackedList();
        tracking.TrackInteractedItem(item);
    }

    /// <summary>The camera that shows the text; null stands for the main one.</summary>
    Camera? Camera => Object.GetAbove<Canvas>()?.Camera;

    WordInstanceArgs? WordUnder(Vector2 position) => TextComponent.WordAt(position, Camera) is >= 0 and var word ? Word(word) : null;

    WordInstanceArgs Link(int number)
    {
        var link = TextComponent.Layout.Links[number];
        return new() { Word = link.Id, Index = link.First, Instance = link.Id == "" ? 0 : Before(link.First).WordOccurrenceCount(link.Id) };
    }

    WordInstanceArgs Word(int number)
    {
        var word = TextComponent.Layout.Words[number];
        return new() { Word = word.Text, Index = word.First, Instance = Before(word.First).WordOccurrenceCount(word.Text) };
    }

    WordInstanceArgs Letter(int character)
    {
        var letter = TextComponent.Layout.Read(character);
        return new() { Word = letter, Index = character, Instance = Before(character).SubstringOccurrenceCount(letter) };
    }

    string Before(int character) => Text[..TextComponent.Layout.TextOf(character)];
}
