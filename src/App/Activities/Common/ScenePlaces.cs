using NV.Input;

namespace NV.Activities;

/// <summary>Something that is dragged to one of several places.</summary>
public class ScenePlaces : Component
{
    internal Dragable _thing = null!;
    internal Verdict[] _places = [];

    /// <summary>While something else happens, the thing can't be taken.</summary>
    public void LetTake(bool isFree) => _thing.Clickable.Enabled = isFree;

    public void Forget()
    {
        foreach (var place in _places) place.Forget();
    }

    public int NumberOf(SceneObject? place) => Array.FindIndex(_places, known => known.Object == place);

    /// <summary>The thing goes back to where it came from.</summary>
    public IEnumerator<Wait> ShowWrong(SceneObject? place)
    {
        _thing.ReturnToStartPosition(true, true);
        return Array.Find(_places, known => known.Object == place)!.ShowWrong();
    }

    public void ShowRight() => Array.Find(_places, place => CorrectAnswer.IsRight(place.Object))!.ShowRight();
}
