namespace NV.Activities.ShadesOfMeaningPractice;

/// <summary>A passage whose gaps are filled one after the other.</summary>
public class ClozeText : Component
{
    /// <summary>Letters that nobody sees, which keep room for the word.</summary>
    const string Room = "<alpha=#00>nnnnnn<alpha=#FF>";

    internal Label _title = null!, _text = null!;

    public void Show(string title, string passage, string[] words, int filled)
    {
        _title.Text = title;
        var parts = passage.Split('…');
        var text = parts[0];
        foreach (var (i, part) in parts.Skip(1).Index())
            text = $"{text}…{part}".WithTile(i < filled ? words[i] : Room, i < filled ? "#FFE9AE" : i == filled ? "#BFD4FF" : "#E9EDF5");
        _text.Text = text;
    }
}
