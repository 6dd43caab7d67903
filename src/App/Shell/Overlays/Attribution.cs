using NV.Input;

namespace NV.Managers;

/// <summary>Tells whose work the application contains.</summary>
public class Attribution : Overlay
{
    internal TextAsset _sourceText, _sourceTextSpanish;
    internal Clickable _closeButton, _bgButton;
    internal Label _text;

    protected override SceneObject? MainButton => _closeButton.Object;

    public void Open()
    {
        _text.Text = ShellTexts.Language.Choose(_sourceText, _sourceTextSpanish).Text;
        Enter(Object);
    }

    public void Close() => Leave();

    protected override void GoBack() => Leave();

    protected override void Created()
    {
        _closeButton.PointerClick += OnClose;
        _bgButton.PointerClick += OnClose;
    }

    void OnClose(object? sender, PointerEventArgs args) => Leave();
}
