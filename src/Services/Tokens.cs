using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace NV.Services;

enum TokenKind { Access, Id, SingleSignOn }

/// <summary>The names that clients read in a token's payload.</summary>
static class Claim
{
    public const string Id = "http://nv/id", Sites = "http://nv/sites", Environment = "http://nv/env", SingleSignOn = "http://nv/sso",
        RequestedProduct = "http://nv/requestedProduct", Impersonation = "http://nv/impersonation";
}

/// <summary>JSON Web Tokens, signed with a key that is made at the first start and never leaves the data folder.</summary>
sealed class Tokens(Database database, TimeProvider time)
{
    /// <summary>How many seconds a sign-in lasts: nothing renews it while a child plays, so it outlives the longest school day.</summary>
    public const int Life = 12 * 3600;

    readonly Lazy<byte[]> _key = new(() => Key(database));

    public string Sign(TokenKind kind, JsonObject payload)
    {
        var now = time.GetUtcNow().ToUnixTimeSeconds();
        payload["iat"] = now;
        payload["exp"] = now + Life;
        var content = $"{Header(kind)}.{Base64Url.EncodeToString(Encoding.UTF8.GetBytes(payload.ToJsonString()))}";
        return $"{content}.{Signature(content)}";
    }

    /// <summary>The payload, or null for a token that is of another kind, expired or not ours.</summary>
    public JsonObject? Read(TokenKind kind, string token)
    {
        var end = token.LastIndexOf('.');
        if (end < 0 || !token.StartsWith(Header(kind) + ".", StringComparison.Ordinal) || !IsSignature(token[(end + 1)..], token[..end]))
            return null;
        var payload =
            JsonNode.Parse(Base64Url.DecodeFromChars(token.AsSpan(token.IndexOf('.') + 1, end - token.IndexOf('.') - 1)))!.AsObject();
        return (long)payload["exp"]! > time.GetUtcNow().ToUnixTimeSeconds() ? payload : null;
    }

    public string Signature(string content) => Base64Url.EncodeToString(HMACSHA256.HashData(_key.Value, Encoding.UTF8.GetBytes(content)));

    public bool IsSignature(string signature, string content) =>
        CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(signature), Encoding.UTF8.GetBytes(Signature(content)));

    static string Header(TokenKind kind) => Base64Url.EncodeToString(kind switch
    {
        TokenKind.Access => """{"alg":"HS256","typ":"at+jwt"}"""u8,
        TokenKind.Id => """{"alg":"HS256","typ":"JWT"}"""u8,
        _ => """{"alg":"HS256","typ":"sso+jwt"}"""u8,
    });

    static byte[] Key(Database database)
    {
        database.Run($"INSERT OR IGNORE INTO settings VALUES ('signing key', {RandomNumberGenerator.GetBytes(32)})");
        return database.Value<byte[]>($"SELECT value FROM settings WHERE name = 'signing key'")!;
    }
}
