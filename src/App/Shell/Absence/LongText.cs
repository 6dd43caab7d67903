namespace NV.Managers;

/// <summary>On a passage or a book: who reads it touches nothing for a while, and isn't idle.</summary>
public class LongText : Component
{
    protected override void SwitchedOn() => TimerManager.Instance.Live?.CountLongText(1);
    protected override void SwitchedOff() => TimerManager.Instance.Live?.CountLongText(-1);
}
