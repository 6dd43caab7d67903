using NV.Activities.ClozePassage;
using NV.Common;
using NV.Engine;
using NV.FSMActions.Gameplay;
using NV.Scripts.FSMModules;
using Xunit;

namespace NV.App.Tests;

/// <summary>Passages whose gaps are filled with words that are chosen.</summary>
public sealed class GapTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    /// <summary>Words that look like patterns or markup are written, compared and marked as they are.</summary>
    [Theory, MemberData(nameof(PassageTests.Nasty), MemberType = typeof(PassageTests))]
    public void Any_word_fits_into_a_gap(string text, string[] words, string _)
    {
        var plain = new TaggedText(text).Text;
        var module = Module(words.Where(word => word != "").ToArray());
        var count = module.BoxCount;
        module.Setup("Title", $"{text} {string.Join(' ', Enumerable.Range(1, count).Select(gap => $"@#{gap}."))}");
        for (var round = 0; round < 2; round++) // words can be changed
            for (var gap = 1; gap <= count; gap++) module.Fill($"{gap}", module.GetCorrectAnswer($"{gap}"));
        Assert.Equal(count, module.GetNumberOfCorrect());
        module.MarkIncorrectBoxes();
        Assert.True(module.AllBoxesFilled());
        Assert.Equal($"{plain} {string.Join(' ', words.Where(word => word != "").Select(word => word + "."))}",
            module._passageSmartText.Text.Replace("\u00A0", ""));
    }

    /// <summary>Also where whoever read the passage aloud has taken the marks off it.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_word_can_be_taken_out_again(bool isRead)
    {
        var module = Module("cat");
        module.Setup("Title", "A @#1.");
        for (var round = 0; round < 2; round++)
        {
            module.Fill("1", "cat");
            Assert.Equal((true, "cat"), (module.AllBoxesFilled(), module.GetClickedBoxText("1")));
            if (isRead) module._passageSmartText.UnHighlight(HighlightType.Mark);
            module.Empty("1");
            Assert.Equal((false, false), (module.AllBoxesFilled(), module.IsBoxCorrect("1")));
        }
    }

    [Fact]
    public void Gaps_are_counted_recorded_and_marked_each_by_itself()
    {
        var wrong = _play.Declare<string[]>("INTERNAL/IncorrectWords", []);
        var occurrences = _play.Declare<int[]>("INTERNAL/IncorrectWordsOccurrences", []);
        _play.Bool("OPTION/IsSubStringAnswer");
        var module = Module();
        for (var i = 1; i <= 12; i++) module.AddClozePassageModuleItemData(i, ["cat", "[dog]", "bird"], "animals", "", "NaN");
        module.Setup("Pets", "A cat. " + string.Concat(Enumerable.Range(1, 12).Select(gap => $"@#{gap} ")));
        Assert.Equal((12, 13, false), (_play.Get<int>("Output/NumberOfQuestions"), _play.Get<bool[]>("INTERNAL/FilledBoxes")!.Length,
            module.AllBoxesFilled()));
        Assert.Equal((true, false), (module.IsValidClick("12"), module.IsValidClick("box")));

        module.Fill("10", "dog");
        module.Fill("2", "cat");
        module.Fill("3", "cat");
        Assert.Equal(("cat", "dog", "__________", ""), (module.GetClickedBoxText("2"), module.GetClickedBoxText("10"),
            module.GetClickedBoxText("1"), module.GetClickedBoxText("13")));
        Assert.Equal(1, module.GetNumberOfCorrect());
        Assert.Equal(11, _play.Get<string[]>("INTERNAL/IncorrectBoxes")!.Length);
        var animals = Answers.Instance.GetQuestionInfoById("animals")!;
        Assert.Equal(["animals"], Answers.Instance.SkillsScoredTo);
        Assert.Equal((12, 1), (animals.TimesAnswered, animals.TimesCorrectlyAnswered));
        Assert.Equal([0, 1, 1, 0, 0, 0, 0, 0, 0, 2, 0, 0], animals.Responses.Select(response => response.ResponseNumber));

        module.MarkIncorrectBoxes();
        Assert.Contains("<mark=#00000000><alpha=#FF><link=10>dog</link>", module._passageSmartText.HtmlEncodedText);
        Assert.Contains("<mark=#dddddd><alpha=#FF><link=2>cat</link>", module._passageSmartText.HtmlEncodedText);
        Assert.Equal(["cat", "cat"], wrong.Value.Where(word => word == "cat"));
        Assert.Equal([1, 2], occurrences.Value[1..3]); // one stands before them in the text
    }

    /// <summary>Words belong to the gaps in the order in which these stand in the text, whatever their numbers.</summary>
    [Fact]
    public void Capitals_count_where_words_differ_in_them_alone()
    {
        var module = Module();
        module.AddClozePassageModuleItemData(1, ["[Polish]", "polish"], "", "", "");
        module.AddClozePassageModuleItemData(2, "Dog", ["dog", "cat"], "", "", "");
        module.Setup("Title", "A @#7 and a @#4.");
        module.Fill("7", "polish");
        module.Fill("4", "dog");
        Assert.Equal((false, true), (module.IsBoxCorrect("7"), module.IsBoxCorrect("4")));
        module.Fill("7", "Polish");
        Assert.Equal(2, module.GetNumberOfCorrect());
    }

    [Fact]
    public void Gaps_of_a_dataset_have_ids_with_their_numbers()
    {
        foreach (var name in (string[])["PassageImageAltText", "ClickedWord", "ClickedBox"]) _play.Text(name);
        _play.Int("BoxCount");
        _play.Thing("LastClickAccessibleWord");
        var filled = _play.Declare<bool[]>("FilledBoxes", []);
        var passage = Text("passage");
        var script = Add(new ClozePassage { _activityFsm = _play, _titleText = Text("title"), _passageSmartText = passage,
            _passageText = passage.Object, _json = new() { Text = """
            { "Datasets": { "1": [
              { "Question": { "Title": "One", "Passage": "A #1, a #2.", "TargetWord": "$1", "OptionOrder": "a  $1 b", "SkillStrategyType": "x",
                "SkillWordType": "y", "SkillGrammaticalIssue": "NaN" } },
              { "Question": { "TargetWord": "Dog", "OptionOrder": "cat dog", "SkillStrategyType": "x", "SkillWordType": "y",
                "SkillGrammaticalIssue": "z" } } ] } }
            """ } });
        script.Setup(1);
        Assert.Equal((2, 3), (_play.Get<int>("BoxCount"), filled.Value.Length));
        Assert.Equal(["a", "$1", "b"], script.GetOptions("#1"));
        Assert.Equal(script.GetOptions("2"), script.GetOptions("#2"));
        Assert.Equal((true, false, false), (script.IsValidClick("#3"), script.IsValidClick("3"), script.IsValidClick("#x")));

        script.AddAccessibilitytoPassageText();
        var gap = passage.Object.Child("#2")!;
        gap.Get<AccessibleButton_3D>()!.OnInteract();
        Assert.Equal(("#2", gap), (_play.Get<string>("ClickedBox"), _play.Get<SceneObject>("LastClickAccessibleWord")));
        script.Fill("#1", "$1");
        script.Fill("#2", "cat");
        Assert.True(script.AllBoxesFilled());
        Assert.Equal(1, script.GetNumberOfCorrect());
        Assert.Equal(["x", "y", "z"], Answers.Instance.SkillsScoredTo);
        script.MarkIncorrectBoxes();
        Assert.Contains("<mark=#FF800055><alpha=#FF><link=#2>cat</link>", passage.HtmlEncodedText);
        Assert.Equal("A $1, a cat.", passage.Text.Replace("\u00A0", ""));
        script.DeleteAllPassageAccessibleChildren();
        Assert.Null(passage.Object.Child("#2"));
    }

    ClozePassageModule Module(params string[] targets)
    {
        foreach (var (name, color) in ((string, string)[])[("BoxColorHex", "aaaaaa"), ("BoxHighlightColorHex", "bbbbbb"),
            ("FilledBoxColorHex", "cccccc"), ("UnfilledBoxHighlightedHex", "dddddd")]) _play.Text("OPTION/" + name, color);
        _play.Declare<bool[]>("INTERNAL/FilledBoxes", []);
        _play.Declare<string[]>("INTERNAL/IncorrectBoxes", []);
        _play.Int("Output/NumberOfQuestions");
        var module = Add(new ClozePassageModule { _activityFsm = _play, _titleText = Text("title"), _passageSmartText = Text("passage") });
        foreach (var (i, target) in targets.Index()) module.AddClozePassageModuleItemData(i + 1, target, [target, "no"], "skill", "", "");
        return module;
    }

    T Add<T>(T script) where T : Component
    {
        _test.Scene.Add(new SceneObject("script") { script, _play });
        return script;
    }

    SmartText Text(string name)
    {
        var text = new SmartText();
        _test.Scene.Add(new SceneObject(name) { new Rectangle(700, 300), new Label("") { Size = 24 }, text });
        return text;
    }
}
