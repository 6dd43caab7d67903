using NV.Engine;
using NV.Input;
using Xunit;

namespace NV.App.Tests;

public class KeyboardTests
{
    [Theory]
    [InlineData(Key.A, "a", KeyModifiers.None, "a* a*")]
    [InlineData(Key.A, "A", KeyModifiers.Shift, "A* A*")]
    [InlineData(Key.Alpha1, "1", KeyModifiers.None, "1* 1*")]
    [InlineData(Key.Keypad1, "1", KeyModifiers.None, "1* 1*")]
    [InlineData(Key.Space, " ", KeyModifiers.None, "Space* space*")]
    [InlineData(Key.Return, "", KeyModifiers.None, "Return return")]
    [InlineData(Key.BackQuote, "ñ", KeyModifiers.None, "ñ* ñ*")]
    [InlineData(Key.BackQuote, "`", KeyModifiers.None, "BackQuote backquote")]
    public void Keys_have_the_same_names_on_every_keyboard(Key key, string typed, KeyModifiers modifiers, string expected)
    {
        using var stepped = new SteppedRun();
        var keyboard = new KeyboardInputManager();
        Scenes.Create("Test").Add(new("Keyboard") { keyboard });
        var heard = new List<string>();
        keyboard.OnKeyPressedEvent += Hear;
        keyboard.OnKeyUpEvent += Hear;
        Press();
        Assert.Equal(expected, string.Join(' ', heard));

        Clickable.InputDisabled = true;
        Press();
        Assert.Equal(2, heard.Count);
        keyboard.SendKeyPressedEvent("Return");
        Assert.Equal("Return", heard[^1]);

        void Press()
        {
            PointerInput.ReportKey(key, isDown: true, modifiers);
            if (typed != "") PointerInput.ReportText(typed);
            stepped.Frame();
            PointerInput.ReportKey(key, isDown: false, modifiers);
            stepped.Frame();
        }

        void Hear(object? sender, KeyPressedEventArgs args) => heard.Add(args.InputString + (args.IsAlphanumeric ? "*" : ""));
    }
}
