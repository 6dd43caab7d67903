namespace NV.Activities;

/// <summary>Tags with the names of parts. A string joins each to the part that was found.</summary>
public class NameTags : Component
{
    const float TieTime = 0.3f, Sag = 0.2f;
    const int Points = 14;

    /// <summary>The tags, named like the parts.</summary>
    internal SceneObject[] _tags = [];
    internal Line[] _strings = [];

    /// <summary>Where a string is tied to a tag, from that one's middle.</summary>
    internal Vector3 _eye;

    /// <summary>The edge of the page: further on, strings would lie over the text.</summary>
    internal float _end;

    readonly Dictionary<int, (SceneObject Part, double Since)> _tied = [];

    public void Tie(string name, SceneObject? part)
    {
        var index = Array.FindIndex(_tags, tag => tag.Name == name);
        if (index < 0 || part.Live is not { } found) return;
        _tags[index].Get<Animator>()!.Play("right");
        _tied[index] = (found, Clock.Now);
    }

    /// <summary>Lets tags follow parts that are still on their way back to the page.</summary>
    protected override void LateUpdate()
    {
        foreach (var (index, (part, since)) in _tied)
        {
            if (part.IsDestroyed) continue;
            var from = _tags[index].Position + _eye;
            var to = part.Position with { X = Math.Min(part.Position.X - part.Get<BoxCollider>()!.Size.X / 2, _end) };
            var reach = Math.Min((float)(Clock.Now - since) / TieTime, 1);
            var points = new Vector3[Points];
            for (var i = 0; i < Points; i++)
            {
                var way = i / (Points - 1f) * reach;
                points[i] = Vector3.Lerp(from, to, way) - new Vector3(0, 4 * way * (1 - way) * Sag, 0);
            }
            _strings[index].SetPoints(points);
        }
    }
}
