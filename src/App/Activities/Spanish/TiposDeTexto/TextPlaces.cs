namespace NV.Activities.TiposDeTexto;

/// <summary>Four places where texts live. What belongs to the present kind goes to its own, whose name is blue.</summary>
public class TextPlaces : Component
{
    static readonly Color _blue = "#2F6FED", _ink = "#22304F";

    /// <summary>The names of the kinds. <see cref="_signs"/> and <see cref="_places"/> have one for each.</summary>
    internal string[] _kinds = [];
    internal Label[] _signs = [];
    internal Vector3[] _places = [];

    /// <summary>The place to which papers go.</summary>
    internal SceneObject _home = null!;

    /// <summary>What stands there, and is glad with the mascot.</summary>
    internal Animator[] _things = [];
    internal Mascot _mascot = null!;

    /// <summary>A text of each kind, which lies in the middle while somebody tells about it, and what stands there.</summary>
    internal SceneObject[] _papers = [];
    internal Label[] _lines = [];

    /// <summary>The index of the place where the present kind lives.</summary>
    int _place;

    /// <summary>What belongs to the present kind, and lines of which one is from it.</summary>
    internal ChoiceBoard[] _boards = [];

    /// <summary>Shows a paper of the present kind while something is told about it; then it goes home.</summary>
    public IEnumerator<Wait> Bring(string told)
    {
        const float ReadingTime = 2.6f, FlightTime = 0.6f, Far = 0.2f;
        if (told == "") yield break;
        var paper = _papers[_place];
        var start = paper.Position;
        paper.IsActive = true;
        paper.LocalScale = new(0.8f, 0.8f, 1);
        Tween.Scale(paper, 1, 0.25f).Ease(Ease.OutBack);
        yield return Wait.Seconds(ReadingTime);
        Tween.Scale(paper, Far, FlightTime);
        Tween.Move(paper, _home.Position with { Z = start.Z }, FlightTime).Ease(Ease.InCubic);
        yield return Wait.Seconds(FlightTime);
        paper.IsActive = false;
        paper.Position = start;
    }

    /// <summary>Takes wrong answers away: the right one partly covers them where it belongs.</summary>
    public void PutAway()
    {
        foreach (var answer in _boards.SelectMany(board => board._cards).Where(card => card.Number != 0)) answer.Object.IsActive = false;
    }

    /// <summary>Chooses a kind of text. One that has no place takes that of another one.</summary>
    /// <param name="facts">Stand on its paper.</param>
    public void Choose(string kind, string[] facts)
    {
        var number = _place = Math.Max(0, Array.FindIndex(_kinds, kind.Says));
        if (!kind.Says(_kinds[number])) (_kinds[number], _signs[number].Text) = (kind, kind.Split(' ', 2)[^1]);
        _lines[number].Text = string.Join('\n', facts);
        _home.Position = _places[number] with { Z = _home.Position.Z };
        _mascot._scenery = [_things[number]];
        foreach (var (i, sign) in _signs.Index()) sign.Color = i == number ? _blue : _ink;
    }
}
