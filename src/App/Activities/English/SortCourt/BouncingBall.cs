using NV.Input;

namespace NV.Activities;

/// <summary>How a ball moves: it hops to and fro in its own rhythm, unless somebody holds it.</summary>
public class BouncingBall : Component
{
    /// <summary>The measures of a hop, in seconds and units.</summary>
    const float HopTime = 1.4f, Floor = -0.35f, Top = 1.1f, Reach = 0.2f, MoveTime = 0.4f;

    /// <summary>What is held lies before all else.</summary>
    internal const int Settled = 1, Flying = 3, Held = 10;

    internal Sprite _body = null!;
    internal Picture[] _bodies = [];
    internal SceneObject _shadow = null!;

    SortingGroup _order = null!;
    Vector3 _from, _to;
    float _lane, _part, _speed = 1;
    bool _isBouncing, _wasHeld;

    /// <summary>The ball's place in the data, from 1 on.</summary>
    public int Number { get; set; }

    /// <summary>How often the ball has been dropped into a ring.</summary>
    public int Tries { get; set; }

    /// <summary>Whether the ball has come into play.</summary>
    public bool IsThere { get; private set; }

    /// <summary>Whether the child has heard what the ball says.</summary>
    public bool IsHeard { get; set; }

    /// <summary>The middle of the ball's own part of the court.</summary>
    public float Lane => _lane;

    /// <summary>Lets the ball come into play.</summary>
    public void Enter(float lane)
    {
        (_lane, IsThere) = (lane, true);
        _speed = 1 + 0.06f * MathF.Sin(lane * 5); // no two hop together
        Object.Position = Object.Position with { X = lane < 0 ? -4.5f : 4.5f, Y = Top };
        Tween.Scale(Object, 1, MoveTime);
        Get<StateMachine>()!.Send("Start");
    }

    /// <summary>Lets the ball hop on from where it is.</summary>
    public void Bounce()
    {
        (_from, _part, _isBouncing) = (Object.LocalPosition, 0, true);
        _to = _from with { X = _lane - Reach, Y = Floor };
        _order.Order = Flying;
    }

    public void Stop()
    {
        _isBouncing = _shadow.IsActive = false;
        Object.LocalScale = Vector3.One;
        _order.Order = Held;
    }

    /// <summary>Lets the ball lie still, to be heard.</summary>
    public void LieAt(Vector3 place)
    {
        _order.Order = Flying;
        Object.LocalPosition = place;
        Tween.Scale(Object, 1, MoveTime);
    }

    /// <summary>Shows the ball beside others of its kind.</summary>
    public void Review(SceneObject panel, Vector3 place)
    {
        Stop();
        Get<DragTile>()!._right.IsActive = false;
        Object.MoveTo(panel);
        Tween.MoveLocal(Object, place, MoveTime);
        Tween.Scale(Object, 1, MoveTime);
    }

    protected override void Created()
    {
        _order = Get<SortingGroup>()!;
        _body.Picture = _bodies.GetRandomObject();
        _body.Object.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, Chance.Float(-0.14f, 0.14f));
    }

    /// <summary>Whether the screen reader goes from ball to ball, which rest meanwhile.</summary>
    static bool IsListenedTo => ScreenReader.IsOn && Focus.IsShown && Focus.Current?.Get<BouncingBall>() != null;

    /// <summary>Whether the ball is in the middle of its hop, where it covers nothing.</summary>
    bool IsHigh => _from.Y <= Floor && _part is > 0.4f and < 0.6f;

    protected override void Update()
    {
        var isHeld = Dragable.Selected == Object;
        if (_wasHeld && !isHeld && _isBouncing) Bounce(); // keys move it, too
        _wasHeld = isHeld;
        _shadow.IsActive = _isBouncing && !isHeld;
        if (!_isBouncing || isHeld || (IsListenedTo && IsHigh)) return;
        _part += Clock.Delta / HopTime * _speed;
        if (_part >= 1)
        {
            _part -= 1;
            (_from, _to) = (_to, _to with { X = 2 * _lane - _to.X });
        }
        var height = Math.Max(0.15f, Top - (_from.Y + _to.Y) / 2);
        Object.LocalPosition = Vector3.Lerp(_from, _to, _part) + new Vector3(0, 4 * height * _part * (1 - _part), 0);
        const float Ground = 0.09f;
        var squash = 0.1f * Math.Max(0, 1 - Math.Min(_from.Y > Floor ? 1 : _part, 1 - _part) / Ground);
        Object.LocalScale = new(1 + squash, 1 - squash, 1);
        _shadow.Position = new(Object.Position.X, Floor - 0.5f, _shadow.Position.Z);
    }
}
