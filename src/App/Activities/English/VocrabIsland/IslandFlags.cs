namespace NV.Activities;

/// <summary>The words of an island, each on a flag: the present one stands higher, and those that are done are green.</summary>
public class IslandFlags : Component
{
    const float Rise = 0.1f, RiseTime = 0.25f;

    internal Toggle[] _flags = [];

    float _ground;
    Vector3[] _homes = [];

    /// <summary>Puts up a flag for each word; they crowd together when there are more than the scene has.</summary>
    public void Name(string[] words)
    {
        _flags = _flags.Grown(words.Length);
        var (places, size) = _homes.Arranged(words.Length, 0, new(_homes.Length > 1 ? _homes[1].X - _homes[0].X : 1, 1));
        foreach (var (i, flag) in _flags.Index())
        {
            flag.Object.IsActive = i < words.Length;
            if (i >= words.Length) continue;
            (flag.Object.LocalPosition, flag.Object.LocalScale) = (places[i], new(size, size, 1));
            flag.Object.GetBelow<SmartText>()!.SetText(words[i], true);
        }
    }

    /// <param name="word">From 0.</param>
    public void Raise(int word)
    {
        WordPicture.MakeEqual(_flags.Select(flag => flag.Get<WordPicture>()!));
        foreach (var (i, flag) in _flags.Index())
        {
            if (i < word) flag.IsChecked = true;
            Tween.MoveLocal(flag.Object, Axis.Y, i == word ? _ground + Rise : _ground, RiseTime);
        }
    }

    public void Finish(int word) => _flags[word].IsChecked = true;

    protected override void Created()
    {
        _homes = Array.ConvertAll(_flags, flag => flag.Object.LocalPosition);
        _ground = _homes[0].Y;
    }
}
