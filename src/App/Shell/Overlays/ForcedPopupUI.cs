using NV.Input;
using NV.Network.MediaSet;

namespace NV.Managers;

/// <summary>A notice that the application's configuration wants everybody to see.</summary>
public class ForcedPopupUI : Overlay
{
    public const string ConfigKeyHardError = "Notification_Error", ConfigKeyPopup = "Notification_Popup";

    internal Label _text;
    internal SceneObject _buttonGO;
    internal Visual _buttonBorderImage;

    protected override bool PausesGame => false;
    protected override SceneObject? MainButton => _buttonGO;

    protected override void GoBack() => Leave();

    protected override void Created()
    {
        _buttonGO.Get<Clickable>()!.PointerClick += OnClose;
        GlobalEventManager.WhenPresent(hub => hub.MetaLoaded += OnMetaLoaded);
    }

    protected override void Destroyed()
    {
        base.Destroyed();
        if (GlobalEventManager.Instance is { } hub) hub.MetaLoaded -= OnMetaLoaded;
    }

    void OnMetaLoaded(object? sender, EventArgs args)
    {
        var configuration = ActivityMetaManager.Instance!;
        if (configuration.GetConfigOrDefault(ConfigKeyHardError, "", false) is { Length: > 0 } error)
        {
            Show(error);
            _buttonBorderImage.Color = new(1, 0, 0);
            Log.Warning("Notification Popup Error displayed: " + error);
        }
        else if (configuration.GetConfigOrDefault(ConfigKeyPopup, "", false) is { Length: > 0 } notice)
        {
            Show(notice);
            _buttonGO.IsActive = true;
            Log.Warning("Notification Popup Log displayed: " + notice);
        }
        else Leave(); // what was wrong is over
    }

    internal void Show(string text)
    {
        _text.Text = text;
        Enter(Object);
    }

    void OnClose(object? sender, PointerEventArgs args) => Leave();
}
