namespace NV.Common;

/// <summary>Something whose size decides how large a content is.</summary>
public interface IScrollableContent
{
    float GetHeight();
    float GetWidth();
}

public class TextScrollableContent(Label text) : IScrollableContent
{
    public float GetHeight() => text.PreferredSize.Y;
    public float GetWidth() => text.PreferredSize.X;
}

public class RectTransformScrollableContent(Rectangle content) : IScrollableContent
{
    public float GetHeight() => content.Size.Y;
    public float GetWidth() => content.Size.X;
}
