using System.Numerics;
using System.Text;
using Xunit;

[assembly: NV.Engine.StoredTypes]

namespace NV.Engine.Tests;

public class SceneDataTests
{
    enum Mood { Calm, Glad, Sad }

    sealed class Note
    {
        internal string _text = "";
        internal Note? _next;
    }

    readonly record struct Step(int Count, float Length, string Name);

    sealed class Everything : Component
    {
        internal bool _yes = true;
        internal int _number = 3;
        internal long _large;
        internal char _letter;
        internal double? _maybe = 1;
        internal string? _text = "new";
        internal Mood _mood;
        internal Vector2 _flat;
        internal Vector3 _deep;
        internal Color _color = Color.White;
        internal Step _step;
        internal int[] _numbers = [1, 2];
        internal List<string?> _words = [];
        internal Dictionary<string, Note> _notes = [];
        internal Note? _note;
        internal Var<int> _shared = new();
        internal Var<SceneObject?> _thing = new();
        internal object? _any;
        internal Component? _other;
        internal SceneObject? _target;
        internal TextAsset? _dataset;
        internal TextAsset[] _datasets = [];
        internal Everything[] _friends = [];
        [NotStored] internal int _runTime;
        public bool WasFilled;
        internal override void Filled() => WasFilled = true;
    }

    [Fact]
    public void Trees_come_back_as_they_were()
    {
        using var run = new SteppedRun();
        var note = new Note { _text = "ring" };
        note._next = note;
        var machine = new StateMachine("Play");
        var count = machine.Int("Count", 7);
        machine.States = [new("Ask") { new Waiting { _count = count }, Flow.Then("End") }, new("End")];
        var first = new Everything
        {
            _yes = false, _number = -5, _large = long.MinValue, _letter = 'ñ', _maybe = null, _text = null, _mood = Mood.Sad,
            _flat = new(1, -2), _deep = new(1, 2, 3),
            _color = new(0.1f, 0.2f, 0.3f, 0.4f), _step = new(2, 0.5f, "hop"), _numbers = [4], _words = ["a", null, "b"],
            _notes = { ["x"] = note }, _note = note,
            _shared = count, _any = new[] { 1.5f, 2 }, _dataset = "questions", _datasets = ["questions", "answers"], _runTime = 9,
        };
        var inner = new SceneObject("Ünner") { first, machine };
        (inner.Tag, inner.Layer, inner.IsActive, inner.LocalPosition, inner.LocalAngle) = ("tag", 4, false, new(1, 2, 3), 90);
        var second = new Everything { _other = first, _target = inner, _friends = [first, first], _any = inner, _thing = new(inner) };
        var root = new SceneObject("root") { second, inner,
            new SceneObject("ui") { new Rectangle(30, 20, 5, 6) { AnchorMin = default, AnchorMax = Vector2.One } } };

        var writer = new SceneWriter();
        var data = writer.Write([root]);
        Assert.Empty(writer.Problems);
        var assets = new Dictionary<string, TextAsset>
        {
            ["questions"] = new() { Name = "questions" }, ["answers"] = new() { Name = "answers" },
        };
        var copy = Assert.Single(SceneReader.Read(data, "test", (name, _) => assets[name]));

        var (copyOfSecond, copyOfInner) = (copy.Get<Everything>()!, copy.Child("Ünner")!);
        var copyOfFirst = copyOfInner.Get<Everything>()!;
        var copyOfMachine = copyOfInner.Get<StateMachine>()!;
        Assert.Equal(("tag", 4, false, new Vector3(1, 2, 3)),
            (copyOfInner.Tag, copyOfInner.Layer, copyOfInner.IsActive, copyOfInner.LocalPosition));
        Assert.Equal(90, copyOfInner.LocalAngle, 3);
        Assert.Equal((false, -5, long.MinValue, 'ñ', null, null, Mood.Sad),
            (copyOfFirst._yes, copyOfFirst._number, copyOfFirst._large, copyOfFirst._letter,
            copyOfFirst._maybe, copyOfFirst._text, copyOfFirst._mood));
        Assert.Equal((first._flat, first._deep, first._color, first._step),
            (copyOfFirst._flat, copyOfFirst._deep, copyOfFirst._color, copyOfFirst._step));
        Assert.Equal(first._words, copyOfFirst._words);
        Assert.Equal([4], copyOfFirst._numbers);
        Assert.Equal([1.5f, 2], Assert.IsType<float[]>(copyOfFirst._any));
        Assert.Same(copyOfFirst._note, copyOfFirst._notes["x"]._next);
        Assert.Equal([assets["questions"], assets["answers"]], copyOfFirst._datasets);
        Assert.Same(copyOfMachine.Find<int>("Count"), copyOfFirst._shared);
        Assert.Same(copyOfFirst._shared, Assert.IsType<Waiting>(Assert.Single(copyOfMachine.States[0].Actions))._count);
        Assert.Equal(7, copyOfFirst._shared.Value);
        Assert.Same(copyOfFirst, copyOfSecond._other);
        Assert.Equal([copyOfFirst, copyOfFirst], copyOfSecond._friends);
        Assert.Equal((copyOfInner, copyOfInner, copyOfInner), (copyOfSecond._target, copyOfSecond._any, copyOfSecond._thing.Value));
        Assert.Equal((3, 1.0, "new", 0), (copyOfSecond._number, copyOfSecond._maybe, copyOfSecond._text, copyOfFirst._runTime));
        Assert.True(copyOfSecond.WasFilled);
        Assert.Equal(root.Child("ui")!.Rectangle!.Rect, copy.Child("ui")!.Rectangle!.Rect);
    }

