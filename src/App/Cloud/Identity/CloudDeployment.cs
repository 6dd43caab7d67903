using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;
using NV.DebugTools;
using NV.Network.MediaSet;

namespace NV.Cloud;

/// <summary>
/// The addresses of the services. A site lists its own hosts in <c>cloud.json</c> in the data folder, by the names that <see
/// cref="Network.Cloud.CloudUrlProvider"/> asks for. Without that file, all services are at one local address. Site codes, launch addresses
/// and tokens can't name other hosts: they only choose among the environments of the site.
/// </summary>
public sealed class CloudDeployment
{
    /// <summary>Stands for the address of the local cloud until that is known.</summary>
    const string LocalToCome = "http://local.invalid/";

    static readonly PerRun<CloudDeployment> _current = new(Read);

    readonly JsonObject _hosts;
    readonly ConcurrentDictionary<string, bool> _missing = [], _dropped = [];

    /// <param name="file">What <c>cloud.json</c> says; it may leave out anything.</param>
    CloudDeployment(JsonObject file)
    {
        _hosts = file["hosts"]?.AsObject() ?? [];
        AllowsDeveloperHosts = (bool?)file["allowDeveloperHosts"] ?? false;
        AllowsAutomation = (bool?)file["allowAutomation"] ?? false;
        DeveloperPassword = (string?)file["developerPassword"] ?? "";
    }

    public static CloudDeployment Current => _current.Value;

    /// <summary>The local cloud, which stands in for all services; null if the site has its own hosts.</summary>
    public Uri? Local { get; private set; }

    /// <summary>The common base address of all services, if they have one. That is so for the local cloud, even while it starts.</summary>
    public string? Base => _hosts.Count > 0 ? null : Local?.ToString() ?? LocalToCome;

    /// <summary>Whether services can be called: requests wait until the local cloud has an address.</summary>
    public bool IsReady => Local != null || _hosts.Count > 0;

    /// <summary>Whether a stored site code may name a developer's machine.</summary>
    public bool AllowsDeveloperHosts { get; }

    /// <summary>
    /// Whether a launch address may let the auto-player play, or make this machine one for the jobs of an automation server.
    /// </summary>
    public bool AllowsAutomation { get; }

    /// <summary>The <see cref="PasswordHash"/> of the developers' tools. Without it, nobody can open them.</summary>
    public string DeveloperPassword { get; }

    /// <summary>Puts the local cloud in the place of all services, unless the site has hosts of its own.</summary>
    public static void UseLocal(Uri address)
    {
        if (Current._hosts.Count == 0) Current.Local = address;
    }

    /// <summary>An address as it can be called, once the services are ready.</summary>
    public string Complete(string address) => address.StartsWith(LocalToCome, StringComparison.Ordinal)
        ? Local + address[LocalToCome.Length..] : address;

    /// <summary>A host or address of the site. The downloaded configuration may replace it by another one in the same domains.</summary>
    public string Host(string key)
    {
        var own = (string?)_hosts[key] ?? "";
        var configured = ActivityMetaManager.Instance.Live?.GetConfigOrDefault(key, own, false) ?? own;
        var fault = !IsOurs(configured) ? "cloud.json names no host of its domain"
            : own != "" && configured.Contains("://") != own.Contains("://") ? $"it isn't of the form of '{own}'" : "";
        if (fault == "") return configured;
        if (configured != own && _dropped.TryAdd(key + configured, true))
            Log.Warning($"The configuration's \"{key}\" is left out: {fault}. It is '{configured}'.");
        return own;
    }

    /// <summary>A host or address that the application needs. If it is missing, the log names it once, and requests to it fail.</summary>
    public string Needed(string key, string nowhere = "missing.invalid")
    {
        if (Host(key) is { Length: > 0 } host) return host;
        if (_missing.TryAdd(key, true)) Log.Error($"cloud.json names no \"{key}\" among its hosts.");
        return nowhere;
    }

    /// <summary>Whether a host or address lies in a domain that the site names.</summary>
    public bool IsOurs(string hostOrAddress)
    {
        var host = HostOf(hostOrAddress);
        return host != "" && _hosts.Any(known => HostOf((string?)known.Value ?? "") is { Length: > 0 } domain
            && (host.Equals(domain, StringComparison.OrdinalIgnoreCase)
                || host.EndsWith("." + domain, StringComparison.OrdinalIgnoreCase)));
    }

    /// <summary>Whether an address from outside is a page of these services, so that a token may go along.</summary>
    public bool HasPage(string url) => Uri.TryCreate(url, UriKind.Absolute, out var address)
        && (Local is { } local ? address.Authority == local.Authority && address.Scheme == local.Scheme
            : address.Scheme == Uri.UriSchemeHttps && IsOurs(url));

    /// <summary>Addresses with another scheme than the web's are refused: with them, it isn't certain which part is the host.</summary>
    static string HostOf(string hostOrAddress) =>
        Uri.TryCreate(hostOrAddress.Contains("://") ? hostOrAddress : "https://" + hostOrAddress, UriKind.Absolute, out var address)
        && (address.Scheme == Uri.UriSchemeHttps || address.Scheme == Uri.UriSchemeHttp) ? address.Host : "";

    static CloudDeployment Read()
    {
        var file = Path.Combine(Run.Current.Options.DataFolder, "cloud.json");
        if (Run.Current.Options.DataFolder == "" || !File.Exists(file)) return new([]);
        try
        {
            var text = File.ReadAllText(file).Trim();
            // the file may also have only the line of a password
            return new(JsonNode.Parse(text.StartsWith('{') ? text : $"{{{text}}}")!.AsObject());
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException or NullReferenceException or IOException)
        {
            Log.Error($"cloud.json can't be read, so the local services are used: {exception.Message}");
            return new([]);
        }
    }
}
