using NV.Input;

namespace NV.Activities.PalabrasFrecuentesIntroG2;

/// <summary>Things behind which kittens hide, and the words of those that were found.</summary>
public class KittenShelf : Component
{
    /// <summary>All places, and the cards for the words.</summary>
    internal WordPicture[] _places = [], _found = [];

    int _count;

    /// <summary>Where a kitten is still to be found.</summary>
    public SceneObject? Next => Array.Find(_places, place => CorrectAnswer.IsRight(place.Object))?.Object;

    /// <summary>A kitten looks out, with its word.</summary>
    public IEnumerator<Wait> Find(SceneObject? place, string word)
    {
        CorrectAnswer.Mark(place, false);
        place!.Get<Clickable>()!.IsOn = false;
        place.Get<ScreenReaderElement>()?.Text = "Un gatito";
        place.Get<Animator>()!.Play("right");
        var shown = _found[_count++];
        shown.Object.Parent!.IsActive = true;
        return shown.Show(word);
    }

    public void Miss(SceneObject? place) => place!.Get<Animator>()!.Play("wrong");
}
