namespace NV.Engine;

/// <summary>
/// A component that takes pointer events. The object hit gets them, or its nearest ancestor with such a component, also while
/// the component is switched off. On release: up, then click, then the end of the drag.
/// </summary>
public interface IPointerHandler;

public interface IPointerDown : IPointerHandler { void PointerDown(PointerEvent e); }
public interface IPointerUp : IPointerHandler { void PointerUp(PointerEvent e); }
public interface IPointerClick : IPointerHandler { void PointerClick(PointerEvent e); }
public interface IPointerEnter : IPointerHandler { void PointerEnter(PointerEvent e); }
public interface IPointerExit : IPointerHandler { void PointerExit(PointerEvent e); }
public interface IDragStart : IPointerHandler
{
    void DragStart(PointerEvent e);

    /// <summary>Whether it can also be tapped, by fingers that slip a little.</summary>
    bool IsTapped => false;
}

public interface IDrag : IPointerHandler { void Drag(PointerEvent e); }
public interface IDragEnd : IPointerHandler { void DragEnd(PointerEvent e); }
public interface IPointerScroll : IPointerHandler { void PointerScroll(PointerEvent e); }
