/*
 * Lets an action choose by an enum value which event of a Clickable it listens to. The number of
 * the value is the index into a table of functions that add or remove a handler, and Subscribe and
 * Unsubscribe look them up there. A handler must be removed with the same value that it was added
 * with.
 */
using NV.Input;

namespace NV.Actions.Input;

/// <summary>What can be done with a <see cref="Clickable"/>.</summary>
public enum InteractionStates { PointerClick, PointerDown, PointerUp, PointerEnter, PointerExit, DragStart, Drag, DragEnd, None }

static class Interactions
{
    /// <summary>
    /// C# events can't be passed around as values, so each += and -= is wrapped in a function of
    /// this shape.
    /// </summary>
    delegate void Change(Clickable clickable, EventHandler<PointerEventArgs> handler);

    /// <summary>
    /// Must keep the order of InteractionStates: DragStart is 5, and so is its entry here. None,
    /// the last, has functions that do nothing, so callers need no check for it.
    /// </summary>
    static readonly (Change Add, Change Remove)[] _events =
    [
        ((clickable, handler) => clickable.PointerClick += handler, (clickable, handler) => clickable.PointerClick -= handler),
        ((clickable, handler) => clickable.PointerDown += handler, (clickable, handler) => clickable.PointerDown -= handler),
        ((clickable, handler) => clickable.PointerUp += handler, (clickable, handler) => clickable.PointerUp -= handler),
        ((clickable, handler) => clickable.PointerEnter += handler, (clickable, handler) => clickable.PointerEnter -= handler),
        ((clickable, handler) => clickable.PointerExit += handler, (clickable, handler) => clickable.PointerExit -= handler),
        ((clickable, handler) => clickable.DragStart += handler, (clickable, handler) => clickable.DragStart -= handler),
        ((clickable, handler) => clickable.Drag += handler, (clickable, handler) => clickable.Drag -= handler),
        ((clickable, handler) => clickable.DragEnd += handler, (clickable, handler) => clickable.DragEnd -= handler),
        (static (_, _) => { }, static (_, _) => { }),
    ];

    extension(Clickable clickable)
    {
        public void Subscribe(InteractionStates to, EventHandler<PointerEventArgs> handler) => _events[(int)to].Add(clickable, handler);
        public void Unsubscribe(InteractionStates from, EventHandler<PointerEventArgs> handler) => _events[(int)from]
            .Remove(clickable, handler);
    }
}
