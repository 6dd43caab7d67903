namespace NV.Activities;

/// <summary>Says the sentence of a word cup, and lays a place over its blank.</summary>
public class WordCupSentence : WordPicture
{
    internal WordCup _script = null!;
    internal SceneObject _gap = null!;

    /// <summary>Writes the missing word into the sentence.</summary>
    public void Fill(string word)
    {
        _gap.IsActive = false;
        _script.SentenceText.SetText(_script.SpokenSentence.WithTile(word, "#FFE9AE"), true);
    }

    protected override void OnShown()
    {
        _gap.IsActive = true;
        _gap.Position = _script.SentenceText.Object.ToWorld(_script.GetBlankPosition()) with { Z = _gap.Position.Z };
        var text = _script.SentenceText.TextComponent;
        var size = text.Size / text.MaxSize; // long sentences have smaller letters, and so smaller blanks
        _gap.LocalScale = new(size, size, 1);
    }
}
