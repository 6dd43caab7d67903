namespace NV.Activities.PrefijosYSufijosPractica;

/// <summary>A rope that flies from a hand around the horns of a bull, or slips off them.</summary>
public class Lasso : Component
{
    const float Flight = 0.5f, Sag = 0.7f;
    const int Points = 16;

    /// <summary>Where the horns are, from the middle of a bull.</summary>
    static readonly Vector3 _horns = new(-0.05f, 0.64f, 0);

    internal Line _rope = null!;
    internal ChoiceBoard _bulls = null!;

    /// <summary>Hides the rope, on which nothing hangs yet.</summary>
    public void Pull() => _rope.IsOn = false;

    public IEnumerator<Wait> Catch() => Throw(Array.Find(_bulls._cards, bull => bull.Object.IsActive && bull.Number == 0)!.Object);

    public IEnumerator<Wait> Miss(SceneObject? bull)
    {
        if (bull.Live is not { } missed) yield break;
        yield return Start(Throw(missed));
        Pull();
    }

    IEnumerator<Wait> Throw(SceneObject bull)
    {
        var way = bull.Position + _horns - Object.Position;
        _rope.IsOn = true;
        for (var time = 0f; ; time += Clock.Delta)
        {
            Lay(way * Math.Min(time / Flight, 1));
            if (time >= Flight) yield break;
            yield return Wait.Frame;
        }
    }

    /// <summary>Lays the rope so that it hangs down between its ends.</summary>
    void Lay(Vector3 end)
    {
        var points = new Vector3[Points];
        for (var i = 0; i < Points; i++)
        {
            var part = i / (Points - 1f);
            points[i] = end * part - new Vector3(0, 4 * part * (1 - part) * Sag, 0);
        }
        _rope.SetPoints(points);
    }
}
