namespace NV.Common;

/// <summary>A new scene is shown once all of these are done; its scripts say so.</summary>
public class WaitForLoading : Component
{
    public bool IsDone;
}
