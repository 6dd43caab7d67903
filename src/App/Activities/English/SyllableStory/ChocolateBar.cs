namespace NV.Activities;

/// <summary>A word on a bar of chocolate, a letter on each piece. Vowels turn to gold, then it breaks into syllables.</summary>
public class ChocolateBar : Component
{
    /// <summary>How many pieces fit on their wrapper, and how far syllables come apart.</summary>
    const float Most = 6.9f, Apart = 0.33f;

    const float BreakTime = 0.5f;

    /// <summary>The pieces. Each has a letter, and a second look in gold; longer words get more of them.</summary>
    internal SceneObject[] _pieces = [];

    internal float _step;

    /// <param name="syllables">With '_' between them: there is room for the bar when it is broken, too.</param>
    public void Show(string word, string syllables)
    {
        var size = Math.Min(1, Most * _step / (Math.Max(1, word.Length) * _step + syllables.Count(letter => letter == '_') * Apart));
        Object.LocalScale = new(size, size, 1);
        while (_pieces.Length < word.Length) _pieces = [.. _pieces, _pieces[0].Copy(Object)];
        foreach (var (i, piece) in _pieces.Index())
        {
            Tweens.Stop(piece);
            piece.IsActive = i < word.Length;
            if (!piece.IsActive) continue;
            piece.LocalPosition = new(PlaceOf(i, word.Length), 0, piece.LocalPosition.Z); // it may have been in the air
            piece.GetBelow<Label>()!.Text = word[i].ToString();
            Gold(piece).IsActive = false;
        }
    }

    public void TurnToGold(int piece)
    {
        if (_pieces.ElementAtOrDefault(piece) is not { } turned) return;
        Gold(turned).IsActive = true;
        turned.Jump(0.2f);
    }

    public void Rattle(int piece) => _pieces.ElementAtOrDefault(piece).Live?.Shake();

    /// <param name="syllables">With '_' between them.</param>
    public IEnumerator<Wait> Break(string syllables)
    {
        var parts = syllables.Split('_');
        var (place, all) = (0, parts.Sum(part => part.Length));
        foreach (var (number, part) in parts.Index())
            foreach (var _ in part)
            {
                if (place >= _pieces.Length) yield break;
                var piece = _pieces[place];
                var x = PlaceOf(place++, all) + (number - (parts.Length - 1) / 2f) * Apart;
                Tween.MoveLocal(piece, Axis.X, x, BreakTime).Ease(Ease.OutBack); // one that jumps comes down meanwhile
            }
        yield return Wait.Seconds(BreakTime);
    }

    static SceneObject Gold(SceneObject piece) => piece.Child("Gold")!;

    float PlaceOf(int piece, int all) => (piece - (all - 1) / 2f) * _step;
}
