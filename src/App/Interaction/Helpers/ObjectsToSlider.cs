namespace NV.Common;

/// <summary>Shows how full something is by how many of the objects right below are to be seen.</summary>
public class ObjectsToSlider : Component
{
    /// <summary>How full it is, from 0 to 1.</summary>
    public float Value;

    /// <summary>Whether the last one is to be seen in part.</summary>
    public bool TweenScale;

    float _shown;

    public void SetSlider(float value, bool tweenScale)
    {
        var children = Object.Children;
        var full = children.Count * value;
        var whole = (int)MathF.Round(full);
        for (var i = 0; i < children.Count; i++)
        {
            children[i].IsActive = i < whole || (i == whole && tweenScale);
            children[i].LocalScale = i < whole ? Vector3.One : Vector3.One with { Y = Math.Max(0, full - whole + (whole == 0 ? 0 : 0.5f)) };
        }
    }

    protected override void Started() => Show();

    protected override void Update()
    {
        if (Value != _shown) Show();
    }

    void Show()
    {
        _shown = Value;
        SetSlider(Value, TweenScale);
    }
}
