namespace NV.Managers;

/// <summary>Reads aloud what is on the screen; so far only whether it should.</summary>
public static class ScreenReader
{
    static readonly PerRun<bool> _isOn = new();

    public static bool IsOn { get => _isOn.Value; set => _isOn.Value = value; }
}
