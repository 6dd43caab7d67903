using NV.Engine;
using NV.FSMActions.Video;
using NV.Managers;
using NV.Network.Cloud.Session;
using NV.Scripts.Video;
using NV.Video;
using NVEAutomation;
using Xunit;
using Language = NV.Common.Language;

namespace NV.App.Tests;

public sealed class VideoTests : IDisposable
{
    const string List = """
        { "common": [{ "MediaName": "Ball", "MP4": "Videos/Ball.mp4" }, { "MediaName": "ball", "Language": "Spanish", "HLS": true, "Version": 3 },
                     { "MediaName": "ball", "Language": "French", "MP4": "french.mp4" }, { "MediaName": "hat", "Language": "Spanish", "MP4": "hat.mp4" }],
          "2": [{ "MediaName": "cat", "MP4": "cat.mp4" }] }
        """;

    readonly ActionFixture _scene = new();
    readonly FakeFilm _film = new();
    readonly SceneObject _screen;

    public VideoTests()
    {
        _screen = new("Film") { new Sprite(), new FilmPlayer { Connect = (_, _, _) => _film }, new VideoPlayer() };
        _scene.Scene.Add(new("Media") { new MediaServerSelector(), new Diagnostics() });
        _scene.Scene.Add(_screen);
        _scene.Step();
        VideoJsonReader.Instance.ReadVideoJson(List, "play", 2);
    }

    public void Dispose() => _scene.Dispose();

    [Theory]
    [InlineData(Language.None, 2, "BALL", "videos/ball.mp4"), InlineData(Language.French, 2, "ball", "french.mp4")]
    [InlineData(Language.Spanish, 2, "ball", "videos/play_root/play_common/spanish/ball/3/master.m3u8")]
    [InlineData(Language.Spanish, 0, "cat", null), InlineData(Language.None, 2, "cat", "cat.mp4"),
        InlineData(Language.None, 2, "hat", null)]
    public void Films_are_found_by_name_language_and_dataset(Language language, int dataset, string name, string? path)
    {
        SessionData.Instance.SupportLanguage = language;
        VideoJsonReader.Instance.ReadVideoJson(List, "play", dataset);
        Assert.Equal(path, VideoJsonReader.Instance.VideoPath(name));
        if (path != null) Assert.Equal(name.ToLowerInvariant(), VideoJsonReader.Instance.NameOf("http://media/" + path));
    }

    /// <summary>Whatever becomes of a film, the machine goes on, and only real trouble is reported.</summary>
    [Theory]
    [InlineData("plays to its end", 20, false)]
    [InlineData("is paused for long", 65, false)]
    [InlineData("stands still", 31, true)]
    [InlineData("fails", 1, true)]
    [InlineData("is skipped", 1, false)]
    [InlineData("is put away", 1, false)]
    public void A_film_leaves_nobody_waiting(string what, double mostSeconds, bool isTrouble)
    {
        Prepare();
        var hadTrouble = false;
        _scene.Enter(new Play_Video { VideoPlayer = _screen });
        Assert.Equal(1, AutomationManager.Instance!.SkipableItems);
        if (what == "stands still") _film.IsStuck = true;
        if (what == "fails") _film.State = FilmState.Failed;
        if (what == "is skipped") GlobalEventManager.Instance!.Interupt();
        if (what == "is put away") _screen.IsActive = false;
        if (what == "is paused for long") _screen.Get<VideoPlayer>()!.Pause();
        for (var frame = 0; !_scene.Machine.ActiveState!.Actions[0].IsFinished; frame++)
        {
            Assert.True(frame < mostSeconds * 60 + 5, $"'{what}' keeps the machine waiting");
            _scene.Step();
            hadTrouble |= Diagnostics.Instance!.ProblemsExist;
            if (what == "is paused for long" && frame == 2700) _screen.Get<VideoPlayer>()!.Play();
        }
        Assert.Equal((isTrouble, 0), (hadTrouble, AutomationManager.Instance.SkipableItems));
        _scene.Step();
        Assert.False(Diagnostics.Instance!.ProblemsExist);
    }

