namespace NV.Managers;

/// <summary>Gathers what is below its object: switched off, the screen reader passes over all of it.</summary>
public class ScreenReaderGroup : Component
{
    /// <summary>What the focus was on may be gone: it goes to the first element that is there.</summary>
    public void Refresh()
    {
        if (IsOn && ScreenReader.IsActive && Focus.Current == null) Focus.Step();
    }

    /// <summary>An element says something else by now, which is heard if it has the focus.</summary>
    public void Refresh(ScreenReaderElement element)
    {
        if (IsOn && ReferenceEquals(Focus.Current, element.Object)) ScreenReader.Read(element.Object);
    }
}
