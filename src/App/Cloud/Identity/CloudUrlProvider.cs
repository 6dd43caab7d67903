using System.Text.RegularExpressions;
using NV.Cloud;
using NV.Cloud.DTO;
using NV.Network.MediaSet;

namespace NV.Network.Cloud;

/// <summary>The addresses of the services by their roles, for the environment in use.</summary>
public partial class CloudUrlProvider
{
    /// <summary>The name by which the identity services know this application.</summary>
    internal const string ClientId = "AbdONLznxgpTBRF";

    static readonly string[] _environments = ["", "test", "automation", "rc", "production"];

    static readonly string[] _scopes =
    [
        "Scope.NV.Registration", "Scope.NV.Sequencer", "Scope.NV.KVS", "Scope.NV.Permissions", "Scope.NV.StudentData", "Scope.NV.Logger",
        "Scope.NV.Artifact", "Scope.NV.Settings", "Scope.NV.Auth.Transfer", "Scope.NV.ItemBank", "Scope.NV.ContentGraph",
        "Scope.NV.Datagather", "Scope.NV.Assessment", "Scope.NV.Playlist", "Scope.NV.Semaphore", "Scope.Orbit.Default",
    ];

    static readonly IReadOnlyDictionary<string, string> _versions = new Dictionary<string, string>
    {
        ["artifact"] = "v2.2", ["manager"] = "v2.2", ["sequencer"] = "v2.0", ["API_ENDPOINT_URL"] = "v2.0", ["recording"] = "v1.1",
    };

    /// <summary>The sample pages that stand for the web products on the local cloud.</summary>
    static readonly IReadOnlyDictionary<ExternalProduct, string> _localPages = new Dictionary<ExternalProduct, string>
    {
        [ExternalProduct.STX] = "web/sextant", [ExternalProduct.Norva] = "web/norva", [ExternalProduct.Folio] = "web/folio",
        [ExternalProduct.Rilo] = "web/rilo",
        [ExternalProduct.NVW_Portal] = "productSelection", [ExternalProduct.QuilletBenchmark] = "web/benchmark?Auth=ott",
    };

    string _environmentPrefix = "";

    public static CloudUrlProvider Instance => Singleton<CloudUrlProvider>.Instance;

    /// <summary>
    /// The environment chosen for this run, or else the one in the site code. A developer's host counts only if the deployment allows it,
    /// or if it is this machine.
    /// </summary>
    public string EnvironmentPrefix
    {
        get
        {
            var prefix = (_environmentPrefix != "" ? _environmentPrefix : CloudSiteCodeProvider.Instance.EnvironmentPrefix)
                .ToLowerInvariant().Trim();
            return prefix != "production" && IsKnown(prefix) ? prefix : "";
        }
        set => _environmentPrefix = value;
    }

    public string SequencerApi => GetUrlForApiByName(Name("SEQUENCER_SERVICE_NAME", "sequencer"));
    public string VersionedSequencerApi => GetVersionedUrlForApiByName("sequencer");
    public string ClientApi => GetUrlForApiByName(Name("CLIENTAPI_SERVICE_NAME", "clientapi"));
    public string ManagerApi => GetUrlForApiByName(Name("MANAGER_SERVICE_NAME", "manager"));
    public string ManagerApiVersioned => GetVersionedUrlForApiByName(Name("MANAGER_SERVICE_NAME", "manager"));
    public string ArtifactApiVersioned => GetVersionedUrlForApiByName(Name("ARTIFACT_SERVICE_NAME", "artifact"));
    public string RecordingApiVersioned => GetVersionedUrlForApiByName(Name("RECORDING_SERVICE_NAME", "recording"));
    public string LogApi => GetUrlForApiByName(Name("LOGGER_SERVICE_NAME", "logger"));
    public string StudentDataApi => GetUrlForApiByName(Name("STUDENTDATA_SERVICE_NAME", "studentdata"));
    public string AuthApi => GetUrlForApiByName(Name("AUTH_SERVICE_NAME", "auth"));
    public string OrbitAuthApi => GetUrlForApiByName(Name("ORBIT_AUTH_SERVICE_NAME", "orbit_auth"));
    public string UniversalLoginPage => GetUrlForApiByName(Name("UNIVERSAL_LOGIN_PAGE", "universal-login-page"));
    public string ProductSelectionPage => GetUrlForApiByName("API_ENDPOINT_URL");
    public string SessionService => GetVersionedUrlForApiByName("API_ENDPOINT_URL");
    public string AssessmentApi => GetUrlForApiByName(Name("ASSESSMENT_SERVICE_NAME", "assessment"));
    public string PermissionsApi => GetUrlForApiByName(Name("PERMISSIONS_SERVICE_NAME", "permissions"));
    public string DataGatheringApi => GetUrlForApiByName(Name("DATAGATHEIRNG_SERVICE_NAME", "DataGathering"));
    public string SemaphoreApi => GetUrlForApiByName(Name("SEMAPHHORE_SERVICE_NAME", "Semaphore"));
    public string FlagApi => GetUrlForApiByName("flag");

