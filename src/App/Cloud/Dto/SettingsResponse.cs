namespace NV.Cloud.DTO;

/// <summary>The school's settings.</summary>
public class SettingsResponse : EventArgs
{
    public MediaServerEntry[] mediaservers = [];
    public string VerboseLoggingEnabled = "", MediaServerDomainNameOverride = "";
}

public class MediaServerEntry
{
    public string[] urls = [];
}
