namespace NV.Activities.WordCup;

/// <summary>Says the sentence of a word cup, and lays a place over its blank.</summary>
public class WordCupSentence : WordPicture
{
    internal WordCup _script = null!;
    internal SceneObject _gap = null!;

    protected override void OnShown() =>
        _gap.Position = _script.SentenceText.Object.ToWorld(_script.GetBlankPosition()) with { Z = _gap.Position.Z };
}
