using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace NV.Services;

/// <summary>Issues tokens for every way to sign in.</summary>
sealed class Identity(School school, Passwords passwords, Tokens tokens, Tickets tickets, Uri address)
{
    /// <summary>The words in the names of issuers by which clients know how to go on: the first is the identity platform's.</summary>
    public const string Platform = "identity", Legacy = "auth";

    const int OneTimeTokenLife = 300;

    static readonly string[] _clients = ["AbdONLznxgpTBRF", "WebGLClientPKCE"];

    /// <summary>Whether a client may have its codes sent there: its own link scheme, or a listener on this machine.</summary>
    public static bool IsReturnAddress(string text) =>
        text == "nuvelapp://" || Uri.TryCreate(text, UriKind.Absolute, out var uri) && uri.Scheme == "http" && uri.IsLoopback;

    public static bool IsClient(string id) => _clients.Contains(id);

    public IResult Token(Call call)
    {
        string grant = call.Form("grant_type"), client = call.Form("client_id");
        if (!IsClient(client) && !(client == "NativeSsoTokenExchange" && grant.EndsWith(":token-exchange", StringComparison.Ordinal)))
            throw new Refusal(400, "invalid_client");

        var signIn = grant switch
        {
            "password" => new(passwords.Check(call.Form("username"), call.Form("password")), Legacy),
            "authorization_code" => ByCode(call),
            "ott" => ByOneTimeToken(call),
            "refresh_token" => ByTicket(TicketKind.RefreshToken, call.Form("refresh_token")),
            "ssotoken" =>
                BySchoolToken(call.Form("encryptedtoken"), tokens.IsSignature(call.Form("signature"), call.Form("encryptedtoken"))),
            "urn:ietf:params:oauth:grant-type:token-exchange" => BySchoolToken(call.Form("subject_token"), true),
            _ => throw new Refusal(400, "unsupported_grant_type"),
        };
        return Answer.Json(new()
        {
            ["access_token"] = tokens.Sign(TokenKind.Access, Claims(signIn)),
            ["token_type"] = "Bearer",
            ["refresh_token"] = tickets.Issue(TicketKind.RefreshToken, signIn.Person, signIn.Issuer, 2 * Tokens.Life),
            ["expires_in"] = Tokens.Life,
            ["id_token"] = tokens.Sign(TokenKind.Id, new() { ["iss"] = address + signIn.Issuer, ["sub"] = signIn.Person.Id,
                ["aud"] = client, ["name"] = signIn.Person.Name }),
        });
    }

    /// <summary>A one-time token that takes the sign-in along to another product, in the shape of whoever issued the sign-in.</summary>
    public IResult Transfer(Call call)
    {
        var (person, claims) = call.SignedIn();
        var issuer = Issuer(claims);
        var code = tickets.Issue(TicketKind.OneTimeToken, person, issuer, OneTimeTokenLife);
        return Answer.Json(issuer == Platform
            ? new() { ["code"] = code, ["duration"] = OneTimeTokenLife }
            : new() { ["Code"] = code, ["Duration"] = OneTimeTokenLife });
    }

    /// <summary>The link with which a school's own page starts the application for someone it knows.</summary>
    public string SingleSignOnLink(Person person, string? product, string issuer)
    {
        var token = tokens.Sign(TokenKind.SingleSignOn, Claims(new(person, issuer, product)));
        return $"nuvelapp://?responsedetails={token}&signature={tokens.Signature(token)}&role={person.Role}";
    }

    JsonObject Claims(SignIn signIn)
    {
        var person = signIn.Person;
        var claims = new JsonObject
        {
            ["iss"] = address + signIn.Issuer,
            ["name"] = person.Name,
            ["given_name"] = person.FirstName,
            ["role"] = person.Role,
            [Claim.Id] = person.Id,
            [Claim.Sites] = school.SiteCode,
            [Claim.Environment] = "prod",
        };
        if (signIn.BySchool) claims[Claim.SingleSignOn] = school.SiteCode;
        if (signIn.Product != null) claims[Claim.RequestedProduct] = signIn.Product;
        if (person.Impersonator != null) claims[Claim.Impersonation] = new JsonArray(new JsonObject { ["name"] = person.Impersonator });
        return claims;
    }

    SignIn ByCode(Call call)
    {
        var challenge = Base64Url.EncodeToString(SHA256.HashData(Encoding.ASCII.GetBytes(call.Form("code_verifier"))));
        var ticket = tickets.Redeem(TicketKind.AuthorizationCode, call.Form("code"));
        return ticket?.Detail == CodeDetail(call.Form("client_id"), call.Form("redirect_uri"), challenge)
            ? new(ticket.Person, Platform)
            : throw new Refusal(400, "invalid_grant", "The code is used, expired or not yours.");
    }

    /// <summary>What the token request must repeat of the authorization request.</summary>
    public static string CodeDetail(string client, string returnAddress, string challenge) => $"{client} {returnAddress} {challenge}";

    SignIn ByOneTimeToken(Call call) =>
        IsReturnAddress(call.Form("redirect_uri"))
            ? ByTicket(TicketKind.OneTimeToken, call.Form("ott"))
            : throw new Refusal(400, "invalid_request", "redirect_uri is not registered.");

    SignIn ByTicket(TicketKind kind, string text) =>
        tickets.Redeem(kind, text) is { } ticket ? new(ticket.Person, ticket.Detail)
            : throw new Refusal(400, "invalid_grant", "The token is used or expired.");

    SignIn BySchoolToken(string token, bool signed)
    {
        var claims = signed ? tokens.Read(TokenKind.SingleSignOn, token) : null;
        return claims != null && school.WithId((string)claims[Claim.Id]!) is { } person
            ? new(person, Issuer(claims), (string?)claims[Claim.RequestedProduct], BySchool: true)
            : throw new Refusal(400, "invalid_grant", "The school's token is not valid.");
    }

    static string Issuer(JsonObject claims) => ((string)claims["iss"]!).EndsWith(Platform, StringComparison.Ordinal) ? Platform : Legacy;

    /// <param name="BySchool">The school's own page vouches for the person.</param>
    sealed record SignIn(Person Person, string Issuer, string? Product = null, bool BySchool = false);
}
