using NV.Input;

namespace NV.Activities.EverydayWordsInScenes;

/// <summary>Things that belong into a picture, each where its shadow is. One of them is asked for at a time.</summary>
public class PictureBoard : Component
{
    static readonly Color _shadow = "#2A3D5C70";

    internal Dragable[] _things = [];

    /// <summary>Where they belong, in the same order.</summary>
    internal SceneObject[] _spots = [];

    /// <summary>Shown where something has been dropped.</summary>
    internal Verdict _verdict = null!;

    int[] _order = [];
    int _asked;

    /// <summary>The thing that is asked for now, and its place.</summary>
    public SceneObject Thing => _things[_asked].Object;
    public SceneObject Spot => _spots[_asked];

    /// <summary>Begins with the shadows.</summary>
    /// <param name="names">What the things are called: touching them says it, too.</param>
    public void Begin(string[] names)
    {
        foreach (var (name, thing, spot) in names.Zip(_things, _spots))
            thing.Get<ScreenReaderElement>()!.Text = spot.Get<ScreenReaderElement>()!.Text = name;
        _order = [.. Enumerable.Range(0, Math.Min(names.Length, _things.Length))];
        foreach (var unnamed in _things.Skip(names.Length)) unnamed.Object.IsActive = false;
        _order.Shuffle();
        foreach (var spot in _spots) spot.Get<Sprite>()!.Color = _shadow;
    }

    /// <summary>Asks for one of the things, in any order.</summary>
    /// <returns>Its number.</returns>
    public int Ask(int question)
    {
        _asked = _order[question];
        for (var i = 0; i < _things.Length; i++)
        {
            var id = i.ToString(System.Globalization.CultureInfo.InvariantCulture);
            CorrectAnswer.Mark(_things[i].Object, i == _asked, id);
            CorrectAnswer.Mark(_spots[i], i == _asked, id);
        }
        return _asked;
    }

    /// <summary>The number of the thing that is asked for next, from 1 on. A question for which there is none keeps its own.</summary>
    public int NumberAt(int question) => (question < _order.Length ? _order[question] : question) + 1;

    public void Forget() => _verdict.Forget();

    public void LetTake(bool areFree)
    {
        foreach (var thing in _things) thing.Clickable.Enabled = areFree;
    }

    public int NumberOf(SceneObject? thing) => Array.FindIndex(_things, known => known.Object == thing);

    /// <summary>It must be the right thing at the right place.</summary>
    public bool IsRight(SceneObject? thing, SceneObject? spot) => thing == Thing && spot == Spot;

    /// <summary>What still lies beside the picture.</summary>
    public string[] Left(string[] names) => [.. names.Where((_, i) => i < _things.Length && _things[i].Object.IsActive)];

    /// <summary>What has been dropped, for the records, and where, unless that is its own place.</summary>
    public string Describe(SceneObject? thing, SceneObject? spot, string[] names)
    {
        var (number, place) = (NumberOf(thing), Array.IndexOf(_spots, spot));
        return number == place ? Name(number) : $"{Name(number)} ({Name(place)})";

        string Name(int index) => names.ElementAtOrDefault(index) ?? "";
    }

    public IEnumerator<Wait> ShowWrong(SceneObject? thing, SceneObject? spot)
    {
        thing.Live?.Get<Dragable>()?.ReturnToStartPosition(true, true);
        PlaceVerdict(spot);
        return _verdict.ShowWrong();
    }

    /// <summary>The thing is where it belongs, for good.</summary>
    public void ShowRight()
    {
        Thing.IsActive = false;
        Spot.Get<ScreenReaderElement>()!.Prefix = "";
        Spot.Get<Sprite>()!.Color = Color.White;
        Spot.Jump(0.2f);
        PlaceVerdict(Spot);
        _verdict.ShowRight();
    }

    void PlaceVerdict(SceneObject? spot)
    {
        const float Aside = 0.5f; // so that it covers no more than a corner
        if (spot is not null)
            _verdict.Object.Position = new(spot.Position.X + Aside, spot.Position.Y + Aside, _verdict.Object.Position.Z);
    }
}
