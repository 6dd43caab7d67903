namespace NV.Activities;

/// <summary>A part of a page that has a name of its own, such as its title. A line around it shows that it was found.</summary>
public class PagePart : Component
{
    /// <summary>The kind of the part: "caption". Its object is called after what can be read there.</summary>
    internal string _kind = "";

    internal Line _line = null!;

    /// <summary>What lies behind the words, once they are found.</summary>
    internal SceneObject? _ground;

    /// <summary>The cross on its corner while it is wrong: not everybody can tell the colours of the line apart.</summary>
    internal SceneObject? _cross;

    /// <summary>The way of the line, from its object's middle.</summary>
    internal Vector3[] _outline = [];

    /// <summary>Whether it was right before, and stays marked.</summary>
    public bool IsFound { get; private set; }

    public bool Is(string what) => _kind.Says(what) || Object.Name.Says(what);

    /// <summary>Draws the line around the part.</summary>
    /// <param name="pen">Goes along with the end of the line, if it is given.</param>
    public IEnumerator<Wait> Draw(Color color, float seconds, SceneObject? pen, Vector3 tip)
    {
        _line.Color = color;
        _line.IsOn = true;
        for (var time = 0f; ; time += Clock.Delta)
        {
            var count = time >= seconds ? _outline.Length : 1 + (int)(time / seconds * (_outline.Length - 1));
            _line.SetPoints(_outline.AsSpan(0, count));
            pen.Live?.Position = Object.ToWorld(_outline[count - 1]) - tip;
            if (count == _outline.Length) yield break;
            yield return Wait.Frame;
        }
    }

    /// <summary>Lets the part stay marked as found.</summary>
    public void Keep()
    {
        IsFound = true;
        _ground.Live?.IsActive = true;
    }

    public void Refuse() => _cross.Live?.IsActive = true;

    public void Clear()
    {
        IsFound = false;
        _line.IsOn = false;
        _ground.Live?.IsActive = false;
        _cross.Live?.IsActive = false;
    }
}
