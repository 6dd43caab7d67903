using NV.Common;
using NV.Engine;
using NV.Managers;

namespace NV.Player;

/// <summary>A child who listens to everything that is told. It may ask for the task again in the middle.</summary>
sealed class Listener(bool asks)
{
    const float ThinkingTime = 0.3f;
    const double SoonestTap = 0.4;

    readonly HashSet<AudioClipYieldable> _interrupted = [];

    /// <summary>Clips in which dragged things say their names. They needn't be heard to the end.</summary>
    readonly HashSet<AudioClipYieldable> _own = [];

    /// <summary>Everything that was told, except for instructions.</summary>
    public SortedSet<string> Told { get; } = new(StringComparer.Ordinal);

    /// <summary>What the child has interrupted, and hasn't heard to its end since.</summary>
    public SortedSet<string> CutShort { get; } = new(StringComparer.Ordinal);

    /// <summary>What was said while a film was on.</summary>
    public SortedSet<string> SaidOver { get; } = new(StringComparer.Ordinal);

    /// <summary>Notes what is heard. Called before each frame.</summary>
    public void Look()
    {
        var player = PlayedStudent.Player;
        (player.Options.ThinkingTime, player.Options.Listens) = (ThinkingTime, true);
        CutShort.UnionWith(_interrupted.Where(voice => voice.WasCutShort).Select(voice => voice.ToString()));
        _interrupted.RemoveWhere(voice => voice.IsOver);
        var films = Scenes.FindAll<FilmPlayer>().Count(film => film.IsPlaying);
        if (films > 1) SaidOver.Add("another one");
        if (films > 0 && AudioManager.Instance is { Voice: AudioClipYieldable { IsOver: false, Paused: false } voice }
            && Clock.Now - voice.BegunAt > SoonestTap)
            SaidOver.Add(voice.ToString());
        // with the task, the answers may be said again
        if (AudioManager.Instance is { IsTelling: false, Voice: AudioClipYieldable { IsOver: false }, InstructionAndSingleSource.Clip: { } clip })
            Told.Add($"{clip.Name} on {AudioChannel.SingleSound}");
        if (AudioManager.Instance is not { IsTelling: true, Voice: AudioClipYieldable { IsOver: false } told }) return;
        Told.Add(told.ToString());
        if (player.IsMoving) _own.Add(told);
        if (!asks || _own.Contains(told) || Clock.Now - told.BegunAt < SoonestTap) return;
        if (NavBarManager.Instance!.NavbarReplayInstructionButton is { IsWorking: true, Enabled: true } again
            && _interrupted.Add(told))
            SyntheticPointer.Click(again.Object);
    }
}
