namespace NV.Baker;

/// <summary>
/// A film that is made when baking, for an activity's <see cref="Activity.Films"/>: a scene, and what is said in it. The media server has
/// it under its name; a still, its sound and its captions come with the activity.
/// </summary>
public sealed class Film(string name) : Content(name.ToLowerInvariant())
{
    internal List<FilmLine> Lines { get; } = [];

    /// <summary>The only dataset that has it, while others may have another film of that name; 0 stands for all.</summary>
    internal int Dataset { get; set; }
}

/// <summary>Something that is said.</summary>
/// <param name="Clip">None where the child has to find out what is said.</param>
/// <param name="Speaker">The object whose part "Open" is shown while its mouth is open, or empty.</param>
/// <param name="Shown">The object that is seen until the next line, or empty.</param>
/// <param name="Pitch">Of the voice.</param>
sealed record FilmLine(string Text, AudioClip? Clip, string Speaker = "", string Shown = "", float Pitch = 1);
