using NV.Input;

namespace NV.Activities.ContractionCreation;

/// <summary>Pads side by side, of which each sounds as soon as a letter lies on it.</summary>
public class TonePads : Component
{
    const string Hit = "Hit";

    internal SceneObject _mark = null!;

    /// <summary>Stands things side by side, around the middle of what holds them.</summary>
    public void Lay(SceneObject?[] things, float step)
    {
        foreach (var (i, thing) in things.Index())
            thing!.LocalPosition = new((i - (things.Length - 1) / 2f) * step, 0, thing.LocalPosition.Z);
    }

    /// <summary>Brings the mark to the corner of the word.</summary>
    public void BringMark(SceneObject?[] pads)
    {
        var last = pads[^1]!.Get<Collider>()!.Bounds;
        _mark.Position = new(last.Max.X, last.Max.Y, _mark.Position.Z);
    }

    /// <summary>The word as a tune.</summary>
    public IEnumerator<Wait> PlayAll(SceneObject?[] pads)
    {
        const float Before = 0.7f, Step = 0.24f;
        yield return Wait.Seconds(Before);
        foreach (var pad in pads)
        {
            pad.Live?.Get<StateMachine>()!.Send(Hit);
            yield return Wait.Seconds(Step);
        }
    }

    protected override void SwitchedOn() => Get<DragMultipleChoice>()!.OnChange += OnChange;
    protected override void SwitchedOff() => Get<DragMultipleChoice>()!.OnChange -= OnChange;

    void OnChange(object? sender, GameObjectArgs e)
    {
        if (e.GameObject != null) e.Triggered!.Get<StateMachine>()!.Send(Hit);
    }
}
