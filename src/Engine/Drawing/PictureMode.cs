namespace NV.Engine;

/// <summary>How a picture fills a given size.</summary>
public enum PictureMode
{
    /// <summary>As a whole.</summary>
    Simple,

    /// <summary>In nine parts, whose corners keep their size.</summary>
    Stretched,

    /// <summary>Repeated at its own size, from the lower left.</summary>
    Tiled,
}
