namespace NV.Managers;

/// <summary>Gathers what is below its object: switched off, the screen reader passes over all of it.</summary>
public class ScreenReaderGroup : Component
{
    /// <summary>Moves the focus to the first element that is there, if what it was on has gone.</summary>
    public void Refresh()
    {
        if (IsOn && ScreenReader.IsActive && Focus.Current == null) Focus.Step();
    }

    /// <summary>Called when an element says something else by now, which is heard if it has the focus.</summary>
    public void Refresh(ScreenReaderElement element)
    {
        if (IsOn && ReferenceEquals(Focus.Current, element.Object)) ScreenReader.Read(element.Object);
    }
}
