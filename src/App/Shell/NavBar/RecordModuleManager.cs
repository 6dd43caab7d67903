using NV.Input;

namespace NV.Managers;

/// <summary>The bar's part for recording one's voice; it has no buttons yet.</summary>
public class RecordModuleManager : Component
{
    internal Clickable? _recordButton, _replayRecordingButton;

    public void ResetToDefaultState() { }
}
