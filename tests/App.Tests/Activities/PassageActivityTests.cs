using NV.Activities.GramaticaIntroduccionG2;
using NV.Activities.InferenceInvestigations;
using NV.Common;
using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

/// <summary>The scripts of activities in which students search a passage.</summary>
public sealed class PassageActivityTests : IDisposable
{
    readonly ActionFixture _test = new();
    readonly StateMachine _play = new("Gameplay");

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Causes_and_effects_are_taken_only_by_their_own_boxes_and_can_be_taken_again_in_the_next_question()
    {
        foreach (var name in (string[])["Passages", "LinkedPassages", "LinkedSignalWords"]) _play.Declare<string[]>(name, []);
        _play.Int("ProgressCount");
        var number = _play.Int("QuestionNum");
        var force = _play.Bool("ForceCorrect");
        var (cause, effect) = (Box("cause"), Box("effect"));
        _play.Declare<SceneObject?[]>("CauseBoxes", [cause]);
        _play.Declare<SceneObject?[]>("EffectBoxes", [effect]);
        const string question = """
            { "Passage": "Also, it rained, so he slept. He slept.", "Selectables": "it rained | he slept | He slept",
              "CorrectedSelectables": "It rained. | He slept. | Again.", "Causes": "It rained.", "Effects": "He slept.",
              "SelectableSignals": "Also | so", "CorrectSignals": "so" }
            """;
        var script = Add(new LostCause { _json = new() { Text = $$"""{ "7": { "Questions": [ {{question}}, {{question}} ] } }""" },
            _activityFsm = _play });
        script.Setup(7);
        Assert.Equal("""Also, <link="1">it rained</link>, so <link="2">he slept</link>. <link="3">He slept</link>.""",
            _play.Get<string[]>("LinkedPassages")![1]);
        Assert.Equal("""<link="1">Also</link>, it rained, <link="2">so</link> he slept. He slept.""", _play.Get<string[]>("LinkedSignalWords")![0]);
        Assert.Equal(0, _play.Get<int>("ProgressCount"));

        script.PrepareDropZones(effect: true);
        script.PrepareDropZones(effect: true); // twice is as good as once
        Drop("It rained.", effect);
        Assert.False(script.IsDropRight);
        Drop("He slept.", effect);
        Assert.True(script.IsDropRight);
        Assert.Equal(("", "It rained.", ""), (script.GetLinkedText("2"), script.GetLinkedText("1"), script.GetLinkedText("wrong")));
        Assert.Equal("He slept.", effect.Children[0].Get<SmartText>()!.Text);

        var paragraph = Text("paragraph");
        number.Value = 1;
        script.SetupAutomation(paragraph.Object, 0);
        Assert.Equal("He slept.", script.GetLinkedText("2"));
        Assert.False(script.IsInvalidWord("Also"));
        force.Value = true;
        Assert.Equal((true, false), (script.IsInvalidWord("Also"), script.IsInvalidWord("so")));

        void Drop(string words, SceneObject box)
        {
            var tile = Text(words).Object;
            box.Get<DropZone>()!.RaiseOnDropOnZone(this, new() { GameObject = tile, Triggered = box });
        }

        SceneObject Box(string name) => _test.Scene.Add(new SceneObject(name) { new SceneObject("text") { new Label(""), new SmartText() },
            new DropZone { IsOn = false } });
    }

    [Fact]
    public void A_choice_that_looks_like_markup_is_linked_where_it_stands()
    {
        foreach (var name in (string[])["passage", "correctChoice", "correctLinkId", "firstSkillName", "secondSkillName", "correctReason",
            "distractor1", "distractor2", "distractor3"]) _play.Text(name);
        _play.Int("numQuestions");
        var script = Add(new ProveThePoint { GameplayFsm = _play, Json = new() { Text = """
            [ { "Data": [] }, { "Data": [ { "Text": "A link costs $0.50 (or 1 < 2).", "Choices": [ "link", "1", "$0.50" ],
              "CorrectChoice": "$0.50", "Reasons": [ "a", "b" ] } ] } ]
            """ } });
        script.Setup(2);
        script.SetupQuestion(0);
        Assert.Equal("A <link=0>link</link> costs <link=2>$0.50</link> (or <link=1>1</link> < 2).", _play.Get<string>("passage"));
        Assert.Equal(("2", "a", "b", "", "1"), (_play.Get<string>("correctLinkId"), _play.Get<string>("correctReason"),
            _play.Get<string>("distractor1"), _play.Get<string>("distractor3"), script.GetLinkPassage(1)));
    }

