using NV.Input;

namespace NV.Actions.Input;

/// <summary>Waits until something below an object is touched, and keeps where that was.</summary>
public class GetMousePositionOnInput : PointerWait
{
    public Var<SceneObject?>? ParentObject;
    [Output] public Var<Vector3>? InputWorldPosition;
    [Output] public Var<Vector2>? InputScreenPosition;

    public GetMousePositionOnInput() => EventToCall = null;

    protected override bool Listen()
    {
        foreach (var clickable in ParentObject?.Value?.GetAllBelow<Clickable>(withInactive: true) ?? []) Await(clickable);
        if (Clickables.Count > 0) return true;
        Log.Warning($"Requires an object with Clickable children! {Machine!.Describe()} has none.");
        return false;
    }

    protected internal override string? ErrorCheck() => CheckParent(ParentObject) ?? base.ErrorCheck();

    protected override void Store(Clickable touched, PointerEvent? pointer)
    {
        if (pointer == null) return;
        InputWorldPosition?.Value = pointer.Hit.World;
        InputScreenPosition?.Value = pointer.Hit.Screen;
    }
}

/// <summary>Keeps where the pointer is, once or in every frame.</summary>
public class GetMouseScreenPosition : MachineAction
{
    [Output] public Var<Vector2>? StoreScreenPointerPosition;
    [Output] public Var<float>? StorePointerXPosition, StorePointerYPosition;
    public bool EveryFrame;

    protected override void Enter()
    {
        Update();
        if (!EveryFrame) Finish();
    }

    protected override void Update()
    {
        var place = Pointer.Position;
        StoreScreenPointerPosition?.Value = place;
        StorePointerXPosition?.Value = place.X;
        StorePointerYPosition?.Value = place.Y;
    }
}

/// <summary>Shows the pointer as a picture, hides it, or gives it its usual look.</summary>
public class SetMouseCursor : OneShotAction
{
    public Var<Texture?>? CursorTexture;

    /// <summary>The pixel that points, from the upper left.</summary>
    public Var<Vector2> Hotspot = default(Vector2);
    public Var<bool> CursorVisible = true;

    /// <summary>Has no effect: the system always draws it.</summary>
    public Var<bool> AllowHardwareCursor = false;

    protected override void Act()
    {
        PointerLook.IsVisible = CursorVisible.Value;
        PointerLook.Set(CursorTexture?.Value, Hotspot.Value);
    }
}

/// <summary>Lays a collider over a word of a text.</summary>
public class FitBoxColliderToWordText : MachineAction
{
    public Var<SceneObject?>? ColliderObject, SmartText;
    public Var<string> Word = "";
    public Var<int> Occurrence = 0;

    /// <summary>How much height is added above the word.</summary>
    public Var<float> ExtraHeight = 0;

    /// <summary>Whether a part of a word will do.</summary>
    public Var<bool> SearchWithSubstring = false;

    protected override void Enter()
    {
        if (SmartText?.Value?.Get<SmartText>() is { } text && ColliderObject?.Value?.Get<BoxCollider>() is { } collider)
        {
            Start(Fit(text, collider));
            return;
        }
        Log.Warning("A smart text or a box collider was not provided");
        Finish();
    }

    IEnumerator<Wait> Fit(SmartText text, BoxCollider collider)
    {
        yield return Wait.Frame;
        var place = SearchWithSubstring.Value ? text.SubstringRect(Word, Occurrence) : text.WordRect(Word, Occurrence);
        place = new(place.X, place.Y, place.Width, place.Height + ExtraHeight);
        collider.Object.Position = new(place.Center, collider.Object.Position.Z);
        (collider.Size, collider.Offset) = (place.Size, default);
        Finish();
    }
}
