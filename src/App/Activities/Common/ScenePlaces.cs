using NV.Input;

namespace NV.Activities;

/// <summary>Lets something be dragged to one of several places of a scene.</summary>
public class ScenePlaces : Component
{
    internal Dragable _thing = null!;
    internal Verdict[] _places = [];

    /// <summary>What is seen at each place once the thing is there.</summary>
    internal SceneObject[] _placed = [];

    /// <summary>Lets the thing be dragged, or not while something else happens.</summary>
    public virtual void LetTake(bool isFree) => _thing.Clickable.Enabled = isFree;

    /// <summary>Shows how the thing is dragged.</summary>
    public void ShowWay(HelpingHand hand, SceneObject way) => hand.ShowTowards(_places.Select(place => place.Object), _thing.Object, way);

    /// <summary>Clears the places, as a question begins.</summary>
    /// <param name="right">The number of the place that is asked for.</param>
    public virtual void Clear(int right = 0)
    {
        for (var i = 0; i < _places.Length; i++)
        {
            _places[i].Forget();
            CorrectAnswer.Mark(_places[i].Object, i == right);
        }
        _thing.Object.IsActive = true;
        Empty();
    }

    /// <summary>Puts the thing back into the middle of its holder.</summary>
    public void PutBack() => _thing.Object.LocalPosition = new(0, 0, _thing.Object.LocalPosition.Z);

    public int NumberOf(SceneObject? place) => Array.FindIndex(_places, known => known.Object == place);

    /// <summary>What the places that can be chosen are called, as one sees them: from the top, and from the left.</summary>
    /// <param name="names">By their numbers.</param>
    public string[] InScreenOrder(string[] names) => [.. names.Zip(_places).Where(place => place.Second.Object.IsActive)
        .OrderByDescending(place => place.Second.Object.Position.Y).ThenBy(place => place.Second.Object.Position.X)
        .Select(place => place.First)];

    /// <summary>Shows that the place is wrong, and lets the thing go back to where it came from.</summary>
    public IEnumerator<Wait> ShowWrong(SceneObject? place)
    {
        _thing.ReturnToStartPosition(true, true);
        return _places[NumberOf(place)].ShowWrong();
    }

    public void ShowRight()
    {
        var right = Array.FindIndex(_places, place => CorrectAnswer.IsRight(place.Object));
        _places[right].ShowRight();
        Put(right);
    }

    /// <summary>Takes the thing in a test, in which it may stay wherever it is put.</summary>
    public void Take(SceneObject? place) => Put(NumberOf(place));

    protected virtual void Empty()
    {
        foreach (var placed in _placed) placed.IsActive = false;
    }

    /// <param name="place">Its number.</param>
    protected virtual void Put(int place)
    {
        _placed[place].IsActive = true;
        _thing.Object.IsActive = false;
    }
}
