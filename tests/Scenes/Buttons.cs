namespace NV.Baker.Tests;

static class Buttons
{
    /// <summary>
    /// Buttons to be tried with pointer and keys: hovered, pressed, switched off and on by another one, selected among their siblings,
    /// and one that stays selected until it is clicked again.
    /// </summary>
    [Recipe]
    static ProgramScene Build()
    {
        SceneObject door = Controls.Button("Open", 230, Colors.Leaf, icon: "next"),
            change = Controls.Button("Lock it", 230, Colors.Paper, icon: "lock", isIconFirst: true);
        SceneObject round = Controls.RoundButton("repeat", Colors.Blue), next = Controls.NextButton();
        foreach (var button in (SceneObject[])[door, round, next]) button.Clicks();
        var locks = change.Clicks();
        var play = new StateMachine("Lock")
        {
            States =
            [
                new("Open") { new EnableClickable { Gameobject = door }, new WaitForInput { ClickableObject = locks }, Then("Locked") },
                new("Locked") { new DisableClickable { Gameobject = door }, new WaitForInput { ClickableObject = locks }, Then("Open") },
            ],
        };

        return new("Buttons")
        {
            Art.Background("meadow"), Paper.Asks("Try all the buttons!"),
            Paper.Card(900, 170, 36, door.Beside(-300, 0), change.Beside(-44, 0), round.Beside(150, 0), next.Beside(290, 0)).At(640, 262),
            Paper.Card(900, 220, 36,
                Stage.Group("One", Animal("cat").Beside(-340, 0), Animal("dog").Beside(-190, 0), Animal("frog").Beside(-40, 0)),
                Stage.Group("Lamp", Animal("sun", isSwitch: true)).Beside(160, 0), Controls.Toggle().Beside(340, 0)).At(640, 486),
            play,
        };
    }

    /// <summary>
    /// A picture that is a button itself: it grows when it is hovered, shrinks when it is pressed, and stays large while it is selected.
    /// </summary>
    static SceneObject Animal(string name, bool isSwitch = false)
    {
        var animal = Art.Picture(name, 110);
        animal.Add(new BoxCollider(110 / Stage.PixelsPerUnit, 110 / Stage.PixelsPerUnit));
        animal.Add(new Clickable());
        animal.Add(new NVButton
        {
            HoverScale = new(1.1f), _pressScale = new(0.92f), _selectedScale = new(1.35f), _hoverColor = Color.White,
            _pressColor = "#DDE4EF", _selectedColor = Color.White,
            _useSelectionState = true, _toggle = isSwitch,
        });
        return animal;
    }
}
