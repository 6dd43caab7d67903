using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text;
using SkiaSharp;

namespace NV.Baker;

/// <summary>Plays the scene of a film, frame by frame, and gives pictures and sound to ffmpeg.</summary>
sealed class Filmed
{
    /// <summary>A part of every key: raise it when films come out differently.</summary>
    const string Version = "2";

    const int Width = 832, Height = 468, FramesPerPicture = 2, BitRate = 36000;

    /// <summary>How many seconds there are before the first and after each line, and for one that nobody says aloud.</summary>
    const float Pause = 0.5f, Silence = 1.6f;

    /// <summary>Above this loudness a mouth is open; after this many frames it is looked at again.</summary>
    const float Loud = 0.02f;
    const int MouthFrames = 6;

    /// <summary>How much whoever speaks nods, in degrees, and how fast.</summary>
    const float MostNod = 1.3f, NodSpeed = 4;

    /// <summary>How many films are made at once: each takes a core and some memory; more wouldn't be ready sooner.</summary>
    static readonly SemaphoreSlim _room = new(System.Environment.ProcessorCount);

    readonly Film _film;
    readonly Bundle _bundle;
    readonly List<float> _sound = [];
    readonly List<SpokenWord> _captions = [];
    byte[] _still = [];

    Filmed(Film film, byte[] scene) => (_film, _bundle) = (film, Bundle.Read(scene, film.Name));

