using NV.Effects;
using NV.Input;

namespace NV.Activities;

/// <summary>Something that is dragged to one of several places of a scene. Each shows it in grey until it is there.</summary>
public class ScenePlaces : Component
{
    internal static readonly Color Empty = Color.White.WithAlpha(0.5f);

    internal Dragable _thing = null!;
    internal Verdict[] _places = [];

    /// <summary>The thing at each place, for places that don't show it by themselves.</summary>
    internal SceneObject[] _placed = [];

    /// <summary>While something else happens, the thing can't be taken.</summary>
    public void LetTake(bool isFree) => _thing.Clickable.Enabled = isFree;

    /// <summary>Begins a question.</summary>
    /// <param name="right">The number of the place that is asked for.</param>
    public void Clear(int right = 0)
    {
        for (var i = 0; i < _places.Length; i++)
        {
            _places[i].Forget();
            Fill(_places[i], isFull: false);
            CorrectAnswer.Mark(_places[i].Object, i == right);
        }
        _thing.Object.IsActive = true;
        if (_thing.Get<Sprite>()?.Picture?.Name.Split("thing-") is [_, var name]) _thing.Object.Name = name; // which is read aloud
    }

    /// <summary>The thing lies in the middle of what holds it.</summary>
    public void PutBack() => _thing.Object.LocalPosition = new(0, 0, _thing.Object.LocalPosition.Z);

    public int NumberOf(SceneObject? place) => Array.FindIndex(_places, known => known.Object == place);

    /// <summary>What the places are called, as one sees them: from the top, and from the left.</summary>
    /// <param name="names">By their numbers.</param>
    public string[] InScreenOrder(string[] names) => [.. names.Zip(_places).OrderByDescending(place => place.Second.Object.Position.Y)
        .ThenBy(place => place.Second.Object.Position.X).Select(place => place.First)];

    /// <summary>The thing goes back to where it came from.</summary>
    public IEnumerator<Wait> ShowWrong(SceneObject? place)
    {
        _thing.ReturnToStartPosition(true, true);
        var wrong = Array.Find(_places, known => known.Object == place)!;
        Fill(wrong, isFull: false); // it looked filled below the thing
        return wrong.ShowWrong();
    }

    public void ShowRight()
    {
        var right = Array.Find(_places, place => CorrectAnswer.IsRight(place.Object))!;
        right.ShowRight();
        Put(right);
    }

    /// <summary>Tests take the thing wherever it is put.</summary>
    public void Take(SceneObject? place) => Put(Array.Find(_places, known => known.Object == place)!);

    void Put(Verdict place)
    {
        Fill(place, isFull: true);
        _thing.Object.IsActive = false;
    }

    void Fill(Verdict place, bool isFull)
    {
        if (_placed.Length > 0) _placed[Array.IndexOf(_places, place)].IsActive = isFull;
        place.Get<Sprite>()!.Color = isFull ? Color.White : Empty;
        place.Get<GrayEffect>()?.IsOn = !isFull;
    }
}
