
namespace NV.Baker.Automation;

static class AutomationScene
{
    /// <summary>Makes the screen on which a device waits for an automation server. Whoever sets it up reads English.</summary>
    [Recipe]
    static ProgramScene Automation()
    {
        SceneObject stop = Controls.Button("Stop Automation", 340), now = Controls.Button("Look now", 160, height: 56, size: 22),
            name = Controls.TextBox("Device name", "school", 400), id = Controls.TextBox("Device id", "lock", 400),
            scans = Paper.Panel(28, 28, 14, Colors.LeafColor), rests = Paper.Panel(28, 28, 14, Colors.CoralColor),
            spanish = Controls.Toggle(), english = Controls.Toggle(), both = Controls.Toggle(isOn: true);
        var products = new ToggleGroup();
        foreach (var toggle in (SceneObject[])[spanish, english, both]) toggle.Get<Toggle>()!._group = products;
        Label next = Value(), check = Value(), job = Value(19), finished = Value(), status = Value(28);
        var screen = new Activities.Automation.Automation
        {
            StartAutomationButton = stop.Get<PressButton>()!, StartAutomationButtonText = stop.GetBelow<Label>()!,
            LookNowButton = now.Get<PressButton>()!,
            DeviceNameInput = name.Get<TextField>()!, DeviceIdInput = id.Get<TextField>()!, NtToggle = spanish.Get<Toggle>()!,
            NvwToggle = english.Get<Toggle>()!, BothToggle = both.Get<Toggle>()!, IsScanningImage = scans, IsNotScanningImage = rests,
            IsScanningText = status, TillNextJobCheck = next, LastJobCheck = check, LastJobId = job, LastJobFinished = finished,
        };
        return new("Automation")
        {
            Art.Background("workshop"),
            new SceneObject("Products") { products },
            Paper.Card(920, 560, 40,
                Texts.Title("Automation", 44, alignment: TextAlignment.Left).Beside(-412, -220),
                scans.Beside(44, -222), rests.Beside(44, -222), status.Object.Beside(72, -222),
                name.Beside(-212, -124), id.Beside(-212, -24),
                Named("English", english).Beside(-412, 78), Named("Spanish", spanish).Beside(-412, 150),
                Named("Both", both).Beside(-412, 222),
                Row("Next look for a job in", next, -150), Row("Last look", check, -76), Row("Last job", job, -2),
                Row("Last job finished", finished, 72), now.Beside(332, -134), stop.Beside(242, 208)).At(640, 336),
            new SceneObject("Screen") { screen },
        };

        static Label Value(float size = 26) => Texts.Of("–", size, alignment: TextAlignment.Left).Get<Label>()!;
        static SceneObject Row(string what, Label value, float down) => Stage.Group(what,
            Texts.Of(what, 20, Colors.SoftInk, alignment: TextAlignment.Left), value.Object.Beside(0, 30)).Beside(30, down);
        static SceneObject Named(string name, SceneObject toggle) => Stage.Group(name, toggle.Beside(46, 0),
            Texts.Of(name, 28, alignment: TextAlignment.Left).Beside(116, 0));
    }
}
