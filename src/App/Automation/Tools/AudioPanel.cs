using System.Globalization;

namespace NV.DebugTools;

/// <summary>Shows in each frame what a part of the sound system does, in rows that are found by their names.</summary>
public abstract class AudioPanel : Component
{
    /// <summary>Shows a value as the first text of a row.</summary>
    protected void Show(string row, object? value) =>
        Object.Child(row)!.GetBelow<Label>(withInactive: true)!.Text = Label.Plain(Convert.ToString(value, CultureInfo.InvariantCulture)!);

    protected void OnClick(string button, Action act) => Object.Child(button)!.Get<PressButton>()!.Clicked += (_, _) => act();
}
