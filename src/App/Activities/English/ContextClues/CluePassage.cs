namespace NV.Activities.ContextClues;

/// <summary>
/// A passage with a word that stands out. A gull flies to what tells its meaning, which lights up then: when an answer was wrong, or the
/// child waits.
/// </summary>
public class CluePassage : WordPicture
{
    const float FlightTime = 0.7f;

    /// <summary>How far to the right the question reaches, in units.</summary>
    const float FreeFrom = 1.6f;

    internal SceneObject _gull = null!;

    string _passage = "", _asked = "";
    string[] _clues = [];
    int _found;
    Vector3 _home;

    /// <summary>Notes what is to be found, before the passage is shown.</summary>
    public void LookFor(string word, string[] clues) => (_asked, _clues, _found) = (word, clues, 0);

    public IEnumerator<Wait> Next()
    {
        if (_clues.ElementAtOrDefault(_found) is not { } clue) yield break;
        _found++;
        var layout = _word.GetForcedTextInfo();
        var end = layout.CharacterOfText(_passage.IndexOf(clue, StringComparison.Ordinal) + clue.Length - 1);
        var place = _word.Object.ToWorld(new(layout.BoxOf(end, 1).Center, 0));
        Tween.Move(_gull, new(Math.Max(place.X, FreeFrom), _home.Y, _home.Z), FlightTime).Ease(Ease.InOutSine);
        yield return Wait.Seconds(FlightTime);
        Write();
        yield return Start(SpokenText.Say(clue));
    }

    protected override void Created() => _home = _gull.Position;

    protected override void OnShown()
    {
        _passage = Word;
        (_asked, _clues) = (_asked.AsIn(Word), Array.ConvertAll(_clues, clue => clue.AsIn(Word)));
        _clues = [.. _clues.Where(clue => clue != "" && _passage.Contains(clue, StringComparison.Ordinal))];
        Tween.Move(_gull, _home, FlightTime);
        Write();
    }

    void Write()
    {
        var text = _passage.MarkPhrases(_clues[.._found], "<mark=#FFDF7E>");
        var at = text.IndexOf(_asked, StringComparison.Ordinal);
        _word.Text = at < 0 ? text : $"{text[..at]}<b><color=#2A66E0>{_asked}</color></b>{text[(at + _asked.Length)..]}";
    }
}
