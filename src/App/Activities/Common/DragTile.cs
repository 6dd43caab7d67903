using NV.Input;

namespace NV.Activities;

/// <summary>A word or a picture that is dragged to where it belongs. Tapped, it says what it is.</summary>
public class DragTile : WordPicture
{
    const float PlaceTime = 0.2f;

    /// <summary>Marks: the first one is shown once the tile lies where it belongs, the other for a moment where it doesn't.</summary>
    internal SceneObject _right = null!, _wrong = null!;

    /// <summary>What the tile does once it lies where it belongs.</summary>
    internal Animator? _game;

    /// <summary>Whether the tile lies where it belongs.</summary>
    public bool IsPlaced { get; private set; }

    /// <summary>The place of its word in the data, from 1 on.</summary>
    public int Number { get; set; }

    /// <summary>How often it was dropped on a place.</summary>
    public int Tries { get; set; }

    /// <summary>The name of its place; none for a distractor.</summary>
    public string Belongs => Get<CorrectAnswer>()!.Id;

    /// <summary>Begins a question, still out of sight.</summary>
    public IEnumerator<Wait> Prepare(string word, string belongs)
    {
        Tweens.Stop(Object); // it may still have been on its way
        Object.LocalScale = new(0, 0, 1);
        (Object.Name, IsPlaced, Tries) = (word, false, 0);
        _right.IsActive = _wrong.IsActive = false;
        var marker = CorrectAnswer.Mark(Object, belongs != "")!;
        marker.Id = belongs;
        Get<Dragable>()!.IsOn = true;
        return Show(word);
    }

    /// <summary>Swaps the places where two tiles with the same text belong.</summary>
    public void ChangePartsWith(DragTile other)
    {
        CorrectAnswer mine = Get<CorrectAnswer>()!, its = other.Get<CorrectAnswer>()!;
        (mine.Id, its.Id, mine.IsOn, its.IsOn) = (its.Id, mine.Id, its.IsOn, mine.IsOn);
        (Number, other.Number) = (other.Number, Number);
    }

    /// <summary>Lets the tile stay at a place for good.</summary>
    public void Settle(Vector3 position)
    {
        IsPlaced = true;
        Get<Dragable>()!.IsOn = false;
        _right.IsActive = true;
        Tween.Move(Object, position, PlaceTime);
        _game.Live?.Play("right");
        AudioManager.PlayOutcome(true);
    }

    public void Refuse()
    {
        Get<Dragable>()!.ReturnToStartPosition(true, true);
        AudioManager.PlayOutcome(false);
        Start(MarkWrong());
    }

    protected override void SwitchedOn()
    {
        Get<Clickable>()!.PointerClick += OnClick;
        Get<Dragable>()!.Released += OnReleased;
    }

    protected override void SwitchedOff()
    {
        Get<Clickable>()!.PointerClick -= OnClick;
        Get<Dragable>()!.Released -= OnReleased;
    }

    void OnClick(object? sender, PointerEventArgs e) => Start(Say());

    /// <summary>A tile that is dropped before the activity listens goes back, and can be dropped again.</summary>
    void OnReleased(object? sender, EventArgs e)
    {
        if (!IsPlaced && Get<Dragable>() is { InReturnTween: false } drag && Object.GetAbove<PlacingBoard>() != null)
            drag.ReturnToStartPosition(true, true);
    }

    IEnumerator<Wait> MarkWrong()
    {
        const float Seen = 0.9f;
        _wrong.IsActive = true;
        yield return Wait.Seconds(Seen);
        _wrong.IsActive = false;
    }
}
