using NV.DebugTools;


namespace NV.Baker.Automation;

static class PasswordPanelScene
{
    /// <summary>The panel for the developers' password. They read English.</summary>
    [Recipe]
    static ProgramTemplate PasswordPanel()
    {
        SceneObject field = Controls.TextBox("Password", "lock", 480, isPassword: true),
            ground = new("Ground") { Rectangle.Filling(), new PointerBlocker(), new Input.Clickable { _WorksWhenPaused = true } },
            hint = Texts.Of("Type it and press Enter.", 21, Colors.SoftInk, 500).Beside(0, 92),
            missing = Texts.Of("This device has no password for them, so they stay locked.", 21, Colors.SoftInk, 400).Beside(0, 92);
        var panel = new Rectangle(500, 260);
        var content = Stage.Group("Content", Paper.Sheet(600, 320, Texts.Title("Developer tools", 40).Beside(0, -98), field.Beside(0, -8),
            hint, missing));
        content.LocalScale = new(100, 100, 1);
        return new("Prefabs/PasswordPanel")
        {
            new SceneObject("PasswordPanel")
            {
                Rectangle.Filling(),
                new PasswordPanel { _catchAll = ground.Get<Input.Clickable>()!, _panel = panel, _passwordField = field.Get<TextField>()!,
                    _hint = hint, _noPassword = missing },
                ground, new SceneObject("Panel") { panel, new PointerBlocker(), content },
            },
        };
    }
}
