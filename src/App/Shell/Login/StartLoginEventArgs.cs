namespace NV.Managers;

/// <summary>What a student signs in with.</summary>
public class StartLoginEventArgs : EventArgs
{
    public string UserName = "", Password = "", SiteCode = "";
    public LoginType LoginType;
}
