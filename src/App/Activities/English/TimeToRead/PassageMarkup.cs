using System.Text.RegularExpressions;

namespace NV.Activities.TimeToRead;

/// <summary>Turns the markup of passages into rich text, each match at its own place.</summary>
static partial class PassageMarkup
{
    public static string ToRichText(string page, int dataset) => MakeBoldBolder(FixSuperAndSubScripts(HandleSubTitles(HandleUnknownTags(
        HandleTitle(HandleUnorderedList(HandleParagraphs(HandleOmit(HandleHeaders(HandleNumbers(page, dataset)))))))))).TrimStart('\n')
        .Replace("\\\"", "\"");

    /// <summary>Opening tags become numbers, where the questions about a passage name its paragraphs by them.</summary>
    public static string HandleNumbers(string page, int dataset)
    {
        var count = 0;
        return Number.Replace(page, number => count++ % 2 == 1 ? "" : "\n\n" + (dataset < 2000 ? number.Groups[1].Value + "." : ""));
    }

    public static string HandleHeaders(string page) =>
        Header.Replace(page, header => $"\n\n<style=\"h1\">{header.Value.Replace("<h1>", "")}</style>").Replace("<h1>", "");

    /// <summary>Covers what the student is to infer, so that it can't be read.</summary>
    public static string HandleOmit(string page) =>
        Omitted.Replace(page, text => $"<mark=#c5cfddff>{new string('*', text.Length)}</mark>").Replace("<omit>", "");

    public static string HandleParagraphs(string page) =>
        Paragraph.Replace(page, text => $"<line-indent=10%>{text.Value.Replace("<p>", "")}</line-indent>").Replace("<p>", "");

    /// <summary>Writes the items of a list with bullets: the first character of each is its own.</summary>
    public static string HandleUnorderedList(string page) => Item.Replace(page, item =>
    {
        var text = item.Value["<li>".Length..];
        return text == "" ? "" : $"\n{text[0]}<indent=10%>{text[1..].TrimStart()}</indent>";
    }).Replace("<ul>", "");

    public static string HandleTitle(string page) => page.Replace("<title>", "<style=\"Title\">").Replace("</title>", "</style>");
    public static string HandleUnknownTags(string page) => page.Replace("<el>", "").Replace("<pc>", "");
    public static string HandleSubTitles(string page) => SubTitle.Replace(page, "<style=\"subtitle\">$1</style>");

    public static string FixSuperAndSubScripts(string page) => page.Replace("superscript>", "sup>").Replace("subscript>", "sub>");

    /// <summary>Makes bold words links, so that they can be looked up.</summary>
    public static string MakeBoldBolder(string page) => Bold.Replace(page, "<style=\"bolder\"><link=\"$1\">$1</link></style>");

    /// <summary>The text of a page as it is read aloud.</summary>
    public static string ToSpeech(string richText) => SmartText.StripTags(richText).Replace('\n', ' ').Trim();

    [GeneratedRegex("<title>(.+?)</title>")]
    public static partial Regex Title { get; }

    [GeneratedRegex(@"</?(\d+)>")]
    private static partial Regex Number { get; }

    [GeneratedRegex(@"<h1>.*?(?=<p>|<ul>|\n|$)")]
    private static partial Regex Header { get; }

    [GeneratedRegex(@"<omit>.*?(?=</style>|<p>|<ul>|\n|$)")]
    private static partial Regex Omitted { get; }

    [GeneratedRegex(@"<p>.*?(?=\n|<p>|<style|<ul>|$)")]
    private static partial Regex Paragraph { get; }

    [GeneratedRegex(@"<li>.*?(?=<li>|\n|$)")]
    private static partial Regex Item { get; }

    [GeneratedRegex("<sub>(.+?)</sub>")]
    private static partial Regex SubTitle { get; }

    [GeneratedRegex("<b>(.+?)</b>")]
    private static partial Regex Bold { get; }
}
