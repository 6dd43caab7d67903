using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Xunit;

namespace NV.Engine.Tests;

public sealed class FilmTests : IDisposable
{
    const int Width = 320, Height = 176;

    readonly string _file = Path.Combine(Path.GetTempPath(), Guid.NewGuid() + ".mp4");
    readonly SteppedRun _run = new();
    readonly Sprite _screen = new();
    readonly FilmPlayer _film = new();
    readonly List<FilmNews> _news = [];

    public FilmTests()
    {
        _film.Told += (_, what) => _news.Add(what);
        Scenes.Active.Add(new SceneObject("Film") { _screen, _film });
    }

    public void Dispose()
    {
        _run.Dispose();
        File.Delete(_file);
    }

    /// <summary>With the system's own library, in real time. The film is so long that a busy machine can be late.</summary>
    [Fact]
    public void A_film_waits_on_its_first_picture_plays_pauses_ends_and_plays_again()
    {
        const int length = 40;
        MakeFilm(length);
        _film.Connect = LibraryFilm.Open;

        _film.Open(new Uri(_file).AbsoluteUri);
        Until(() => _news.Contains(FilmNews.Ready));
        var first = _screen.Picture!;
        Assert.Equal((Width, Height), (first.Texture.Width, first.Texture.Height));
        Assert.Equal((length, false), (Math.Round(_film.Length, 1), _film.IsPlaying));
        Until(() => Rests(200)); // the library stops a little later
        Assert.InRange(_film.Position, 0, 1);
        Assert.Same(first, _screen.Picture); // while it waits, nothing is drawn

        _film.Play();
        Until(() => IsInStep && _screen.Picture != first);

        _film.Pause();
        Until(() => !_film.IsPlaying);
        Until(() => Rests(500));
        Assert.True(_film.Position < _film.Length);

        _film.Play();
        Until(() => IsInStep);
        _film.Rewind();
        _film.Play();
        Until(() => _film.Position > 0);
        Assert.InRange(_film.Position, 0, length / 2);

        _news.Clear();
        _film.Open(new Uri(_file).AbsoluteUri, from: length / 2);
        Until(() => _news.Contains(FilmNews.Ready));
        _film.Play();
        Until(() => _film.Position > 0);
        Assert.InRange(_film.Position, length / 2 - 0.2, length);
        Until(() => IsInStep);

        MakeFilm(1);
        _film.Open(new Uri(_file).AbsoluteUri);
        for (var time = 0; time < 2; time++)
        {
            _news.Clear();
            _film.Play();
            Until(() => _news.Contains(FilmNews.Finished));
            _film.Rewind();
        }

        foreach (var address in (string[])["http://127.0.0.1:9/nobody-listens.mp4", "/no/server.mp4"])
        {
            _news.Clear();
            _film.Open(address);
            Until(() => _news.Contains(FilmNews.Failed));
        }
    }

    /// <summary>The server gives half of it and is gone.</summary>
    [Fact]
    public void A_film_whose_server_vanishes_has_failed()
    {
        MakeFilm();
        var film = File.ReadAllBytes(_file);
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        _ = Task.Run(() =>
        {
            using var client = server.AcceptSocket();
            client.Receive(new byte[4096]);
            client.Send(Encoding.ASCII.GetBytes($"HTTP/1.1 200 OK\r\nContent-Type: video/mp4\r\nContent-Length: {film.Length}\r\n\r\n"));
            client.Send(film.AsSpan(0, film.Length / 3));
            server.Stop();
        }, TestContext.Current.CancellationToken);
        _film.Connect = LibraryFilm.Open;

        _film.Open($"http://{server.LocalEndpoint}/film.mp4");
        _film.Play();
        Until(() => _news.Contains(FilmNews.Failed));
        Assert.DoesNotContain(FilmNews.Finished, _news);
    }

    [Fact]
    public async Task A_film_comes_through_the_proxy_that_all_else_comes_through()
    {
        using var proxy = new TcpListener(IPAddress.Loopback, 0);
        proxy.Start();
        var asked = Task.Run(() =>
        {
            using var client = proxy.AcceptSocket();
            var request = new byte[4096];
            return Encoding.ASCII.GetString(request, 0, client.Receive(request));
        }, TestContext.Current.CancellationToken);
        var usual = HttpClient.DefaultProxy;
        HttpClient.DefaultProxy = new WebProxy($"http://{proxy.LocalEndpoint}", BypassOnLocal: true);
        try
        {
            _film.Connect = LibraryFilm.Open;
            _film.Open("https://films.invalid/film.mp4");
            Until(() => asked.IsCompleted);
            Assert.StartsWith("CONNECT films.invalid:443", await asked);
        }
        finally { HttpClient.DefaultProxy = usual; }
    }

    [Fact]
    public void A_still_and_its_sound_stand_in_for_a_film_that_cannot_be_played()
    {
        var still = new Picture(new Texture(4, 4));
        (_film.Still, _film.StillSound) = (still, new("", new float[4800], 1, 4800));

        _film.Open("http://127.0.0.1:9/film.mp4");
        _film.Play();
        _run.Play(0.5);
        _film.Pause();
        _run.Play(5);
        Assert.Equal((still, 0.5, false), (_screen.Picture, Math.Round(_film.Position, 1), _film.IsPlaying));
        _film.Play();
        _run.Play(0.6);
        Assert.Equal([FilmNews.FirstPicture, FilmNews.Ready, FilmNews.Finished], _news);

        _film.StillSound = null;
        _news.Clear();
        _film.Open("http://127.0.0.1:9/film.mp4");
        _run.Play(0.1);
        Assert.Equal([FilmNews.Failed], _news);
        Assert.Null(_screen.Picture);
    }

    /// <summary>Colours, with a tone that gets louder and louder, and so tells where in the film it is.</summary>
    void MakeFilm(int seconds = 4)
    {
        using (var ffmpeg = Process.Start("ffmpeg", ["-y", "-v", "error", "-f", "lavfi", "-i",
            $"testsrc=s={Width}x{Height}:r=25:d={seconds}", "-f", "lavfi", "-i", $"aevalsrc='(0.2+t/50)*sin(2*PI*328.125*t)':s=48000:d={seconds}",
            "-pix_fmt", "yuv420p", "-movflags", "+faststart", _file]))
            ffmpeg.WaitForExit();
    }

    bool Rests(int milliseconds)
    {
        var position = _film.Position;
        for (var watch = Stopwatch.StartNew(); watch.ElapsedMilliseconds < milliseconds; Thread.Sleep(5)) _run.Frame();
        return _film.Position == position;
    }

    bool IsInStep => Math.Abs(SoundPlace - _film.Position) < 0.3;

    /// <summary>Seconds from the film's start to the sound that is heard; below 0 in silence.</summary>
    double SoundPlace
    {
        get
        {
            Span<float> latest = stackalloc float[1024]; // seven waves of the tone
            _film.Get<AudioSource>()!.GetOutput(latest);
            var sum = 0f;
            foreach (var value in latest) sum += value * value;
            return (Math.Sqrt(2 * sum / latest.Length) - 0.2) * 50;
        }
    }

    void Until(Func<bool> isSo)
    {
        for (var watch = Stopwatch.StartNew(); !isSo(); _run.Frame())
        {
            Assert.True(watch.Elapsed.TotalMinutes < 2, $"{_film.Position} of {_film.Length}: {string.Join(", ", _news)}");
            Thread.Sleep(5);
        }
    }
}
