/*
 * Builds the scene in which a tester picks a character and sets off its animations. CharacterTest
 * lays out two panels in one box, one for the choice and one for the options, and hands them to
 * the bench component with the templates, characters and sound clips. Person and Animated make the
 * characters, and Option makes the template buttons. The bench reads the animator's parameters at
 * run time, so a new trigger on a character gets its button without any change to the panels.
 */
using NV.DebugTools;
using static NV.Baker.Automation.Flat;

namespace NV.Baker.Automation;

static class CharacterTestScene
{
    const float Width = 320;

    /// <summary>The test bench for characters: <c>./run scene CharacterTest</c>.</summary>
    [Recipe]
    static ProgramScene CharacterTest()
    {
        SceneObject choice = DropDown(16, 52, Width - 32, 8), go = Button("Go", 16, 96, Width - 32, height: 36, isMain: true),
            close = Button("Close", 16, 500, Width - 32, height: 36),
            list = new("Options") { Place(16, 52, Width - 32, 440), new Column { Spacing = 8 / Unit } },
            select = new("Characters") { Rectangle.Filling(), Text("Which character?", 16, 12, 280, 18), choice, go },
            edit = new("Options") { Rectangle.Filling(), Text("What it does", 16, 12, 280, 18), list, close };
        // One template of each kind is enough, since the bench copies them for as many buttons as
        // a character needs.
        var (trigger, audio) = (Option(new CharacterTestTrigger()), Option(new CharacterTestAudio()));
        SceneObject[] characters = [Person("teacher"), Person("reporter"), Animated("fox", Art.Of("fox", 300))];
        var bench = new CharacterTest
        {
            _optionList = list, _moduleSelectPanel = select, _optionsSelectPanel = edit, _boolOptionTemplate = trigger,
            _audioTriggerOptionTemplate = audio, _characters = characters, _characterDropDown = choice.Get<DropDown>()!,
            _lipSyncTestAudio = [Voice.Say("Hello! Today we read a story together."), Voice.Say("Can you find the word that rhymes?")],
            _go = go.Get<PressButton>()!, _close = close.Get<PressButton>()!,
        };
        // The templates themselves stay active and only their parent is switched off. Their copies
        // go to the options list, outside this parent.
        var templates = new SceneObject("Templates") { Rectangle.Filling(), trigger.Object, audio.Object };
        templates.IsActive = false;
        var scene = new ProgramScene("CharacterTest") { Art.Background("workshop"),
            Stage.Screen(Box("Bench", Place(40, 30, Width, 552), Ground, Edge, select, edit, templates)),
            new SceneObject("CharacterTest") { bench } };
        // These characters are only models: OnGoClick copies the chosen one and switches the copy
        // on, so they stay hidden themselves.
        foreach (var character in characters)
        {
            character.IsActive = false;
            scene.Add(character);
        }
        return scene;
    }

    /// <summary>
    /// Puts the option component on a new button, because CharacterTestOption looks for the
    /// PressButton on its own object.
    /// </summary>
    static T Option<T>(T option) where T : CharacterTestOption
    {
        var button = Button("Option", 0, 0, Width - 32);
        option._labelText = button.GetBelow<Label>()!;
        button.Add(option);
        return option;
    }

    /// <summary>A person whose mouth opens while it speaks.</summary>
    static SceneObject Person(string who)
    {
        // The same picture goes to the animator's clips and to the lip sync, so a mouth can change
        // while the person jumps. For "teacher" the two sprites are "portrait-teacher" and
        // "portrait-teacher-open".
        var look = Art.Picture("portrait-" + who, 300);
        var person = Animated(who, look);
        person.Add(new SpriteLipSync { TargetSpriteRenderer = look.Get<Sprite>(), _sprites = ["portrait-" + who, $"portrait-{who}-open"] });
        return person;
    }

    /// <summary>A character that jumps and nods.</summary>
    static SceneObject Animated(string name, SceneObject look)
    {
        // Both clips end where they begin, at the default place after 0.4 s and at scale 1 after
        // 0.6 s, so going back to Rest shows no jerk.
        AnimationClip jump = new("Jump") { new PositionKeys(look, (0, default), (0.2f, new(0, 0.5f, 0)), (0.4f, default)) },
            grow = new("Grow") { new ScaleKeys(look, (0, 1f), (0.3f, 1.2f), (0.6f, 1f)) };
        return new(name)
        {
            look, new Animator
            {
                Parameters = [new("Jump"), new("Grow")],
                States = [new("Rest") { On("Jump", "Jump"), On("Grow", "Grow") }, new("Jump", jump) { Then("Rest") },
                    new("Grow", grow) { Then("Rest") }],
            },
        };
    }
}
