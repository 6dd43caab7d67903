using NV.Activities;

namespace NV.Common;

/// <summary>
/// The text above a passage: the question that the student has to answer, and below it what to do now. Each stays until it is replaced.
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

    protected override void SwitchedOn()
    {
        if (GlobalEventManager.Instance.Live is { } hub) hub.ActivityComplete += OnActivityComplete;
    }

    protected override void SwitchedOff()
    {
        if (GlobalEventManager.Instance.Live is { } hub) hub.ActivityComplete -= OnActivityComplete;
    }

    /// <summary>Removes the last question, because the texts at the end have nothing to do with it, and need its place.</summary>
    void OnActivityComplete(object? sender, EventArgs e) => _question = "";

    protected override void OnShown() => Write();

    void Write()
    {
        if (_question == "" || _task == "")
        {
            _word.Text = _question + _task;
            return;
        }
        foreach (var between in (string[])["\n", " "]) // after a question of two lines there may still be room
        {
            _word.Text = $"{_question}{between}<color=#5B6B84>{_task}</color>";
            if (_word.Size * PixelsPerSize >= LeastPixels) return;
        }
        _word.Text = _question; // what to do is also heard
    }

    static IEnumerator<Wait> Nothing()
    {
        yield break;
    }
}
