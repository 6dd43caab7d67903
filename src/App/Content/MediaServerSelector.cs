namespace NV.Managers;

/// <summary>Knows which server the content comes from.</summary>
public class MediaServerSelector
{
    public static MediaServerSelector Instance => Singleton<MediaServerSelector>.Instance;

    public string GetUrlForAssetBundle(string relativeUrl) => Cloud.CloudDeployment.Current.Local + "media/" + relativeUrl;
}
