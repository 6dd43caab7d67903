namespace AssetBundles;

public static class Utility
{
    /// <summary>The folder of this platform on the media servers.</summary>
    public static string GetPlatformName() => GetPlatformForAssetBundles().ToLowerInvariant();

    public static string GetPlatformForAssetBundles() =>
        OperatingSystem.IsAndroid() ? "Android"
        : OperatingSystem.IsIOS() ? "iOS"
        : OperatingSystem.IsMacOS() ? "OSX"
        : OperatingSystem.IsWindows() ? "Windows"
        : OperatingSystem.IsBrowser() ? "WebGL"
        : "Linux";
}
