using System.Text.RegularExpressions;
using NV.Cloud;

namespace Nuvela.Activities.Media;

/// <summary>
/// Turns the addresses of media servers into secure ones below an approved domain, and refuses what isn't approved. What counts is the
/// host of the parsed address, never how the text looks.
/// </summary>
public static partial class MediaServerUrlConverter
{
    /// <summary>The first one is the default; the local cloud has none.</summary>
    public static string[] ValidMediaServerDomainNames =>
        [.. new[] { Configured("MEDIA_DOMAIN"), Configured("REGIONAL_MEDIA_DOMAIN") }.Where(domain => domain != "")];

    public static string DefaultDomain => ValidMediaServerDomainNames.FirstOrDefault("");

    /// <summary>Where content comes from when no school has servers of its own.</summary>
    public static string ContentNetwork => CloudDeployment.Current.Local is { } local ? local + "media/"
        : CloudDeployment.Current.Needed("MEDIA_URL", "");

    /// <summary>The usable ones, in their order, each with "/" at its end.</summary>
    public static List<string> GetValidServers(IEnumerable<string> urls, string mediaServerDomainName)
    {
        var servers = new List<string>();
        foreach (var url in urls.Where(url => url != ""))
        {
            var server = ConvertHttpMediaServerToHttps(IsLegacy(url) ? Configured("LEGACY_MEDIA_URL") : url, mediaServerDomainName);
            if (server == null) continue;
            if (!server.EndsWith('/')) server += "/";
            if (!IsApproved(server)) Log.Warning($"Content can't come from {server}: it is not on the approved list.");
            else if (!servers.Contains(server)) servers.Add(server);
        }
        return servers;
    }

    /// <summary>The same address with HTTPS; null for what is no address.</summary>
    public static string? ConvertHttpMediaServerToHttps(string httpUrl, string mediaServerDomainName)
    {
        if (httpUrl.StartsWith("https://") || httpUrl.StartsWith("file://") || Parse(httpUrl) is { IsLoopback: true }) return httpUrl;
        if (!ValidMediaServerDomainNames.Contains(mediaServerDomainName))
        {
            Log.Warning($"Media server domain {mediaServerDomainName} is not on the approved list. Defaulting to {DefaultDomain}");
            mediaServerDomainName = DefaultDomain;
        }
        if (IpBasedMediaServer.Match(httpUrl) is { Success: true } ip)
            return $"https://{ip.Groups[2]}-{ip.Groups[3]}-{ip.Groups[4]}-{ip.Groups[5]}.{mediaServerDomainName}{ip.Groups[7]}";
        if (GeneralUrlRegex.Match(httpUrl) is not { Success: true } parts)
            return httpUrl.Contains(' ') ? null : httpUrl.StartsWith("http://") ? httpUrl.Replace("http://", "https://")
                : "https://" + httpUrl;
        var host = parts.Groups[2].Value.Replace('.', '-') + (parts.Groups[3].Length > 0 ? "-" + parts.Groups[3] : "");
        return $"https://{host}.{mediaServerDomainName}:443{parts.Groups[5]}";
    }

    /// <summary>
    /// Whether content may come from an address: the approved domains, the content network, this program's own content folder and local
    /// cloud; another server on this machine only for developers.
    /// </summary>
    public static bool IsApproved(string url)
    {
        if (Parse(url) is not { UserInfo: "" } address) return false;
        if (address.IsFile) return Path.GetFullPath(address.LocalPath).StartsWith(Path.GetFullPath(Run.Current.Options.ContentFolder + "/"),
            StringComparison.Ordinal);
        if (address.IsLoopback) return CloudDeployment.Current.AllowsDeveloperHosts
            || address.Authority == CloudDeployment.Current.Local?.Authority;
        return address.Scheme == Uri.UriSchemeHttps
            && (address.Host == Parse(ContentNetwork)?.Host || address.Host == Parse(Configured("LEGACY_MEDIA_URL"))?.Host
                || ValidMediaServerDomainNames.Any(domain => address.Host.EndsWith("." + domain, StringComparison.OrdinalIgnoreCase)));
    }

    static bool IsLegacy(string url) => Parse(url) is { Host: not "" } address
        && (address.Host == Configured("LEGACY_MEDIA_HOST") || address.Host == Configured("OLDEST_MEDIA_HOST"));

    static string Configured(string key) => CloudDeployment.Current.Host(key);

    static Uri? Parse(string url) => Uri.TryCreate(url, UriKind.Absolute, out var address) ? address : null;

    [GeneratedRegex(@"(http://)?(\d\d?\d?)\.(\d\d?\d?)\.(\d\d?\d?)\.(\d\d?\d?)(?:\:(\d+))?((?:/\w+)+/?)?")]
    private static partial Regex IpBasedMediaServer { get; }

    [GeneratedRegex(@"^(https?://)?([\da-z\.-]+)(?:\.([a-z\.]{2,6}))?(?:\:(\d+))?([/\w\.-]*)?/?$")]
    private static partial Regex GeneralUrlRegex { get; }
}
