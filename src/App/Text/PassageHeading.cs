namespace NV.Common;

/// <summary>The line above a passage: what the student is asked to do with it. It stays until there is another one.</summary>
public class PassageHeading : Component, IShowsSpeech
{
    internal Label _words = null!;

    public void Show(string text)
    {
        if (text != "") _words.Text = text;
    }
}
