namespace NV.Activities.ExcellentEditor;

/// <summary>The fun fact as it is put right, word by word. The reporter reads the whole in the end.</summary>
public class LiveReport : Component
{
    const float JoyTime = 1.2f;

    internal ExcellentEditor _editor = null!;
    internal LinkedPassage _passage = null!;
    internal Mascot _reporter = null!;
    internal SceneObject _title = null!;
    internal PhoneKeys _keys = null!;

    /// <summary>The paper of the text, and a lower one for when the keys need room.</summary>
    internal SceneObject _high = null!, _low = null!;

    /// <summary>Shows which word is to be typed.</summary>
    /// <param name="mistake">From 0.</param>
    public void Ask(int mistake)
    {
        Show(mistake, isFixed: false);
        MakeRoom(true);
        _keys.SlideUp();
    }

    public IEnumerator<Wait> Mend(int mistake)
    {
        Show(mistake, isFixed: true);
        if (mistake + 1 < _editor.MistakeEntries.Length) yield break;
        _keys.SlideDown();
        yield return Wait.Seconds(JoyTime);
        _reporter.Feel(MascotMood.Neutral); // who laughs doesn't read
        yield return Start(_reporter.Say(_editor.Corrected));
    }

    public void Begin()
    {
        MakeRoom(false);
        _keys.SlideDown(); // the last word of the fact before may have had no correction
    }

    void MakeRoom(bool forKeys)
    {
        _title.IsActive = _high.IsActive = !forKeys;
        _low.IsActive = forKeys;
    }

    void Show(int mistake, bool isFixed)
    {
        var (text, word) = _editor.Edited(mistake, isFixed);
        _passage.Show(text);
        _passage.ShowExample(word, "");
    }
}
