using System.Diagnostics;
using System.Globalization;
using System.Runtime.InteropServices;
using SkiaSharp;

namespace NV.Engine;

/// <summary>
/// A film that the system's library reads and decodes on threads of its own. Whatever is asked of it is done in order, and holds
/// up no frame.
/// </summary>
sealed unsafe class LibraryFilm : IFilm
{
    const int EndTolerance = 2000; // milliseconds

    readonly Lock _drawing = new(), _ordering = new();
    readonly string _address;
    readonly FilmSound _sound;
    readonly PixelPool _pool = new();

    /// <summary>The second at which it is to begin, and where its sound has begun: perhaps at its start.</summary>
    double _from;
    double? _soundFrom;

    readonly GCHandle _self;
    Task _work;
    nint _player;
    SKBitmap? _canvas;
    Picture? _picture;
    long _lastTime, _lastTimeAt;
    volatile bool _hasNewPicture, _hasPicture, _isFailed, _isStopping, _wantsToPlay;

    LibraryFilm(string address, AudioSource source, double from)
    {
        (_address, _sound, _from) = (address, new(source), from);
        _self = GCHandle.Alloc(this);
        _work = Task.Run(Open);
    }

    public FilmState State => _isFailed ? FilmState.Failed : _player == 0 ? FilmState.Opening
        : FilmLibrary.StateOf(_player) switch
        {
            FilmLibrary.State.Error => FilmState.Failed,
            FilmLibrary.State.Ended when !_hasPicture && !_isStopping => FilmState.Failed,
            _ when !_hasPicture => FilmState.Opening,
            // for the library, a server that has gone in the middle is an end like any other
            FilmLibrary.State.Ended => _lastTime < FilmLibrary.LengthOf(_player) - EndTolerance ? FilmState.Failed : FilmState.Ended,
            _ => _wantsToPlay ? FilmState.Playing : FilmState.Paused,
        };

    /// <summary>The library tells the position only four times a second. In between, it is calculated.</summary>
    public double Position
    {
        get
        {
            if (!_hasPicture) return 0;
            if (State == FilmState.Ended) return Length;
            var time = FilmLibrary.TimeOf(_player);
            if (time > 0) _soundFrom ??= time < (_from - 1) * 1000 ? 0 : _from;
            else time = (long)(_from * 1000);
            if (time != _lastTime || State != FilmState.Playing) (_lastTime, _lastTimeAt) = (time, Stopwatch.GetTimestamp());
            return (time + Math.Min(250, Stopwatch.GetElapsedTime(_lastTimeAt).TotalMilliseconds)) / 1000;
        }
    }

    public double Length => _hasPicture ? FilmLibrary.LengthOf(_player) / 1000.0 : 0;

    public float Volume { set => _sound.Volume = value; }

    /// <summary>Opens a film; null without the library.</summary>
    public static IFilm? Open(string address, AudioSource source, double from = 0) => FilmLibrary.IsThere
        ? new LibraryFilm(address, source, from) : null;

    public void Play() => SetPlaying(true);
    public void Pause() => SetPlaying(false);

    public void Rewind()
    {
        _wantsToPlay = _hasPicture = false;
        _soundFrom = 0;
        _isStopping = true; // and shows its last picture once more
        Do(() =>
        {
            FilmLibrary.Stop(_player);
            if (_from > 0) // as long as the library has the film with that, it would go back there
            {
                _from = 0;
                var whole = FilmLibrary.NewMedia(FilmLibrary.Opened, _address);
                FilmLibrary.SetMedia(_player, whole);
                FilmLibrary.ReleaseMedia(whole);
            }
            _sound.Rewind();
            _isStopping = false;
            FilmLibrary.Play(_player);
        });
    }

    public Picture? Look()
    {
        _sound.Follow(Position - (_soundFrom ?? _from), State == FilmState.Playing);
        if (!_hasNewPicture) return _picture;
        var last = _picture;
        lock (_drawing)
        {
            _picture = new(new Texture(Copy(_canvas!)) { Name = _address });
            _hasNewPicture = false;
        }
        Forget(last);
        return _picture;
    }

    public void Dispose()
    {
        Forget(_picture);
        _pool.Dispose();
        _sound.Follow(0, false);
        Do(() =>
        {
            FilmLibrary.Stop(_player);
            FilmLibrary.ReleasePlayer(_player);
            _player = 0; // its first picture may have asked for more meanwhile
        });
        _work.ContinueWith(_ => _self.Free());
    }

