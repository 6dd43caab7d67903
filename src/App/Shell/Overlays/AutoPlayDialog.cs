using NV.Input;

namespace NV.Managers;

/// <summary>Waits for a click before something goes on that needs one.</summary>
public class AutoPlayDialog : Overlay
{
    internal SceneObject _dialogRoot;
    internal Clickable _continueButton;

    public event Action? OnClose;

    public bool IsOpen => _dialogRoot.IsActiveInScene;

    protected override bool PausesGame => false;
    protected override SceneObject? MainButton => _continueButton.Object;

    public void Open()
    {
        Log.Info("Opening autoplay");
        if (!IsOpen) Enter(_dialogRoot);
    }

    public void Close()
    {
        if (!IsOpen) return;
        Leave();
        if (OnClose == null) return;
        Log.Info("Sending OnClose");
        Callbacks.Run(OnClose);
    }

    protected override void GoBack() => Close();

    protected override void Created() => _continueButton.PointerClick += Continue;

    void Continue(object? sender, PointerEventArgs args)
    {
        Log.Info("Closing autoplay");
        Close();
    }
}
