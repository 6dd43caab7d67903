using NV.Activities;

namespace NV.Common;

/// <summary>
/// What stands above a passage: the question that the student has to answer, and below it what to do now. Each stays until there is
/// another one.
/// </summary>
public class PassageHeading : WordPicture, IShowsSpeech
{
    string _question = "", _task = "";

    /// <summary>Asks a question of the dataset, whose clip can be said from then on; empty when there is none.</summary>
    public IEnumerator<Wait> Ask(string question)
    {
        (_question, _task) = (question, "");
        return question == "" ? Nothing() : Show(question); // the bubble is never empty
    }

    void IShowsSpeech.Show(string text)
    {
        if (text == "") return;
        _task = text;
        Write();
    }

    protected override void OnShown() => Write();

    void Write()
    {
        _word.Text = _question == "" ? _task : _task == "" ? _question : $"{_question}\n<color=#5B6B84>{_task}</color>";
        if (_question != "" && _word.Size * PixelsPerSize < LeastPixels) _word.Text = _question; // what to do is also heard
        BreakAfterSentence();
    }

    /// <summary>Of two lines, the second one gets the second sentence, if neither becomes much longer than the other.</summary>
    void BreakAfterSentence()
    {
        var text = _word.Text;
        if (_word.Layout.Lines.Length != 2 || text.Contains('\n')) return;
        var end = Enumerable.Range(1, text.Length - 1).FirstOrDefault(i => text[i] == ' ' && text[i - 1] is '.' or '?' or '!');
        if (3 * end > text.Length && 3 * end < 2 * text.Length) _word.Text = $"{text[..end]}\n{text[(end + 1)..]}";
    }

    static IEnumerator<Wait> Nothing()
    {
        yield break;
    }
}
