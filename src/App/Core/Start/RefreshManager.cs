namespace NV.Managers;

/// <summary>Older scenes carry it; it does nothing.</summary>
public class RefreshManager : Component;