    public string AutomationApi => CloudDeployment.Current.Local is { } local ? local + "v1"
        : CloudDeployment.Current.Host("AUTOMATION_URL");

    /// <summary>The application's own link scheme.</summary>
    public string GetReturnUriForClient => "nuvelapp://";

    public void SetEnvironmentPrefix(Common.Environment environment) =>
        _environmentPrefix = environment is Common.Environment.TEST or Common.Environment.AUTOMATION or Common.Environment.RC
            ? environment.ToString().ToLowerInvariant() : "";

    /// <summary>Whether a text from outside names an environment, or a developer's host that may be used.</summary>
    public static bool IsKnown(string environment)
    {
        environment = environment.ToLowerInvariant().Trim();
        if (_environments.Contains(environment)) return true;
        if (DeveloperHost.Match(environment) is not { Success: true } match) return false;
        return Uri.TryCreate("http://" + match.Groups["host"].Value, UriKind.Absolute, out var address) && address.PathAndQuery == "/"
            && address.UserInfo == ""
            // With "_http" alone it stands before a host of the site: "127.0.0.1" and "school.example" would be somebody's
            // "1school.example".
            && ((address.IsLoopback && match.Groups["kind"].Success) || CloudDeployment.Current.AllowsDeveloperHosts);
    }

    /// <summary>The base address of a service; it ends in "/".</summary>
    public string GetUrlForApiByName(string name)
    {
        var deployment = CloudDeployment.Current;
        if (deployment.Base is { } all) return all;
        var prefix = EnvironmentPrefix;
        if (name == "flag" && prefix == "rc") prefix = "test";
        var scheme = prefix.EndsWith("_http") ? "http" : "https";
        if (prefix.EndsWith("_http")) prefix = prefix.Replace("_http", "");
        var address = name switch
        {
            _ when prefix.EndsWith("_cloud") => LocalDevelopmentAddress(prefix.Replace("_cloud", ""), name),
            _ when prefix.EndsWith("_auto") => $"{scheme}://{prefix.Replace("_auto", "")}",
            "manager" or "sequencer" => $"{scheme}://{prefix}{name}.{deployment.Needed("LEGACY_API_ENDPOINT_URL")}",
            _ when name == deployment.Host("WEBGL_CLIENT_URL") => $"{scheme}://{prefix}{name}",
            "orbit_auth" => IdentityAddress(scheme, prefix),
            "auth" when TokenData.Instance.is_orbit => IdentityAddress(scheme, prefix),
            _ => $"{scheme}://{prefix}{deployment.Needed("API_ENDPOINT_URL")}/",
        };
        return new Uri(address).AbsoluteUri;
    }

    public string GetVersionedUrlForApiByName(string name) =>
        new Uri(new(GetUrlForApiByName(name)), _versions.TryGetValue(name, out var version) ? $"/{version}/" : "/").AbsoluteUri;

    public string GetDeepLinkUri(bool urlEncoded) => urlEncoded ? "nuvelapp%3A%2F%2F" : "nuvelapp://";
    public string GetSigninUri() => UniversalLoginPage + "signin";
    public string GetExplicitSignoutUri() => UniversalLoginPage + "signout";
    public string GetSupportUri() => CloudDeployment.Current is { Local: { } local }
        ? local + "support" : CloudDeployment.Current.Host("SUPPORT_URL");
    public string GetProductSelectionURI() => ProductSelectionPage + "productSelection";

