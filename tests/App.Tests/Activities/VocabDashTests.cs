using System.Numerics;
using NV.Activities;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;
using static NV.Engine.Flow;

namespace NV.App.Tests;

/// <summary>Runs whose things are bare objects, on lanes a unit apart.</summary>
public sealed class VocabDashTests : IDisposable
{
    const int Runs = 1000;
    const string Word = """{"Question":{"Skill":"S","Question":"?","TargetWord":"a","Distractor1":"b","Distractor2":"c","Distractor3":"d"}}""";

    readonly SteppedRun _run = new();
    readonly Scene _scene = Scenes.Create("Test");

    public void Dispose() => _run.Dispose();

    /// <summary>
    /// Whoever changes lanes and jumps in time gets through every segment of every course, and the same number always gives the same
    /// course.
    /// </summary>
    [Fact]
    public void All_courses_can_be_run_and_come_again()
    {
        for (var number = 1; number <= Runs; number++)
        {
            var course = Lay(number);
            if (number % 10 == 0) Assert.Equal(course, Lay(number));
            foreach (var (index, segment) in course.Split('|').Index())
                Assert.True(CanBeRun(segment), $"course {number}, segment {index}:\n{segment}");
        }
    }

    [Fact]
    public void No_gate_opens_before_the_way_is_laid_and_a_stumble_ends_at_one()
    {
        var (dash, play) = Make();
        dash.Setup(1);
        dash.Begin();
        for (var i = 0; i < 60; i++) _run.Frame();
        Assert.Equal("Run", play.ActiveStateName);
        Assert.True(dash.MoveSpeed > 1);

        while (dash._timer.Value > 0.08f) _run.Frame();
        dash._scoreCounter.Score = 2;
        Stumble(dash);
        Assert.Equal(0, dash._scoreCounter.Score);
        for (var i = 0; i < 300; i++) _run.Frame();
        Assert.Equal("Question", play.ActiveStateName);
        Assert.Equal(0, dash.MoveSpeed);
        dash._scoreCounter.Score = 5;
        Stumble(dash); // at a gate it costs nothing
        Assert.Equal(5, dash._scoreCounter.Score);
    }

    [Fact]
    public void Collected_fruit_is_counted_once_and_does_not_stay_in_the_air()
    {
        var (dash, _) = Make();
        dash.Setup(1);
        var fruit = dash._fruit1Pool.GetObject();
        fruit.Tag = "PowerUp";
        dash._collider.Touch(TouchKind.Enter, fruit.Add(new BoxCollider(1, 1)));
        _run.Frame();
        Assert.Equal(Layers.Mid, fruit.Layer);
        for (var i = 0; i < 40; i++) _run.Frame();
        Assert.Equal((1, false, Layers.Default, Vector3.One), (dash._scoreCounter.Score, fruit.IsActive, fruit.Layer, fruit.LocalScale));
    }

    static void Stumble(VocabDash dash) =>
        dash._collider.Touch(TouchKind.Enter, new SceneObject("Rock").Add(new BoxCollider(1, 1)));

    /// <summary>The rows of all segments after a first, second and third question: a letter for what is in each lane.</summary>
    string Lay(int number)
    {
        var (dash, _) = Make(number);
        dash.Setup(number);
        var segments = new List<string>();
        foreach (var tries in (int[])[0, 1, 2])
        {
            segments.Add(Read(dash));
            dash.GenerateSegment(tries);
        }
        segments.Add(Read(dash));
        dash.Object.Parent!.DestroyNow();
        return string.Join('|', segments);
    }

    string Read(VocabDash dash)
    {
        while (!dash._gatePool.Object.Children.Any(static gate => gate.IsActive)) _run.Frame();
        var rows = Enumerable.Range(0, 80).Select(_ => "   ".ToCharArray()).ToArray();
        foreach (var pool in dash.Object.Parent!.GetAllBelow<ObjectPool>())
            foreach (var item in pool.Object.Children.Where(item => item.IsActive
                && !item.Name.StartsWith("Path", StringComparison.Ordinal)))
            {
                var (lane, row, kind) = ((int)item.Position.X + 1, (int)item.Position.Z, pool.Object.Name[0]);
                if (row < 80 && kind == 'L') rows[row] = ['L', 'L', 'L'];
                else if (row < 80 && kind != 'G' && rows[row][lane] != 'L') rows[row][lane] = kind;
                item.IsActive = false;
            }
        return string.Join('\n', rows.Select(row => new string(row)));
    }

