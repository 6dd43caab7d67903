/*
 * Connects state machine actions with drawing sheets, and with pictures to pick a colour from. The
 * actions and waits on a sheet get it through AreaOf and hand it to an overload that takes a
 * DrawingArea, so subclasses only handle a sheet that was found. The waits subscribe when their
 * state is entered and unsubscribe when it is left, and turn the sheet's events into machine
 * events in between. InsertDrawingAreaSpriteIntoText measures a text and lays the picture over its
 * blank, while ColorPicker follows a drag and maps each pointer position to a pixel.
 */
using System.Text.RegularExpressions;
using NV.Effects;
using NV.Input;

namespace NV.Actions.Input;

/// <summary>Something about a sheet on which students draw.</summary>
public abstract class DrawingAction : OneShotAction
{
    public Var<SceneObject?>? DrawingArea;

    protected abstract void Act(DrawingArea area);

    protected sealed override void Act()
    {
        if (AreaOf(DrawingArea?.Value) is { } area) Act(area);
    }

    /// <summary>
    /// A missing object and an object without the component end in the same warning and in null, so
    /// callers need only one check.
    /// </summary>
    internal static DrawingArea? AreaOf(SceneObject? target)
    {
        if (target?.Get<DrawingArea>() is { } area) return area;
        Log.Warning("Object does not have a DrawingAarea component");
        return null;
    }
}

public class EraseDrawingArea : DrawingAction
{
    protected override void Act(DrawingArea area) => area.Erase();
}

/// <summary>Keeps a picture of the drawing.</summary>
public class CopyDrawingArea : DrawingAction
{
    [Output] public Var<Picture?>? Sprite;

    protected override void Act(DrawingArea area) => Sprite?.Value = area.GetDrawing();
}

/// <summary>Waits for something that happens on a sheet on which students draw.</summary>
public abstract class DrawingWait : ListeningAction
{
    public Var<SceneObject?>? DrawingArea;

    /// <summary>
    /// The sheet that was subscribed to, kept because the variable may name another one by the time
    /// the state is left.
    /// </summary>
    DrawingArea? _area;

    /// <summary>
    /// Turns round the default of the base: the action finishes on entry, yet keeps sending its
    /// event for each occurrence until the state is left. With Wait set to true, the first
    /// occurrence finishes it.
    /// </summary>
    protected DrawingWait() => Wait = false;

    protected abstract void Listen(DrawingArea area);
    protected abstract void StopListening(DrawingArea area);

    protected sealed override bool Listen()
    {
        _area = DrawingAction.AreaOf(DrawingArea?.Value);
        if (_area != null) Listen(_area);
        // Without a sheet this is false, and Enter then finishes the action instead of holding the
        // state up.
        return _area != null;
    }

    protected sealed override void StopListening()
    {
        // Exit gets here even if Listen found no sheet, so the field may be null.
        if (_area.Live is { } area) StopListening(area);
    }
}

/// <summary>Waits until a line begins.</summary>
public class WaitForDrawingAreaDrawBegan : DrawingWait
{
    public string DrawingBeganEvent = "";

    protected override void Listen(DrawingArea area) => area.DrawingBegan += OnDrawing;
    protected override void StopListening(DrawingArea area) => area.DrawingBegan -= OnDrawing;

    void OnDrawing(object? sender, EventArgs args) => Report(DrawingBeganEvent);
}

/// <summary>Waits until a line ends.</summary>
public class WaitForDrawingAreaDrawEnded : DrawingWait
{
    public string DrawingEndedEvent = "";

    protected override void Listen(DrawingArea area) => area.DrawingEnded += OnDrawing;
    protected override void StopListening(DrawingArea area) => area.DrawingEnded -= OnDrawing;

    void OnDrawing(object? sender, EventArgs args) => Report(DrawingEndedEvent);
}

/// <summary>Waits until the sheet is wiped clean.</summary>
public class WaitForDrawingAreaErased : DrawingWait
{
    public string ErasedEvent = "";

    protected override void Listen(DrawingArea area) => area.Erased += OnErased;
    protected override void StopListening(DrawingArea area) => area.Erased -= OnErased;

    void OnErased(object? sender, EventArgs args) => Report(ErasedEvent);
}

/// <summary>Puts the drawing into a sentence, in the place of its first blank ("_ _ _").</summary>
public partial class InsertDrawingAreaSpriteIntoText : OneShotAction
{
    public Var<SceneObject?>? DrawingAreaObject;

    /// <summary>The object that shows the drawing.</summary>
    public Var<SceneObject?>? DrawingAreaSpriteObject;
    public Var<SceneObject?>? TextToInsertWordObject;

    /// <summary>
    /// Matches underscores with exactly one space between them. In "a _ _ _ b" the match begins at
    /// index 2 and is 5 long; of "__" only the first underscore is taken.
    /// </summary>
    [GeneratedRegex("_( _)*")]
    private static partial Regex Blank { get; }

