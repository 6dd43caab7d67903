using NV.Network.Cloud.Session;

namespace NV.Rewards;

/// <summary>
/// What a student looks like who has not made an avatar yet: put together anew from the name each time, so that it is always the same
/// and few are alike.
/// </summary>
public class StudentFigure : Component
{
    static readonly Color[] _skins = ["#FCDCC0", "#F2C29A", "#E0A070", "#C98A56", "#9C6238", "#6E4226"];
    static readonly Color[] _hairs = ["#3A2620", "#5A3A2C", "#8A5330", "#C77B3B", "#E3B45C", "#2B2F50", "#B5462F"];
    static readonly Color[] _eyes = ["#5A3A2C", "#3D6E4A", "#2F6FED", "#6B5A3C"];

    /// <summary>Its layers, but for those that are always the same.</summary>
    internal Sprite _hairBack = null!, _skin = null!, _brows = null!, _iris = null!, _outfit = null!, _hairFront = null!, _glasses = null!;

    internal Picture[] _hairBacks = [], _hairFronts = [], _outfits = [], _glassesKinds = [];

    protected override void SwitchedOn() => Show(SessionData.Instance.UserName);

    public void Show(string name)
    {
        var draw = new Random(name.Aggregate(17, (sum, letter) => unchecked(sum * 31 + letter)));
        var hair = draw.Next(_hairBacks.Length);
        (_hairBack.Picture, _hairFront.Picture) = (_hairBacks[hair], _hairFronts[hair]);
        _outfit.Picture = Any(_outfits);
        _skin.Color = Any(_skins);
        _hairBack.Color = _hairFront.Color = _brows.Color = Any(_hairs);
        _iris.Color = Any(_eyes);
        _glasses.IsOn = draw.Next(4) == 0;
        _glasses.Picture = Any(_glassesKinds);

        T Any<T>(T[] all) => all[draw.Next(all.Length)];
    }
}
