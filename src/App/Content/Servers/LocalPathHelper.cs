namespace NV.Managers;

public interface ILocalPathHelper
{
    /// <summary>The address of the bundles on this machine, with "/" at its end.</summary>
    string GetStreamingAssetsPath();
}

public class LocalPathHelper : ILocalPathHelper
{
    public string GetStreamingAssetsPath() =>
        new Uri(Path.GetFullPath(Path.Combine(Run.Current.Options.ContentFolder, "assetbundles") + "/")).AbsoluteUri;
}
