using System.Globalization;
using System.Net;

namespace NV.Services;

/// <summary>Markup. Values in its braces are escaped, unless they are markup themselves.</summary>
sealed class Html(FormattableString text)
{
    public override string ToString() => string.Format(CultureInfo.InvariantCulture, text.Format,
        [.. text.GetArguments().Select(value => value switch
    {
        Html markup => markup.ToString(),
        IEnumerable<Html> several => string.Concat(several),
        _ => WebUtility.HtmlEncode(value?.ToString()),
    })]);

    /// <summary>Answers with a whole page.</summary>
    public static IResult Page(string title, FormattableString content, bool wide = false) => TypedResults.Content(new Html($"""
        <!doctype html>
        <html lang="en">
        <meta charset="utf-8">
        <meta name="viewport" content="width=device-width">
        <title>{title}</title>
        <link rel="stylesheet" href="/pages/style.css">
        <main class="{(wide ? "wide" : "")}">
        <img src="/pages/mascot-happy.svg" alt="">
        <h1>{title}</h1>
        {new Html(content)}
        </main>
        </html>
        """).ToString(), "text/html; charset=utf-8");
}
