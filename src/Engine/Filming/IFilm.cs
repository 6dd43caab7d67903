namespace NV.Engine;

enum FilmState { Opening, Paused, Playing, Ended, Failed }

/// <summary>A film that is being shown. It begins paused on its first picture, and moves on by itself.</summary>
interface IFilm : IDisposable
{
    FilmState State { get; }

    /// <summary>How far it has played, in seconds.</summary>
    double Position { get; }
    double Length { get; }

    /// <summary>How loud it is, from 0 to 1.</summary>
    float Volume { set; }

    void Play();
    void Pause();

    /// <summary>Goes back to its first picture, where it waits.</summary>
    void Rewind();

    /// <summary>What it shows now, if anything yet. Good until the next call.</summary>
    Picture? Look();
}
