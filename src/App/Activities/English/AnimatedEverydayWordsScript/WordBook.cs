using NV.Input;

namespace NV.Activities.AnimatedEverydayWordsScript;

/// <summary>Things that are found in a picture, and the book into which each of them flies.</summary>
public class WordBook : Component
{
    const float Flight = 0.6f, Step = 0.7f;

    /// <summary>A finger that misses a thin thing by less than half of this still meant it, unless it hits another one.</summary>
    const float Reach = 0.45f;

    /// <summary>What can be tapped, and the picture of each in the book.</summary>
    internal SceneObject[] _things = [];
    internal Sprite[] _found = [];
    internal Label[] _names = [];

    /// <summary>The light that shines where something has been found, and the mark on the place that comes next.</summary>
    internal SceneObject _light = null!, _next = null!;

    /// <summary>The book as it lies there.</summary>
    internal SceneObject _pages = null!;
    internal Verdict _verdict = null!;

    int _asked;

    public string[] Names => [.. _names.Select(name => name.Text)];

    /// <summary>Opens an empty book.</summary>
    public void Open()
    {
        foreach (var picture in _found) picture.Color = Color.White.WithAlpha(0);
        foreach (var (thing, name) in _things.Zip(_names))
        {
            thing.Get<ScreenReaderElement>()?.Text = name.Text;
            var size = thing.Get<Sprite>()!.Size + new Vector2(Reach);
            thing.Add(new SceneObject("Reach") { new BoxCollider(size.X, size.Y) });
            thing.Children[^1].LocalPosition = new(0, 0, 0.1f); // behind all of them
            thing.Get<Clickable>()!.DragEnd += OnDragged;
        }
    }

    /// <returns>The name of the thing that is asked for.</returns>
    public string Ask(int number)
    {
        _asked = number;
        _verdict.Forget();
        _light.IsActive = false;
        _next.Position = _found[number].Object.Position with { Z = _next.Position.Z };
        for (var i = 0; i < _things.Length; i++) CorrectAnswer.Mark(_things[i], i == number, AnimatedEverydayWordsScript.Skill);
        return _names[number].Text;
    }

    public int NumberOf(SceneObject? thing) => Array.IndexOf(_things, thing);
    public string NameOf(SceneObject? thing) => NumberOf(thing) is >= 0 and var number ? _names[number].Text : "";

    public IEnumerator<Wait> ShowWrong(SceneObject? thing)
    {
        thing.Live?.Shake();
        Place(_verdict.Object, thing.Live?.Position ?? default);
        return _verdict.ShowWrong();
    }

    /// <summary>Lets the thing shine, and its picture fly to its place.</summary>
    /// <param name="light">Where it shines.</param>
    public IEnumerator<Wait> ShowRight(Vector3 light)
    {
        var (thing, picture) = (_things[_asked], _found[_asked]);
        _light.LocalPosition = light with { Z = _light.LocalPosition.Z };
        _light.IsActive = true;
        thing.Jump(0.2f);
        Place(_verdict.Object, thing.Position);
        _verdict.ShowRight();
        yield return Wait.Seconds(Step);
        var (place, size) = (picture.Object.Position, picture.Object.LocalScale);
        picture.Object.Position = thing.Position with { Z = place.Z };
        (picture.Object.LocalScale, picture.Color) = (size * 1.8f, Color.White);
        Tween.Move(picture.Object, place, Flight).Ease(Ease.InOutSine);
        Tween.Scale(picture.Object, size, Flight);
        yield return Wait.Seconds(Flight);
        _light.IsActive = false;
    }

    /// <summary>Takes a thing that is dragged into the book, to its place or to its word, as one that is tapped.</summary>
    void OnDragged(object? sender, PointerEventArgs args)
    {
        var thing = (Clickable)sender!;
        if (args.EventData is { IsLost: false } drag && Focus.PlaceOf(_pages).Contains(drag.Position)
            && drag.Hit.Object?.GetAbove<Clickable>() != thing) // else it was a tap that slipped
            thing.Tap(drag);
    }

    static void Place(SceneObject thing, Vector3 place) => thing.Position = place with { Z = thing.Position.Z };
}
