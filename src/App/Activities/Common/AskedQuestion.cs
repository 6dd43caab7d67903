namespace NV.Activities;

/// <summary>
/// A question in a bubble of any size. Where it has '…', its word stands on a tile, or its picture; without '…' the word is only heard. A
/// question that is '…' alone comes as a whole from the data.
/// </summary>
public class AskedQuestion : WordPicture
{
    /// <summary>Letters that nobody sees, which keep room for a picture between the words.</summary>
    const string Room = "nnnn";

    internal SpeechBubble _bubble = null!;
    internal string _question = "";

    /// <summary>The first shows the word's picture, if it has one; the other takes its place, with its letters, once it is known.</summary>
    internal SceneObject? _card, _wholeCard;

    bool _tells, _isTold;
    int _mentions;
    (string Question, string[] Parts) _marks = ("", []);

    /// <summary>Whether it is said: a child who reads the question itself still hears the texts that are told in its place.</summary>
    private protected override bool IsSaid => _tells || base.IsSaid;

    /// <summary>Shows and says a text in place of the question, until that is asked again; nothing if there is no text.</summary>
    public override IEnumerator<Wait> Tell(string word)
    {
        if (word == "") yield break;
        _tells = true;
        yield return Start(base.Tell(word));
    }

    /// <summary>Shows and says a text in place of the question, and then the question is there again.</summary>
    public IEnumerator<Wait> Explain(string text, string word)
    {
        yield return Start(Tell(text));
        yield return Start(Show(word));
    }

    /// <summary>Says a text, which is in the bubble meanwhile. What is asked there, or told in its place, stays as it is.</summary>
    public IEnumerator<Wait> Mention(string text)
    {
        var mention = ++_mentions;
        _bubble.Show(text);
        yield return Start(SpokenText.Say(text));
        if (mention == _mentions) Write(); // else it is said once more
    }

    /// <summary>Marks the important words of the present question, also when it is shown again later.</summary>
    public void Mark(string word, string[] others) => _marks = (Word, [word, .. others]);

    /// <summary>Shows the whole word that was asked for, once the child has put it together.</summary>
    public void ShowWhole()
    {
        const float PopTime = 0.25f;
        if (_wholeCard.Live is not { } card) return;
        card.GetBelow<Label>(withInactive: true)!.Text = Word;
        card.FindBelow("Picture")!.Get<Sprite>()!.Picture = _picture!.Picture;
        ShowCard(isWhole: true);
        card.LocalScale = new(0.6f, 0.6f, 1);
        Tween.Scale(card, 1, PopTime).Ease(Ease.OutBack);
    }

    /// <summary>Tells at once that it is shown if there is no word to wait for.</summary>
    protected override void Created()
    {
        if (!_question.Contains('…', StringComparison.Ordinal)) OnShown();
    }

    protected override void OnShown()
    {
        (_isTold, _tells) = (_tells, false);
        Write();
    }

    /// <summary>Fills the bubble with what is asked, or told in its place.</summary>
    void Write()
    {
        ShowCard(isWhole: false);
        var hasPicture = _picture.Live is { Picture: not null };
        var isPicture = hasPicture && !_isOnlyHeard;
        // whoever can't see the picture hears its word
        var question = _question.Contains('…', StringComparison.Ordinal) ? _question : _question + " …";
        _bubble.Get<ScreenReaderElement>()?.Text = hasPicture && !_isTold ? question.Replace("…", Word, StringComparison.Ordinal) : "";
        if (_bubble._aside.Live is { } aside)
        {
            aside.Object.IsActive = isPicture && !_isTold;
            if (aside.Object.IsActive)
            {
                _bubble.Show(_question.TrimEnd('…', ' '));
                return;
            }
        }
        _bubble.Show(_isTold || (_question == "…" && !isPicture) ? MarkedWord : !isPicture ? _question.WithTile(Word, "#FFE9AE")
            : _question.Replace("…", $"<mark=#FFE9AE padding=\"0,0,8,8\"><alpha=#00>{Room}<alpha=#FF></mark>", StringComparison.Ordinal));
        if (!isPicture) return;
        var (words, place) = (_bubble._words, _picture!.Object);
        place.IsActive = true;
        var layout = words.GetForcedTextInfo();
        var room = layout.BoxOf(layout.CharacterOfText(_question.IndexOf('…', StringComparison.Ordinal)), Room.Length);
        place.Position = words.Object.ToWorld(new(room.Center, 0)) with { Z = place.Position.Z };
    }

    string MarkedWord => Word != _marks.Question ? Word : Word.MarkPhrases(_marks.Parts, "<mark=#FFE9AE padding=\"4,4,2,2\">");

    void ShowCard(bool isWhole)
    {
        _card.Live?.IsActive = !isWhole && _picture.Live is { Picture: not null };
        _wholeCard.Live?.IsActive = isWhole;
    }
}
