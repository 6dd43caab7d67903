namespace NV.Activities.RespondiendoALaLectura;

/// <summary>The text that is answered. It lies before the card until it has been read, and comes back whenever the student
/// wants.</summary>
public class LetterBehind : Component
{
    internal SceneObject _letter = null!;
    internal Label _text = null!;

    public void Bring(string title, string text) => (_text.Text, _letter.IsActive) = ($"<b>{title}</b>\n{text}", true);

    public void Turn() => _letter.IsActive = !_letter.IsActive;
}
