namespace NV.Managers;

/// <summary>Tells when somebody has let go of the slider on its object.</summary>
public class SliderHelper : Component
{
    public event EventHandler? SliderDoneMoving;

    protected override void Created() => Get<Slider>()!.Released += OnReleased;

    void OnReleased(object? sender, EventArgs args) => SliderDoneMoving.RaiseEvent(this, EventArgs.Empty);
}
