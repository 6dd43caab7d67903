using Xunit;

namespace NV.Engine.Tests;

public class FocusTests
{
    /// <summary>
    /// Three rows, the second not quite straight; "late" comes last by its order, "off" can't be used, and "coming" isn't there yet.
    /// </summary>
    [Theory]
    [InlineData("⇥⇥⇥⇥⇥⇥⇥", "a b c d e late a")]
    [InlineData("⇤⇤⇥⇥", "late e late a")]
    [InlineData("⇥↓→↓↑←↑", "a c d e d c a")]
    public void Keys_go_through_the_elements_as_they_are_read(string keys, string expected)
    {
        using var run = new SteppedRun();
        var late = TestControls.Button("late", -300, 250);
        late.FocusOrder = 1;
        var off = TestControls.Button("off", 300, 200);
        off.IsInteractable = false;
        TestControls.Canvas(late.Object, off.Object, TestControls.Button("coming", 0, 2000).Object,
            TestControls.Button("e", 20, -100).Object, TestControls.Button("d", 0, 10).Object, TestControls.Button("c", -200).Object,
            TestControls.Button("b", 0, 100).Object, TestControls.Button("a", -200, 100).Object);

        Assert.Equal(expected, string.Join(' ', keys.Select(Press)));

        static string Press(char key)
        {
            var e = key switch
            {
                '⇥' => new KeyEvent(Key.Tab), '⇤' => new(Key.Tab, KeyModifiers.Shift),
                '↓' => new(Key.DownArrow), '↑' => new(Key.UpArrow), '←' => new(Key.LeftArrow), _ => new(Key.RightArrow),
            };
            Focus.Send(e);
            Assert.True(e.IsUsed);
            return Focus.Current!.Name;
        }
    }

    /// <summary>A long text beside two answers, and a button below it that lies higher than its last lines.</summary>
    [Fact]
    public void Columns_are_read_one_after_the_other_and_what_scrolls_stays_together()
    {
        using var run = new SteppedRun();
        var lines = Enumerable.Range(1, 6).Select(i => TestControls.Button($"line{i}", 0, 250 - i * 100).Object).ToArray();
        var content = new SceneObject("content") { new Rectangle(200, 600) };
        foreach (var line in lines) content.Add(line);
        var view = new ScrollView { Content = content.Rectangle };
        var text = new SceneObject("text") { new Rectangle(200, 300, -300, 50), view, content };
        TestControls.Canvas(TestControls.Button("below", -300, -200).Object, TestControls.Button("yes", 100, 130).Object,
            TestControls.Button("no", 100, 30).Object, text);
        var order = new List<string>();
        for (var i = 0; i < 10; i++)
        {
            Focus.Send(new(Key.Tab));
            order.Add(Focus.Current!.Name);
        }
        Assert.Equal("line1 line2 line3 line4 line5 line6 yes no below line1", string.Join(' ', order));
    }

    [Fact]
    public void A_dialog_keeps_the_focus_and_what_nobody_takes_is_left_to_the_application()
    {
        using var run = new SteppedRun();
        PressButton behind = TestControls.Button("behind"), yes = TestControls.Button("yes"), no = TestControls.Button("no", 200);
        var dialog = new SceneObject("dialog") { new Rectangle(400, 200), yes.Object, no.Object };
        TestControls.Canvas(behind.Object, dialog);
        var clicks = 0;
        yes.Clicked += (_, _) => clicks++;

        Assert.False(Send(Key.Space));
        Focus.Container = dialog;
        Assert.True(Send(Key.Tab) && Send(Key.Tab) && Send(Key.Tab));
        Assert.Equal(yes.Object, Focus.Current);
        Assert.True(Send(Key.Space) && Send(Key.Return));
        Assert.Equal(2, clicks);
        Assert.True((yes.State & ControlState.Focused) != 0);
        Assert.False(Send(Key.Escape));

        Focus.Press(yes.Object.Child("face"));
        Assert.Equal((yes.Object, ControlState.Normal), (Focus.Current, yes.State));
        Assert.False(Send(Key.Space)); // a game that is played with the pointer has these keys for itself
        dialog.IsActive = false;
        Assert.Null(Focus.Current);
        Send(Key.Tab);
        Assert.Equal(behind.Object, Focus.Current);
        behind.Object.Destroy();
        Assert.Null(Focus.Current);

        static bool Send(Key key)
        {
            var e = new KeyEvent(key);
            Focus.Send(e);
            return e.IsUsed;
        }
    }
}
