namespace NV.Common;

/// <summary>Older scenes carry it; it does nothing.</summary>
public class IncrementRenderQueue : Component;
