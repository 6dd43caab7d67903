namespace NV.Activities;

/// <summary>The words of an island, each on a flag: the present one stands higher, and those that are done are green.</summary>
public class IslandFlags : Component
{
    const float Rise = 0.1f, RiseTime = 0.25f;

    internal Toggle[] _flags = [];

    float _ground;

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

    protected override void Created() => _ground = _flags[0].Object.LocalPosition.Y;
}
