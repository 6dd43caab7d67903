namespace NV.Activities.SemillasCulturales;

/// <summary>A picture of a place with spots. What is touched tells something on the card beside it, in the chosen language.</summary>
public class CulturePicture : Component
{
    internal SemillasCulturales _script = null!;
    internal StateMachine _play = null!;
    internal Sprite _picture = null!;

    /// <summary>The pictures of all datasets.</summary>
    internal Picture[] _pictures = [];
    internal string[] _names = [];
    internal WordPicture _name = null!;

    /// <summary>The spots, tapped and untouched, one above the other.</summary>
    internal SceneObject[] _spots = [];
    internal Sprite _card = null!;

    /// <summary>What the shadow adds to its paper.</summary>
    internal Vector2 _cardMargin;
    internal WordPicture _text = null!;

    internal TranslationSwitch _languages = null!;

    readonly HashSet<int> _heard = [];
    string[] _facts = [];
    int _scene, _told;
    Routine? _translation;

    public bool IsAllHeard => _heard.Count >= _play.Get<int>("CurrentPage/Data/NumItems");

    /// <param name="scene">From 0.</param>
    public IEnumerator<Wait> Open(int dataset, int scene)
    {
        var number = (dataset - 1) * 3 + scene;
        _scene = scene;
        _heard.Clear();
        _picture.Picture = _pictures[number];
        Read();
        var places = _play.Get<Vector2[]>("CurrentPage/Data/GraphicCoordinates") ?? [];
        foreach (var (i, spot) in _spots.Index())
        {
            spot.IsActive = i < places.Length;
            if (i < places.Length) spot.LocalPosition = new(places[i], spot.LocalPosition.Z);
            Touch(i, isTouched: false);
        }
        var (size, place) = (_play.Get<Vector2>("CurrentPage/Data/TextBoxSize"), _play.Get<Vector2>("CurrentPage/Data/TextBoxCoordinates"));
        _card.Size = size + _cardMargin;
        _card.Object.LocalPosition = new(place, _card.Object.LocalPosition.Z);
        _card.Object.IsActive = false;
        yield return _name.Start(_name.Show(_names[number]));
        yield return _name.Start(_name.Say());
    }

    /// <summary>Tells what there is to know about a spot.</summary>
    public IEnumerator<Wait> Tell(SceneObject? spot)
    {
        if (Array.IndexOf(_spots, spot) is not (>= 0 and var index)) yield break;
        if (_heard.Add(index)) ProgressManager.Instance.Live?.EnterProgress(ProgressState.Correct, advanceToNext: true);
        Touch(index, isTouched: true);
        _told = index;
        _card.Object.IsActive = true;
        yield return _text.Start(_text.Show(_facts[index]));
        yield return _text.Start(_text.Say());
    }

    /// <summary>Leaves a moment to choose the other language, in which the last text is then told to its end.</summary>
    public IEnumerator<Wait> HearOut()
    {
        yield return Wait.Seconds(1);
        while (_translation is { IsDone: false }) yield return Wait.Frame;
    }

    protected override void SwitchedOn() => _languages.Changed += OnChange;
    protected override void SwitchedOff() => _languages.Changed -= OnChange;

    /// <summary>Tells once more what is shown, in the other language.</summary>
    void OnChange(object? sender, EventArgs e)
    {
        Read();
        if (_card.Object.IsActive) _translation = Start(Tell(_spots[_told]));
    }

    void Read()
    {
        _script.SetupSceneData(_scene, _languages.IsSpanish);
        _facts = _play.Get<string[]>("CurrentPage/Data/ItemTexts") ?? [];
        _text.ReadIn(_languages.IsSpanish ? ScreenReaderLanguages.Spanish : ScreenReaderLanguages.English);
    }

    void Touch(int spot, bool isTouched)
    {
        (_spots[spot].Child("Touched")!.IsActive, _spots[spot].Child("Untouched")!.IsActive) = (isTouched, !isTouched);
    }
}
