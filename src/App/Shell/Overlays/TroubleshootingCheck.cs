namespace NV.Managers;

/// <summary>Says whether something works.</summary>
public class TroubleshootingCheck : Component
{
    internal SceneObject _works, _fails;
    internal ShellText _state;
    internal Color _worksColor, _failsColor;

    public void Show(ShellMessage state, bool works)
    {
        (_works.IsActive, _fails.IsActive) = (works, !works);
        (_state.Text, _state.Label.Color) = (state, works ? _worksColor : _failsColor);
    }
}
