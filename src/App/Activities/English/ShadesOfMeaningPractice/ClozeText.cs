namespace NV.Activities.ShadesOfMeaningPractice;

/// <summary>A passage whose gaps are filled one after the other.</summary>
public class ClozeText : Component
{
    /// <summary>Letters that nobody sees.</summary>
    const string Room = "<alpha=#00>nnnnnn<alpha=#FF>";

    internal Label _title = null!, _text = null!;

    public void Show(string title, string passage, string[] words, int filled)
    {
        var parts = passage.Split('…');
        _title.Text = title;
        _text.Text = parts[0] + string.Concat(parts.Skip(1).Select((part, i) =>
            (i < filled ? Marked("#FFE9AE", words[i]) : Marked(i == filled ? "#BFD4FF" : "#E9EDF5", Room)) + part));
    }

    static string Marked(string color, string word) => $"<mark={color} padding=\"6,6,2,2\">\u00A0{word}\u00A0</mark>";
}
