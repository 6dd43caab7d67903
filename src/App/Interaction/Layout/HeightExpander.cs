namespace NV.Common;

/// <summary>Makes its object as high as all that is right below it together.</summary>
public class HeightExpander : Component
{
    public void UpdateLayout()
    {
        if (Object.Rectangle is not { } own) return;
        var height = 0f;
        foreach (var child in Object.Children)
        {
            if (child.Rectangle is not { } rectangle) continue;
            child.Get<HeightExpander>()?.UpdateLayout();
            child.Get<ExpandableScrollContent>()?.UpdateLayout();
            height += rectangle.Size.Y;
        }
        if (own.Size.Y != height) own.Size = own.Size with { Y = height };
    }

    protected override void Update() => UpdateLayout();
}