    [Theory]
    [InlineData("Everything", "Everythinx", "there is no Component of type NV.Engine.Tests.SceneDataTests+Everythinx")]
    [InlineData("_words", "_wordx", "Everything has no such field '_wordx'")]
    [InlineData("Glad", "Glax", "Mood has no 'Glax'")]
    [InlineData("Waiting", "Waitinx", "there is no MachineAction of type NV.Engine.Tests.SceneDataTests+Waitinx")]
    [InlineData("questions", "questionx", "there is no TextAsset 'questionx'")]
    public void What_is_unknown_is_logged_once_and_left_out(string name, string other, string message)
    {
        using var run = new SteppedRun();
        var lines = new List<string>();
        Log.Written += line => lines.Add(line.Message);
        var machine = new StateMachine("Play") { States = [new("Ask") { new Waiting(), new Waiting() }] };
        var root = new SceneObject("root")
        {
            new Everything { _words = ["a"], _mood = Mood.Glad, _dataset = "questions" },
            new Everything { _words = ["b"], _dataset = "questions" }, machine,
            new SceneObject("last"),
        };

        var data = Encoding.Latin1.GetString(new SceneWriter().Write([root])).Replace(name, other);
        var copy = SceneReader.Read(Encoding.Latin1.GetBytes(data), "test", (name, _) => name == "questions" ? new TextAsset() : null)[0];

        Assert.Equal($"test, 'root': {message}.", Assert.Single(lines));
        Assert.NotNull(copy.Child("last"));
        Assert.Single(copy.Get<StateMachine>()!.States);
    }

    /// <summary>A bundle can't name types of other assemblies, not even as parts of one that it may name.</summary>
    [Theory]
    [InlineData("System.IO.FileInfo")]
    [InlineData("NV.Engine.Var`1[[System.IO.FileInfo, System.Private.CoreLib]]")]
    [InlineData("NV.Engine.Color*")]
    public void Only_marked_assemblies_can_be_named(string name) => Assert.Null(StoredTypes.Find(name, []));

    [Fact]
    public void What_cannot_be_stored_is_reported_with_its_place()
    {
        using var run = new SteppedRun();
        var writer = new SceneWriter();
        writer.Write([new SceneObject("root") { new Everything { _target = new("elsewhere"), _any = new Note() } }]);
        Assert.Equal([
            "Everything on 'root', _any: an 'object' can't hold a Note.",
            "Everything on 'root', _target: refers to SceneObject 'elsewhere', which is not in the tree."], writer.Problems);
    }

    /// <summary>Whatever bytes are broken, the answer is a tree or a clean refusal.</summary>
    [Fact]
    public void Damaged_data_does_no_harm()
    {
        using var run = new SteppedRun();
        var root = new SceneObject("root") { new Everything { _words = ["a"], _notes = { ["x"] = new() }, _any = new[] { 1, 2 },
            _step = new(1, 2, "x") } };
        var data = new SceneWriter().Write([root]);
        for (var at = 4; at < data.Length; at++)
            foreach (var change in (byte[])[1, 127, 255])
            {
                var damaged = (byte[])data.Clone();
                damaged[at] ^= change;
                try { SceneReader.Read(damaged, "test", (_, _) => null); }
                catch (InvalidDataException) { }
            }
    }

    sealed class Waiting : MachineAction
    {
        internal Var<int>? _count;
        protected override void Enter() { }
    }
}
