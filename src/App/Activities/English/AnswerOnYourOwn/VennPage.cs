namespace NV.Activities.AnswerOnYourOwn;

/// <summary>
/// What two things have, each for itself and together, in two circles. It lies over the picture with which the passage begins, for as long
/// as that page is open.
/// </summary>
public class VennPage : Component
{
    const int PictureGroup = 1;

    static readonly string[] _parts = ["Left", "Center", "Right"];

    internal StateMachine _gameplayFsm = null!;

    /// <summary>The object with all that is seen of it.</summary>
    internal SceneObject _diagram = null!;

    internal Label _leftHeader = null!, _rightHeader = null!;

    /// <summary>The texts on the left, for both and on the right; what lies behind the one that is asked for stands out.</summary>
    internal Label[] _texts = [];
    internal SceneObject[] _shades = [];

    bool _isAsked;

    public void Show()
    {
        _isAsked = _gameplayFsm.Get<bool>("HasVenn");
        if (!_isAsked) return;
        (_leftHeader.Text, _rightHeader.Text) = (Said("LeftVennHeader"), Said("RightVennHeader"));
        foreach (var (i, part) in _parts.Index())
        {
            var isShaded = _gameplayFsm.Get<bool>(part + "VennShaded");
            _texts[i].Text = isShaded ? "?" : Said(part + "VennText");
            _shades[i].IsActive = isShaded;
        }
    }

    /// <summary>Shows what was asked for where it belongs.</summary>
    public void Complete(string answer)
    {
        if (!_isAsked) return;
        foreach (var (text, shade) in _texts.Zip(_shades))
            if (shade.IsActive) text.Text = answer;
    }

    protected override void LateUpdate()
    {
        var pages = _gameplayFsm.Get<SceneObject?>("TTR_FSM").Live?.Get<StateMachine>();
        _diagram.IsActive = _isAsked && pages?.Get<int>("PageGroup") == PictureGroup;
    }

    string Said(string variable) => _gameplayFsm.Get<string>(variable) ?? "";
}