    [Fact]
    public void A_film_that_isnt_there_leaves_nobody_waiting_nor_the_one_before_it()
    {
        Prepare();
        var player = _screen.Get<VideoPlayer>()!;
        Assert.NotNull(_screen.Get<Sprite>()!.Picture);
        _scene.Enter(new PrepVideo { VideoPlayer = _screen, VideoMediaName = "lost" });
        var play = player.Start(player.PlayThrough());
        for (var frame = 0; frame < 3; frame++) _scene.Step();
        Assert.Equal((true, null, ""), (play.IsDone, _screen.Get<Sprite>()!.Picture, player.Url));
    }

    [Fact]
    public void The_still_takes_the_place_of_a_film_that_never_comes()
    {
        _film.State = FilmState.Opening;
        var player = _screen.Get<FilmPlayer>()!;
        (player.Still, player.StillSound) = (new(new Texture(2, 2)), new("sound", 12000, 1, 12000));
        _scene.Enter(new PrepVideo { VideoPlayer = _screen, VideoMediaName = "ball", ShowFirstFrame = true });
        for (var frame = 0; frame < 11 * 60; frame++) _scene.Step();
        Assert.True(_scene.Machine.ActiveState!.Actions[0].IsFinished);
        Assert.Equal((player.Still, true), (_screen.Get<Sprite>()!.Picture, _screen.Get<VideoPlayer>()!.CanVideoBePlayed()));
    }

    [Fact]
    public void A_film_that_fails_midway_goes_on_from_there()
    {
        var opened = new List<double>();
        _screen.Get<FilmPlayer>()!.Connect = (_, _, from) =>
        {
            opened.Add(Math.Round(from));
            return _film;
        };
        Prepare();
        _scene.Enter(new Play_Video { VideoPlayer = _screen, Wait = false });
        for (var second = 0; second < 3; second++)
        {
            for (var frame = 0; frame < 60; frame++) _scene.Step();
            _film.State = FilmState.Failed;
            _scene.Step();
            _film.State = FilmState.Paused;
        }
        Assert.Equal([0, 1, 2, 3], opened);
    }

    /// <summary>A child taps an answer while the film of another one speaks.</summary>
    [Fact]
    public void One_film_ends_as_soon_as_the_next_speaks()
    {
        Prepare();
        var (first, film) = (_screen.Get<VideoPlayer>()!, new FakeFilm());
        var next = new VideoPlayer();
        _scene.Scene.Add(new("Next") { new Sprite(), new FilmPlayer { Connect = (_, _, _) => film }, next });
        next.Open("ball", null);
        for (var frame = 0; frame < 10; frame++) _scene.Step();
        var heard = first.Start(first.PlayThrough());
        _scene.Step();
        Assert.Equal((FilmState.Playing, FilmState.Paused), (_film.State, film.State));
        next.Start(next.PlayThrough());
        for (var frame = 0; frame < 3; frame++) _scene.Step();
        Assert.Equal((FilmState.Paused, FilmState.Playing, true), (_film.State, film.State, heard.IsDone));
    }

    /// <summary>A child asks for the task again while a film plays, and pauses.</summary>
    [Fact]
    public void After_a_pause_a_film_still_waits_for_whoever_speaks()
    {
        Prepare();
        IGivesWay film = _screen.Get<VideoPlayer>()!;
        _scene.Enter(new Play_Video { VideoPlayer = _screen, Wait = false });
        Assert.True(film.Hold());
        GlobalEventManager.Instance!.Pause();
        GlobalEventManager.Instance.Resume();
        Assert.Equal(FilmState.Paused, _film.State);
        film.GoOn();
        Assert.Equal(FilmState.Playing, _film.State);
    }

