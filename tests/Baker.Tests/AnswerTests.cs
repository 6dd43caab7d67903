using NV.Actions.Input;
using NV.Actions.ToggleListActions;
using NV.Input;
using Xunit;
using static NV.Engine.MultiAnswerBase;

namespace NV.Baker.Tests;

/// <summary>Questions with several answers, as students use them.</summary>
public sealed class AnswerTests(BakedScenes baked) : IClassFixture<BakedScenes>, IDisposable
{
    readonly SteppedRun _run = new(new() { ContentFolder = baked.Folder });

    public void Dispose() => _run.Dispose();

    [Fact]
    public void Options_are_chosen_alone_or_together_and_marked_when_they_are_handed_in()
    {
        Open("Options");
        ToggleList one = Find<ToggleList>(0), several = Find<ToggleList>(1);
        SceneObject[] radio = one.GetElementsAsGameObjects(), boxes = several.GetElementsAsGameObjects();
        Tap(radio[1], radio[2], radio[2], boxes[0], boxes[1], boxes[2], boxes[2]);
        Assert.Equal("--x-", Shown(one.GetStudentAnswers()));
        Assert.Equal("xx--", Shown(several.GetStudentAnswers()));
        Assert.Equal(AnswerEvaluation.Incorrect, several.EvaluateAnswers()); // one is missing, one is wrong

        several.LockInAnswers();
        Assert.Equal("-x--", Shown(several.GetStudentAnswers()));
        Tap(boxes); // only what is neither found nor known to be wrong
        Assert.Equal("-xxx", Shown(several.GetStudentAnswers()));
        Assert.Equal(AnswerEvaluation.NoMoreCorrects, several.EvaluateAnswers());
        Tap(boxes[2]);
        Assert.True(several.AreAllCorrect);
        several.LockInAnswers();
        Tap(boxes);
        Assert.True(several.AreAllCorrect);
        Assert.Equal(["There was no bread.", "The bus did not come."], several.ChosenTexts);

        one.SetAnswerOn(3, false, false);
        Assert.Equal("--x-", Shown(one.GetStudentAnswers())); // taking one back leaves the others
        one.Automate(true);
        Assert.True(one.AreAllCorrect);
    }

    /// <summary>A machine writes other options, clears what is chosen, and judges; then the next question.</summary>
    [Fact]
    public void Machines_show_other_options_and_judge_them()
    {
        Open("Options");
        var several = Find<ToggleList>(1);
        var (list, isRight) = (several.Object, new Var<bool>(false));
        var machine = new StateMachine("Test")
        {
            States =
            [
                new("Set up") { new SetupToggleList { ToggleList = list, Lines = new[] { "a", "b", "c" },
                    CorrectState = new[] { true, false, true },
                    ElementNames = new[] { "A", "B", "C" }, ShouldShuffle = false }, Flow.Then("Ask") },
                new("Ask") { Flow.On("Judge", "Judge"), Flow.On("Clear", "Clear") },
                new("Clear") { new DeselectAll { ToggleList = list }, new HighlightAll { ToggleList = list }, Flow.Then("Ask") },
                new("Judge") { new AreAllCorrect { ToggleList = list, IsCorrect = isRight, TrueEvent = "Next", FalseEvent = "Ask" },
                    Flow.On("Next", "Set up"), Flow.On("Ask", "Keep") },
                new("Keep") { new DeselectAll { ToggleList = list, KeepCorrects = true }, Flow.Then("Ask") },
            ],
        };
        Scenes.Active.Add(new SceneObject("machine") { machine });
        for (var visit = 0; visit < 2; visit++)
        {
            Assert.True(_run.PlayUntil(() => machine.ActiveStateName == "Ask", 1));
            Assert.Equal(["A", "B", "C"], several.GetElementsAsGameObjects().Select(option => option.Name));
            Tap(several.GetElementsAsGameObjects()[..2]);
            machine.Send("Clear");
            _run.Frame();
            Assert.Equal("---", Shown(several.GetStudentAnswers()));
            Tap(several.GetElementsAsGameObjects()[..2]);
            machine.Send("Judge");
            _run.Frame();
            Assert.Equal(("x--", false), (Shown(several.GetStudentAnswers()), isRight.Value));
            Tap(several.GetElementsAsGameObjects()[2]);
            machine.Send("Judge");
            Assert.True(isRight.Value);
        }
    }

