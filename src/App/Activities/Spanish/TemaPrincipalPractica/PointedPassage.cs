namespace NV.Activities.TemaPrincipalPractica;

/// <summary>
/// A passage that the child reads alone. After a wrong answer the part stands out that leads to the main idea; where nobody has said which
/// one that is, the first sentence, then the last one, too.
/// </summary>
public class PointedPassage : WordPicture
{
    const float TimeToLook = 1.5f;

    string _passage = "";
    int _helps;

    public IEnumerator<Wait> Point(string clue, int firstLength, int lastStart)
    {
        if (clue != "")
        {
            _word.Text = _passage.MarkPhrases([clue], "<mark=#FFDF7E>");
            yield return Wait.Seconds(TimeToLook);
            yield break;
        }
        var (text, first) = (_passage, Math.Min(firstLength, _passage.Length));
        if (++_helps > 1 && lastStart >= first) text = $"{text[..lastStart]}<mark=#FFDF7E>{text[lastStart..]}</mark>";
        _word.Text = $"<b>{text[..first]}</b>{text[first..]}";
        yield return Wait.Seconds(TimeToLook);
    }

    protected override void OnShown() => (_passage, _helps) = (Word, 0);
}
