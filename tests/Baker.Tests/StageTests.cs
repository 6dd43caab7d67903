using System.Text.RegularExpressions;
using NV.Input;
using NV.Managers;
using Xunit;

namespace NV.Baker.Tests;

/// <summary>The recipes of this project, baked once.</summary>
public sealed class BakedScenes : IDisposable
{
    public string Folder { get; } = Directory.CreateTempSubdirectory("nv-stage-").FullName;

    public BakedScenes() => Assert.True(new Bakery(Folder, Recipe.FindAll(typeof(Stage).Assembly, "NV.Baker.Tests")).Bake());

    public void Dispose() => Directory.Delete(Folder, recursive: true);
}

/// <summary>The kit's things, as students use them.</summary>
public sealed class StageTests(BakedScenes baked) : IClassFixture<BakedScenes>
{
    [Fact]
    public void Cards_come_in_sink_when_pressed_tell_of_taps_and_can_be_dragged()
    {
        using var run = new SteppedRun(new() { ContentFolder = baked.Folder });
        var loading = Scenes.Load("ThreeCards");
        run.PlayUntil(() => loading.IsDone, 5);
        var card = Scenes.FindObject("fish")!;
        Assert.True(card.LocalScale.X < 0.5f);
        run.Play(0.5);
        Assert.Equal(1, card.LocalScale.X);

        var taps = 0;
        card.Get<Clickable>()!.PointerClick += (_, _) => taps++;
        Vector2 middle = new(332, 352), aside = new(500, 300);
        PointerInput.ReportMove(middle);
        run.Play(0.3);
        Assert.Equal(ControlState.Hovered, card.Get<PressButton>()!.State);
        PointerInput.ReportButton(PointerEvent.Mouse, true, middle);
        run.Play(0.3);
        Assert.True(card.Child("Face")!.LocalPosition.Y < -0.03f);
        PointerInput.ReportButton(PointerEvent.Mouse, false, middle);
        run.Play(0.3);
        Assert.Equal(1, taps);

        PointerInput.ReportButton(PointerEvent.Mouse, true, middle);
        for (var i = 0; i <= 10; i++)
        {
            run.Frame();
            PointerInput.ReportMove(Vector2.Lerp(middle, aside, i / 10f));
        }
        run.Frame();
        // before all others
        Assert.True(Vector3.Distance(card.Position, Camera.Main!.ScreenToWorld(aside) with { Z = -1 }) < 0.01f, $"{card.Position}");
        PointerInput.ReportButton(PointerEvent.Mouse, false, aside);
        run.Play(1);
        Assert.True(Vector3.Distance(card.Position, new(-308 / 120f, -8 / 120f, 0)) < 0.01f, $"{card.Position}");
    }

    /// <summary>The flame below a rocket lifts it by 100 pixels.</summary>
    [Fact]
    public void A_word_keeps_its_place_on_a_thing_that_becomes_higher()
    {
        using var run = new SteppedRun(new() { ContentFolder = baked.Folder });
        var loading = Scenes.Load("BecomingHigher");
        run.PlayUntil(() => loading.IsDone, 5);
        var sign = Scenes.FindObject("Sign")!;
        run.Play(0.8);
        var before = sign.Position.Y;
        run.Play(2);
        Assert.Equal(100 / 120f, sign.Position.Y - before, 0.01f);
    }

    /// <summary>The mascot praises once the last word is in its place, however it got there.</summary>
    [Fact]
    public void Words_are_dragged_or_tapped_into_their_gaps()
    {
        using var run = new SteppedRun(new() { ContentFolder = baked.Folder });
        var loading = Scenes.Load("DragTheWords");
        run.PlayUntil(() => loading.IsDone, 5);
        run.Play(0.5);
        var gaps = Scenes.FindObject("GapText")!.Children.Where(child => child.Name == "Gap").ToList();
        var machine = Scenes.Find<StateMachine>()!;
        SyntheticPointer.Click(Scenes.FindObject("peces")!);
        run.Play(0.5);
        foreach (var (word, gap) in new[] { ("silla", gaps[0]), ("delfín", gaps[0]), ("mar", gaps[1]) })
        {
            Assert.Equal("Play", machine.ActiveStateName);
            Vector2 from = SyntheticPointer.PlaceOf(Scenes.FindObject(word)!), to = SyntheticPointer.PlaceOf(gap);
            var color = gap.Get<Sprite>()!.Color;
            SyntheticPointer.Press(from);
            for (var step = 1; step <= 8; step++)
            {
                SyntheticPointer.Move(Vector2.Lerp(from, to, step / 8f));
                run.Frame();
            }
            Assert.Equal(color, gap.Get<Sprite>()!.Color); // only its part above is coloured
            SyntheticPointer.Release();
            run.Play(0.5);
        }
        Assert.Equal("Praise", machine.ActiveStateName);
    }

