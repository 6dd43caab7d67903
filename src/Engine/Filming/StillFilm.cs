namespace NV.Engine;

/// <summary>Shows one picture, with the sound of a film, where nobody watches or films can't be played.</summary>
sealed class StillFilm(AudioSource source, Picture picture, AudioClip sound) : IFilm
{
    FilmState _state = FilmState.Paused;

    public FilmState State => _state == FilmState.Playing && !source.IsPlaying ? _state = FilmState.Ended : _state;
    public double Position => State == FilmState.Ended ? Length : source.Time;
    public double Length => sound.Length;
    public float Volume { set => source.Volume = value; }

    public void Play()
    {
        if (State == FilmState.Playing) return;
        (source.Clip, source.Loop) = (sound, false);
        source.Play();
        _state = FilmState.Playing;
    }

    public void Pause()
    {
        if (State != FilmState.Playing) return;
        source.Pause();
        _state = FilmState.Paused;
    }

    public void Rewind()
    {
        source.Stop();
        _state = FilmState.Paused;
    }

    public Picture? Look() => picture.Live;

    public void Dispose() => source.Live?.Stop();
}
