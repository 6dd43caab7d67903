using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace NV.Engine;

/// <summary>A camera of the machine.</summary>
sealed unsafe class SystemCamera(SDL_CameraID id, string name) : VideoCamera
{
    SDL_Camera* _camera;

    public override string Name => name;
    public override bool IsFrontFacing => SDL_GetCameraPosition(id) == SDL_CameraPosition.SDL_CAMERA_POSITION_FRONT_FACING;

    public static IReadOnlyList<VideoCamera> FindAll()
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_CAMERA)) return []; // it stays open, because the numbers of cameras hold only so long
        using var cameras = SDL_GetCameras();
        var found = new VideoCamera[cameras?.Count ?? 0];
        for (var i = 0; i < found.Length; i++) found[i] = new SystemCamera(cameras![i], SDL_GetCameraName(cameras[i]) ?? "");
        return found;
    }

    protected override bool Open(int width, int height)
    {
        var format = Choose(width, height);
        _camera = SDL_OpenCamera(id, format is { } chosen ? &chosen : null);
        if (_camera == null) Log.Warning($"The camera '{name}' can't be used: {SDL_GetError()}");
        return _camera != null;
    }

    protected override void Close()
    {
        SDL_CloseCamera(_camera);
        _camera = null;
    }

    protected override SKBitmap? Take()
    {
        var frame = SDL_AcquireCameraFrame(_camera, null);
        if (frame == null) return null;
        var converted = SDL_ConvertSurface(frame, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888); // blue comes first in memory
        SDL_ReleaseCameraFrame(_camera, frame);
        if (converted == null) return null;
        using var pixels = new SKBitmap();
        pixels.InstallPixels(new(converted->w, converted->h, SKColorType.Bgra8888, SKAlphaType.Opaque), converted->pixels,
            converted->pitch);
        var picture = pixels.Copied();
        SDL_DestroySurface(converted);
        return picture;
    }

    /// <summary>The smallest size that is large enough, so that nothing is distorted.</summary>
    SDL_CameraSpec? Choose(int width, int height)
    {
        using var formats = SDL_GetCameraSupportedFormats(id);
        SDL_CameraSpec? best = null;
        for (var i = 0; i < formats?.Count; i++)
            if (formats[i] is var format && format.width >= width && format.height >= height
                && (best is not { } least || format.width * format.height < least.width * least.height)) best = format;
        return best;
    }
}
