namespace NV.Activities.RespondiendoALaLectura;

/// <summary>
/// The text that is answered. It lies before the card until it has been read, and comes back whenever the student wants.
/// </summary>
public class LetterBehind : Component
{
    internal SceneObject _letter = null!;
    internal Label _text = null!;

    /// <summary>Where the answer is written.</summary>
    internal SceneObject _paper = null!;

    public void Bring(string title, string text)
    {
        _text.Text = $"<b>{title}</b>\n{text}";
        Show(true);
    }

    public void Turn()
    {
        Show(!_letter.IsActive);
        var keyboard = NavBarManager.Instance.Live?.KeyboardManager;
        if (_letter.IsActive) keyboard?.ResetToDefaultState(); // it would cover the letter, and write behind it
        else
        {
            Focus.Set(_paper, Focus.IsShown);
            keyboard?.OpenKeyboardModule(null);
        }
    }

    /// <summary>Shows the letter, or hides it. While it is there, keys don't get to what it covers.</summary>
    void Show(bool isThere)
    {
        _letter.IsActive = isThere;
        if (isThere) Focus.Container = _letter;
    }
}
