namespace NV.Input;

/// <summary>Lets its object grow or shrink on the way from one place to another.</summary>
public class SizeByLocation : Component
{
    public Vector3 StartSize = Vector3.One, EndSize = Vector3.One;

    /// <summary>Where the way starts and ends in the world, along one axis.</summary>
    public float StartAt, EndtAt;

    /// <summary>Whether the way leads from left to right, not up from below.</summary>
    public bool IsX = true;

    /// <summary>Whether it begins with the size that it has.</summary>
    public bool UseDefaultScale;

    protected override void Created()
    {
        if (UseDefaultScale) StartSize = Object.LocalScale;
    }

    protected override void Update() => Object.LocalScale = Vector3.Lerp(StartSize, EndSize, Object.PartOfWay(StartAt, EndtAt, IsX));
}

/// <summary>Its object grows or shrinks on its way, from the size of its picture to its own.</summary>
public class ScaleToSizeByLocation : Component
{
    /// <summary>The size at the start, in units of the world.</summary>
    public Vector2 StartSize = Vector2.One;
    public float StartAt, EndtAt;
    public bool IsX = true;

    Vector3 _startScale, _endScale;

    protected override void Created()
    {
        _endScale = new(1, 1, Object.LocalScale.Z);
        Object.LocalScale = _startScale = SpriteHelpers.ScaleTo(Get<Sprite>()!, StartSize.X, StartSize.Y);
    }

    protected override void Update() => Object.LocalScale = Vector3.Lerp(_startScale, _endScale, Object.PartOfWay(StartAt, EndtAt, IsX));
}

static class Ways
{
    extension(SceneObject thing)
    {
        /// <summary>How much of the way is done: 0 at the start, and before it, to 1 at the end.</summary>
        public float PartOfWay(float start, float end, bool isX)
        {
            var at = isX ? thing.Position.X : thing.Position.Y;
            return at <= start ? 0 : at >= end ? 1 : (at - start) / (end - start);
        }
    }
}
