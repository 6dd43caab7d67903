using NV.Input;

namespace NV.Activities;

/// <summary>Lets the student read and hear something in Spanish or English.</summary>
public class TranslationSwitch : Component
{
    /// <summary>Raised when the student has chosen the other language.</summary>
    public event EventHandler? Changed;

    public bool IsSpanish { get; private set; } = true;

    protected override void Created()
    {
        foreach (var (i, button) in Object.Children.Index()) button.Get<Control>()?.Clicked += (_, _) => Choose(isSpanish: i == 0);
        Show();
    }

    void Choose(bool isSpanish)
    {
        if (isSpanish == IsSpanish) return;
        IsSpanish = isSpanish;
        Show();
        Changed.RaiseEvent(this, EventArgs.Empty);
    }

    void Show()
    {
        foreach (var (i, button) in Object.Children.Index()) button.ShowChosen(i == 0 == IsSpanish);
    }
}
