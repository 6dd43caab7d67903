using SDL;
using static SDL.SDL3;

namespace NV.Engine;

/// <summary>
/// Opens the sound part of SDL, which is for machines without a sound server. Any thread may do so; call <see cref="Close"/> once for each
/// success.
/// </summary>
static class SoundSystem
{
    /// <summary>How long a frame may stand still for a sound server that doesn't answer.</summary>
    public static readonly TimeSpan Patience = TimeSpan.FromSeconds(1);

    static readonly Lock _opening = new();

    /// <param name="isInFrame">
    /// The caller can't wait for long. It then also gets false while another thread waits for a server that doesn't answer.
    /// </param>
    public static bool Open(bool isInFrame = false)
    {
        if (!_opening.TryEnter(isInFrame ? Patience : Timeout.InfiniteTimeSpan)) return false;
        try
        {
            if (PulseServer.IsUsed) SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "alsa"u8);
            return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
        finally { _opening.Exit(); }
    }

    public static void Close()
    {
        if (!_opening.TryEnter(Patience)) return; // then it stays open, which harms nobody
        try { SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO); }
        finally { _opening.Exit(); }
    }
}
