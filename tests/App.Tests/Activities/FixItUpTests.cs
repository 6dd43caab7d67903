using NV.Activities;
using NV.Activities.FixItUp;
using NV.Common;
using NV.Effects;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public sealed class FixItUpTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");
    readonly FixItUp _script;

    public FixItUpTests()
    {
        _play.Text("WordChop");
        _play.Text("TargetAffix");
        _play.Text("BaseWord");
        _play.Bool("IsPrefix");
        _play.Int("CorrectIndex");
        _play.Int("IndexOfCorrectChop");
        var words = Enumerable.Range(0, 3).Select(i => Text($"word {i}", new SwapColor { IsOn = false }, new Dragable(),
            new Verdict { _right = new("right") { IsActive = false }, _wrong = new("wrong") { IsActive = false } })).ToList();
        var zones = Enumerable.Range(0, 3).Select(_ => _test.Scene.Add(new SceneObject("gap") { new DropZone() }).Get<DropZone>()!)
            .ToList();
        var board = new DragMultipleChoice { _draggables = [.. words.Select(word => word.Get<Dragable>()!)], _locations = zones,
            _shuffleChoices = false };
        _test.Scene.Add(new SceneObject("board") { board });
        _script = new()
        {
            _instructionQuestions = [.. Enumerable.Range(0, 4).Select(i => Text($"question {i}", new CorrectAnswer()))],
            _paragraphChoices = words, _paragraph = Text("paragraph"), _dropZones = zones, _dragMultipleChoice = board,
        };
        _test.Scene.Add(new SceneObject("script") { _script, _play });
    }

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData("un*happy", "un-", "True", 1, "un<b>•</b>happy", "happy", 2)]
    [InlineData("re*re*ad", "re-", "True", 1, "re<b>•</b>re<b>•</b>ad", "read", 2)] // what looks like the affix stays in the word
    [InlineData("col*or*ful", "-ful", "false", 2, "col<b>•</b>or<b>•</b>ful", "color", 6)]
    public void The_word_to_be_chopped_is_taken_apart(string word, string affix, string isPrefix, int dot, string chop, string rest,
        int place)
    {
        Setup($$""" "WordChopWord": "{{word}}", "TargetAffix": "{{affix}}", "IsPrefix": "{{isPrefix}}", "CorrectDotPosition": "{{dot}}" """);
        Assert.Equal((chop, affix.Trim('-'), rest, dot - 1, place), (_play.Get<string>("WordChop"), _play.Get<string>("TargetAffix"),
            _play.Get<string>("BaseWord"), _play.Get<int>("CorrectIndex"), _play.Get<int>("IndexOfCorrectChop")));
    }

    [Fact]
    public void Only_words_in_their_own_gaps_are_locked_and_the_others_can_still_be_placed()
    {
        Setup("""
            "IsPrefix": "False", "TargetAffix": "-er", "WordChopWord": "teach*er", "DistractionWord": "apple",
            "MainWord1": "run", "FullWord1": "runner", "SpellingCorrection1": "run|n|er", "MainWord2": "swim", "FullWord2": "swimmer",
            "SpellingCorrection2": "—", "MainWord3": "paint", "FullWord3": "painter", "SpellingCorrection3": "—",
            "BlankParagraph": "A _ in shoes, a _ in a pool, a _."
            """);
        Assert.Equal(["run|n|er", "swimmer", "painter", "wrong"], _script._instructionQuestions.Select(question => question.Object.Name));
        Assert.Equal([true, true, true, false], _script._instructionQuestions.Select(question => question.Get<CorrectAnswer>()!.IsOn));
        Assert.Equal(("runner", 1, 2), (_script.SpellCorrectly("run|n|er"), _script.GetSpellingLength("run|n|er"),
            _script.GetSpellingLength("ab|cd|e")));
        Assert.Equal(3, _script._paragraph.ForcedTextInfo.Links.Length);

        var (board, words) = (_script._dragMultipleChoice, _script._paragraphChoices);
        Place(0, 0);
        Place(1, 2);
        _script.Start(_script.CheckParagraph());
        for (var i = 0; i < 5; i++) _test.Step();
        Assert.Equal([false, true, true], words.Select(word => word.Get<Dragable>()!.IsOn));
        Assert.Equal([false, true, true], words.Select(word => word.Get<Clickable>()!.IsOn)); // a tap would take it out, too
        Assert.Equal([words[0].Object, null, null], board.GetResults(false, false));
        Assert.Equal([(true, false), (false, false), (false, false)], words.Select(word => word.Get<Verdict>()!)
            .Select(verdict => (verdict._right.IsActive, verdict._wrong.IsActive))); // what was sent back has lost its cross
        Place(2, 2);
        Place(1, 1);
        Assert.True(board.AreAllCorrect());

        void Place(int word, int gap) => board.SetChoice(words[word].Get<Dragable>(), _script._dropZones[gap], gap);
    }

    void Setup(string question)
    {
        _script._json = new() { Text = $$"""{ "Datasets": { "1": [ { "Question": { {{question}} } } ] } }""" };
        _script.Setup(1);
    }

    SmartText Text(string name, params Component[] more)
    {
        var text = new SmartText();
        var thing = new SceneObject(name) { new Label(""), text };
        foreach (var component in more) thing.Add(component);
        _test.Scene.Add(thing);
        return text;
    }
}
