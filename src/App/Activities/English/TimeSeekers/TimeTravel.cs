namespace NV.Activities;

/// <summary>A journey through time: the hourglass turns over, and words of the story fly out of it.</summary>
public class TimeTravel : Component
{
    const float FlyTime = 0.5f, Margin = 0.35f;

    internal Hourglass _hourglass = null!;
    internal Label _title = null!;

    /// <summary>Papers, each with a word on it, where they are seen unless the data say otherwise.</summary>
    internal Sprite[] _papers = [];
    Vector3[] _homes = [];

    /// <summary>Where the hourglass stands during the story, and how large it is there.</summary>
    internal Vector3 _aside;
    internal float _asideScale;

    /// <summary>Says the title, while each word flies to its place: the child waits for its story.</summary>
    public IEnumerator<Wait> Leave(string title, string[] words, Vector3[] places, float[] sizes)
    {
        _title.Text = title;
        var saying = Start(SpokenText.Say(title));
        _papers = _papers.Grown(words.Length);
        var (homes, part) = _homes.Arranged(words.Length, 0, _papers[0].Size);
        foreach (var (i, paper) in _papers.Take(words.Length).Index())
        {
            var label = paper.Object.GetBelow<Label>(withInactive: true)!;
            (label.Text, label.Size) = (words[i], sizes.ElementAtOrDefault(i) is > 0 and var size ? size : label.Size);
            paper.Size = paper.Size with { X = label.PreferredSize.X + 2 * Margin };
            paper.Object.IsActive = true;
            (paper.Object.Position, paper.Object.LocalScale) = (_hourglass.Object.Position, new(0, 0, 1));
            Tween.Move(paper.Object, i < places.Length ? places[i] : homes[i], FlyTime).Ease(Ease.OutCubic);
            Tween.Scale(paper.Object, i < places.Length ? 1 : part, FlyTime);
            yield return Wait.Seconds(FlyTime);
        }
        yield return saying;
    }

    /// <summary>Lets the words go back, and the hourglass make room.</summary>
    public IEnumerator<Wait> Arrive()
    {
        _title.Object.IsActive = false;
        foreach (var paper in _papers.Where(paper => paper.Object.IsActive))
        {
            Tween.Move(paper.Object, _hourglass.Object.Position, FlyTime);
            Tween.Scale(paper.Object, 0, FlyTime);
        }
        yield return Wait.Seconds(FlyTime);
        foreach (var paper in _papers) paper.Object.IsActive = false;
        Tween.Move(_hourglass.Object, _aside, FlyTime);
        Tween.Scale(_hourglass.Object, _asideScale, FlyTime);
        yield return Wait.Seconds(FlyTime);
    }

    protected override void Created()
    {
        _homes = Array.ConvertAll(_papers, paper => paper.Object.Position);
        foreach (var paper in _papers) paper.Object.IsActive = false;
    }
}
