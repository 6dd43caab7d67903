namespace NV.FSMActions.Accessibility;

/// <summary>Does something with the screen reader's element of an object, while the reader is on.</summary>
public abstract class ElementAction : OneShotAction
{
    internal const string Missing = "This element should have an accessible Element";

    protected abstract SceneObject? Target { get; }

    protected abstract void Act(ScreenReaderElement element);

    protected sealed override void Act()
    {
        if (!ScreenReader.IsOn) return;
        if (Target.Live?.Get<ScreenReaderElement>() is { } element) Act(element);
        else Log.Warning(Missing);
    }
}
