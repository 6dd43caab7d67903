using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;
using NV.Network.Cloud.Session;

namespace NV.Cloud.DTO;

/// <summary>
/// The answer to a request for tokens. If it is a success, it is the current sign-in, with its tokens and what the access token says about
/// the student. The claims are only read here: the service has checked them.
/// </summary>
public class TokenData : IAfterDeserialize
{
    static readonly PerRun<TokenData?> _instance = new();

    public string access_token = "", token_type = "", refresh_token = "";
    public int expires_in;
    public string id_token = "", error = "", error_description = "";

    [NonSerialized] public string displayName = "", id = "", role = "", sitecodes = "", requested_product = "", sso_claim = "",
        impersonator = "", last_login = "";
    [NonSerialized] public bool is_orbit;
    [NonSerialized] public DateTime expires;
    [NonSerialized] public List<Product> productClaims = [];
    [NonSerialized] public List<ExternalProduct> externalProductClaims = [];

    /// <summary>An empty one until somebody signs in.</summary>
    public static TokenData Instance { get => _instance.Value ??= new(); set => _instance.Value = value; }

    public void AfterDeserialize()
    {
        Log.Info("Deserializing the Token.");
        if (!ParseJWT()) return;
        HandleTokenParse();
        KeepFrom(Instance);
        Instance = this;
    }

    /// <summary>
    /// Reads the claims of a token from outside that no service has accepted yet. They change only this record; session and site code
    /// follow when the token has been exchanged.
    /// </summary>
    public void ProcessJWT(string overrideToken) => ParseJWT(overrideToken);

    public void SetJWT(string base64Jwt)
    {
        access_token = base64Jwt;
        if (ParseJWT()) HandleTokenParse();
    }

    public void SetIdToken(string idToken) => id_token = idToken;

    /// <summary>Makes the claims those of the session.</summary>
    public void HandleTokenParse()
    {
        var session = SessionData.Instance;
        session.StudentId = id;
        if (impersonator != "")
        {
            Log.Info("Setting impersonator from token: " + impersonator);
            session.ImpersonatorName = impersonator;
        }
        Log.Info("Setting site code from token: " + _siteCode);
        session.SiteCode = _siteCode;
        expires = Clock.Wall.GetLocalNow().DateTime.AddSeconds(expires_in);
    }

    /// <summary>Fills in what a renewed token has left out from the one before.</summary>
    void KeepFrom(TokenData last)
    {
        if (last.id != id) return;
        if (refresh_token == "") refresh_token = last.refresh_token;
        if (id_token == "") id_token = last.id_token;
        if (requested_product == "") requested_product = last.requested_product;
    }

    string _siteCode = ""; // with the environment that the token is for

    bool ParseJWT(string overrideToken = "")
    {
        try
        {
            var token = overrideToken != "" ? overrideToken : access_token;
            if (token == "") throw new FormatException("Failed to parse JWT, no access_token provided.");
            var payload = token.Split('.')[1].Replace('-', '+').Replace('_', '/');
            payload = payload.PadRight((payload.Length + 3) / 4 * 4, '=');
            if (ParseJwtJson(JsonNode.Parse(Encoding.UTF8.GetString(Convert.FromBase64String(payload))) as JsonObject)) return true;
            Log.Info("Failed to parse JWT");
        }
        catch (Exception exception) when (exception is FormatException or IndexOutOfRangeException or JsonException
            or InvalidOperationException or ArgumentException)
        {
            Log.Info("Access Token failed to parse as JWT: " + exception.Message);
        }
        return false;
    }

    bool ParseJwtJson(JsonObject? root)
    {
        if (root == null
            || GetJWTNode("http://nv/id", root) is not { } user
            || (GetJWTNode("http://nv/sites", root) ?? GetJWTNodeByEnd("/claims/sitecodes", root)) is not { } sites
            || (GetJWTNode("given_name", root) ?? GetJWTNodeByEnd("/claims/displayname", root)) is not { } givenName
            || (GetJWTNode("role", root) ?? GetJWTNodeByEnd("ws/2008/06/identity/claims/role", root)) is not { } roleName
            || (GetJWTNode("name", root) ?? GetJWTNodeByEnd("ws/2005/05/identity/claims/name", root)) is null
            || GetJWTNode("iss", root) is not { } issuer) return false;
        sso_claim = Text(GetJWTNode("http://nv/sso", root, optional: true));
        var suffix = Text(GetJWTNode("http://nv/env", root)) switch { "test" => "@test", "rc" => "@rc", _ => "" };
        if (GetJWTNode("http://nv/requestedProduct", root, optional: true) is { } requested) requested_product = Text(requested);
        if (GetJWTNode("http://nv/impersonation", root, optional: true) is JsonArray { Count: > 0 } impersonation)
            impersonator = Text(impersonation[0]?["name"]);
        id = Text(user);
        sitecodes = Text(sites);
        _siteCode = sitecodes + suffix;
        role = Text(roleName);
        displayName = Text(givenName);
        is_orbit = Text(issuer).Contains("identity");
        return true;
    }

    static JsonNode? GetJWTNode(string nodeName, JsonObject parentNode, bool optional = false)
    {
        var node = parentNode[nodeName];
        if (node == null && !optional) Log.Warning("Unable to locate JWT node: " + nodeName);
        return node;
    }

    /// <summary>
    /// Some claims have addresses as names. Only their paths count, because the host differs from one deployment to the next.
    /// </summary>
    static JsonNode? GetJWTNodeByEnd(string path, JsonObject parentNode) =>
        parentNode.FirstOrDefault(claim => claim.Key.EndsWith(path, StringComparison.Ordinal)).Value;

    static string Text(JsonNode? node) => node?.ToString() ?? "";
}
