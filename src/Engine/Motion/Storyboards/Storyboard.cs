using System.Collections;

namespace NV.Engine;

/// <summary>
/// What happens when, on tracks side by side: <c>new Storyboard("Hello") { new StoryTrack("Wave") { { 0.5f, wave } } }</c>. A
/// <see cref="Director"/> plays it.
/// </summary>
public sealed class Storyboard : IEnumerable<StoryTrack>
{
    internal string _name = "";
    internal List<StoryTrack> _tracks = [];

    internal Storyboard() { }
    public Storyboard(string name) => _name = name;

    public string Name => _name;
    public IReadOnlyList<StoryTrack> Tracks => _tracks;

    /// <summary>How long it takes until its last clip ends.</summary>
    public float Seconds => _tracks.Count == 0 ? 0 : _tracks.Max(static track => track.Seconds);

    public void Add(StoryTrack track) => _tracks.Add(track);

    public IEnumerator<StoryTrack> GetEnumerator() => _tracks.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
