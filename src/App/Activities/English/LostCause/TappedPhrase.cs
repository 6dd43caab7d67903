using NV.Input;
using NVEAutomation;

namespace NV.Activities;

/// <summary>
/// Where a phrase waits that has been tapped in the passage, until the student drags it into a box. It can also be dragged there at once.
/// </summary>
public class TappedPhrase : Component, IAutomatable
{
    /// <summary>How many seconds a wrong phrase stays in its box.</summary>
    internal const float SeenTime = 0.4f;

    const float TimeToDrag = 5, FlightTime = 0.3f, FallTime = 0.5f, Depth = 10, Turn = -50;

    internal LostCause _script = null!;
    internal LinkedPassage _passage = null!;
    internal SceneObject _tile = null!;

    /// <summary>Says that another phrase belongs there, too, in English and Spanish.</summary>
    internal AudioClip _more = null!, _moreInSpanish = null!;

    /// <summary>Says what to do with the phrase that waits here.</summary>
    internal AudioClip _drag = null!, _dragInSpanish = null!;

    bool _isOpen;
    Routine? _helping;

    /// <summary>The phrase that was tapped before anything could wait here.</summary>
    SceneObject? _next;

    /// <summary>Begins to wait for the next phrase.</summary>
    public void Open()
    {
        _tile.IsActive = false;
        _isOpen = true;
        if (_next.Live is { } next) Take(next);
        _next = null;
        AutomationManager.Instance.Live?.Track(this, runLate: false);
    }

    /// <summary>Writes what the student has found so far, and asks for the rest.</summary>
    public void Collect(SceneObject box, bool isEffect)
    {
        Fill(box, _script.TextOf(isEffect, all: false));
        if (!_script.IsComplete(isEffect)) Start(SpokenText.Help(_more, _moreInSpanish));
    }

    /// <summary>Writes what belongs into a box, whoever has found it.</summary>
    public void Fill(SceneObject? box, string text)
    {
        _tile.IsActive = _isOpen = false;
        if (box.Live is not { } full) return;
        full.Get<DropZone>()!.IsOn = false; // what else is dropped there goes back, until something is asked for
        full.Children[0].Get<SmartText>()!.SetText(text, true);
    }

    /// <summary>Lets what doesn't belong into a box fall out of it.</summary>
    public void TipOut()
    {
        _isOpen = false;
        Start(Fall());
    }

    public void Automate(bool useCorrect)
    {
        if (Wanted(useCorrect) is { } chosen) Take(chosen.Object);
    }

    public IEnumerable<HandMove> Moves(bool useCorrect) => Wanted(useCorrect) is { } chosen ? [new(chosen.Object)] : [];

    Phrase? Wanted(bool useCorrect)
    {
        var phrases = _passage.Phrases.Where(phrase => _script.GetLinkedText(phrase.Id) != "").ToList();
        return phrases.Find(phrase => CorrectAnswer.IsRight(phrase.Object) == useCorrect) ?? phrases.FirstOrDefault();
    }

    protected override void SwitchedOn()
    {
        _passage.PhraseTapped += OnTapped;
        _passage.TakeOut = TakeOut;
    }

    protected override void SwitchedOff()
    {
        _passage.PhraseTapped -= OnTapped;
        _passage.TakeOut = null;
    }

    void OnTapped(object? sender, GameObjectArgs e) => Take(e.GameObject!);

    /// <summary>The tile comes to the pointer; let go beside the boxes, it goes where tapped ones wait.</summary>
    Clickable? TakeOut(SceneObject phrase, PointerEvent pointer)
    {
        if (Camera.Main is not { } camera || !Take(phrase)) return null;
        _tile.Position = camera.ScreenToWorld(pointer.PressPosition) with { Z = _tile.Position.Z };
        return _tile.Get<Clickable>();
    }

    bool Take(SceneObject phrase)
    {
        if (!_isOpen) _next = phrase;
        var link = _passage.IdOf(phrase);
        if (!_isOpen || !_script.VerifyClickedOnLink(link) || _script.GetLinkedText(link) is not { Length: > 0 } text) return false;
        _script.StoreClickedLink(link);
        _tile.GetBelow<SmartText>(withInactive: true)!.SetText(text, true);
        CorrectAnswer.Mark(_tile, CorrectAnswer.IsRight(phrase));
        _tile.IsActive = true;
        _tile.LocalAngle = 0;
        _tile.Position = phrase.Position with { Z = _tile.Position.Z };
        Tween.Move(_tile, Object.Position with { Z = _tile.Position.Z }, FlightTime);
        _helping?.Stop();
        _helping = Start(Help());
        return true;
    }

    /// <summary>Lets the tile fall, but only once it lies in its box: the move there would end this one.</summary>
    IEnumerator<Wait> Fall()
    {
        yield return Wait.Seconds(SeenTime);
        Tween.Spin(_tile, Turn, FallTime);
        Tween.Move(_tile, Axis.Y, _tile.Position.Y - Depth, FallTime).Ease(Ease.InQuad);
    }

    IEnumerator<Wait> Help()
    {
        foreach (var step in AudioManager.Silence(TimeToDrag)) yield return step;
        if (_isOpen && _tile.IsActive) yield return Start(SpokenText.Help(_drag, _dragInSpanish));
    }
}
