namespace NV.Input;

/// <summary>Moves its object by two pads: one for each direction.</summary>
public class EtchALine : Component
{
    /// <summary>How many degrees of a turn move it by one unit.</summary>
    const float PerUnit = 1000;

    internal JoyPad _xInput, _yInput;

    protected override void Started()
    {
        _xInput.OnRotationEvent += MoveX;
        _yInput.OnRotationEvent += MoveY;
    }

    protected override void Destroyed()
    {
        _xInput.Live?.OnRotationEvent -= MoveX;
        _yInput.Live?.OnRotationEvent -= MoveY;
    }

    void MoveX(object? sender, JoyPadEventArgs args) => Object.Position -= new Vector3(args.Rotation / PerUnit, 0, 0);
    void MoveY(object? sender, JoyPadEventArgs args) => Object.Position += new Vector3(0, args.Rotation / PerUnit, 0);
}
