namespace NV.Rewards;

/// <summary>Hair takes one colour, which its machine is given; bows and clips keep theirs.</summary>
public class AvatarHair : Component
{
    internal Sprite[] _tinted = [];

    public void Show(Color color)
    {
        foreach (var part in _tinted) part.Color = color;
    }
}