    /// <summary>From the mascot's word to the last one of the passage, and again when the loudspeaker is tapped.</summary>
    [Theory]
    [InlineData("ReadAloud")]
    [InlineData("LeerEnVozAlta")]
    public void A_passage_is_read_word_by_word_as_often_as_the_child_likes(string scene)
    {
        using var run = new SteppedRun(new() { ContentFolder = baked.Folder });
        var (voice, cues) = (new AudioManager(), new CuePointManager());
        Scenes.Create("managers").Add(new SceneObject("Managers") { voice, cues });
        var loading = Scenes.Load(scene, beside: true);
        run.PlayUntil(() => loading.IsDone, 5);
        var passage = Scenes.Find<SmartText>()!;
        var words = passage.Words();
        for (var time = 1; time <= 2; time++)
        {
            var (lit, last) = (new List<string>(), -1);
            Assert.True(run.PlayUntil(() =>
            {
                var mark = Regex.Match(passage.TextComponent.Text, "<mark[^>]*>(.*?)</mark>");
                if (mark.Success && mark.Index != last) lit.Add(mark.Groups[1].Value);
                last = mark.Success ? mark.Index : -1;
                return lit.Count > 0 && !mark.Success;
            }, 60));
            Assert.Equal(words, lit);
            Vector2 loudspeaker = new(1040, 190);
            PointerInput.ReportButton(PointerEvent.Mouse, true, loudspeaker);
            run.Play(0.1);
            PointerInput.ReportButton(PointerEvent.Mouse, false, loudspeaker);
        }
    }

    /// <summary>Let go between two boxes, quickly or slowly, a letter settles in one of them and counts there.</summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public void A_letter_counts_where_it_is_seen(int seed)
    {
        using var run = new SteppedRun(new() { ContentFolder = baked.Folder });
        var loading = Scenes.Load("SpellTheWord");
        run.PlayUntil(() => loading.IsDone, 5);
        run.Play(0.5);
        var luck = new Random(seed);
        var board = Scenes.Find<DragMultipleChoice>()!;
        for (var turn = 0; turn < 24; turn++)
        {
            var tile = board._draggables[luck.Next(board._draggables.Count)].Object;
            Vector2 from = SyntheticPointer.PlaceOf(tile), gap = SyntheticPointer.PlaceOf(board._locations[luck.Next(5)].Object);
            var to = gap + new Vector2(luck.Next(2) == 0 ? 45 : -45, luck.Next(-20, 20));
            SyntheticPointer.Press(from);
            var steps = luck.Next(1, 12);
            for (var step = 1; step <= steps; step++)
            {
                SyntheticPointer.Move(Vector2.Lerp(from, to, step / (float)steps));
                if (luck.Next(3) > 0) run.Frame();
            }
            SyntheticPointer.Release();
            run.Play(3);
            foreach (var slot in board._locations)
            {
                var seen = board._draggables.Find(letter => Vector3.Distance(letter.Object.Position with { Z = 0 },
                    slot.Object.Position with { Z = 0 }) < 0.05f);
                Assert.Equal(seen?.Object.Name, board.GetChoice(board._locations.IndexOf(slot))?.Name);
            }
        }
    }

    [Fact]
    public void What_a_narrow_window_cuts_off_is_named()
    {
        using var run = new Run();
        using var entered = run.Enter();
        Assert.Empty(PlayArea.FindBeyond([Boards.Choices().Object, Cast.Mascot().With("fox", 220, 1200).Object]));
        Assert.Equal("Picture", Assert.Single(PlayArea.FindBeyond([Boards.Choices(4).Object])).Name);
        Assert.Contains("40 pixels", Assert.Single(PlayArea.FindBeyond([Cast.Mascot(160).At(1080, 100).Object])).Message);
    }
}
