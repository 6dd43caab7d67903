namespace NV.Actions.Engine;

/// <summary>Sets the order in which things are drawn: higher ones lie over lower ones.</summary>
public class SetDrawOrder : TargetAction
{
    public Var<int> sortingOrder = 0;

    /// <summary>Whether all that is shown on and below the object is meant.</summary>
    public bool recursive = true;

    protected override void Act(SceneObject? target)
    {
        if (target == null) Log.Error("Game object is invalid");
        else if (recursive) foreach (var visual in target.GetAllBelow<Visual>()) visual.Order = sortingOrder.Value;
        else if (target.Get<Visual>() is { } own) own.Order = sortingOrder.Value;
        else Log.Error("No sprite renderers found");
    }
}

public class SetTransformSiblingIndex : OneShotAction
{
    public Var<SceneObject?>? gameObject;
    public Var<int> index = 0;

    protected override void Act()
    {
        if (GivenOrOwn(gameObject) is { Parent: { } parent } target)
            target.Index = System.Math.Clamp(index.Value, 0, parent.Children.Count - 1);
    }
}

/// <summary>Brings an object to where another is.</summary>
public class SetPositionTo : OneShotAction
{
    public Var<SceneObject?>? Source, Target;
    public Var<bool> WorldSpace = true;

    /// <summary>Whether the depth is set, too; otherwise it keeps its own.</summary>
    public Var<bool> SetZ = false;
    public Var<Vector3> Offset = Vector3.Zero;

    protected override void Act()
    {
        if (Given(Source) is not { } thing || Given(Target) is not { } target) return;
        var place = (WorldSpace.Value ? target.Position : target.LocalPosition) + Offset.Value;
        if (!SetZ.Value) place.Z = WorldSpace.Value ? thing.Position.Z : thing.LocalPosition.Z;
        if (WorldSpace.Value) thing.Position = place;
        else thing.LocalPosition = place;
    }
}

/// <summary>Moves objects of equal size into a row across a rectangle.</summary>
public class MoveAllToPosition : OneShotAction
{
    public Var<SceneObject?[]> Source = Array.Empty<SceneObject?>();
    public Var<Rect> Target = default(Rect);
    public float Duration;

    protected override void Act()
    {
        var objects = Source.Value;
        if (objects.FirstOrDefault().Live is not { } first || first.Get<Sprite>()?.Picture is not { } picture) return;
        var (area, width) = (Target.Value, first.Scale.X * picture.Texture.Width / picture.PixelsPerUnit);
        var gap = (area.Width - objects.Length * width) / (objects.Length + 1);
        var x = area.X + gap + width / 2;
        foreach (var target in objects)
        {
            if (target == null) continue;
            Tween.Move(target, new(x, area.Y - area.Height / 2, -1), Duration);
            x += width + gap;
        }
    }
}

/// <summary>Gives an object another picture, in all its states.</summary>
public class SetSprite : OneShotAction
{
    public Var<SceneObject?>? gameObject;
    public Var<Picture?>? Sprite;

    protected override void Act()
    {
        if (Sprite?.Value is { } picture) GivenOrOwn(gameObject).Live?.Show(picture);
    }
}

public class ClearSprite : OneShotAction
{
    public Var<SceneObject?>? gameObject;

    protected override void Act() => GivenOrOwn(gameObject).Live?.Show(null);
}

public class GetSprite : OneShotAction
{
    public Var<SceneObject?>? gameObject;
    [Output] public Var<Picture?>? Sprite;

    protected override void Act()
    {
        if (GivenOrOwn(gameObject) is not { } target) return;
        if (target.Get<Image>() is { } image) Sprite?.Value = image.Picture;
        else if (target.Get<Sprite>() is { } sprite) Sprite?.Value = sprite.Picture;
    }
}

static class ShownPictures
{
    extension(SceneObject target)
    {
        public void Show(Picture? picture)
        {
            target.Get<Sprite>()?.Picture = picture;
            target.Get<Image>()?.Picture = picture;
            target.Get<NV.Input.NVButton>()?.SetAllSprites(picture);
            if (target.Get<PolygonCollider>() is not { } outline) return;
            outline.Destroy(); // a new one takes the outline of the picture
            target.Add(new PolygonCollider());
        }
    }
}
