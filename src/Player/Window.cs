using NV.Engine;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace NV.Player;

/// <summary>A window of the system, which shows what <see cref="Display"/> has drawn and reports what people do in it.</summary>
sealed unsafe class Window : IDisposable
{
    /// <summary>How many pixels can all change sixty times a second.</summary>
    const int MostPixels = 4_000_000;

    readonly SDL_Window* _window;
    readonly WindowInput _input;
    bool _mustShowAll = true, _isTyping;
    TextField? _field;
    int _pointerLook, _enlarged = 1;
    SDL_Cursor* _pointer;

    /// <summary>Opens a window as large as the screen allows, so that a child can read it on any.</summary>
    public Window(string title)
    {
        // SDL's own way to the screen goes through OpenGL, which draws the whole window on the processor where there is no graphics card.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) throw new CommandException($"No window can be opened here: {SDL_GetError()}");
        SDL_Rect free; // without panels
        if (!SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &free)) free = new() { w = 1280, h = 720 };
        // An X server may have no window manager: nobody enlarges the window there.
        var (width, height) = SDL_GetCurrentVideoDriver() == "x11" ? (free.w, free.h) : SizeOn(free.w, free.h);
        _window = SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_RESIZABLE
            | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY);
        if (_window == null) throw new CommandException($"No window can be opened here: {SDL_GetError()}");
        // Small tablets are narrow when they are turned. Before it fills the screen: later it would wait for that, or undo it.
        SDL_SetWindowMinimumSize(_window, 400, 300);
        SDL_MaximizeWindow(_window);
        _input = new(() => DensityOf(_window));
        Clipboard.Connect(() => SDL_GetClipboardText() ?? "", text => SDL_SetClipboardText(text));
        Resize();
    }

    /// <summary>Plays a frame with what happened since the last one, and shows it; false when the window is to be closed.</summary>
    public bool Frame(Run run, double seconds)
    {
        if (!Poll()) return false;
        run.Frame(seconds);
        if (run.WantsToBeSeen) SDL_RaiseWindow(_window);
        run.WantsToBeSeen = false;
        Show();
        FollowFocus();
        FollowPointer();
        FollowCameras();
        return true;
    }

    public void Dispose()
    {
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO); // not all of SDL: sound goes on until the run ends
    }

    bool Poll()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
            switch (e.Type)
            {
                case SDL_EventType.SDL_EVENT_QUIT: return false;
                case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED: Resize(); break;
                case SDL_EventType.SDL_EVENT_WINDOW_EXPOSED: _mustShowAll = true; break;
                default: _input.Take(e); break;
            }
        return true;
    }

    /// <summary>Text input of the system, with its composition next to the caret, only while somebody types.</summary>
    void FollowFocus()
    {
        var field = Focus.TextField;
        var isTyping = field != null || Keys.AreRead;
        if (isTyping == _isTyping && ReferenceEquals(field, _field)) return;
        (_isTyping, _field) = (isTyping, field);
        if (!isTyping)
        {
            SDL_StopTextInput(_window);
            return;
        }
        SDL_SetHint(SDL_HINT_ENABLE_SCREEN_KEYBOARD, field is { HidesKeyboard: false } ? "auto"u8 : "0"u8);
        if (field == null)
        {
            SDL_StartTextInput(_window);
            return;
        }
        var caret = field.CaretOnScreen;
        var density = DensityOf(_window);
        var area = new SDL_Rect
        {
            x = (int)(caret.Left / density), y = (int)((Screen.Height - caret.Top) / density),
            w = Math.Max(1, (int)(caret.Width / density)), h = (int)(caret.Height / density),
        };
        SDL_SetTextInputArea(_window, &area, 0);
        SDL_StartTextInput(_window);
    }

    /// <summary>
    /// Lets a very large window show half as many pixels each way while a camera with perspective moves on: everything changes then.
    /// </summary>
    void FollowCameras()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        var enlarged = width * height > MostPixels && Array.Exists(TreeOrder.Of<Camera>(), static camera => camera.IsPerspective) ? 2 : 1;
        if (enlarged == _enlarged) return;
        _enlarged = enlarged;
        Resize();
    }

    /// <summary>Gives the mouse pointer the look that a scene wants.</summary>
    void FollowPointer()
    {
        if (_pointerLook == PointerLook.Version) return;
        _pointerLook = PointerLook.Version;
        _ = PointerLook.IsVisible ? SDL_ShowCursor() : SDL_HideCursor();
        var last = _pointer;
        _pointer = PointerLook.Picture is { } picture ? MakePointer(picture.Image, PointerLook.Hotspot) : null;
        SDL_SetCursor(_pointer != null ? _pointer : SDL_GetDefaultCursor());
        if (last != null) SDL_DestroyCursor(last);
    }

    /// <summary>Copies the regions that changed, or everything after the window was covered or resized.</summary>
    void Show()
    {
        var frame = Display.Frame;
        var changed = _mustShowAll ? [new SKRectI(0, 0, frame.Width, frame.Height)] : Display.Changed;
        if (changed.Count == 0) return;
        var surface = SDL_GetWindowSurface(_window);
        if (surface == null) return;
        // it is copied as it is, unless the screen has other colours, such as those of 16 or 30 bits
        var picture = SDL_CreateSurfaceFrom(frame.Width, frame.Height, SDL_PixelFormat.SDL_PIXELFORMAT_XRGB8888, frame.GetPixels(),
            frame.RowBytes);
        SDL_SetSurfaceColorspace(surface, SDL_Colorspace.SDL_COLORSPACE_SRGB); // SDL takes 30 bits for high dynamic range
        if (_enlarged > 1)
        {
            var all = new SDL_Rect { w = 2 * frame.Width, h = 2 * frame.Height };
            if (surface->format == picture->format) // usually, and this takes less time
                Blend.Double(new(surface->pixels, surface->pitch / 4, surface->w, surface->h), Surface.Of(frame));
            else SDL_BlitSurfaceScaled(picture, null, surface, &all, SDL_ScaleMode.SDL_SCALEMODE_NEAREST);
            SDL_DestroySurface(picture);
            SDL_UpdateWindowSurface(_window);
            _mustShowAll = false;
            return;
        }
        var rectangles = stackalloc SDL_Rect[Math.Min(changed.Count, 256)];
        for (var i = 0; i < changed.Count; i++)
        {
            var area = new SDL_Rect { x = changed[i].Left, y = changed[i].Top, w = changed[i].Width, h = changed[i].Height };
            SDL_BlitSurface(picture, &area, surface, &area);
            if (i < 256) rectangles[i] = area;
        }
        SDL_DestroySurface(picture);
        if (changed.Count > 256 || _mustShowAll) SDL_UpdateWindowSurface(_window);
        else SDL_UpdateWindowSurfaceRects(_window, rectangles, changed.Count);
        _mustShowAll = false;
    }

    /// <summary>How large the window is where it doesn't fill the screen: three quarters of that, or what the design is made for.</summary>
    internal static (int Width, int Height) SizeOn(int width, int height)
    {
        height = Math.Min(height, Math.Max(720, height * 3 / 4));
        return (Math.Min(width, height * 16 / 9), height);
    }

    /// <summary>How many pixels are drawn for a unit of the system's.</summary>
    static float DensityOf(SDL_Window* window)
    {
        int width, height;
        SDL_GetWindowSize(window, &width, &height);
        return (float)Screen.Width / width;
    }

    static SDL_Cursor* MakePointer(SKImage picture, System.Numerics.Vector2 hotspot)
    {
        using var pixels = new SKBitmap(new SKImageInfo(picture.Width, picture.Height, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        if (!picture.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0)) return null;
        var surface = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, pixels.GetPixels(),
            pixels.RowBytes);
        var pointer = SDL_CreateColorCursor(surface, (int)hotspot.X, (int)hotspot.Y); // takes a copy
        SDL_DestroySurface(surface);
        return pointer;
    }

    void Resize()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        // It would keep the scale of the size that the window had when it was made.
        SDL_DestroyWindowSurface(_window);
        Screen.Resize((width + _enlarged - 1) / _enlarged, (height + _enlarged - 1) / _enlarged);
        _mustShowAll = true;
    }
}
