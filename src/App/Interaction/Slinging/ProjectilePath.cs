namespace NV.Input;

/// <summary>A row of dots along the way that a shot would take; seen while it is on.</summary>
public class ProjectilePath : Component
{
    /// <summary>The template of the dots.</summary>
    internal SceneObject NodeTemplate;
    internal int _numberOfNodes = 10;

    /// <summary>How large the last dot is, against the first; 1 makes all alike.</summary>
    internal float _nodeDistanceScale = 1;

    /// <summary>How many seconds lie between one dot and the next.</summary>
    public float SampleStep = 0.5f;
    public Vector3 Direction = new(0, 0, 1);
    public float Force = 1, Gravity = -9.8f;

    SceneObject[] _nodes = [];

    /// <summary>After how many seconds a shot reaches the last dot.</summary>
    internal float Duration => SampleStep * (_numberOfNodes - 1);

    public void SetDirection(Vector3 direction)
    {
        Direction = direction;
        UpdatePath();
    }

    public void UpdatePath()
    {
        for (var i = 0; i < _nodes.Length; i++)
        {
            var time = SampleStep * i;
            _nodes[i].LocalPosition = Direction * Force * time + new Vector3(0, Direction.Y * Gravity * time * time, 0);
        }
    }

    protected override void Created()
    {
        _nodes = new SceneObject[Math.Max(0, _numberOfNodes)];
        var shrinking = _nodeDistanceScale < 1 && _nodes.Length > 1 ? _nodeDistanceScale / (_nodes.Length - 1) : 0;
        for (var i = 0; i < _nodes.Length; i++)
        {
            _nodes[i] = NodeTemplate.Copy(Object);
            _nodes[i].LocalScale = NodeTemplate.LocalScale * (1 - i * shrinking);
            _nodes[i].IsActive = false;
        }
    }

    protected override void SwitchedOn()
    {
        foreach (var node in _nodes) node.IsActive = true;
        UpdatePath();
    }

    protected override void SwitchedOff()
    {
        foreach (var node in _nodes) node.Live?.IsActive = false;
    }
}
