namespace NV.Activities.FindTheWord;

/// <summary>Tells what the wanted word means, and its kind. What is said at the end takes the place of both.</summary>
public class WordClue : WordPicture, IShowsSpeech
{
    internal Label _kind = null!;

    void IShowsSpeech.Show(string text)
    {
        if (text != "") (_word.Text, _kind.Text) = (text, "");
    }
}
