namespace NV.Input;

/// <summary>Buttons side by side, one of which is chosen: each has the parts "Chosen" and "Other".</summary>
static class ChoiceButtons
{
    /// <summary>Shows whether a button is the chosen one, and lets the screen reader say so.</summary>
    public static void ShowChosen(this SceneObject button, bool isChosen)
    {
        (button.Child("Chosen")!.IsActive, button.Child("Other")!.IsActive) = (isChosen, !isChosen);
        button.Get<ScreenReaderElement>()?.IsChosen = isChosen;
    }
}
