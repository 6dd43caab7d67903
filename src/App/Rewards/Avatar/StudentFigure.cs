using NV.Network.Cloud.Session;

namespace NV.Rewards;

/// <summary>
/// The student as a figure: its own avatar, or one that is put together from its name, always the same, as long as it has made none.
/// </summary>
public class StudentFigure : Component
{
    static readonly NVColor[] _skins = Colors("#FCDCC0", "#F2C29A", "#E0A070", "#C98A56", "#9C6238", "#6E4226"),
        _hairColors = Colors("#3A2620", "#5A3A2C", "#8A5330", "#C77B3B", "#E3B45C", "#2B2F50", "#B5462F"),
        _eyes = Colors("#5A3A2C", "#3D6E4A", "#2F6FED", "#6B5A3C"),
        _clothes = Colors("#5B93FA", "#FFC53D", "#FF8478", "#37B26C", "#957AFF", "#3FB9AE"),
        _pants = Colors("#3C4A78", "#4C88F8", "#7A5AF8", "#2B3A63", "#2A7F86", "#5B4A8C"),
        _shoes = Colors("#FF6B5E", "#9A6A43", "#957AFF", "#FFC53D", "#37B26C", "#2F6FED");

    /// <summary>The numbers of the hairs that any child may be given by chance.</summary>
    static readonly int[] _hairs = [3, 4, 8, 9, 10, 11];

    internal AvatarFigure _figure = null!;

    /// <summary>What the student who is signed in looks like.</summary>
    public static NVAvatar Look => SessionDataManager.Instance.Live is { HasAvatar: true } session ? session.Avatar
        : LookOf(SessionData.Instance.UserName);

    public void Show(string name) => _figure.LoadAvatar(LookOf(name));

    protected override void SwitchedOn()
    {
        _figure.LoadAvatar(Look);
        if (SessionDataManager.Instance.Live is { } session && session.IsReading(StudentDataKey.AvatarData)) Start(ShowOwn(session));
    }

    /// <summary>Shows the student's own avatar, which may still be on its way right after the sign-in.</summary>
    IEnumerator<Wait> ShowOwn(SessionDataManager session)
    {
        while (session.IsReading(StudentDataKey.AvatarData)) yield return Wait.Frame;
        _figure.LoadAvatar(Look);
    }

    static NVAvatar LookOf(string name)
    {
        var draw = new Random(name.Aggregate(17, (sum, letter) => unchecked(sum * 31 + letter)));
        return new()
        {
            Hair = Any(_hairs), SkinColor = Any(_skins), HairColor = Any(_hairColors), EyeColor = Any(_eyes), ShirtColor = Any(_clothes),
            ShirtColor2 = new(255, 253, 247), PantsColor = Any(_pants), ShoeColor = Any(_shoes), ShirtType = draw.Next(2),
            PantsType = 1 + draw.Next(2), Glasses = draw.Next(4) == 0 ? 2 + draw.Next(2) : 1,
        };

        T Any<T>(T[] all) => all[draw.Next(all.Length)];
    }

    static NVColor[] Colors(params string[] colors) => [.. colors.Select(color => NVColor.ToNuvelaColor(color))];
}
