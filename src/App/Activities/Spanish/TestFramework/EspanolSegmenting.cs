using NV.Activities.TestFramework;
using NV.Input;
using NVEAutomation;

/// <summary>
/// A word is built from its parts, which are dragged to their places, or go there when they are tapped. Whatever stands there can be
/// handed in, right or not.
/// </summary>
public class EspanolSegmenting : Component, IAutomatable
{
    const int DragSteps = 20;

    static readonly string[] multiDragStateNamee = ["Wait For Drag", "Practice"];

    internal StateMachine espanolSegmentingPlayerFSM = null!, timeoutFSM = null!, translateFSM = null!;

    /// <summary>The places for the parts, from left to right.</summary>
    internal List<DropZone> _dropZones = [];
    internal List<Dragable> _dragables = [];
    internal DragMultipleChoice _multiChoiceDragComponent = null!;

    TestFramework? _testFramework;
    int numOfTrackedActions, actionsTaken;

    public void SetupQuestion()
    {
        _testFramework = espanolSegmentingPlayerFSM.Find("input/testFramework")?.Boxed as TestFramework;
        Cleanup();
        foreach (var piece in _dragables)
        {
            piece.Clickable.PointerDown += OnDown;
            piece.Clickable.PointerClick += OnClick;
        }
        foreach (var zone in _dropZones) zone.OnDropOnZone += OnDrop;
        _multiChoiceDragComponent.OnChange += OnChange;
        OnChange(this, new());
        if (AutomationManager.Instance is not { } player) return;
        player.Options.UseCenterButton = false;
        player.Track(this, false);
    }

    public void Cleanup()
    {
        foreach (var piece in _dragables)
        {
            piece.Clickable.PointerDown -= OnDown;
            piece.Clickable.PointerClick -= OnClick;
        }
        foreach (var zone in _dropZones) zone.OnDropOnZone -= OnDrop;
        _multiChoiceDragComponent.OnChange -= OnChange;
    }

    public void OnChange(object? sender, GameObjectArgs args)
    {
        var canSubmit = _multiChoiceDragComponent.AnyChoicesMade();
        if (NavButtons.CenterButton.Find() is { } check)
        {
            check.Enabled = canSubmit;
            if (canSubmit) check.Offer();
            else check.Withdraw();
        }
        timeoutFSM.Set("submitEnabled", canSubmit);
        translateFSM.Set("submitEnabled", canSubmit);
    }

    public void OnDown(object? sender, PointerEventArgs args)
    {
        timeoutFSM.Send("Interrupt");
        translateFSM.Send("Clicked");
    }

    void OnClick(object? sender, PointerEventArgs args) => _testFramework.Live?.OptionClicked(((Clickable)sender!).Object);

    public void OnDrop(object? sender, GameObjectArgs args)
    {
        if (args.GameObject.Live is { } dropped) _testFramework.Live?.OptionClicked(dropped);
        if (AutomationManager.Instance is { IsOn: true } player && ++actionsTaken >= numOfTrackedActions)
            player.Options.UseCenterButton = true;
    }

    public void Automate(bool useCorrect)
    {
        if (multiDragStateNamee.Contains(espanolSegmentingPlayerFSM.ActiveStateName)) SetUpForAutomation(useCorrect);
    }

    /// <summary>Gives the auto-player the check of the bar back, which it needs in other questions.</summary>
    protected override void SwitchedOff()
    {
        Cleanup();
        AutomationManager.Instance.Live?.Options.UseCenterButton = true;
    }

    void SetUpForAutomation(bool useCorrect)
    {
        var pieces = _dragables.Where(piece => piece.Object.IsActive).ToLookup(piece => piece.Get<CorrectAnswer>()?.IsOn);
        var right = pieces[true].OrderBy(piece => piece.Get<CorrectAnswer>()!.Id, StringComparer.Ordinal).ToList();
        var wrong = pieces[false].ToList();
        var free = _dropZones.Where(zone => zone.Object.IsActive).ToList();
        (numOfTrackedActions, actionsTaken) = (0, 0);
        if (useCorrect)
        {
            foreach (var (piece, zone) in right.Zip(free)) Drag(piece, zone);
            return;
        }
        for (var count = wrong.Count > 0 ? Chance.Int(1, wrong.Count + 1) : 0; count > 0 && free.Count > 0; count--)
            Drag(Take(wrong, Chance.Int(0, wrong.Count)), Take(free, Chance.Int(0, free.Count)));
        for (var count = Chance.Int(pieces[false].Any() ? 0 : 1, right.Count + 1); count > 0 && free.Count > 0; count--)
            Drag(Take(right, right.Count - 1), Take(free, 0));

        static T Take<T>(List<T> from, int index)
        {
            var taken = from[index];
            from.RemoveAt(index);
            return taken;
        }
    }

    void Drag(Dragable piece, DropZone zone)
    {
        AutomationManager.Instance!.Track(piece.Object, zone.Object, DragSteps);
        numOfTrackedActions++;
    }
}
