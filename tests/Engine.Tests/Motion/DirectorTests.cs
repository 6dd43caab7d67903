/*
 * Plays a Storyboard through a Director and checks what its tracks do to the scene at given times.
 * The constructor builds a story two seconds long: the roll runs from 0.5 to 1.5 and moves the
 * stone from 0 to 4, and the star is shown from 1 to 1.5 and again from 1.9 to 2. Time passes only
 * through _run, and Now sums up the stone's x, whether the star is active and how many calls were
 * heard.
 */
using Xunit;
using static NV.Engine.Flow;

namespace NV.Engine.Tests;

public sealed class DirectorTests : IDisposable
{
    sealed class Listener : Component
    {
        public int Heard;
        public void Hear() => Heard++;
    }

    readonly SteppedRun _run = new();
    readonly SceneObject _stone = new("stone"), _star = new("star"), _other = new("other");
    readonly Listener _listener = new();
    readonly Director _director = new();
    readonly Storyboard _story;

    public DirectorTests()
    {
        var roll = new AnimationClip("Roll")
        {
            new PositionKeys(_stone, (0, default), (1, new(4, 0, 0))) { Ease = Ease.Linear }, { 0.5f, Call(_listener, l => l.Hear()) },
        };
        _story = new("Story") { new StoryTrack("Roll") { { 0.5f, roll } },
            new StoryTrack("Star", _star) { { 1, new ShownClip(0.5f) }, { 1.9f, new ShownClip(0.1f) } } };
        Scenes.Create("Test").Add(new SceneObject("stage") { _listener, _director, _stone, _star, _other });
        _director.Storyboard = _story;
    }

    public void Dispose() => _run.Dispose();

    (float, bool, int) Now => (MathF.Round(_stone.LocalPosition.X, 1), _star.IsActive, _listener.Heard);

    [Fact]
    public void Clips_play_at_their_times_and_leave_things_as_they_are_at_the_end()
    {
        _director.Play();
        // Play already applies time 0 before any frame has run: the star, active until now, is
        // hidden because its first clip comes later.
        Assert.Equal((0, false, 0), Now);
        // At 1.25 the roll is 0.75 old, so x = 4 * 0.75 = 3, and its call at story time 1 has been
        // made.
        _run.Play(1.25);
        Assert.Equal((3, true, 1), Now);
        Clock.Scale = 0;
        _run.Play(1);
        Clock.Scale = 1;
        // Time 1.6 lies after the roll and between the two shown clips, so x stays at 4 and the
        // star is hidden.
        _run.Play(0.35);
        Assert.Equal((4, false, 1), Now);
        _stone.LocalPosition = default; // whose clip is over belongs to others
        // This runs past the end at 2. The star is active again, as it was before Play, and the
        // stone stays where the test has put it.
        _run.Play(0.5);
        Assert.Equal((0, true, 1), Now);
        Assert.False(_director.HasBegun);
    }

    [Theory]
    [InlineData(WrapMode.Loop, 1, true)]
    [InlineData(WrapMode.Hold, 4, true)]
    [InlineData(WrapMode.None, 4, false)]
    public void At_its_end_it_holds_begins_again_or_stops(WrapMode mode, float x, bool plays)
    {
        _director.WrapMode = mode;
        _director.Play();
        // 0.75 seconds past the end. A loop is then at story time 0.75, where x = 4 * 0.25 = 1;
        // the other modes keep the last value, and holding still counts as playing.
        _run.Play(2.75);
        Assert.Equal((x, plays), (MathF.Round(_stone.LocalPosition.X, 1), _director.IsPlaying));
    }

    [Fact]
    public void A_jump_shows_how_things_are_then_also_back_and_a_director_has_its_own_objects_and_speed()
    {
        // The binding replaces the track's own object for this director alone, so the star stays
        // active throughout while the other object is shown and hidden.
        _director.Bind(_story.Tracks[1], _other);
        _director.Play();
        _director.Time = 1.25f;
        Assert.Equal((3, true, true), (_stone.LocalPosition.X, _other.IsActive, _star.IsActive));
        _director.Time = 0.75f;
        Assert.Equal((1, false), (_stone.LocalPosition.X, _other.IsActive));
        // At double speed 0.25 seconds cover 0.5 of the story: from 0.75 to 1.25, where x is 3
        // again.
        _director.Speed = 2;
        _run.Play(0.25);
        Assert.Equal(3, _stone.LocalPosition.X, 0.01f);
    }
}
