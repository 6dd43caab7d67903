namespace NV.Managers;

/// <summary>The balance and the experience before and after a change.</summary>
public class BoosterBitsOperationEventArgs : EventArgs
{
    public int OldBits { get; init; }
    public int NewBits { get; init; }
    public int OldXP { get; init; }
    public int NewXP { get; init; }
    public BoosterBitsOperation BoosterBitsOperation { get; init; }
}
