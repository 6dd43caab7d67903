namespace NV.Common;

/// <summary>Makes its object as large as its own text or rectangle and, below that, the same of the objects right below it.</summary>
public class ExpandableScrollContent : Component
{
    Rectangle? _rectTransform;
    IScrollableContent? _content;
    float _heightBelow; // what the others add to a rectangle that is its own content

    public void UpdateLayout()
    {
        DetermineContent();
        SizeToFitContent();
    }

    public IEnumerator<Wait> Resize()
    {
        SizeToFitContent();
        yield break;
    }

    public virtual void DetermineContent()
    {
        if (Get<Label>() is { } text) _content = new TextScrollableContent(text);
        else if (_rectTransform != null) _content = new RectTransformScrollableContent(_rectTransform);
        else Log.Error("Failed to find correct content");
    }

    /// <summary>Makes it as large as its content. What has no width or no height keeps its own.</summary>
    public virtual void SizeToFitContent()
    {
        var (width, height) = (_content?.GetWidth() ?? 0, _content?.GetHeight() ?? 0);
        if (_content is RectTransformScrollableContent) height -= _heightBelow;
        var own = height;
        foreach (var child in Object.Children)
        {
            if (child.Get<ExpandableScrollContent>() is not { _content: { } content, _rectTransform: { } rectangle } below) continue;
            below.SizeToFitContent();
            rectangle.AnchoredPosition = rectangle.AnchoredPosition with { Y = -height - Math.Abs(rectangle.Rect.Bottom) };
            width = Math.Max(width, content.GetWidth());
            height += rectangle.Size.Y;
        }
        if (_rectTransform == null) return;
        var size = _rectTransform.Size;
        if (size.X == 0) width = 0;
        else if (size.Y == 0) height = 0;
        _heightBelow = height == 0 ? 0 : height - own;
        if (size != new Vector2(width, height)) _rectTransform.Size = new(width, height);
    }

    public void AddChildContent(SceneObject child)
    {
        Object.Add(child);
        SizeToFitContent();
    }

    public void RemoveChildContent(SceneObject child)
    {
        if (!ReferenceEquals(child.Parent, Object)) return;
        child.MoveTo(null);
        SizeToFitContent();
    }

    protected override void Created()
    {
        _rectTransform = Object.Rectangle;
        DetermineContent();
    }

    protected override void SwitchedOn() => SizeToFitContent();
    protected override void Update() => UpdateLayout();
}
