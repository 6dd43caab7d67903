namespace NV.Common;

/// <summary>Turns a click into a selection: of a link, else of a word, else of a letter.</summary>
public partial class SmartText
{
    public void OnClick(PointerEvent eventData)
    {
        if (!_perWordClickable)
        {
            eventData.Use();
            return;
        }
        if ((_returnClickedLetter ? null : IsOverLink(eventData.Position) ?? WordAt(eventData.Position)) is not { } selected)
        {
            if (TextComponent.CharacterAt(eventData.Position, Camera) is not (>= 0 and var character)) return;
            var letter = TextComponent.Layout.Read(character);
            selected = Selection(letter, character, BeforeCharacter(character).SubstringOccurrenceCount(letter));
        }
        eventData.Use();
        TrackClickedItem(selected.Word);
        OnWordSelected.RaiseEvent(this, selected);
    }

    /// <summary>The link under a point of the screen, with its id as the word.</summary>
    public WordInstanceArgs? IsOverLink(Vector2 position)
    {
        if (TextComponent.LinkAt(position, Camera) is not (>= 0 and var number)) return null;
        var link = TextComponent.Layout.Links[number];
        return Selection(link.Id, link.First, WordsBefore(link.First, link.Id));
    }

    /// <summary>Selects a word for the screen reader.</summary>
    public void OnAccessiblityClick(WordInstanceArgs args) => OnWordSelected.RaiseEvent(this, args);

    /// <summary>Names what was touched last more exactly than by its object.</summary>
    public void TrackClickedItem(string item)
    {
        if (TrackingManager.Instance is not { } tracking) return;
        tracking.PopTrackedList();
        tracking.TrackInteractedItem(item);
    }

    /// <summary>Null stands for the main camera.</summary>
    Camera? Camera => Object.GetAbove<Canvas>()?.Camera;

    WordInstanceArgs? WordAt(Vector2 position)
    {
        if (TextComponent.WordAt(position, Camera) is not (>= 0 and var number)) return null;
        var word = TextComponent.Layout.Words[number];
        return Selection(word.Text, word.First, WordsBefore(word.First, word.Text));
    }

    static WordInstanceArgs Selection(string word, int character, int instance) => new() { Word = word, Index = character, Instance = instance };

    int WordsBefore(int character, string word) => word.Length == 0 ? 0 : BeforeCharacter(character).WordOccurrenceCount(word);

    string BeforeCharacter(int character) => Text[..TextComponent.Layout.TextOf(character)];
}