    /// <param name="next">What the browser shows then; the sign-in page if left out.</param>
    public string GetImplicitSignoutUri(string? next = null) =>
        $"{AuthApi}connect/endsession?id_token_hint={TokenData.Instance.id_token}&post_logout_redirect_uri={next ?? GetSigninUri()}";

    public string GetScopesForPKCELogin() => string.Join("+", _scopes);

    /// <param name="returnAddress">Where the code is to arrive; the application's own link scheme if left out.</param>
    public string EncodePKCESigninUrl(string CodeChallenge, string? returnAddress = null) =>
        $"client_id={ClientId}&redirect_uri={Uri.EscapeDataString(returnAddress ?? GetDeepLinkUri(false))}&code_challenge={CodeChallenge}&response_type=code&code_challenge_method=S256&scope={GetScopesForPKCELogin()}";

    public string GetPKCESigninRedirectURI(string CodeChallenge, string? returnAddress = null) =>
        $"{OrbitAuthApi}connect/authorize?{EncodePKCESigninUrl(CodeChallenge, returnAddress)}";

    public string GetUriForExternalProduct(ExternalProduct product)
    {
        var deployment = CloudDeployment.Current;
        var isTest = EnvironmentPrefix is "test" or "rc";
        var environment = EnvironmentPrefix switch { "test" => "TEST", "rc" => "RC", _ => "PROD" };
        if (deployment.Local is { } local && _localPages.TryGetValue(product, out var page)) return local + page;
        return product switch
        {
            ExternalProduct.STX => deployment.Host($"STX_{environment}_URL"),
            ExternalProduct.Norva => deployment.Host($"NORVA_{environment}_URL"),
            ExternalProduct.QuilletBenchmark => deployment.Host($"BENCHMARK_{environment}_URL"),
            ExternalProduct.Folio => InTest(deployment.Host("FOLIO_URL"), isTest, "test"),
            ExternalProduct.Rilo => InTest(deployment.Host("RILO_URL"), isTest, "test"),
            ExternalProduct.NVW_Portal => InTest(deployment.Host("PORTAL_URL"), isTest, "test."),
            _ => throw new ArgumentException($"Unknown external product URI requested: {product}"),
        };
    }

    /// <summary>The address that opens a product for a student who carries a one-time token.</summary>
    public string GetLaunchUriForExternalProduct(ExternalProduct product, string ottCode, string? overrideUrl = null)
    {
        var code = Uri.EscapeDataString(ottCode);
        return product switch
        {
            ExternalProduct.STX or ExternalProduct.Folio or ExternalProduct.Rilo => $"{GetUriForExternalProduct(product)}?ott={code}",
            ExternalProduct.QuilletBenchmark when string.IsNullOrEmpty(overrideUrl) => $"{GetUriForExternalProduct(product)}&Ott={code}",
            ExternalProduct.QuilletBenchmark => $"{overrideUrl.Replace("Auth=orbit", "Auth=ott")}&Ott={code}",
            _ => GetUriForExternalProduct(product),
        };
    }

    static string Name(string key, string fallback) => ActivityMetaManager.Instance.Live?.GetConfigOrDefault(key, fallback, false)
        ?? fallback;

    static string InTest(string address, bool isTest, string word) => isTest ? address.Replace("://", "://" + word) : address;

    static string LocalDevelopmentAddress(string host, string name) => name switch
    {
        "manager" => "http://" + host,
        "sequencer" => $"http://{host}:81",
        "logger" => $"http://{host}:82",
        "studentdata" => $"http://{host}:83",
        _ => throw new ArgumentException("Unknown API name for local dev environment"),
    };

    static string IdentityAddress(string scheme, string prefix)
    {
        var (word, domain) = prefix switch { "test" => ("qa", "IDENTITY_TEST_DOMAIN"), "rc" => ("staging", "IDENTITY_TEST_DOMAIN"),
            _ => ("app", "IDENTITY_DOMAIN") };
        return $"{scheme}://identity.{word}.{CloudDeployment.Current.Needed(domain)}/api/";
    }

    /// <summary>
    /// A host, and once each at its end what kind it is and how it is reached: nothing of that is left when the addresses are made.
    /// </summary>
    [GeneratedRegex("^(?<host>(?:(?!_http|_cloud|_auto).)+)(?:(?<kind>_cloud|_auto)(?:_http)?|_http)$")]
    private static partial Regex DeveloperHost { get; }
}
