using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Diagnostics;
using NV.Analyzer;
using Xunit;

namespace NV.Engine.Tests;

public class AnalyzerTests
{
    /// <summary>Every line that ends in "// !" is refused, and no other.</summary>
    const string Source = """
        using System;
        using System.Collections.Generic;
        using System.Linq;
        using NV.Engine;

        interface ITalk { void Say(); }
        interface IPlain { void Say(); }
        class Talker : Component, ITalk, IDisposable { public void Say() { } public void Dispose() { } public int Age; }
        class Plain : IPlain { public void Say() { } }
        class Args : EventArgs { public Talker? Who { get; set; } }

        class Holder<T> where T : Component
        {
            T? _value;
            public void Use() => _value?.Destroy(); // !
        }

        class Sample : Component
        {
            static readonly PerRun<Talker?> _last = new();
            Talker? _field;
            ITalk? _talk;
            IPlain? _plain;
            IDisposable? _disposable;
            string? _text;
            Talker? Auto { get; set; }
            Talker? Passed => _field;
            Talker? Found => Get<Talker>();
            Talker? Alive => _field.Live;

            void Refused(bool x)
            {
                _field?.Say(); // !
                _ = _field ?? Get<Talker>(); // !
                _field ??= Get<Talker>(); // !
                x = _field is null; // !
                x = _field is not null; // !
                if (_field is { } a) a.Say(); // !
                if (_field is not { } b) return; // !
                x = _field is { Age: 3 }; // !
                _talk?.Say(); // !
                x = _talk == null; // !
                x = null != _talk; // !
                Auto?.Say(); // !
                Passed?.Say(); // !
                _last.Value?.Say(); // !
                this._field!?.Say(); // !
            }

            void Allowed(bool x, Talker? given, Args args)
            {
                _field.Live?.Say();
                _talk.Live?.Say();
                _ = _field.Live ?? Get<Talker>();
                x = _field == null || _field != null;
                x = _field is { IsDestroyed: true };
                x = _field is EngineObject;
                if (Get<Talker>() is { } found) found.Say();
                Get<Talker>()?.Say();
                Found?.Say();
                Alive?.Say();
                given?.Say();
                args.Who?.Say();
                var here = Get<Talker>();
                here?.Say();
                Object.Parent?.Destroy();
                _plain?.Say();
                x = _plain == null;
                _disposable?.Dispose();
                x = _text is null;
            }

            IEnumerator<Wait> Routine(Talker? given)
            {
                var early = Get<Talker>();
                early?.Say();
                given?.Say();
                yield return Wait.Frame;
                early?.Say(); // !
                given?.Say(); // !
                early = Get<Talker>();
                early?.Say();
                while (true)
                {
                    early?.Say(); // !
                    var inner = Get<Talker>();
                    inner?.Say();
                    yield return Wait.Frame;
                }
            }
        }
        """;

    /// <summary>An action needs no mark for variables that it only reads, nor for its own.</summary>
    const string Outputs = """
        using NV.Engine;

        class Counts : MachineAction
        {
            readonly Var<int> _own = new(0);
            public Var<int> Number = 0;
            public Var<string>? Text;
            [Output] public Var<int>? Marked;
            public Var<string>? Read;

            protected override void Enter()
            {
                Number.Value++; // !
                Number.Value += 2; // !
                Text?.Value = Read?.Value ?? ""; // !
                Text!.Boxed = null; // !
                Marked?.Value = _own.Value = 3;
                Marked!.Value--;
            }
        }

        class More : Counts
        {
            protected override void Enter() => Number.Value = 4; // !
        }
        """;

    [Theory, InlineData(Source, LiveAnalyzer.Id), InlineData(Outputs, OutputAnalyzer.Id)]
    public async Task What_a_rule_forbids_is_refused_and_nothing_else(string source, string rule)
    {
        var references = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Select(path => MetadataReference.CreateFromFile(path));
        var tree = CSharpSyntaxTree.ParseText(source, new(LanguageVersion.CSharp14),
            cancellationToken: TestContext.Current.CancellationToken);
        var compilation = CSharpCompilation.Create("Sample", [tree], references,
            new(OutputKind.DynamicallyLinkedLibrary, nullableContextOptions: NullableContextOptions.Enable));
        Assert.Empty(compilation.GetDiagnostics(TestContext.Current.CancellationToken)
            .Where(found => found.Severity == DiagnosticSeverity.Error));

        var found = await compilation.WithAnalyzers([new LiveAnalyzer(), new OutputAnalyzer()])
            .GetAnalyzerDiagnosticsAsync(TestContext.Current.CancellationToken);

        Assert.All(found, one => Assert.Equal(rule, one.Id));
        var lines = source.Split('\n');
        Assert.Equal(lines.Where(line => line.EndsWith("// !")), found.OrderBy(one => one.Location.SourceSpan.Start)
            .Select(one => lines[one.Location.GetLineSpan().StartLinePosition.Line]));
    }
}
