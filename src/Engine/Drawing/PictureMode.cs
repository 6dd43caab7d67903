namespace NV.Engine;

/// <summary>How a picture fills a given size.</summary>
public enum PictureMode
{
    /// <summary>Shows the picture as a whole.</summary>
    Simple,

    /// <summary>Stretches the picture in nine parts, so that its corners keep their size.</summary>
    Stretched,

    /// <summary>Repeats the picture at its own size, from the lower left.</summary>
    Tiled,
}
