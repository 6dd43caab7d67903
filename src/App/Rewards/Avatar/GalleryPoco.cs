namespace NV.Rewards;

/// <summary>A gallery as a record of its own; it is stored as a bare list.</summary>
public class GalleryPoco
{
    public NVAvatar[] Gallery = [];
}
