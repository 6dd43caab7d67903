using NV.Input;

namespace NV.Activities.PalabrasFrecuentesIntroG2;

/// <summary>Things behind which kittens hide, and the words of those that were found.</summary>
public class KittenShelf : Component
{
    /// <summary>The places, and the cards for the words that were found.</summary>
    internal WordPicture[] _places = [], _found = [];

    /// <summary>The prints, each at its place.</summary>
    internal SceneObject[] _prints = [];

    int _count;

    /// <summary>Whether all that had hidden have been found.</summary>
    public bool IsEmpty => Next == null;

    /// <summary>Where a kitten is still to be found.</summary>
    public SceneObject? Next => Array.Find(_places, place => CorrectAnswer.IsRight(place.Object))?.Object;

    /// <summary>Clears the shelf for the next kittens, and returns their prints: one for each word that is left.</summary>
    public SceneObject?[] Begin(int words)
    {
        _count = 0;
        foreach (var card in _found) card.Object.Parent!.IsActive = false;
        foreach (var place in _places)
        {
            place.Get<Clickable>()!.IsOn = place.Get<Clickable>()!.Enabled = true;
            place.Get<CircleCollider>()?.IsOn = true;
            place.Get<Control>()?.IsInteractable = true;
            place.Get<ScreenReaderElement>()?.Text = "Escondite";
            place.Get<Animator>()!.Play("waits");
        }
        foreach (var (i, prints) in _prints.Index()) prints.IsActive = i < words;
        return [.. _prints.Take(words)];
    }

    /// <summary>Lets a kitten look out, and its word be heard.</summary>
    public IEnumerator<Wait> Find(SceneObject? place, string word)
    {
        CorrectAnswer.Mark(place, false);
        place!.Get<Clickable>()!.IsOn = false;
        place.Get<ScreenReaderElement>()?.Text = "Un gatito";
        place.Get<Animator>()!.Play("right");
        var shown = _found[_count++];
        shown.Object.Parent!.IsActive = true;
        return shown.Tell(word);
    }

    /// <summary>Lets all prints hop where a kitten is still to be found.</summary>
    public void ShowPrints()
    {
        const float Height = 0.15f;
        foreach (var prints in _prints.Where(prints => prints.IsActive && CorrectAnswer.IsRight(PlaceOf(prints))))
            prints.Children[0].Jump(Height);

        SceneObject PlaceOf(SceneObject prints) =>
            _places.MinBy(place => Vector3.Distance(place.Object.Position, prints.Position))!.Object;
    }

    public void Miss(SceneObject? place) => place!.Get<Animator>()!.Play("wrong");
}
