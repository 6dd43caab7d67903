namespace NV.Activities.GramaticaIntroduccion;

/// <summary>Pigeonholes for kinds of words, and letters that fly into them.</summary>
public class PostOffice : Component
{
    const float Flight = 0.5f;

    /// <summary>The pigeonholes, named like the kinds, as their signs are.</summary>
    internal SceneObject[] _holes = [];
    internal Label[] _signs = [];
    internal ChoiceBoard _letters = null!;

    /// <summary>The posting of the letters, which ends early if the student goes on before.</summary>
    Routine? _posting;

    /// <summary>The kinds that the present items sort by, the latest one last: none loses its pigeonhole to another.</summary>
    readonly List<string> _used = [];

    /// <summary>Brings a place to its pigeonhole.</summary>
    public void Open(SceneObject place, string kind)
    {
        _posting?.Stop();
        place.Position = HoleOf(kind).Position with { Z = place.Position.Z };
    }

    /// <summary>Says each letter's word, and posts it: the first ones into the first pigeonhole, the others into the second.</summary>
    public Routine Post(string[] kinds, int first) => _posting = Start(PostAll(kinds, first));

    IEnumerator<Wait> PostAll(string[] kinds, int first)
    {
        const float Size = 0.62f, Step = 0.82f;
        var letters = _letters._cards.Where(letter => letter.Object.IsActive).ToList();
        foreach (var (i, letter) in letters.Index())
        {
            if (!letter.Object.IsActiveInScene) yield break;
            letter.IsOpen = false;
            var (kind, count) = i < first ? (0, i) : (1, i - first);
            var saying = letter.Start(letter.Say());
            letter._game.Live?.Play("right");
            var together = kind == 0 ? first : letters.Count - first;
            var place = HoleOf(kinds.ElementAtOrDefault(kind) ?? "").Position + new Vector3((count - (together - 1) / 2f) * Step, 0, 0);
            Tween.Scale(letter.Object, Size, Flight);
            yield return Tween.Move(letter.Object, place with { Z = letter.Object.Position.Z }, Flight).Ease(Ease.InOutSine);
            yield return saying;
        }
    }

    public string[] Together(string[] words, string[] others)
    {
        _posting?.Stop();
        return [.. words, .. others];
    }

    /// <summary>The kind to which an answer belongs; empty where the question is about none.</summary>
    public string KindIn(string[] kinds) => kinds.FirstOrDefault("");

    public string Below(string text, string line) => text == "" ? line : $"{text}\n{line}";

    /// <summary>The pigeonhole of a kind. One that has none gets that which has been out of use for longest.</summary>
    SceneObject HoleOf(string kind)
    {
        var hole = Array.Find(_holes, hole => hole.Name.Says(kind));
        if (hole == null)
        {
            hole = _holes.Reverse().MinBy(hole => _used.IndexOf(hole.Name))!;
            if (kind != "") hole.Name = _signs[Array.IndexOf(_holes, hole)].Text = kind;
        }
        _used.Remove(kind);
        _used.Add(kind);
        return hole;
    }
}
