using NVEAutomation;

namespace NV.Actions.Input;

/// <summary>Waits until the student has written something and pressed Enter.</summary>
public class WaitForInputField : WaitingAction
{
    public Var<SceneObject?>? InputField;
    [Output] public Var<string>? StoreSubmittedText;

    /// <summary>What the auto-player writes; something else if it is to be wrong.</summary>
    public Var<string> ExpectedText = "";

    TextField? _field;

    protected override bool Listen()
    {
        _field = InputField?.Value?.Get<TextField>();
        if (_field == null)
        {
            Log.Warning("InputField component not found.");
            return false;
        }
        _field.Submitted += OnSubmitted;
        if (ExpectedText.Value != "" && AutomationManager.Instance is { IsOn: true } player) _field.Text = ExpectedText.Value
            + (player.UseCorrect ? "" : "WRONG");
        return true;
    }

    protected override void StopListening()
    {
        if (_field != null) _field.Submitted -= OnSubmitted;
        _field = null;
    }

    void OnSubmitted(object? sender, string text)
    {
        StoreSubmittedText?.Value = text;
        Report();
    }
}
