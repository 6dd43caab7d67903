namespace NV.Activities.aleer;

/// <summary>A leaf of any width: only its middle is stretched.</summary>
public class Leaf : Component
{
    const float Overlap = 0.01f;

    /// <summary>The left end, the right end and the middle of each look, cut out of its whole picture.</summary>
    internal Sprite[] _parts = [];

    /// <summary>What part of the picture each end is.</summary>
    internal float _end;
    internal SceneObject _focus = null!, _mark = null!;

    /// <summary>The paper on which the word stands, and how far its ends are from those of the leaf.</summary>
    internal Sprite _paper = null!;
    internal float _margin;

    public void SetWidth(float width)
    {
        foreach (var parts in _parts.Chunk(3))
        {
            var whole = parts[0].Size.X;
            Move(parts[0].Object, (whole - width) / 2);
            Move(parts[1].Object, (width - whole) / 2);
            parts[2].Size = parts[2].Size with { X = (width - 2 * _end * whole + Overlap) / (1 - 2 * _end) };
        }
        Move(_mark, width / 2);
        _paper.Size = _paper.Size with { X = width - 2 * _margin };
        var box = Get<BoxCollider>()!;
        box.Size = box.Size with { X = width };
        var focus = _focus.Get<Sprite>()!;
        focus.Size = focus.Size with { X = width };

        static void Move(SceneObject part, float x) => part.LocalPosition = part.LocalPosition with { X = x };
    }
}
