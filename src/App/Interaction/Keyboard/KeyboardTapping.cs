namespace NV.Input;

/// <summary>Lets Enter tap a thing that is no button. Actions that wait for taps add it.</summary>
public sealed class KeyboardTapping : KeyboardTarget
{
    /// <summary>Whether keys can tap it: what can be dragged now is taken in place of that.</summary>
    protected override bool CanUse => Get<Clickable>() is { Enabled: true } && Get<Dragable>() is not { IsOn: true };

    /// <summary>Lets keys get to something that can be tapped.</summary>
    public static void Reach(Clickable thing)
    {
        if (!thing.Object.GetAll<IFocusable>().Any(static focusable => focusable is not (ScreenReaderElement or KeyboardPlacing))
            && thing.Get<Dragable>() is not { IsOn: true })
            thing.Object.Add(new KeyboardTapping());
    }

    protected override void Use()
    {
        Get<Clickable>()!.Tap(SyntheticPointer.EventAt(SyntheticPointer.PlaceOf(Object)));
        if (Focus.Current == null) Focus.Set(Object); // unless somebody has moved it on
    }

    protected override bool Move(Vector2 direction) => false;
}