    [Fact]
    public void Texts_take_the_size_of_the_smallest()
    {
        var script = Add(new ProveThePoint());
        SceneObject[] Sized(params float[] sizes) => [.. sizes.Select(size => _test.Scene.Add(new SceneObject("text") { new Label("a") { Size = size } }))];
        SceneObject[] large = Sized(3.5f, 2.4f), small = Sized(1.8f, 2.4f);
        script.MatchFontSize(large, wait: false);
        script.MatchFontSize(small, wait: false);
        Assert.Equal([2, 2, 1.8f, 1.8f], large.Concat(small).Select(thing => thing.Get<Label>()!.Size));
    }

    [Theory, InlineData(""" "Solution2": "c", "Solution3": "", "ExtraLineBreaks": null """, 3), InlineData("", 2)]
    public void A_passage_may_have_fewer_solutions(string rest, int questions)
    {
        var intro = new StateMachine("Introduction");
        foreach (var machine in (StateMachine[])[_play, intro])
        {
            machine.Int("Questions");
            machine.Text("PassageText");
        }
        foreach (var name in (string[])["ExtraLineBreaks", "Skill", "ProblemLine", "Solution1Line", "Solution2Line", "Solution3Line", "SimpleProblem",
            "SimpleSolution1", "SimpleSolution2", "SimpleSolution3"]) _play.Text(name, "old");
        var lines = _play.Declare<string[]>("SolutionLines", []);
        var script = Add(new SolveIt { _fsm = _play, _introFsm = intro, _title = Text("title"), _caption = Text("caption"), _json = new() { Text =
            $$"""{ "Datasets": { "1": [ { "Question": { "Problem": "a", "Solution1": "b"{{(rest == "" ? "" : ",")}} {{rest}} } } ] } }""" } });
        script.Setup(1);
        Assert.Equal((questions, questions, "", ""), (_play.Get<int>("Questions"), intro.Get<int>("Questions"), lines.Value[2],
            _play.Get<string>("ExtraLineBreaks")));
    }

    [Fact]
    public void Words_of_a_rule_are_told_apart_by_their_occurrence()
    {
        var words = _play.Declare<string[]>("TargetWords", []);
        var selected = _play.Declare<string[]>("SelectedWords", []);
        var automated = _play.Declare<string[]>("AutomationTargetWords", []);
        var occurrences = _play.Declare<int[]>("AutomationTargetWordOccurrences", []);
        var script = new GramaticaIntroduccionG2 { _gameplayFSM = _play, _json = new() { Text = """
            { "Datasets": { "1": [ { "Question": { "Paragraph": "El perro y el <link=\"2\">gato</link>.", "TargetWords": [ "EL" ] } } ] } }
            """ } };
        foreach (var field in script.QuestionFields.Where(field => field.FieldType == typeof(string))) _play.Text(field.Name);
        _play.Int("QuestionNumber");
        _play.Int("TotalQuestions");
        Add(script).SetupDataset(1);
        script.SetupQuestion(1);
        Assert.Equal(["El,0", "el,1", "2,0"], words.Value);
        selected.Value = ["el,0"];
        script.CreateAutomationWordList(0, 2);
        Assert.Equal(["el", "gato"], automated.Value);
        Assert.Equal([1, 0], occurrences.Value);
    }

    T Add<T>(T script) where T : Component
    {
        _test.Scene.Add(new SceneObject("script") { script, _play });
        return script;
    }

    SmartText Text(string words)
    {
        var text = new SmartText();
        _test.Scene.Add(new SceneObject(words) { new Label(words), text });
        return text;
    }
}
