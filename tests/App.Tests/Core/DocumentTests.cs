using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using NV.Player;
using Xunit;

namespace NV.App.Tests;

/// <summary>What the documents tell to type, name and show is read out of them, so that a further one is tried by itself.</summary>
public partial class DocumentTests
{
    static readonly string _root = Questions.Source("");

    static readonly Dictionary<string, string> _documents = Files("*.md").Append(Path.Combine(_root, "README.md"))
        .Append(Path.Combine(_root, "ARCHITECTURE.md")).ToDictionary(file => Path.GetRelativePath(_root, file), File.ReadAllText);

    /// <summary>What plays for longer only has to know its activities here: all of them are played elsewhere.</summary>
    [Fact]
    public void Each_command_in_them_does_something()
    {
        var content = Path.Combine(AppContext.BaseDirectory, "content"); // where commands look for it
        if (!Directory.Exists(content))
            Directory.CreateSymbolicLink(content, Path.GetRelativePath(AppContext.BaseDirectory, BakedContent.Folder));
        var commands = _documents.Values.SelectMany(text => Command.Matches(text)).Select(match => match.Groups[1].Value).ToHashSet();
        Assert.Contains("picture RimasPractica:2 4 rimas.png right wait:1", commands);
        ConcurrentBag<string> faults = [];
        using var pictures = Folders.Temporary();
        SteppedApplication.ForEach(commands, command =>
        {
            try { Try([.. Word.Matches(command).Select(word => word.Value.Trim('\'')).Where(word => word[0] != '[' && word != "…")]); }
            catch (CommandException fault) { faults.Add($"{command}: {fault.Message}"); }
        });
        Assert.Empty(faults);

        void Try(string[] words)
        {
            switch (words)
            {
                case ["picture", "Art", _, .. var parts]:
                    if (!parts.All(part => Files($"*{part}*.svg").Any())) throw new CommandException("There is no such drawing.");
                    break;
                case ["picture", var scene, var seconds, _, .. var options]: Show(scene, seconds, options); break;
                case ["scene", var scene]: Show(scene, "1", []); break;
                case ["play", "keys" or "hands" or "waits" or "breaks" or "asks", .. var names]: PlayCommand.Choose(names); break;
                case ["play" or "pace" or "frames" or "fields", .. var names]:
                    PlayCommand.Choose([.. names.Select(name => name.Split(':')[0])]); // one field, or one dataset
                    break;
                case ["questions", var name, ..]: PlayCommand.Choose([name == "ACTIVITY" ? "RimasPractica" : name]); break;
                case ["monkey", _, .. var names]: PlayCommand.Choose(names); break;
                case ["bench", .. var names]:
                    if (!names.All(name => Measures.All.Any(measure => measure.Name.Contains(name))))
                        throw new CommandException("It measures nothing.");
                    break;
                case ["test"]: break;
                case ["test", "--filter-class", var tests]:
                    if (!Files(tests + ".cs").Any()) throw new CommandException("There are no such tests.");
                    break;
                case ["picture" or "monkey" or "lock"] or []: break; // only named
                case [var address] when address.StartsWith("nuvelapp://", StringComparison.Ordinal): break;
                default: throw new CommandException("There is no such command.");
            }
        }

        void Show(string scene, string seconds, string[] options)
        {
            var picture = Path.Combine(pictures.Path, Guid.NewGuid() + ".png");
            PictureCommand.Run(scene == "SCENE" ? "RimasPractica" : scene, seconds == "SECONDS" ? "1" : seconds, picture, options);
            Assert.True(File.Exists(picture));
        }
    }

    [Fact]
    public void What_they_name_and_the_tables_they_show_are_in_the_source()
    {
        var rows = Files("*.tsv").SelectMany(File.ReadLines).ToHashSet();
        var names = Files("*").SelectMany(file => Path.GetRelativePath(_root, file).Split('/', '.')).ToHashSet();
        foreach (var file in Files("*.cs").Concat(Files("School.json")))
            names.UnionWith(Name.Matches(File.ReadAllText(file)).Select(name => name.Value));
        List<string> faults = [];
        foreach (var (document, text) in _documents)
        {
            faults.AddRange(text.Split('\n', '`').Where(line => line.Contains('\t') && !rows.Contains(line))
                .Select(row => $"{document}: {row}"));
            faults.AddRange(Code.Matches(text).SelectMany(code => Name.Matches(code.Groups[1].Value)).Select(name => name.Value)
                .Where(name => !names.Contains(name)).Select(name => $"{document}: {name}"));
        }
        Assert.Empty(faults);
    }

    /// <summary>They quote recipes and calls that are compiled, so that whoever copies one has something that builds.</summary>
    [Fact]
    public void Code_that_they_show_is_in_the_source()
    {
        var source = Files("*.cs").Select(file => Blank.Replace(File.ReadAllText(file), "")).ToList();
        var shown = _documents.Values.SelectMany(text => Example.Matches(text)).Select(code => code.Groups[1].Value).ToList();
        Assert.NotEmpty(shown);
        foreach (var code in shown)
            Assert.True(source.Exists(text => text.Contains(Blank.Replace(code, ""))), $"No source has this any more:\n{code}");
    }

    static IEnumerable<string> Files(string pattern) => new[] { "src", "tests" }
        .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(_root, folder), pattern, SearchOption.AllDirectories));

    [GeneratedRegex(@"`\./(?:run ?)?([^`]*)`")]
    private static partial Regex Command { get; }

    [GeneratedRegex(@"'[^']*'|\S+")]
    private static partial Regex Word { get; }

    /// <summary>Types and their members as they are written in a line: "`Boards.Signs`".</summary>
    [GeneratedRegex(@"(?<!`)`([\w.]+)`(?!`)")]
    private static partial Regex Code { get; }

    [GeneratedRegex("```csharp\n(.*?)```", RegexOptions.Singleline)]
    private static partial Regex Example { get; }

    /// <summary>And what is said of a member.</summary>
    [GeneratedRegex(@"///.*|\s+")]
    private static partial Regex Blank { get; }

    [GeneratedRegex(@"\w+")]
    private static partial Regex Name { get; }
}
