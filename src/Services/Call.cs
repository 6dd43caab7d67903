using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;
using Microsoft.AspNetCore.WebUtilities;
using Microsoft.Extensions.Primitives;

namespace NV.Services;

/// <summary>Holds one request, its body already read. Whatever is missing or malformed refuses the call.</summary>
sealed class Call(HttpContext http, byte[] body, Tokens tokens, School school)
{
    Dictionary<string, StringValues>? _form;

    public byte[] Body => body;
    public string? Cookie(string name) => http.Request.Cookies[name];

    /// <summary>Sets a cookie. Only this service reads it, and no other site's page can send it along with a post.</summary>
    public void SetCookie(string name, string value) =>
        http.Response.Cookies.Append(name, value, new() { HttpOnly = true, SameSite = SameSiteMode.Lax });

    /// <summary>The path and the query, as asked.</summary>
    public string Address => http.Request.Path + http.Request.QueryString;

    public string? Header(string name) => http.Request.Headers[name].FirstOrDefault();

    /// <summary>Sets a header that goes along with the answer.</summary>
    public void SetHeader(string name, string value) => http.Response.Headers[name] = value;

    /// <summary>A part of the path, by its name in the route.</summary>
    public string this[string name] => (string)http.Request.RouteValues[name]!;

    public string? Query(string name) => http.Request.Query[name].FirstOrDefault();

    public string Needed(string name) => Query(name) is { Length: > 0 } value ? value
        : throw new Refusal(400, "invalid_request", $"{name} is missing.");

    /// <summary>A field of a posted form, or empty text.</summary>
    public string Form(string name) =>
        (_form ??= QueryHelpers.ParseQuery(Encoding.UTF8.GetString(body))).GetValueOrDefault(name).FirstOrDefault() ?? "";

    public T Read<T>(JsonTypeInfo<T> type) =>
        Try(() => JsonSerializer.Deserialize(body, type)) ?? throw new Refusal(400, "invalid_request", "The body is empty.");

    /// <summary>The body as it came, once it proved to be JSON.</summary>
    public string JsonText()
    {
        Try(() => { using (JsonDocument.Parse(body)) return true; });
        return Encoding.UTF8.GetString(body);
    }

    /// <summary>The items of a body that must be an array.</summary>
    public List<string> JsonItems() =>
        Try(() => JsonNode.Parse(body)) is JsonArray items
            ? [.. items.Select(item => item is null ? "null" : Json.Text(item))]
            : throw new Refusal(400, "invalid_request", "The body must be an array.");

    /// <summary>The one who signed in, by the bearer token.</summary>
    public (Person Person, JsonObject Claims) SignedIn()
    {
        var header = Header("Authorization") ?? "";
        var claims = header.StartsWith("bearer ", StringComparison.OrdinalIgnoreCase)
            ? tokens.Read(TokenKind.Access, header[7..].Trim()) : null;
        var person = claims is null ? null : school.WithId((string)claims[Claim.Id]!);
        return (person ?? throw new Refusal(401, "invalid_token"), claims!);
    }

    /// <summary>The student who signed in. One named in the path must be the same.</summary>
    public Person Student()
    {
        var student = SignedIn().Person;
        var ownPath = !http.Request.RouteValues.TryGetValue("student", out object? named)
            || student.Id.Equals((string?)named, StringComparison.OrdinalIgnoreCase);
        return student.IsStudent && ownPath ? student : throw new Refusal(403, "access_denied");
    }

    static T Try<T>(Func<T> read)
    {
        try { return read(); }
        catch (JsonException e) { throw new Refusal(400, "invalid_request", e.Message); }
    }
}
