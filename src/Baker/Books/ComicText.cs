using System.Collections.Concurrent;

namespace NV.Baker;

/// <summary>A comic as it was written, beside the books. Its pictures are the illustrations <c>en-comic-01/panel-1</c> and so on.</summary>
sealed record ComicText(string Title, ComicPanel[] Panels, BookWord[] Glossary)
{
    static readonly ConcurrentDictionary<string, ComicText> _all = new();

    public static ComicText Of(string id) => _all.GetOrAdd(id, static id => BookText.Read<ComicText>(id));
}

sealed record ComicPanel(ComicBubble[] Bubbles)
{
    public string Text => string.Join('\n', Bubbles.Select(bubble => bubble.Text));
}

/// <param name="Tip">The point of the illustration where its speaker's head is.</param>
sealed record ComicBubble(string Text, float[] Tip);
