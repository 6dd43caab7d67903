using NV.Input;

namespace NV.Actions.Engine;

/// <summary>Lays out the children of an object in a row.</summary>
public class LayoutGroupLayout : MachineAction
{
    public Var<SceneObject?>? ObjectsParent;
    public Var<Vector2> LayoutDirection = Vector2.Zero;
    public Var<float> Padding = 0;
    public Var<bool> CenterOnParent = false, IncludeInactiveChildren = false, Shuffle = false;
    [Output] public Var<SceneObject?[]>? NewOrder;

    protected override void Enter()
    {
        if (ObjectsParent?.Value is { } parent) Start(Layout(parent));
        else
        {
            Log.Error("Missing object parent in " + Machine!.Name);
            Finish();
        }
    }

    IEnumerator<Wait> Layout(SceneObject parent)
    {
        List<SceneObject> objects = [.. parent.Children.Where(child => IncludeInactiveChildren.Value || child.IsActive)];
        yield return Wait.Frame;
        var group = parent.GetOrAdd<LayoutGroup>();
        group.Layout(objects, LayoutDirection.Value, Padding.Value, CenterOnParent.Value);
        if (Shuffle.Value)
        {
            SceneObject[] order = [.. group.ShuffleLocations(objects)]; // without a variable, "?." wouldn't even call it
            NewOrder?.Value = order;
        }
        Finish();
    }
}

/// <summary>Gives an interface image the proportions of its picture.</summary>
public class ResizeImageToSpriteAspectRatio : OneShotAction
{
    public Var<SceneObject?>? imageToResize;
    public ResizeMode resizeMode = ResizeMode.WidthControlsHeight;
    public float SpriteWidth, SpriteHeight;

    public enum ResizeMode { WidthControlsHeight = 1, HeightControlsWidth = 2 }

    protected override void Act()
    {
        if (Given(imageToResize) is not { Rectangle: { } rectangle } target || target.Get<Image>()?.Picture is not { } picture) return;
        if (resizeMode != ResizeMode.WidthControlsHeight)
        {
            Log.Info("Not yet implemented.");
            return;
        }
        (SpriteWidth, SpriteHeight) = (picture.Area.Width, picture.Area.Height);
        rectangle.Size = rectangle.Size with { Y = rectangle.Size.X * SpriteHeight / SpriteWidth };
    }
}

public class RectTranformResize : OneShotAction
{
    public Var<SceneObject?>? ObjectWithRectTransform;

    /// <summary>The new size; −1 keeps what it has.</summary>
    public Var<float> Width = -1, Height = -1;

    protected override void Act()
    {
        if (ObjectWithRectTransform?.Value?.Rectangle is { } rectangle)
            rectangle.Size = new(Width.Value == -1 ? rectangle.Size.X : Width.Value, Height.Value == -1 ? rectangle.Size.Y : Height.Value);
        else Log.Warning("No RectTransform components found.");
    }
}

/// <summary>Fits an object to the pixels again after its picture was changed.</summary>
public class RefitToPixels : OneShotAction
{
    public Var<SceneObject?>? gameObject;

    protected override void Act()
    {
        if (GivenOrOwn(gameObject) is not { } target) Log.Error("Invalid game object provided");
        else if (target.Get<FitToPixels>() is { } fit) fit.Fit();
        else Log.Error("No FitToPixels component on game object");
    }
}

/// <summary>Fits an object's picture into a size.</summary>
public class ScaleSpriteToSize : TargetAction
{
    public Var<Vector2> Size = Vector2.One;

    protected override void Act(SceneObject? target)
    {
        if (target.Live?.Get<Sprite>() is { } sprite) target!.LocalScale = SpriteHelpers.ScaleTo(sprite, Size.Value.X, Size.Value.Y);
        else Log.Warning("Game object does not contain a SpriteRenderer");
    }
}

/// <summary>Sizes a picture whose edges keep their width.</summary>
public class SetSlicedSpriteSize : OneShotAction
{
    public Var<SceneObject?>? SpriteRendererGameObject;
    public Var<Vector2> SpriteSize = Vector2.Zero;

    protected override void Act()
    {
        if (SpriteRendererGameObject?.Value?.Get<Sprite>() is { Mode: PictureMode.Stretched } sprite) sprite.Size = SpriteSize.Value;
        else Log.Warning("Set Sliced Sprite Size: gameobject is null, or doesn't have a sprite renderer set to sliced mode");
    }
}
