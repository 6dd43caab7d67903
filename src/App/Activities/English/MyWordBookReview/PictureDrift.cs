using NV.Input;
using NVEAutomation;

namespace NV.Activities.MyWordBookReview;

/// <summary>Pictures that drift by, again and again, at one of several places. Some of them belong into the word book.</summary>
public class PictureDrift : Component
{
    const float Seconds = 7;

    internal MyWordBookReview _review = null!;

    // One of each for every theme: what is seen there, the answers, and how far they go.
    internal SceneObject[] _places = [];
    internal ChoiceBoard[] _boards = [];
    internal Vector3[] _ways = [];

    /// <summary>The pictures in the book, each shown once it was caught.</summary>
    internal Sprite[] _caught = [];

    Vector3[] _starts = [];
    float[] _gone = [];
    ChoiceBoard _board = null!;
    Vector3 _way;
    string _asked = "";
    int _count;

    /// <summary>Whether the book has all pictures of the word.</summary>
    public bool IsFull => _count == _caught.Length;

    /// <summary>The words whose pictures drift by now.</summary>
    public string[] Words =>
        [.. _board._cards.Where((card, i) => _gone[i] is > 0 and < 1 && card.Get<Clickable>()!.IsOn).Select(card => card.Word).Distinct()];

    /// <summary>Shows the place of this game.</summary>
    public void Open(MyWordBookTheme theme)
    {
        for (var i = 0; i < _places.Length; i++) _places[i].IsActive = i == (int)theme;
        (_board, _way) = (_boards[(int)theme], _ways[(int)theme]);
        _starts = [.. _board._cards.Select(card => card.Object.LocalPosition)];
        _gone = [.. _board._cards.Select((_, i) => -(float)i / _starts.Length)];
    }

    public void Ask(string word)
    {
        (_asked, _count) = (word, 0);
        foreach (var caught in _caught) caught.Picture = null;
        foreach (var (i, card) in _board._cards.Index())
        {
            if (_gone[i] <= 0) continue; // it comes with the new word in mind
            if (card._wrong.IsActive) card.ForgetWrong();
            Mark(card);
        }
    }

    public string WordOf(SceneObject? picked) => picked.Live?.Get<ChoiceCard>()?.Word ?? "";
    public Picture? PictureOf(SceneObject? picked) => picked.Live?.Get<ChoiceCard>()?._picture.Live?.Picture;

    public IEnumerator<Wait> ShowWrong(SceneObject? picked)
    {
        if (picked.Live?.Get<ChoiceCard>() is not { } card) yield break;
        card.ShowWrong();
        yield return card.Start(card.Say());
    }

    /// <summary>Puts a picture into the book. Another one comes when it would have been gone.</summary>
    public IEnumerator<Wait> Catch(SceneObject? picked)
    {
        const float Flight = 0.6f;
        if (picked.Live?.Get<ChoiceCard>() is not { } card) yield break;
        card.ShowRight();
        card.IsOpen = false;
        card.Start(card.Say());
        var (caught, place) = (_caught[_count], _caught[_count].Object.Position);
        _count++;
        (caught.Picture, caught.Object.Position) = (card._picture!.Picture, card.Object.Position with { Z = place.Z });
        Tween.Move(caught.Object, place, Flight).Ease(Ease.InOutSine);
        yield return Wait.Seconds(Flight);
        if (card.IsFound) card.Object.LocalScale = Vector3.Zero; // else it comes round again already
    }

    /// <summary>Fills the book, whatever the child has caught; what it hasn't found is told.</summary>
    public IEnumerator<Wait> Fill(WordPicture word)
    {
        var isFull = IsFull;
        foreach (var caught in _caught) caught.Picture ??= _review.TargetPicture;
        ProgressManager.Instance.Live?.BringCoinFrom(_caught[^1].Object);
        if (!isFull) yield return Start(word.Say());
    }

    protected override void Update()
    {
        if (ScreenReader.IsSpeaking) return; // whoever listens needs time
        for (var i = 0; i < _gone.Length; i++)
        {
            var (card, before) = (_board._cards[i], _gone[i]);
            _gone[i] += Clock.Delta / Seconds;
            if (_asked != "" && ((before <= 0 && _gone[i] > 0) || before >= 1))
            {
                if (before >= 1) _gone[i] -= 1;
                card.Object.IsActive = false; // what has burst is whole again
                card.Object.IsActive = true;
                card.Start(Deal(card));
            }
            card.Object.LocalPosition = _starts[i] + _way * Math.Clamp(_gone[i], 0, 1);
        }
    }

    IEnumerator<Wait> Deal(ChoiceCard card)
    {
        var word = _review.GetNextSprite().Name;
        var preparing = card.Prepare(word, word == _asked ? 0 : 1, MyWordBookReview.Skill);
        card.IsOpen = false; // as long as it has the picture of the word before
        yield return card.Start(preparing);
        card.IsOpen = true;
        Mark(card); // another word may be asked for by now
        card.Object.LocalScale = Vector3.One;
        AutomationManager.Instance.Live?.Track(card.Get<Clickable>()!);
    }

    void Mark(ChoiceCard card) => CorrectAnswer.Mark(card.Object, card.Word == _asked, MyWordBookReview.Skill);
}
