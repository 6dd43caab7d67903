namespace NV.Managers;

/// <summary>Knows which server the content comes from.</summary>
public class MediaServerSelector
{
    public static MediaServerSelector Instance => Singleton<MediaServerSelector>.Instance;

    /// <summary>The domain that content may come from; the local cloud has none.</summary>
    public const string DefaultDomain = "";

    public string CurrentServer => Cloud.CloudDeployment.Current.Local + "media/";

    public string GetUrlForAssetBundle(string relativeUrl) => CurrentServer + relativeUrl;

    /// <summary>Offers other servers; so far there is only the local one.</summary>
    public void SetPossibleMediaServers(IReadOnlyList<string> potentials, bool manualSet, string mediaServerDomainName) { }
}
