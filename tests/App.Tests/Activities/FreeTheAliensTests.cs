using NV.Activities.FreeTheAliens;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class FreeTheAliensTests : IDisposable
{
    readonly SteppedRun _run = new();
    readonly StateMachine _play = new("Gameplay"), _manager = new("Manager"), _progress = new("Progress"), _alienPlay = new("Alien");
    readonly FreeTheAliens _script;
    readonly SceneObject _alien;

    public FreeTheAliensTests()
    {
        _script = new() { _gameplayFSM = _play, _alienManagerFSM = _manager, _progressFSM = _progress };
        foreach (var machine in new[] { _play, _progress, _alienPlay }) machine.Int("int_numCorrects");
        foreach (var name in new[] { "int_tallyIndex", "int_nextTallyIndex", "int_highestProgress" }) _progress.Int(name, 99);
        _progress.Bool("bool_wasLastAnswerCorrect");
        _progress.Thing("go_currentTally", new("tally"));
        _progress.Thing("go_lastActivatedTally");
        _manager.Float("float_waitTime");
        _alienPlay.Int("int_speedFrame");
        _alien = new("alien") { _alienPlay, new SceneObject("body"), new SceneObject("Letter") { new Label(""), new SmartText() } };
        Scenes.Create("Test").Add(new SceneObject("game") { _script, _play, _manager, _progress });
        Scenes.Active.Add(_alien);
    }

    public void Dispose() => _run.Dispose();

    int Progress(string name) => _progress.Find<int>(name)!.Value;

    void Answer(int right, int wrong = 0)
    {
        for (; right > 0; right--) _script.OnCorrect(_alien);
        for (; wrong > 0; wrong--) _script.OnIncorrect(_alien);
    }

    [Theory]
    [InlineData(1, "A")]
    [InlineData(2, "M")]
    [InlineData(26, "X")]
    [InlineData(27, "a")]
    [InlineData(52, "x")]
    public void Half_of_the_aliens_have_the_letter_and_the_others_two_more(int dataset, string letter)
    {
        SceneObject craters = Scenes.Active.Add(new SceneObject("craters"));
        var aliens = Enumerable.Range(0, 5).Select(_ => _alien.Copy(craters)).ToList();
        for (var seed = 0; seed < 8; seed++) Chance.Repeat(seed, Play);

        void Play()
        {
            _script.Setup(dataset);
            Assert.Equal(letter, _script.CorrectLetter);
            var letters = new List<string>();
            for (var i = 0; i < 100; i++) // the others are still out
            {
                var next = aliens[i % aliens.Count];
                _script.SetLetterOnAlien(next);
                letters.Add(LetterOf(next));
                Assert.Equal(letters[^1] == letter, CorrectAnswer.IsRight(next.Children[0]));
                if (i >= aliens.Count) Assert.False(UnfitWords.CanBeWritten("_____", "", string.Concat(aliens.Select(LetterOf))));
            }
            Assert.Equal(3, letters.Distinct().Count());
            Assert.All(letters, other => Assert.Equal(char.IsLower(letter[0]), char.IsLower(other[0])));
            Assert.InRange(letters.Count(other => other == letter), 30, 70);
        }

        static string LetterOf(SceneObject alien) => alien.Child("Letter")!.Get<SmartText>()!.Text;
    }

    [Fact]
    public void Each_place_is_given_once_until_it_is_free_again()
    {
        Assert.Equal(Enumerable.Range(0, 12), Enumerable.Range(0, 12).Select(_ => _script.GetRandomAlienNotInUse()).Order());
        Assert.Equal(-1, _script.GetRandomAlienNotInUse());
        _script.RemoveActiveAlien(7);
        Assert.Equal(7, _script.GetRandomAlienNotInUse());
    }

    [Theory]
    [InlineData(13, 0, 12, 5, 0.5f)]
    [InlineData(12, 1, 9, 4, 0.5f)]
    [InlineData(9, 1, 6, 3, 0.5f)]
    [InlineData(8, 1, 6, 3, 0.5f)]
    [InlineData(2, 1, 0, 0, 1.5f)]
    [InlineData(1, 1, 0, 0, 1.5f)]
    public void Right_answers_make_it_faster_and_wrong_ones_slower(int right, int wrong, int speed, int frame, float waitOfLastRight)
    {
        Answer(right, wrong);
        Assert.Equal((speed, frame, waitOfLastRight), (_script.Speed, _alienPlay.Find<int>("int_speedFrame")!.Value,
            _manager.Find<float>("float_waitTime")!.Value));
    }

    [Fact]
    public void Tallies_follow_the_answers_until_all_are_reached()
    {
        Answer(0, wrong: 1);
        Assert.Equal((0, 99, 0), (Progress("int_numCorrects"), Progress("int_tallyIndex"), Progress("int_nextTallyIndex")));
        Assert.Equal("tally", _progress.Find<SceneObject?>("go_lastActivatedTally")!.Value?.Name);
        Answer(34, wrong: 1);
        Assert.Equal((33, 32, 33), (Progress("int_numCorrects"), Progress("int_tallyIndex"), _play.Find<int>("int_numCorrects")!.Value));
        Assert.True(_progress.Find<bool>("bool_wasLastAnswerCorrect")!.Value);
    }

    [Theory]
    [InlineData(11, 6, 33)]
    [InlineData(0, 12, 50)]
    [InlineData(3, 1, 9)]
    public void Progress_is_what_is_further_answers_or_time(int right, int ticks, int percent)
    {
        Answer(right);
        _script.UpdateTimer(ticks);
        _script.SetMaxProgress();
        Assert.Equal(percent, Progress("int_highestProgress"));
    }
}