    /// <summary>The film's file on the media server.</summary>
    public static string PathOf(string activity, Film film) => $"videos/{activity.ToLowerInvariant()}/{(
        film.Dataset == 0 ? "" : $"{film.Dataset}/")}{film.Name}.mp4";

    /// <summary>The film itself, and what answers to its name in the activity's bundle.</summary>
    public static (Part Film, Part[] Beside) Of(Film film, IReadOnlyList<Part> parts, PartStore store)
    {
        var key = Part.KeyOf(string.Join('\n', [Version, .. film.Lines.Select(line => $"{line}"),
            .. parts.Select(part => $"{part.Name} {part.Key}").Order(StringComparer.Ordinal)]));
        var made = new Lazy<(byte[] File, byte[] Still, byte[] Sound, byte[] Captions)>(() =>
        {
            var items = parts.Select(part => new BundleItem(part.Name, part.Type, store.Get(part)));
            return new Filmed(film, new BundleFile(film.Name, [], [.. items]).Write()).Make();
        });
        return (Piece("film", "", () => made.Value.File),
        [
            Piece(film.Name, nameof(Picture), () => made.Value.Still), Piece(film.Name, nameof(AudioClip), () => made.Value.Sound),
            Piece(film.Name + ".json", nameof(TextAsset), () => made.Value.Captions),
        ]);

        Part Piece(string name, string type, Func<byte[]> make) => new(name, type, Part.KeyOf($"{key} {type}"), make);
    }

    (byte[] File, byte[] Still, byte[] Sound, byte[] Captions) Make()
    {
        var folder = Directory.CreateTempSubdirectory("film-").FullName;
        _room.Wait();
        try
        {
            string sound = Path.Combine(folder, "sound"), film = Path.Combine(folder, "film.mp4");
            Play(null); // for its sound: ffmpeg takes longer to start than this does, and so starts once for both
            var samples = _sound.ToArray();
            File.WriteAllBytes(sound, MemoryMarshal.AsBytes(samples.AsSpan()));
            var rate = SteppedRun.FrameTime * FramesPerPicture;
            Encode(["-f", "rawvideo", "-pix_fmt", "bgra", "-s", $"{Width}x{Height}", "-r", $"{1 / rate:0}", "-i", "-",
                "-f", "f32le", "-ar", $"{AudioMixer.Rate}", "-ac", "1", "-i", sound, "-c:v", "libx264", "-preset", "veryfast", "-crf", "20",
                "-threads", "1", "-pix_fmt", "yuv420p", "-c:a", "aac", "-b:a", "96k", "-movflags", "+faststart", film], Play);
            using var clip = new MemoryStream();
            new AudioClip("", samples, 1, AudioMixer.Rate).Compress(BitRate).Write(clip);
            return (File.ReadAllBytes(film), _still, clip.ToArray(), Encoding.UTF8.GetBytes(Cues.OfCaptions(_captions)));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
            _room.Release();
        }
    }

    /// <param name="pictures">Null if the film is only to be heard.</param>
    void Play(Stream? pictures)
    {
        _sound.Clear();
        _captions.Clear();
        using var stepped = new SteppedRun();
        AudioMixer.Current.Connect = static _ => new Taking();
        Screen.Resize(Width, Height);
        Bundle.Open(_bundle);
        var scene = Scenes.Load(_film.Name);
        stepped.PlayUntil(() => scene.IsDone, 10);
        var voice = new AudioSource();
        Scenes.Lasting.Add(new SceneObject("Voice") { voice });

        var (frame, mixed) = (0, new float[2 * (int)(AudioMixer.Rate * SteppedRun.FrameTime)]);
        Film(Pause);
        foreach (var line in _film.Lines)
        {
            var shown = Find(line.Shown);
            shown?.IsActive = true;
            var speaker = Find(line.Speaker);
            var mouth = speaker?.Child("Open");
            (voice.Clip, voice.Pitch) = ((AudioClip?)(line.Clip is null ? null : _bundle.Find(line.Clip.Name, typeof(AudioClip))),
                line.Pitch);
            voice.Play();
            var start = frame;
            Film(voice.Clip is { } clip ? clip.Length / line.Pitch : Silence, () =>
            {
                speaker?.LocalAngles = new(0, 0, MostNod * MathF.Sin((frame - start) * (float)SteppedRun.FrameTime * NodSpeed));
                if ((frame - start) % MouthFrames == 0) mouth?.IsActive = voice.Clip == null ? !mouth.IsActive : IsLoud();
            }, isLast: line == _film.Lines[^1]);
            _captions.Add(new(line.Text, (float)(start * SteppedRun.FrameTime), 0));
            mouth?.IsActive = false;
            Film(Pause);
            if (line != _film.Lines[^1]) shown?.IsActive = false;
        }
        Film(Pause);

        SceneObject? Find(string name) => name == "" ? null
            : scene.Scene!.Roots.FirstOrDefault(root => root.Name == name)
            ?? throw new RecipeException($"The film '{_film.Name}' has no '{name}'.");

        bool IsLoud()
        {
            Span<float> latest = stackalloc float[1024];
            voice.GetOutput(latest);
            var sum = 0f;
            foreach (var value in latest) sum += value * value;
            return MathF.Sqrt(sum / latest.Length) > Loud;
        }

        void Film(float seconds, Action? act = null, bool isLast = false)
        {
            var count = (int)(seconds / SteppedRun.FrameTime);
            for (var i = 0; i < count; i++, frame++)
            {
                stepped.Frame();
                act?.Invoke();
                AudioMixer.Current.Mix(mixed);
                for (var sample = 0; sample < mixed.Length; sample += 2) _sound.Add(mixed[sample]);
                if (pictures == null) continue;
                var isStill = isLast && i == count / 2;
                if (frame % FramesPerPicture != 0 && !isStill) continue;
                using var picture = Display.Picture();
                if (frame % FramesPerPicture == 0) pictures.Write(picture.GetPixelSpan());
                if (!isStill) continue;
                using var still = picture.Encode(SKEncodedImageFormat.Webp, 88);
                _still = PictureData.Write(still.AsSpan(), new(0.5f), 100);
            }
        }
    }

    static void Encode(string[] arguments, Action<Stream> write)
    {
        Process? ffmpeg;
        try { ffmpeg = Process.Start(new ProcessStartInfo("ffmpeg", ["-v", "error", .. arguments]) { RedirectStandardInput = true,
            RedirectStandardError = true }); }
        catch (System.ComponentModel.Win32Exception) { throw new RecipeException("Films are made with ffmpeg, which isn't installed: run 'needs'."); }
        using (ffmpeg)
        {
            var errors = ffmpeg!.StandardError.ReadToEndAsync();
            try
            {
                using var input = ffmpeg.StandardInput.BaseStream;
                write(input);
            }
            catch (IOException) { } // it has ended; why, it says itself
            ffmpeg.WaitForExit();
            if (ffmpeg.ExitCode != 0) throw new InvalidDataException("ffmpeg says: " + errors.Result.Trim());
        }
    }

    /// <summary>Lets whoever films take the sound frame by frame.</summary>
    sealed class Taking : IAudioOutput
    {
        public bool IsTaking => true;
        public void Wake() { }
        public void Dispose() { }
    }
}
