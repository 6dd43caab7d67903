using NV.Effects;

namespace NV.Animation;

/// <summary>Holds pictures of which its object shows one at a time.</summary>
public class PictureFrames : Component
{
    internal Picture[] _frames = [];

    int _frame;

    public int Count => _frames.Length;

    public int Frame
    {
        get => _frame;
        set
        {
            _frame = value;
            Object.LookPicture = _frames[value];
        }
    }
}
