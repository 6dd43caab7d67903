using SDL;
using static SDL.SDL3;

namespace NV.Engine;

/// <summary>SDL's sound, opened by whoever needs it on whatever thread; each success wants its <see cref="Close"/>.</summary>
static class SoundSystem
{
    static readonly Lock _opening = new();

    public static bool Open()
    {
        lock (_opening)
        {
            if (SDL_WasInit(SDL_InitFlags.SDL_INIT_AUDIO) == 0 && SDL_GetHint(SDL_HINT_AUDIO_DRIVER) is null or "pulseaudio")
                PulseServer.KeepDevice();
            return SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        }
    }

    public static void Close()
    {
        lock (_opening) SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
    }
}
