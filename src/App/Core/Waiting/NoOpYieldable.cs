namespace NV.Common;

/// <summary>A step that is finished at once.</summary>
public class NoOpYieldable : Yieldable
{
    public override bool IsComplete() => true;
    public override void OnStart() { }
    public override void Restart() { }
}