    [Fact]
    public void A_machine_hears_which_line_was_moved()
    {
        Open("Order");
        var list = Find<OrderableList>(0);
        var machine = new StateMachine("Test");
        var moved = machine.Text("Moved");
        machine.States = [new("Wait") { new OrderableListInput { AnswerParent = list.Object, EventToCall = "Moved",
            StoreClickedOrderableElement = moved }, Flow.On("Moved", "Told") }, new("Told") { Flow.On("Again", "Wait") }];
        Scenes.Active.Add(new SceneObject("machine") { machine });
        for (var visit = 0; visit < 2; visit++)
        {
            _run.Frame();
            Assert.Equal("Wait", machine.ActiveStateName);
            var line = Line(list, 0);
            Drag(line, Line(list, 2).Position);
            Assert.Equal(("Told", line.Name), (machine.ActiveStateName, moved.Value));
            machine.Send("Again");
        }
    }

    [Fact]
    public void Lines_that_say_the_same_are_right_in_each_others_places()
    {
        Open("Order");
        var list = Find<OrderableList>(0);
        for (var round = 0; round < 8; round++)
        {
            list.Setup(["a", "b", "a"], null);
            _run.Frame();
            Assert.False(list.AreAllCorrect);
            Drag(Line(list, list.ChosenTexts.IndexOf("b")), Line(list, 1).Position);
            Assert.Equal((true, "line0 line1 line2"), (list.AreAllCorrect, string.Join(' ', list.GetStudentObjectNameResponseOrder())));
        }
    }

    [Fact]
    public void A_table_tells_which_row_goes_with_which_column()
    {
        Open("Order");
        var table = Find<Engine.Table>(0);
        Assert.Equal((12, 6), (table.Object.GetAllBelow<TableElement>().Count, table.NumberOfAnswers));
        Tap(table.GetAt(1, 1)!.Object, table.GetAt(2, 3)!.Object);
        Assert.Equal(["arms > octopus", "ink > you"], table.ChosenTexts);
        table.LockInAnswers();
        Assert.Equal("x-----", Shown(table.GetStudentAnswers()));
        table.Automate(true);
        Assert.True(table.AreAllCorrect);
    }

    /// <summary>However it is moved: far, aside, over lines that stay, or to where places are closer than it looks ahead.</summary>
    [Fact]
    public void Lines_make_room_for_the_one_that_is_dragged()
    {
        Open("Order");
        var list = Find<OrderableList>(0);
        var steps = new[] { "Empty the jar.", "Tape a ruler to a jar.", "Wait for the rain.", "Read the number." };
        Assert.False(list.AreAllCorrect);
        for (var place = 0; place < 4; place++)
        {
            Assert.Equal(0, place == 0 ? list.NumberSelected : 0);
            var from = list.ChosenTexts.IndexOf(steps[place]);
            if (from != place) Drag(Line(list, from), Line(list, place).Position + new Vector3(0.4f, 0.05f, 0));
            Assert.Equal(steps[..(place + 1)], list.ChosenTexts[..(place + 1)]);
        }
        Assert.True(list.AreAllCorrect);
        Assert.Equal(1, list.NumberSelected);
        Assert.Equal(["line0", "line1", "line2", "line3"], list.GetStudentObjectNameResponseOrder());

        var usual = list.LeadAheadAmount;
        list.LeadAheadAmount = 1000;
        Drag(Line(list, 0), Line(list, 3).Position);
        Assert.Equal(4, list.ChosenTexts.Distinct().Count());
        list.LeadAheadAmount = usual;

        list.Setup(["a", "b", "c"], null);
        while (!list.GetStudentAnswers()[1]) list.Setup(["a", "b", "c"], null); // only b stands right
        list.LockInAnswers();
        list.ShowHints();
        _run.Frame();
        Drag(Line(list, 0), Line(list, 2).Position);
        Assert.Equal(["a", "b", "c"], list.ChosenTexts);
        Assert.Equal(2, list.Object.GetAllBelow<OrderableElement>().Count(line => line._orderHint.Object.IsActive)); // they stay

        list.Setup(["a", "b", "c"], null);
        Assert.Equal([false, false, true], Enumerable.Range(0, 3).Select(_ =>
        {
            list.Automate(false);
            return list.AreAllCorrect;
        }));
    }

