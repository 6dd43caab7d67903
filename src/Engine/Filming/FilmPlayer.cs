namespace NV.Engine;

/// <summary>What a film tells whoever plays it.</summary>
public enum FilmNews
{
    /// <summary>The film can be played.</summary>
    Ready,

    /// <summary>The film's first picture can be seen.</summary>
    FirstPicture,
    Finished,

    /// <summary>The film can't be read, or no further.</summary>
    Failed,
}

/// <summary>
/// Shows a film on its object's sprite. Where nobody watches, or the machine can't play films, a still and the film's sound take its
/// place.
/// </summary>
public sealed class FilmPlayer : Component
{
    IFilm? _film;
    FilmState _lastState;
    Picture? _shown;
    float _volume = 1;

    /// <summary>Raised in the frame in which the player notices the news.</summary>
    public event EventHandler<FilmNews>? Told;

    /// <summary>The address of the open film, or empty.</summary>
    public string Address { get; private set; } = "";

    public Picture? Still { get; set; }
    public AudioClip? StillSound { get; set; }

    public bool IsPlaying => _film?.State == FilmState.Playing;

    /// <summary>How far it has played, in seconds.</summary>
    public double Position => _film?.Position ?? 0;
    public double Length => _film?.Length ?? 0;

    /// <summary>How loud it is, from 0 to 1.</summary>
    public float Volume
    {
        get => _volume;
        set
        {
            _volume = Math.Clamp(value, 0, 1);
            _film?.Volume = _volume;
        }
    }

    /// <summary>Opens an address, at this many seconds from its start; null where films can't be played.</summary>
    internal Func<string, AudioSource, double, IFilm?> Connect { get; set; } =
        Run.Current.Options.IsHeadless ? static (_, _, _) => null : LibraryFilm.Open;

    /// <summary>Loads what films need, which takes a while. Call it before the first film, so that it starts sooner.</summary>
    public static void Prepare()
    {
        if (!Run.Current.Options.IsHeadless) Task.Run(FilmLibrary.LoadAhead);
    }

    /// <summary>Opens a film, which waits on its first picture until it is played.</summary>
    /// <param name="from">Seconds from its start, where its server can give it from there.</param>
    public void Open(string address, double from = 0)
    {
        Close();
        Address = address;
        Show(Connect(address, Object.GetOrAdd<AudioSource>(), from));
    }

    /// <summary>Goes on with the still, because the film itself has failed. False when there is none.</summary>
    public bool TakeStill()
    {
        if (_film is StillFilm || Still == null || StillSound == null) return false;
        _film?.Dispose();
        _film = null;
        Show(null);
        return true;
    }

    public void Play() => _film?.Play();
    public void Pause() => _film?.Pause();

    /// <summary>Goes back to the first picture, where it waits.</summary>
    public void Rewind() => _film?.Rewind();

    /// <summary>Lets go of the film; the sprite is empty again.</summary>
    public void Close()
    {
        if (_film == null) return;
        Get<Sprite>()?.Picture = _shown = null;
        _film.Dispose();
        (_film, Address) = (null, "");
    }

    protected override void Update()
    {
        if (_film is not { } film) return;
        if (film.Look() is { } picture && !ReferenceEquals(picture, _shown))
        {
            var isFirst = _shown is null;
            Get<Sprite>()?.Picture = _shown = picture;
            if (isFirst) Tell(FilmNews.FirstPicture);
        }
        if (film != _film || film.State is var state && state == _lastState) return;
        var last = _lastState;
        _lastState = state;
        if (state == FilmState.Failed) Tell(FilmNews.Failed);
        else if (last == FilmState.Opening) Tell(FilmNews.Ready);
        if (state == FilmState.Ended && film == _film) Tell(FilmNews.Finished); // a short one may have ended before it was ready
    }

    protected override void SwitchedOff() => Pause();
    protected override void Destroyed() => Close();

    void Show(IFilm? film)
    {
        _lastState = FilmState.Opening;
        _film = film ?? (Still.Live is { } still && StillSound.Live is { } sound ? new StillFilm(Object.GetOrAdd<AudioSource>(), still,
            sound)
            : null);
        _film?.Volume = _volume;
        if (_film == null) Run.Current.Post(() => Tell(FilmNews.Failed));
    }

    void Tell(FilmNews news) => Callbacks.Raise(Told, this, news);
}
