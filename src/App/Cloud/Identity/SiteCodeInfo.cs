namespace NV.Network.Cloud;

/// <summary>A school's site code, perhaps with the name of an environment: CODE or CODE@environment.</summary>
public class SiteCodeInfo
{
    public string SiteCode { get; private init; } = "";
    public string Environment { get; private init; } = "";

    public static SiteCodeInfo Parse(string siteCodeString)
    {
        var parts = siteCodeString.Split('@');
        if (parts.Length > 2) throw new ArgumentException($"SiteCode '{siteCodeString}' has more than one @");
        return new() { SiteCode = parts[0], Environment = parts.Length == 2 ? parts[1] : "" };
    }

    /// <summary>
    /// Whether a code from outside may be stored. It must be readable, and its environment known. A "_cloud" host is refused, even for
    /// developers: it has only some of the services, so that nobody could ever sign in again.
    /// </summary>
    public static bool IsAcceptable(string siteCodeString) => siteCodeString.Count(character => character == '@') < 2
        && Parse(siteCodeString).Environment is var environment && CloudUrlProvider.IsKnown(environment)
        && !environment.Contains("_cloud", StringComparison.OrdinalIgnoreCase);

    public override string ToString() => Environment == "" ? SiteCode : $"{SiteCode}@{Environment}";
}