    /// <summary>Tries every way through, in steps of a tenth of a row.</summary>
    static bool CanBeRun(string segment)
    {
        const float Speed = 6, Reach = 0.3f; // of runner and thing together
        const int PerRow = 10;
        string[] rows = [.. Enumerable.Repeat("   ", 8), .. segment.Split('\n')]; // the runner begins this far before the first row
        int change = (int)(LaneRunner.ChangeTime * Speed * PerRow) + 1, jump = (int)(LaneRunner.JumpTime * Speed * PerRow) + 1,
            end = rows.Length * PerRow;
        var canBe = new bool[3, end + jump + 1];
        canBe[1, 0] = true;
        for (var at = 0; at < end; at++)
            for (var lane = 0; lane < 3; lane++)
            {
                if (!canBe[lane, at]) continue;
                canBe[lane, at + 1] |= IsFree(lane, at, at + 1, 0);
                foreach (var next in (int[])[lane - 1, lane + 1])
                    if (next is >= 0 and < 3 && IsFree(lane, at, at + change, 0) && IsFree(next, at, at + change, 0))
                        canBe[next, at + change] = true;
                canBe[lane, at + jump] |= IsFree(lane, at, at + jump, jump);
            }
        return canBe[0, end] || canBe[1, end] || canBe[2, end];

        bool IsFree(int lane, int from, int to, int jumpLength)
        {
            for (var row = 0; row < rows.Length; row++)
            {
                float first = Math.Max(from, (row - Reach) * PerRow), last = Math.Min(to, (row + Reach) * PerRow);
                if (first > last) continue;
                var height = rows[row][lane] switch { 'R' => 0.34f, 'L' => 0.26f, 'T' => 9, _ => 0 };
                if (height > 0 && Math.Min(HeightAt(first), HeightAt(last)) <= height) return false;
            }
            return true;

            float HeightAt(float at)
            {
                if (jumpLength == 0) return 0;
                var fromTop = 2 * (at - from) / jumpLength - 1;
                return LaneRunner.JumpHeight * (1 - fromTop * fromTop);
            }
        }
    }

    (VocabDash, StateMachine) Make(int number = 1)
    {
        var root = new SceneObject("Course");
        var play = new StateMachine("Gameplay") { States = [new("Run") { On("RESTART", "Question") }, new("Question")] };
        var animator = new Animator { Parameters = [new("Go"), new("Hit"), new("Speed", 1f), new("Wave", false)] };
        var dash = new VocabDash
        {
            _bGroot = new("Hills"), _light = new(), _light2 = new(), _distanceRunText = Text(), _timer = new() { _value = 1 },
            _scoreCounter = new() { _scoreText = Text() }, _monkeyFSM = new("Runner") { States = [new("Run")] }, _collider = new(),
            _lanes = [.. Enumerable.Range(-1, 3).Select(x => new SceneObject("Lane") { LocalPosition = new(x, 0, 0) })],
            _pathPool = Pool("Path"), _rockPool = Pool("Rock"), _standingTikiPool = Pool("Totem"), _fallenTikiPool = Pool("Log"),
            _fruit1Pool = Pool("fruit"), _fruit2Pool = Pool("fruit"), _fruit3Pool = Pool("fruit"), _vocabPool = Pool("Word"),
            _gatePool = Pool("Gate"), _vocabParticle = new(), _endPiece = new("Finish"),
            _json = new() { Text = $$"""{"Datasets":{"{{number}}":[{{Word}},{{Word}},{{Word}},{{Word}}] } }""" },
        };
        root.Add(new SceneObject("Dash") { dash, play, dash._collider, dash._light, dash._light2, dash._timer, dash._vocabParticle });
        root.Add(new SceneObject("Runner") { dash._monkeyFSM, animator });
        root.Add(new SceneObject("Counter") { dash._scoreCounter });
        foreach (var thing in (SceneObject[])[dash._bGroot, dash._endPiece, .. dash._lanes]) root.Add(thing);
        _scene.Add(root);
        return (dash, play);

        SmartText Text()
        {
            var text = new SmartText();
            root.Add(new SceneObject("Text") { new Label(""), text });
            return text;
        }

        ObjectPool Pool(string name)
        {
            var template = new SceneObject(name);
            if (name == "Word") template.Add(new SceneObject("Text") { new Label(""), new SmartText() });
            var pool = new ObjectPool { _templateObject = template, _minCopies = 0 };
            root.Add(new SceneObject(name) { pool });
            return pool;
        }
    }
}