    void Open()
    {
        // The library crashes on an address that names no protocol, such as one of a server that isn't known.
        if (!_address.Contains("://") || FilmLibrary.Opened is not (not 0 and var library))
        {
            _isFailed = true;
            return;
        }
        FilmLibrary.ChooseProxy(_address);
        var media = FilmLibrary.NewMedia(library, _address);
        if (_from > 0) FilmLibrary.AddOption(media, string.Create(CultureInfo.InvariantCulture, $":start-time={_from}"));
        var player = FilmLibrary.NewPlayer(media);
        FilmLibrary.ReleaseMedia(media);
        FilmLibrary.SetFormat(player, &SetUp, &CleanUp);
        FilmLibrary.SetScreen(player, &BeginPicture, &EndPicture, &ShowPicture, GCHandle.ToIntPtr(_self));
        FilmLibrary.SetSound(player, "S16N", FilmSound.Rate, 1);
        FilmLibrary.SetSpeaker(player, &Hear, 0, 0, 0, 0, GCHandle.ToIntPtr(_self));
        FilmLibrary.Play(player);
        _player = player;
    }

    void SetPlaying(bool isPlaying)
    {
        _wantsToPlay = isPlaying;
        HoldOrGoOn();
    }

    void HoldOrGoOn() => Do(() =>
    {
        if (_hasPicture) FilmLibrary.SetPause(_player, _wantsToPlay ? 0 : 1);
    });

    /// <summary>Gives the player a command after those before it. The library calls this, too.</summary>
    void Do(Action command)
    {
        lock (_ordering) _work = _work.ContinueWith(_ =>
        {
            if (_player != 0) command();
        }, TaskScheduler.Default);
    }

    /// <summary>The memory comes back when the picture is forgotten, for the one after the next.</summary>
    SKBitmap Copy(SKBitmap picture)
    {
        var (copy, memory) = (new SKBitmap(), _pool.Take(picture.ByteCount, out var size));
        copy.InstallPixels(picture.Info, memory, picture.RowBytes, (_, _) => _pool.Return(memory, size));
        picture.GetPixelSpan().CopyTo(copy.GetPixelSpan());
        return copy;
    }

    static void Forget(Picture? picture)
    {
        picture?.Texture.Destroy();
        picture?.Destroy();
    }

    static LibraryFilm Of(nint owner) => (LibraryFilm)GCHandle.FromIntPtr(owner).Target!;

    // What follows is called by the library on its own threads.

    [UnmanagedCallersOnly]
    static uint SetUp(nint* owner, byte* format, uint* width, uint* height, uint* pitches, uint* lines)
    {
        var film = Of(*owner);
        "RV32"u8.CopyTo(new Span<byte>(format, 4)); // blue comes first in memory
        lock (film._drawing)
        {
            // Later the library asks with the decoder's margins, or for a finer variant: it fits that into the first size.
            film._canvas ??= new(new SKImageInfo((int)*width, (int)*height, SKColorType.Bgra8888, SKAlphaType.Opaque));
            (*width, *height) = ((uint)film._canvas.Width, (uint)film._canvas.Height);
            (*pitches, *lines) = ((uint)film._canvas.RowBytes, *height);
        }
        return 1;
    }

    [UnmanagedCallersOnly]
    static void CleanUp(nint owner) { }

    [UnmanagedCallersOnly]
    static nint BeginPicture(nint owner, nint* planes)
    {
        var film = Of(owner);
        film._drawing.Enter();
        *planes = film._canvas!.GetPixels();
        return 0;
    }

    [UnmanagedCallersOnly]
    static void EndPicture(nint owner, nint picture, nint* planes) => Of(owner)._drawing.Exit();

    [UnmanagedCallersOnly]
    static void ShowPicture(nint owner, nint picture)
    {
        var film = Of(owner);
        // while it waits, the library shows the same one again and again
        if (film._isStopping || (film._hasPicture && !film._wantsToPlay)) return;
        film._hasNewPicture = true;
        if (film._hasPicture) return;
        film._hasPicture = true;
        film.HoldOrGoOn(); // the library knows no other way to wait on the first picture
    }

    [UnmanagedCallersOnly]
    static void Hear(nint owner, short* samples, uint count, long when) => Of(owner)._sound.Add(new(samples, (int)count));
}
