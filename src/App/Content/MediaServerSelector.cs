namespace NV.Managers;

/// <summary>Knows which server the content comes from.</summary>
public class MediaServerSelector
{
    public static MediaServerSelector Instance => Singleton<MediaServerSelector>.Instance;

    public string CurrentServer => Cloud.CloudDeployment.Current.Local + "media/";

    public string GetUrlForAssetBundle(string relativeUrl) => CurrentServer + relativeUrl;
}
