
namespace NV.Baker.Shell;

/// <summary>The drawn keyboards, which slide up from below the window.</summary>
static class Keyboards
{
    const float Width = 960, LettersHeight = 300, Height = LettersHeight + 106, Gap = 10, KeyHeight = 78;

    static readonly Paint _key = Colors.CardPaint with { Lip = "#BFCDE8", Pressed = Colors.BlueColor },
        _extra = _key with { Top = "#EEF3FD", Bottom = "#E6EDFB" };

    [Recipe]
    static ProgramTemplate Build()
    {
        var drawn = new DrawnKeyboards();
        var button = Controls.RoundButton("keyboard").Reads("Keyboard");
        (drawn._keyboardButton, drawn._arrow) = (button.Clicks(whenPaused: false), button.Child("Face")!);
        drawn._keyboardPanel = new("KeyboardModule") { new Rectangle(60, 60, -75, 0) { _anchorMin = new(1, 0), _anchorMax = new(1, 0) },
            Large(button) };
        (drawn._moduleButtonOpenPosition, drawn._moduleButtonClosedPosition) = (170, -60);
        (drawn._keyboardOpenPosition, drawn._keyboardClosedPosition) = (90, -Height);
        (drawn._englishKeyboard, drawn._englishClickables) = Keyboard(drawn, "English", 82, "qwertyuiop", "asdfghjkl", "zxcvbnm");
        (drawn._spanishKeyboard, drawn._spanishClickables) = Keyboard(drawn, "Spanish", 66, "qwertyuiopáé", "asdfghjklñíó",
            "zxcvbnmúü");
        (drawn._englishSigns, drawn._spanishSigns) = ("1234567890.,?!'\"-:;()&+=/…", "1234567890¿?.,;:'\"—-¡!()&+=/%$…«»");
        return new("Prefabs/Keyboards")
        {
            new SceneObject("Keyboards") { Rectangle.Filling(), new LeavesTyping(), drawn, drawn._englishKeyboard, drawn._spanishKeyboard,
                drawn._keyboardPanel },
        };
    }

    /// <param name="width">Of a letter's key.</param>
    static (SceneObject, Clickable[]) Keyboard(DrawnKeyboards drawn, string name, float width, params string[] rows)
    {
        var keys = new SceneObject("Letters") { Ground(0, LettersHeight) };
        for (var row = 0; row < rows.Length; row++)
        {
            var (letters, y) = (rows[row], 59 + row * (KeyHeight + 13));
            var start = -(letters.Length - 1) / 2f * (width + Gap);
            for (var i = 0; i < letters.Length; i++)
                keys.Add(Key(letters[i].ToString(), width, KeyHeight, letters[i] > 'z' && letters[i] != 'ñ' ? _extra : _key,
                    Texts.Of("", 40))
                    .Beside(start + i * (width + Gap), y));
            if (row < rows.Length - 1) continue;
            var (edge, wide) = (-start + width / 2 + Gap, 455 + start - width / 2 - Gap);
            var caps = Key("Caps", wide, KeyHeight, _extra, Texts.Of("ABC", 29)).Beside(-edge - wide / 2, y);
            drawn._capsKeys = [.. drawn._capsKeys, caps.Get<Clickable>()!];
            keys.Add(caps);
            keys.Add(Key("Backspace", wide, KeyHeight, _extra, Art.Icon("backspace", Colors.Ink, 52)).Beside(edge + wide / 2, y));
        }
        var ground = Ground(LettersHeight - 80, Height - LettersHeight + 80); // below that of the letters, so that nothing shows between
        var bottom = new SceneObject("BottomRow")
        {
            Signs(),
            Key("Space", 420, 62, _key, Paper.Panel(200, 8, 4, Colors.SoftInk)).Beside(-40, LettersHeight + 14 + 44),
            Key("Return", 128, 62, _extra, Art.Icon("done", Colors.Ink, 40)).Beside(250, LettersHeight + 14 + 44),
            // beyond it is the panel in a narrow window
        };
        var machine = new StateMachine("Keys");
        machine.States =
        [
            new("All") { new Show(ground, bottom), On("Disable Bottom Row", "Letters") },
            new("Letters") { new Hide(ground, bottom), On("Enable Bottom Row", "All") },
        ];
        var keyboard = new SceneObject(name)
        {
            new Rectangle(Width / 1.2f, Height / 1.2f, 0, -Height) { _anchorMin = new(0.5f, 0), _anchorMax = new(0.5f, 0),
                _pivot = new(0.5f, 0) },
            new SortingGroup(), machine, new SceneObject("Top") { new Rectangle(0, 0) { _anchorMin = new(0.5f, 1),
                _anchorMax = new(0.5f, 1) }, Large(ground, keys, bottom) },
        };
        return (keyboard, [.. keyboard.GetAllBelow<Clickable>(withInactive: true)
            .Where(key => key.Object.Name is not ("Caps" or "Signs"))]);

        SceneObject Signs()
        {
            var signs = Key("Signs", 128, 62, _extra, Texts.Of("1 ?", 29)).Beside(-326, LettersHeight + 14 + 44).Reads("Digits and signs");
            drawn._signKeys = [.. drawn._signKeys, signs.Get<Clickable>()!];
            return signs;
        }
    }

    /// <summary>What lies between the keys belongs to the keyboard, too.</summary>
    static SceneObject Ground(float top, float height)
    {
        var ground = Paper.Panel(Width, height, 36, "#D7E4FA").Beside(0, top + height / 2);
        ground.Add(new BoxCollider(Width / Stage.PixelsPerUnit, height / Stage.PixelsPerUnit));
        ground.Add(new PointerBlocker());
        return ground;
    }

    static SceneObject Key(string name, float width, float height, Paint paint, SceneObject sign)
    {
        if (name.Length == 1) sign.Get<Label>()!.Text = name;
        var key = Paper.Pressable(name, new(width, height, 16, paint, Lip: 4, Shadow.None), null, sign);
        var touch = key.Clicks(whenPaused: false);
        touch._answersToPress = touch._countsEachTap = true;
        return key;
    }

    /// <summary>Puts things of the kit on a canvas.</summary>
    static SceneObject Large(params SceneObject[] things)
    {
        var large = Stage.Group("Parts", things);
        large.LocalScale = new(100, 100, 1);
        return large;
    }
}
