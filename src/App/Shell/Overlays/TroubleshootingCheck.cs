namespace NV.Managers;

/// <summary>Says whether something works.</summary>
public class TroubleshootingCheck : Component
{
    internal SceneObject _works, _fails;
    internal Label _state;
    internal Color _worksColor, _failsColor;

    public void Show(string state, bool works)
    {
        (_works.IsActive, _fails.IsActive) = (works, !works);
        (_state.Text, _state.Color) = (state, works ? _worksColor : _failsColor);
    }
}