    [Fact]
    public void Lines_of_a_text_count_each_where_it_stands()
    {
        Open("Sentences");
        var text = Find<MultiSelectText>(0);
        text.Setup("Go! The link is 1 of 1. Go! Stop.", ["Go!", "link", "1"], [true, false, false], false, false);
        Assert.Equal(["Go!", "Go!", "link", "1", "1"], text.Lines);
        Assert.Equal("xx---", Shown(text.CorrectState));
        var phrases = text.Get<LinkedPassage>()!.Phrases;
        Assert.Equal(["0", "2", "3", "4", "1"], phrases.Select(phrase => phrase.Id));
        _run.Frame();
        Tap(phrases[0].Object, phrases[1].Object, phrases[4].Object, phrases[1].Object);
        Assert.True(text.AreAllCorrect);
        text.LockInAnswers();
        Tap(phrases[0].Object);
        Assert.True(text.AreAllCorrect);
        text.DeselectAll(false);
        Assert.All(phrases, phrase => Assert.Null(phrase.Object.Child("Sign"))); // as nothing is judged any more
    }

    [Fact]
    public void Sentences_are_chosen_one_at_a_time_or_up_to_a_limit()
    {
        Open("Sentences");
        var text = Find<TextParts>(0);
        var clicked = "";
        text.LineClicked += (_, e) => clicked += e.Index;
        text.Setup("¿Vas? Sí. No, voy a casa: ya.", "],");
        Assert.Equal(["Vas?", "Sí.", "No,", "voy a casa:", "ya."], text.Lines);
        Pick(text, 1, 1, 3);
        Assert.Equal(("13", "---x-"), (clicked, Shown(text.GetStudentAnswers())));

        const string go = "Go! Stop. Go! Wait.";
        text.Setup(go, [.. TextParts.SentencesOf(go, null)], ["Wait.", "Go!"], false, true, true);
        Assert.Equal("x-xx", Shown(text.CorrectState));
        clicked = "";
        Pick(text, 0, 1, 2, 3);
        Assert.Equal(("0123", "xxx-"), (clicked, Shown(text.GetStudentAnswers())));
        text.UpdateCorrectsToFind(2);
        text.UnSelectAndDisable();
        Pick(text, 3, 1);
        Assert.Equal("x-xx", Shown(text.GetStudentAnswers()));
        Assert.True(text.AreAllCorrect);
    }

    void Open(string scene)
    {
        var loading = Scenes.Load(scene);
        _run.PlayUntil(() => loading.IsDone, 5);
        _run.Play(0.2);
    }

    /// <summary>By their order on the screen.</summary>
    static T Find<T>(int number) where T : Component => Scenes.FindAll<T>()[number];

    static SceneObject Line(OrderableList list, int place) => Scenes.FindObject(list.GetStudentObjectNameResponseOrder()[place])!;

    void Pick(TextParts text, params int[] lines)
    {
        _run.Frame();
        foreach (var line in lines) Tap(text.Get<LinkedPassage>()!.Phrases.First(phrase => phrase.Id == $"{line}").Object);
    }

    void Tap(params SceneObject[] things)
    {
        foreach (var thing in things)
        {
            SyntheticPointer.Click(thing);
            _run.Frame();
        }
    }

    void Drag(SceneObject thing, Vector3 to)
    {
        var (from, place) = (SyntheticPointer.PlaceOf(thing), SyntheticPointer.PlaceOf(to));
        SyntheticPointer.Press(from);
        for (var step = 1; step <= 4; step++)
        {
            SyntheticPointer.Move(Vector2.Lerp(from, place, step / 4f));
            _run.Frame();
        }
        SyntheticPointer.Release();
        _run.Play(0.3);
    }

    static string Shown(List<bool> answers) => string.Concat(answers.Select(answer => answer ? 'x' : '-'));
}
