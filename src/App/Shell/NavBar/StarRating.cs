using NV.Input;

namespace NV.Managers;

/// <summary>The stars of the rating: they fill up to where the pointer is, and stay so once one is chosen.</summary>
public class StarRating : Component
{
    internal static readonly string[] Names = ["", "I didn't like it.", "It was so-so.", "I liked it.", "I liked it a lot.", "I loved it!"];

    internal StudentRatingManager _manager;
    internal Clickable[] _stars = [];
    internal Sprite[] _looks = [];
    internal Picture _full, _empty;
    internal ShellText _name;
    internal Control _done;

    /// <summary>Asks for stars, and then says how it goes on.</summary>
    internal ScreenVoice _asks, _goesOn;

    int _chosen;

    /// <summary>Sends the stars and goes on.</summary>
    public void Done()
    {
        _manager.RateLastCompletedActivity(_chosen);
        _manager.RatingComplete();
    }

    protected override void SwitchedOn()
    {
        foreach (var star in _stars)
        {
            star.PointerEnter += OnEnter;
            star.PointerExit += OnExit;
            star.PointerClick += OnClick;
            star.DragEnd += OnSlid;
        }
        Choose(0);
    }

    protected override void SwitchedOff()
    {
        foreach (var star in _stars)
        {
            star.PointerEnter -= OnEnter;
            star.PointerExit -= OnExit;
            star.PointerClick -= OnClick;
            star.DragEnd -= OnSlid;
        }
    }

    void Choose(int stars)
    {
        _chosen = stars;
        _done.IsInteractable = _goesOn.IsOn = stars > 0;
        _asks.IsOn = stars == 0;
        if ((stars > 0 ? _goesOn : _asks).Greeting is { } tip) AudioManager.Instance?.TimeoutAudio = [tip];
        for (var i = 0; i < _stars.Length; i++) _stars[i].Get<ScreenReaderElement>()!.IsChosen = i == stars - 1;
        Show(stars);
    }

    void Show(int stars)
    {
        for (var i = 0; i < _looks.Length; i++) _looks[i].Picture = i < stars ? _full : _empty;
        _name.Text = Names[stars];
    }

    int NumberOf(object? star) => Array.IndexOf(_stars, star) + 1;

    void OnEnter(object? sender, PointerEventArgs e) => Show(NumberOf(sender));
    void OnExit(object? sender, PointerEventArgs e) => Show(_chosen);
    void OnClick(object? sender, PointerEventArgs e) => Choose(NumberOf(sender));

    /// <summary>A finger has filled them up to where it lifts.</summary>
    void OnSlid(object? sender, PointerEventArgs e)
    {
        if (e.EventData is { IsLost: false } slide && NumberOf(slide.Entered.Live?.Get<Clickable>()) is > 0 and var stars) Choose(stars);
    }
}
