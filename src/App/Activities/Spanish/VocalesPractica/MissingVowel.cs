namespace NV.Activities.VocalesPractica;

/// <summary>A word with its picture, in which a vowel is missing, until it falls out of what holds it.</summary>
public class MissingVowel : WordPicture
{
    /// <summary>Letters that are never seen, as wide as the place.</summary>
    const string Room = "nn";

    internal Label _letters = null!;

    /// <summary>The place, and the vowel that falls into it.</summary>
    internal SceneObject _place = null!, _falling = null!;
    internal ChoiceBoard _board = null!;

    string _vowel = "";

    int Missing => PlaceIn(Word, _vowel);

    /// <summary>Where a vowel stands in a word, whatever accents they have.</summary>
    public static int PlaceIn(string word, string vowel) =>
        word.RemoveDiacritics().IndexOf(vowel.RemoveDiacritics(), StringComparison.OrdinalIgnoreCase);

    public void LeaveOut(string vowel) => _vowel = vowel;

    /// <summary>Lets the vowel fall into its place.</summary>
    public IEnumerator<Wait> TakeIn()
    {
        const float Moment = 0.35f, Fall = 0.6f;
        yield return Wait.Seconds(Moment);
        _falling.GetBelow<Label>(withInactive: true)!.Text = _vowel;
        _falling.Position = Array.Find(_board._cards, card => card.Word == _vowel)!.Object.Position with { Z = _falling.Position.Z };
        _falling.IsActive = true;
        Tween.Move(_falling, _place.Position with { Z = _falling.Position.Z }, Fall).Ease(Ease.InSine);
        yield return Wait.Seconds(Fall);
        _falling.IsActive = _place.IsActive = false;
        Write(Word.Substring(Missing, _vowel.Length).InGreen());
    }

    protected override void OnShown()
    {
        Object.GetBelow<ScreenReaderElement>()?.Text = Word; // as it is asked for: no voice says a word with a gap
        _falling.IsActive = false;
        _place.IsActive = true;
        Write($"<alpha=#00>{Room}<alpha=#FF>");
        var layout = _letters.GetForcedTextInfo();
        var room = layout.BoxOf(layout.CharacterOfText(Missing), Room.Length);
        _place.Position = _letters.Object.ToWorld(new(room.Center, 0)) with { Z = _place.Position.Z };
        _place.LocalScale = new(layout.Size / _letters.MaxSize, layout.Size / _letters.MaxSize, 1);
    }

    void Write(string vowel) => _letters.Text = $"{Word[..Missing]}{vowel}{Word[(Missing + _vowel.Length)..]}";
}
