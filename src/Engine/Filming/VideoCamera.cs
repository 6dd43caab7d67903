using SkiaSharp;

namespace NV.Engine;

/// <summary>A device that films what is before it.</summary>
public abstract class VideoCamera
{
    static readonly PerRun<IReadOnlyList<VideoCamera>?> _all = new();

    /// <summary>The cameras that are connected when somebody first asks; a picture file that stands in for one is the only one.</summary>
    public static IReadOnlyList<VideoCamera> All => _all.Value ??= Run.Current.Options switch
    {
        { CameraPicture: { Length: > 0 } file } => [new FileCamera(file)],
        { IsHeadless: true } => [],
        _ => SystemCamera.FindAll(),
    };

    public abstract string Name { get; }

    /// <summary>Whether it films whoever looks at the screen.</summary>
    public virtual bool IsFrontFacing => false;

    public bool IsPlaying { get; private set; }

    /// <summary>What was filmed last; the next one takes its place.</summary>
    public Picture? Picture { get; private set; }

    /// <summary>What was filmed last, from the top left, four bytes to a pixel: blue, green, red, opacity.</summary>
    public byte[] Pixels { get; private set; } = [];

    /// <summary>Begins to film in about that size.</summary>
    public void Play(int width, int height)
    {
        if (!IsPlaying) IsPlaying = Open(width, height);
    }

    public void Stop()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        Close();
        Show(null);
    }

    /// <summary>Takes over what has been filmed since the last call; false when there is nothing new.</summary>
    public bool Update()
    {
        if (!IsPlaying || Take() is not { } bitmap) return false;
        Pixels = bitmap.Bytes;
        Show(new(new Texture(bitmap) { Name = Name }));
        return true;
    }

    protected abstract bool Open(int width, int height);
    protected abstract void Close();

    /// <summary>Takes a new picture; null if there is none.</summary>
    protected abstract SKBitmap? Take();

    void Show(Picture? picture)
    {
        var last = Picture;
        Picture = picture;
        last?.Texture.Destroy();
        last?.Destroy();
    }
}
