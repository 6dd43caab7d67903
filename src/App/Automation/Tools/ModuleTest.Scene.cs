using NV.DebugTools;
using static NV.Baker.Automation.Flat;

namespace NV.Baker.Automation;

static class ModuleTestScene
{
    const float Width = 420;

    /// <summary>The test bench for modules, with one to begin with: <c>./run scene ModuleTest</c>.</summary>
    [Recipe]
    static ProgramScene ModuleTest()
    {
        SceneObject choice = DropDown(16, 52, Width - 32, 8), go = Button("Go", 16, 96, Width - 32, height: 36, isMain: true),
            run = Button("Run", 16, 500, Width - 32, height: 36, isMain: true);
        var list = new SceneObject("Options") { Place(16, 52, Width - 32, 440), new Column { Spacing = 6 / Unit } };
        var options = Options();
        ModuleUnitTest[] modules = [Says(), Highlights()];
        foreach (var module in modules) module.Object.IsActive = false;
        var select = new SceneObject("Modules") { Rectangle.Filling(), Text("Which module?", 16, 12, 300, 18), choice, go };
        var edit = new SceneObject("Edit") { Rectangle.Filling(), Text("Its options", 16, 12, 300, 18), list, run };
        var group = new Group();
        var bench = new ModuleTest
        {
            _optionList = list, _moduleSelectPanel = select, _optionsSelectPanel = edit, _optionTemplates = options,
            _moduleUnitTests = modules, _guiCanvasGroup = group, _moduleDropDown = choice.Get<DropDown>()!, _go = go.Get<PressButton>()!,
            _run = run.Get<PressButton>()!,
        };
        var templates = new SceneObject("Templates") { Rectangle.Filling() };
        foreach (var option in options) templates.Add(option.Object);
        templates.IsActive = false;
        var panel = Box("Bench", Place(40, 30, Width, 552), Ground, Edge, select, edit, templates);
        panel.Add(group);
        var scene = new ProgramScene("ModuleTest") { Art.Background("workshop"), Stage.Screen(panel),
            new SceneObject("ModuleTest") { bench } };
        foreach (var module in modules) scene.Add(module.Object);
        return scene;
    }

    static ModuleTestOption[] Options()
    {
        return [Switch(new ModuleTestBoolOption()), Field(new ModuleTestIntOption()), Field(new ModuleTestFloatOption()),
            Field(new ModuleTestStringOption()), Field(new ModuleTestColorOption()), Switch(new ModuleTestGraphicOption()),
            Switch(new ModuleTestAudioOption()), Choice(new())];

        static ModuleTestOption Switch(ModuleTestToggleOption option)
        {
            var toggle = Check("", 180, 0, 40);
            option._toggle = toggle.Get<Toggle>()!;
            return Option(option, toggle);
        }
        static ModuleTestOption Field(ModuleTestFieldOption option)
        {
            var field = Flat.TextField(180, 0, 200);
            option._inputField = field.Get<TextField>()!;
            return Option(option, field);
        }
        static ModuleTestOption Choice(ModuleTestEnumOption option)
        {
            var list = DropDown(180, 0, 200, 6);
            option._enumDropDown = list.Get<DropDown>()!;
            return Option(option, list);
        }
        static ModuleTestOption Option(ModuleTestOption option, SceneObject control)
        {
            var name = Text("", 0, 0, 170, color: Faint);
            option._labelText = name.Get<Label>()!;
            var row = new SceneObject("Option") { Place(0, 0, Width - 32, FieldHeight), name, control, option };
            row.IsActive = false;
            return option;
        }
    }

    /// <summary>A module in which somebody says something for a while.</summary>
    static ModuleUnitTest Says()
    {
        StateMachine module = new("Says");
        Var<string> words = module.Text("options/Words", "Hello!");
        Var<float> seconds = module.Float("options/Seconds", 2);
        var speech = Paper.Speech();
        return Try(module, [words, seconds], [Cast.Mascot().Object, speech.Object], Call(speech, s => s.Show(words)),
            new Delay(seconds));
    }

    /// <summary>A module in which a thing stands out while it is named.</summary>
    static ModuleUnitTest Highlights()
    {
        StateMachine module = new("Highlights");
        var thing = Art.Picture("fish", 300);
        var picture = module.Declare<Picture?>("options/Picture", "fish");
        var isShown = module.Bool("options/Shown", true);
        var voice = module.Declare<AudioClip?>("options/Voice", Voice.Say("Look, a fish! It swims in the sea."));
        var way = module.Declare("options/Way", Highlight.HighlightBehavior.Blink);
        var color = module.Declare("options/Color", (Color)"#FFD84D");
        var test = Try(module, [picture, isShown, voice, way, color], [thing], new SetSprite { gameObject = thing, Sprite = picture },
            new SetVisibility { GameObject = thing, Visible = isShown },
            new PlayAudioClipWithHighlight { AudioClip = voice, ObjectToHighlight = thing, HighlightType = way, HighlightColor = color });
        (test._placeholderGraphic, test._placeholderAudio) = ("sun", Voice.Say("This is a test."));
        return test;
    }

    /// <summary>A module that does something once when it is set up, and the machine that tries it.</summary>
    static ModuleUnitTest Try(StateMachine module, Var[] options, SceneObject[] things, params MachineAction[] actions)
    {
        foreach (var option in options) option._isShown = true;
        SceneObject inside = new("Module") { module };
        foreach (var thing in things) inside.Add(thing);
        var act = new State("Act") { Then("Tell") };
        foreach (var action in actions) act.Add(action);
        module.States = [new("Wait"), act, new("Tell") { new SendModuleEvent { eventName = "Done" } }];
        module.Always = [On("SETUP", "Act")];
        var runner = new StateMachine("Runner");
        var test = new ModuleUnitTest { _moduleName = module.Name, _module = module, _testRunner = runner };
        runner.States =
        [
            new("Wait") { On("Start Test", "Set up") },
            new("Set up") { new SetupModule { Module = inside, moduleFSM = module }, Then("Listen") },
            new("Listen") { new WaitForModuleEvent { Module = inside, eventSender = module, eventName = "Done" }, Then("End") },
            new("End") { Call(test, t => t.EndTest()) },
        ];
        _ = new SceneObject(module.Name) { test, runner, inside };
        test.Object.LocalPosition = new(30, 0, 0); // until it runs
        return test;
    }
}
