namespace NV.Network;

/// <summary>A single sign-on that came with the launch address. It is kept in memory only.</summary>
public class SSOLoginDetails
{
    public static SSOLoginDetails Instance => Singleton<SSOLoginDetails>.Instance;

    public string ResponseDetails { get; set; } = "";
    public string Signature { get; set; } = "";
    public string Role { get; set; } = "";

    /// <summary>Whether a single sign-on is waiting to be used.</summary>
    public bool IsSSO => ResponseDetails != "" && Signature != "";

    public void ClearSsoAttempt() => ResponseDetails = Signature = Role = "";
}