    /// <summary>The voices are made quieter in the middle of a film.</summary>
    [Fact]
    public void Films_are_as_loud_as_the_voices()
    {
        Prepare();
        var audio = new AudioManager();
        _scene.Scene.Add(new("Sounds") { audio });
        _scene.Enter(new Play_Video { VideoPlayer = _screen, Wait = false, Volume = 0.5f });
        GlobalEventManager.Instance!.Pause();
        audio.InstructionVolume = 0.5f;
        GlobalEventManager.Instance.Resume();
        Assert.Equal(0.25f, _film.Volume);
    }

    [Fact]
    public void A_film_is_held_and_begins_anew()
    {
        Prepare();
        _scene.Enter(new Play_Video { VideoPlayer = _screen, Wait = false, Volume = 0.5f });
        for (var frame = 0; frame < 60; frame++) _scene.Step();
        _scene.Enter(new Pause_Video { VideoPlayer = _screen });
        Assert.Equal((FilmState.Paused, 0.5f, 1), (_film.State, _film.Volume, (int)Math.Round(_film.Position)));
        _scene.Enter(new Rewind_Video { VideoPlayer = _screen });
        Assert.Equal(0, _film.Position);
        _scene.Enter(new Play_Video { VideoPlayer = new SceneObject("no film") });
        Assert.Contains("A video requires a non null gameobject which has a VideoPlayer component", _scene.Log);
    }

    /// <summary>Older scenes name the player itself. The film is seen again on a second visit.</summary>
    [Fact, Obsolete("So are these actions.")]
    public void Older_scenes_play_films_as_well()
    {
        var player = _screen.Get<VideoPlayer>();
        var play = new StateMachine("Older")
        {
            States =
            [
                new("Open") { new InitializeVideo { VideoPlayer = player, VideoMediaName = "ball", ShowFirstFrame = true },
                    Flow.Then("Play") },
                new("Play") { new PlayVideo { VideoPlayer = player }, Flow.Then("Hold") },
                new("Hold") { new PauseVideo { VideoPlayer = player }, new RewindVideo { VideoPlayer = player }, Flow.On("Again", "Play") },
            ],
        };
        _scene.Scene.Add(new("Older") { play });
        for (var visit = 0; visit < 2; visit++)
        {
            var frames = 0;
            for (; play.ActiveStateName != "Hold" && frames < 1200; frames++) _scene.Step();
            Assert.InRange(frames, 890, 930);
            Assert.Equal((0, 0, FilmState.Paused), (_film.Position, AutomationManager.Instance!.SkipableItems, _film.State));
            play.Send("Again");
        }
        _scene.Enter(new InitializeVideo(), new PlayVideo(), new PauseVideo(), new RewindVideo()); // nothing to play holds nobody up
        Assert.All(_scene.Machine.ActiveState!.Actions, action => Assert.True(action.IsFinished));
        Assert.Equal("You need to select an object based on the Video prefab", new PlayVideo().ErrorCheck());
    }

    void Prepare()
    {
        _scene.Enter(new PrepVideo { VideoPlayer = _screen, VideoMediaName = "ball", ShowFirstFrame = true });
        for (var frame = 0; frame < 10; frame++) _scene.Step();
        Assert.True(_scene.Machine.ActiveState!.Actions[0].IsFinished);
    }

    /// <summary>15 seconds that pass with the run's clock.</summary>
    sealed class FakeFilm : IFilm
    {
        readonly Picture _picture = new(new Texture(2, 2));
        double _position, _last = Clock.Now;

        public FilmState State { get; set; } = FilmState.Paused;
        public bool IsStuck { get; set; }
        public double Position
        {
            get
            {
                if (State == FilmState.Playing && !IsStuck) _position = Math.Min(Length, _position + Clock.Now - _last);
                _last = Clock.Now;
                if (_position >= Length) State = FilmState.Ended;
                return _position;
            }
        }
        public double Length => 15;
        public float Volume { get; set; }
        public void Play() => State = State == FilmState.Failed ? State : FilmState.Playing;
        public void Pause() => State = FilmState.Paused;
        public void Rewind() => (State, _position) = (FilmState.Paused, 0);
        public Picture? Look() => State == FilmState.Opening ? null : _picture;
        public void Dispose() { }
    }
}
