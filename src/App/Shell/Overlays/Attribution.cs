using NV.Input;

namespace NV.Managers;

/// <summary>Tells whose work the application contains.</summary>
public class Attribution : Overlay
{
    internal TextAsset _sourceText;
    internal Clickable _closeButton, _bgButton;
    internal Label _text;

    protected override SceneObject? MainButton => _closeButton.Object;

    public void Open() => Enter(Object);
    public void Close() => Leave();

    protected override void GoBack() => Leave();

    protected override void Created()
    {
        _closeButton.PointerClick += OnClose;
        _bgButton.PointerClick += OnClose;
        _text.Text = _sourceText.Text;
    }

    void OnClose(object? sender, PointerEventArgs args) => Leave();
}
