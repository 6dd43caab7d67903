using NV.Common;
using NV.Engine;
using Xunit;

namespace NV.App.Tests;

public sealed class ModuleBenchTests : IDisposable
{
    readonly AppFixture _app = new();

    public void Dispose() => _app.Dispose();

    [Fact]
    public void A_module_runs_with_the_options_that_were_typed_and_the_bench_comes_back()
    {
        Scenes.Load("ModuleTest");
        Assert.True(_app.Stepped.PlayUntil(() => Scenes.Find<ModuleTest>() != null, 5));
        var bench = Scenes.Find<ModuleTest>()!;
        bench._go.Click();
        Assert.Equal("Graphic Bool Audio Enum Color", string.Join(' ', bench.ModuleTestOptions
            .Select(option => option.GetType().Name["ModuleTest".Length..^"Option".Length])));
        bench._run.Click();
        Assert.True(_app.Stepped.PlayUntil(() => bench._moduleSelectPanel.IsActive, 20));
        bench._moduleDropDown.Selected = 1;
        for (var round = 0; round < 2; round++)
        {
            bench._go.Click();
            _app.Stepped.Frame();
            Assert.Equal(["Words", "Seconds"], bench.ModuleTestOptions.Select(option => option.LabelText));
            Assert.Equal(2, bench._optionList.Children.Count);
            var seconds = Assert.IsType<ModuleTestFloatOption>(bench.ModuleTestOptions[1]);
            Assert.Equal(2, seconds.FloatValue);
            seconds._inputField.Text = "long";
            bench._run.Click();
            Assert.True(bench._optionsSelectPanel.IsActive); // it tells the log, and waits for a number
            seconds._inputField.Text = "0.5";
            bench._run.Click();
            _app.Stepped.Play(0.3);
            Assert.Equal((0f, true), (bench._guiCanvasGroup.Alpha, Scenes.FindAll<Label>().Exists(label => label.Text == "Hello!")));
            _app.Stepped.Play(0.5);
            Assert.Equal((1f, true, 0), (bench._guiCanvasGroup.Alpha, bench._moduleSelectPanel.IsActive,
                Scenes.FindAll<ModuleUnitTest>().Count));
        }
    }

    [Fact]
    public void Only_what_a_module_leaves_open_can_be_changed_and_each_kind_has_its_form()
    {
        var machine = new StateMachine("Module");
        Var[] variables = [machine.Bool("options/Loud"), machine.Declare<Color>("Paint"), machine.Declare<Language>("Language"),
            machine.Declare<AudioClip?>("Voice"), machine.Int("data/Question"), machine.Text("INPUT/Word"), machine.Int("Hidden")];
        foreach (var variable in variables[..^1]) variable._isShown = true;
        var module = new ModuleUnitTest { _module = machine, _testRunner = machine, _placeholderAudio = new("Beep", 1, 1, 48000) };
        Assert.Equal(["options/Loud", "Paint", "Language", "Voice"], module.GetNameVariableOptions().Select(variable => variable.Name));
        var color = new ModuleTestColorOption { MachineVariableName = "Paint", _inputField = new(new()) };
        foreach (var (typed, expected) in new[] { ("FF000080", "#FF000080"), ("#F00", "#FF0000"), ("red", "#FFFFFF"), ("", "#FFFFFF") })
        {
            color._inputField._text = typed;
            color.Give(module);
            Assert.Equal((Color)expected, machine.Get<Color>("Paint"));
        }
        module.SetEnumOption("Language", "Korean", typeof(Language));
        module.SetAudioOption("Voice", true);
        Assert.Equal((Language.Korean, null), (machine.Get<Language>("Language"), machine.Get<AudioClip>("Voice")));
        module.SetAudioOption("Voice", false);
        Assert.Equal("Beep", machine.Get<AudioClip>("Voice")!.Name);
    }
}