    protected override void Act()
    {
        var text = TextToInsertWordObject?.Value?.Get<SmartText>();
        // A missing text is searched as an empty one, which has no match; the checks below test
        // the text before the blank, so the warning names the real cause.
        var blank = Blank.Match(text?.Text ?? "");
        var (area, sprite) = (DrawingAreaObject?.Value?.Get<DrawingArea>(), DrawingAreaSpriteObject?.Value?.Get<Sprite>());
        if (area == null) Log.Warning("Drawing Area Object missing DrawingArea");
        else if (text == null) Log.Warning("Text To Insert Word Object missing SmartText");
        else if (!blank.Success) Log.Warning("Text does not contain a valid underscore pattern (\"_ _ _\")");
        else if (sprite is not { Picture: { } picture }) Log.Warning("The object for the drawing has no sprite renderer");
        else
        {
            var layout = text.TextComponent.Layout;
            // The regex counts in the string, the layout in its own characters, hence the
            // conversion of the index. This has to be measured before the text is changed at the
            // end.
            var place = text.CreateRectFromCharInfo(layout.CharacterOfText(blank.Index), blank.Length);
            var bounds = layout.Bounds;
            var (height, bottom) = (bounds.Height * text.Object.Scale.Y, text.Object.ToWorld(new(0, bounds.Bottom, 0)).Y);
            var (shape, pivot) = (area.Object.LocalScale, area.GetPivotPoint());
            // Makes the picture as tall as the text's bounds, with the proportions of the sheet.
            // With a sheet of 4 by 2, a height of 1 and a picture 2 high, scale is 0.5 and the
            // sprite is scaled by 1 and 0.5.
            var scale = height / picture.Size.Y;
            sprite.Object.LocalScale = new(shape.X / shape.Y * scale, scale, 1);
            // The pivot is used as a fraction of the place: with a left edge of 2, a width of 3
            // and a pivot of 0.5, X becomes 3.5.
            sprite.Object.Position = new(place.Left + pivot.X * place.Width, bottom + pivot.Y * height, -0.1f);
            // The underscores turn transparent but stay in the text, so they keep the room that
            // the picture covers. Removing them would let the following words move below it.
            text.Text = text.Text.Replace(blank.Value, $"<alpha=#00>{blank.Value}<alpha=#FF>", StringComparison.Ordinal);
        }
    }
}

/// <summary>Takes the colour at which the student points in a picture, for as long as its state lasts.</summary>
public class ColorPicker : MachineAction
{
    public Var<SceneObject?>? ColliderGameObject;

    /// <summary>The one that shows the picture; the main one if left out.</summary>
    public Var<Camera?>? Camera;
    [Output] public Var<Color>? SelectedColor;

    /// <summary>
    /// Kept so that Exit unsubscribes from the object that Enter subscribed to.
    /// </summary>
    Clickable? _clickable;

    protected override void Enter()
    {
        _clickable = ColliderGameObject?.Value?.Get<Clickable>();
        // Takes a colour at once from where the pointer already is, without waiting for a drag.
        Pick(Pointer.Position);
        _clickable.Live?.DragStart += OnDrag;
        _clickable.Live?.Drag += OnDrag;
    }

    protected override void Exit()
    {
        _clickable.Live?.DragStart -= OnDrag;
        _clickable.Live?.Drag -= OnDrag;
    }

    void OnDrag(object? sender, PointerEventArgs args)
    {
        if (args.EventData is { } pointer) Pick(pointer.Position);
    }

    /// <summary>
    /// Goes from screen to world, to the target's own space, to a fraction of the picture and at
    /// last to a pixel. If something needed is missing, SelectedColor keeps its value.
    /// </summary>
    void Pick(Vector2 place)
    {
        if (ColliderGameObject?.Value is not { LookPicture: { } picture } target || ObjectColor.CarrierOf(target) is not { } look
            || (Camera?.Value ?? NV.Engine.Camera.Main) is not { } camera) return;
        var local = target.ToLocal(camera.ScreenToWorld(place));
        // For an extent from -2, -1 with a size of 4 by 2, the local point 1, 0 becomes 0.75, 0.5.
        var part = (new Vector2(local.X, local.Y) - new Vector2(look.Extent.Left, look.Extent.Bottom)) / look.Extent.Size;
        // Outside the picture the colour picked last stays.
        if (part is not { X: >= 0 and < 1, Y: >= 0 and < 1 }) return;
        // A flipped sprite shows its pixels mirrored, so 0.75 across the screen is 0.25 across the
        // picture.
        if (look is Sprite sprite) part = new(sprite.FlipX ? 1 - part.X : part.X, sprite.FlipY ? 1 - part.Y : part.Y);
        var area = picture.Area;
        // The picture may be just an area of its texture: with a left edge of 64, a width of 32
        // and a part of 0.25, column 72 is read.
        SelectedColor?.Value = picture.Texture[(int)(area.Left + part.X * area.Width), (int)(area.Bottom + part.Y * area.Height)];
    }
}
