using Microsoft.AspNetCore.Http.HttpResults;
using Microsoft.AspNetCore.WebUtilities;

namespace NV.Services;

/// <summary>The pages on which someone signs in with a browser, picks a product there and signs out again.</summary>
sealed class SignInPages(School school, Passwords passwords, Tickets tickets, Office office, Uri address)
{
    /// <summary>The names of cookies: who signed in, and where the client that asked for it listens.</summary>
    const string Session = "session", ReturnAddress = "return";

    /// <summary>What a client asks with that doesn't take whoever signed in before.</summary>
    const string Anew = "&prompt=login";

    const int CodeLife = 300;

    /// <summary>The one who signed in with this browser, if anyone did. What is answered then isn't for the next one there.</summary>
    public Person? SignedIn(Call call)
    {
        call.SetHeader("Cache-Control", "no-store");
        return tickets.Look(TicketKind.Browser, call.Cookie(Session) ?? "")?.Person;
    }

    public void SignIn(Call call, Person person) =>
        call.SetCookie(Session, tickets.Issue(TicketKind.Browser, person, "", Tokens.Life));

    /// <summary>Leads to the sign-in page and back.</summary>
    public static IResult AskToSignIn(Call call) =>
        TypedResults.Redirect(QueryHelpers.AddQueryString("/signin", "next", call.Address.Replace(Anew, "", StringComparison.Ordinal)));

    /// <summary>Sends a code to the client that asked, which only that client can turn into tokens.</summary>
    public IResult Authorize(Call call)
    {
        string client = call.Needed("client_id"), returnAddress = call.Needed("redirect_uri"), challenge = call.Needed("code_challenge");
        if (!Identity.IsClient(client) || !Identity.IsReturnAddress(returnAddress)) throw new Refusal(400, "invalid_client");
        if (call.Query("response_type") != "code" || call.Query("code_challenge_method") != "S256")
            throw new Refusal(400, "invalid_request");

        if (SignedIn(call) is not { } person || call.Address.Contains(Anew, StringComparison.Ordinal)) return AskToSignIn(call);
        call.SetCookie(ReturnAddress, returnAddress);
        var code = tickets.Issue(TicketKind.AuthorizationCode, person, Identity.CodeDetail(client, returnAddress, challenge), CodeLife);
        return TypedResults.Redirect(QueryHelpers.AddQueryString(returnAddress, "code", code));
    }

    public IResult SignInForm(Call call) => Form(call.Query("next"), null);

    public IResult SignIn(Call call)
    {
        var next = call.Form("next");
        try
        {
            var person = passwords.Check($"{call.Form("name")}@{call.Form("site")}", call.Form("password"));
            SignIn(call, person);
            // A teacher's page, which a tab may still show, would ask a child to sign in again and again.
            var isOpen = RedirectHttpResult.IsLocalUrl(next) && !(person.IsStudent && next.Split('?')[0] is "/arrivals" or "/cards");
            return TypedResults.Redirect(isOpen ? next : person.IsStudent ? "/productSelection" : "/arrivals");
        }
        catch (Refusal refusal)
        {
            return Form(next, refusal.Description == "invalid_username_or_password"
                ? "That name and password don't go together. Try again!"
                : "Too many tries. Wait two minutes, then try again.", call.Form("site"), call.Form("name"));
        }
    }

    public IResult SignOut(Call call)
    {
        tickets.Redeem(TicketKind.Browser, call.Cookie(Session) ?? "");
        call.SetCookie(Session, ""); // until a cookie changes, "back" shows even what isn't to be stored
        var next = call.Query("post_logout_redirect_uri");
        return TypedResults.Redirect(next != null && Identity.IsReturnAddress(next) ? next : "/signin");
    }

    /// <summary>Shows the page on which someone who signs in with a browser picks the product that the application then opens.</summary>
    public IResult ProductSelection(Call call)
    {
        if (SignedIn(call) is not { } student) return AskToSignIn(call);
        if (!student.IsStudent) return TypedResults.Redirect("/arrivals"); // the application sends teachers here
        var client = call.Cookie(ReturnAddress) is { } asked && Identity.IsReturnAddress(asked) ? asked : "nuvelapp://";
        return Html.Page($"Hi, {student.FirstName}!", $"""
            {student.Products.Select(product => new Html($"""<a class="button" href="{Link(product)}">{school.Products[product]}</a>"""))}
            {(student.Products.Length == 0 ? new Html($"<p>There is nothing for you here yet. Ask your teacher!</p>") : "")}
            <p class="small"><a href="/signout">Not {student.FirstName}?</a></p>
            """);

        string Link(string product) => (product, office.LockedBy(student, product)) switch
        {
            // The client decodes this address twice.
            ("Spanish", "Spanish") => Back("BenchmarkRequired", "redirecturl", Uri.EscapeDataString($"{address}web/benchmark?Auth=orbit")),
            (_, { } provider) => $"/web/{Office.Pages[provider]}",
            ("NVE", _) => Back("ProductSelected", "product", "NVW"),
            ("Spanish", _) => Back("ProductSelected", "product", "NT"),
            _ => $"/web/{Office.Pages.GetValueOrDefault(product, "portal")}",
        };

        string Back(string step, string name, string value) =>
            QueryHelpers.AddQueryString(client, new Dictionary<string, string?> { ["loginstep"] = step, [name] = value });
    }

    /// <summary>
    /// The sign-in form. Students share browsers, which mustn't offer to keep a password: they don't for one that counts only once.
    /// </summary>
    IResult Form(string? next, string? wrong, string? site = null, string name = "") => Html.Page("Nuvela", $"""
        {(wrong == null ? "" : new Html($"""<p class="wrong">{wrong}</p>"""))}
        <form method="post" action="/signin">
        <input type="hidden" name="next" value="{next}">
        <label>Site code <input name="site" value="{site ?? school.SiteCode}" required></label>
        <label>User name <input name="name" value="{name}" autocapitalize="off" autocomplete="off" required {(name == "" ? "autofocus" : "")}></label>
        <label>Password <input name="password" type="password" autocomplete="one-time-code" required {(name == "" ? "" : "autofocus")}></label>
        <button class="go">Let’s go</button>
        </form>
        """);
}
