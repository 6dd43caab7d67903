namespace NV.Activities;

/// <summary>A sentence on a stone. Once its torch burns, the words that help can be seen.</summary>
public class ContextStone : WordPicture
{
    internal SceneObject _torch = null!, _fire = null!;

    string _sentence = "";

    /// <summary>Offers clues: words that help together are tapped as one.</summary>
    public void Offer(string[] clues)
    {
        foreach (var clue in clues) _word.Get<SmartText>()!.JoinPhrase(clue);
    }

    public void Light(string[] clues)
    {
        (_torch.IsActive, _fire.IsActive) = (false, true);
        _word.Text = _sentence.MarkPhrases(clues, "<mark=#FFDF7E>");
    }

    /// <summary>Says what is on this stone, and then what is on the other.</summary>
    public IEnumerator<Wait> SayWith(ContextStone other)
    {
        yield return Start(Say());
        yield return Start(other.Say());
    }

    protected override void OnShown()
    {
        _sentence = Word;
        (_torch.IsActive, _fire.IsActive) = (true, false);
    }
}
