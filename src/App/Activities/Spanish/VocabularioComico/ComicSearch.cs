using NV.Input;

namespace NV.Activities;

/// <summary>Opens the panels of a comic one after another, each with a thing to be found.</summary>
public class ComicSearch : Component
{
    const int Panels = 4;

    internal VocabularioComico[] _comics = [];

    /// <summary>The panels of all comics, large, each with its thing; and what is said in them.</summary>
    internal SceneObject[] _open = [], _things = [];
    internal string[] _words = [], _texts = [];
    internal Magnifier _magnifier = null!;

    int _first, _present;

    public string Word => _words[_present];
    public string Text => _texts[_present];

    public void Begin(int dataset)
    {
        foreach (var comic in _comics) comic.Object.IsActive = comic.Dataset == dataset;
        var chosen = Array.Find(_comics, comic => comic.Dataset == dataset)!;
        chosen.Setup();
        _first = Array.IndexOf(_comics, chosen) * Panels;
    }

    /// <param name="number">Of the panel, from 0 on.</param>
    public void Open(int number)
    {
        _present = _first + number;
        foreach (var (i, panel) in _open.Index()) panel.IsActive = i == _present;
        var highlights = _comics[_first / Panels].panelHighlights;
        foreach (var (i, highlight) in highlights.Index()) highlight.IsActive = i == number;
        _things[_present].Get<CorrectAnswer>()!.IsOn = true;
        _things[_present].Child("Ring")!.IsActive = false;
        _magnifier.LookAt(_open[_present].GetBelow<Sprite>()!);
    }

    /// <summary>A wide ring says where to look; after the next mistake it is narrower. It stays on its panel.</summary>
    public void Hint(int misses)
    {
        const float Widest = 1.9f, Narrower = 0.4f, Across = 4.5f, Down = 4.3f;
        var (thing, ring) = (_things[_present], _things[_present].Child("Ring")!.Get<Sprite>()!.Size);
        var room = Math.Min((Across - 2 * Math.Abs(thing.LocalPosition.X)) / ring.X, (Down - 2 * Math.Abs(thing.LocalPosition.Y)) / ring.Y);
        ShowRing(Math.Max(1, Math.Min(Widest - misses * Narrower, room)), 0.55f);
    }

    /// <summary>Surrounds the thing, whoever has found it.</summary>
    public void Show() => ShowRing(1, 1);

    void ShowRing(float size, float opacity)
    {
        var ring = _things[_present].Child("Ring")!;
        ring.IsActive = true;
        ring.LocalScale = new(size, size, 1);
        ring.Get<Sprite>()!.Color = Color.White.WithAlpha(opacity);
    }
}
