using System.Text.RegularExpressions;

namespace NV.Common;

/// <summary>A link in a text with tags.</summary>
/// <param name="LinkValue">What it shows, up to its first tag.</param>
/// <param name="LinkOccurrence">How many links before it have the same id.</param>
/// <param name="LinkStartIndex">Where its opening tag begins.</param>
/// <param name="LinkLength">With both tags.</param>
public readonly record struct TextLink(string LinkId, string LinkValue, int LinkOccurrence, int LinkStartIndex, int LinkLength);

/// <summary>Finds the words that the author of a text has marked as links.</summary>
public static partial class LinkTextExtensions
{
    [GeneratedRegex("<link(?:=\\\".+?\\\")?>.*?<\\/link>", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex _rgxLinkTag { get; }

    public static List<TextLink> GetLinks(this string stringToSearch)
    {
        var counts = new Dictionary<string, int>();
        var links = new List<TextLink>();
        foreach (Match link in _rgxLinkTag.Matches(stringToSearch))
        {
            var id = GetLinkName(link.Value);
            var occurrence = counts.GetValueOrDefault(id);
            counts[id] = occurrence + 1;
            links.Add(new(id, GetLinkValue(link.Value), occurrence, link.Index, link.Length));
        }
        return links;
    }

    public static string GetLinkName(this string linkToSearch) => Between(linkToSearch, '"', '"');

    public static string GetLinkValue(this string linkToSearch) => Between(linkToSearch, '>', '<');

    static string Between(string text, char from, char to)
    {
        var start = text.IndexOf(from) + 1;
        var end = start == 0 ? -1 : text.IndexOf(to, start);
        return end < 0 ? "" : text[start..end];
    }
}
