using ZXing;
using ZXing.Common;
using ZXing.QrCode;

namespace NV.Services;

/// <summary>
/// Stands in for the web products that the application opens in a browser, and shows a teacher the school's cards and what arrived.
/// </summary>
sealed class WebPages(School school, Database database, SignInPages signIn, Tickets tickets, Identity identity, Arrivals arrivals)
{
    /// <summary>The web products by path: the title, and the provider whose assessment is taken there.</summary>
    static readonly Dictionary<string, (string Title, string? Assessment)> _products = new()
    {
        ["sextant"] = ("Sextant", "STX"),
        ["norva"] = ("NORVA Growth", "NORVA"),
        ["benchmark"] = ("Nuvela Tildo Benchmark", "Spanish"),
        ["folio"] = ("Nuvela Folio", null),
        ["rilo"] = ("Nuvela Rilo", null),
        ["portal"] = ("Nuvela Learning Portal", null),
    };

    /// <summary>Answers with the style or a picture of the pages.</summary>
    public IResult File(Call call)
    {
        var name = call["file"];
        return typeof(WebPages).Assembly.GetManifestResourceStream($"Pages/{name}") is { } file
            ? TypedResults.Stream(file, name.EndsWith(".css", StringComparison.Ordinal) ? "text/css" : "image/svg+xml")
            : throw new Refusal(404, "unknown_file");
    }

    /// <summary>The page of a web product. A one-time token in the address signs the browser in.</summary>
    public IResult Product(Call call)
    {
        var (title, assessment) = Known(call);
        if (tickets.Redeem(TicketKind.OneTimeToken, call.Query("ott") ?? "") is { } ticket)
        {
            signIn.SignIn(call, ticket.Person);
            return TypedResults.Redirect($"/web/{call["product"]}");
        }
        if (signIn.SignedIn(call) is not { } person) return SignInPages.AskToSignIn(call);
        return Html.Page(title, $"""
            <p>Hi, {person.FirstName}! This page stands in for {title}.</p>
            {(assessment == null ? "" : new Html($"""<form method="post"><button class="go">I finished the test</button></form>"""))}
            {(call["product"] == "portal" ? new Html($"""
                <a class="button" href="{identity.SingleSignOnLink(person, "NVE", Identity.Platform)}">Open Nuvela Wordcraft</a>
                <a class="button" href="{identity.SingleSignOnLink(person, "Spanish", Identity.Platform)}">Open Nuvela Tildo</a>
                """) : "")}
            """);
    }

    /// <summary>The page of the support site, for everybody, also those who can't sign in.</summary>
    public IResult Support(Call call) => Html.Page("Nuvela Learning Support", $"<p>This page stands in for the support site.</p>");

    /// <summary>Ends an assessment, which unlocks what waited for it.</summary>
    public IResult FinishAssessment(Call call)
    {
        var (title, assessment) = Known(call);
        if (signIn.SignedIn(call) is not { } person) return SignInPages.AskToSignIn(call);
        if (assessment == null) throw new Refusal(400, "invalid_request");
        database.Run($"INSERT OR IGNORE INTO tested VALUES ({person.Id}, {assessment})");
        return Html.Page(title, $"<p>Well done, {person.FirstName}! You can go back to Nuvela now.</p>");
    }

    /// <summary>The page with sign-in cards to print and cut out.</summary>
    public IResult Cards(Call call) => ForTeachers(call) ?? Html.Page("Sign-in cards", $"""
        <nav class="small"><a href="/arrivals">What arrived</a> <a href="/signout">Sign out</a></nav>
        <div class="cards">
        {school.People.Where(person => person.IsStudent).Select(person => new Html($"<div><b>{person.FullName}</b>{Code(person)}{person.Name} · {person.Password}</div>"))}
        </div>
        """, wide: true);

    /// <summary>What clients sent, newest first: of everybody or of one student, a page at a time.</summary>
    public IResult Arrived(Call call)
    {
        const int most = 200;
        if (ForTeachers(call) is { } refused) return refused;
        ArrivalKind? only = Enum.TryParse(call.Query("kind"), out ArrivalKind kind) ? kind : null;
        var student = only != ArrivalKind.Log && call.Query("student") is { Length: > 0 } id ? id : null; // the log is everybody's
        var skipped = int.TryParse(call.Query("skip"), out var skip) ? Math.Clamp(skip, 0, int.MaxValue - most) : 0;
        var shown = arrivals.Last(only, skipped + most, student).Skip(skipped).ToList();
        return Html.Page(student == null ? "What arrived" : $"What arrived from {arrivals.NameOf(student)}", $"""
            <nav class="small"><a href="/cards">Sign-in cards</a> <a href="/arrivals">All</a>
            {Enum.GetValues<ArrivalKind>().Select(kind => Link(kind.ToString(), kind, student))}
            <a href="/signout">Sign out</a></nav>
            <table>
            <tr><th>Time<th>Kind<th>Student<th>Content
            {shown.Select(arrival => new Html($"""
                <tr><td>{arrival.Time.ToLocalTime().ToString("yyyy-MM-dd HH:mm:ss")}<td>{arrival.Kind}<td>{(arrival.Person is { } person
                    ? Link(arrivals.NameOf(person), only, person) : null)}<td>{arrival.Json}
                """))}
            </table>
            <nav class="small">{(shown.Count == most ? Link("Earlier", only, student, skipped + most) : null)}</nav>
            """, wide: true);

        static Html Link(string text, ArrivalKind? kind, string? student, int skip = 0) =>
            new($"""<a href="/arrivals?kind={kind}&student={Uri.EscapeDataString(student ?? "")}&skip={skip}">{text}</a>""");
    }

    static (string Title, string? Assessment) Known(Call call) =>
        _products.TryGetValue(call["product"], out var product) ? product : throw new Refusal(404, "unknown_product");

    /// <summary>Lets a teacher sign in where somebody else has been before, such as a child with a web product.</summary>
    IResult? ForTeachers(Call call) => signIn.SignedIn(call) is { IsStudent: false } ? null : SignInPages.AskToSignIn(call);

    /// <summary>
    /// What the application's card reader understands, as one path over a grid of squares. Spaces part the words there, so those within a
    /// value are of the other kind.
    /// </summary>
    Html Code(Person person)
    {
        BitMatrix squares = new QRCodeWriter().encode(
            $"sitecode {OneWord(school.SiteCode)} username {OneWord(person.Name)} password {OneWord(person.Password)}",
            BarcodeFormat.QR_CODE, 0, 0, new QrCodeEncodingOptions { CharacterSet = "UTF-8" }.Hints);
        var path = from y in Enumerable.Range(0, squares.Height) from x in Enumerable.Range(0, squares.Width)
            where squares[x, y] select $"M{x} {y}h1v1h-1z";
        return new($"""<svg viewBox="0 0 {squares.Width} {squares.Height}" shape-rendering="crispEdges"><path d="{string.Concat(path)}"/></svg>""");

        static string OneWord(string value) => value.Replace(' ', '\u00A0');
    }
}
