namespace NV.Logging;

/// <summary>Logs each change of a student's rewards, with its reason.</summary>
public class RewardsLogger : Component
{
    protected override void SwitchedOn() => Singleton<RewardsData>.Instance.BoosterBitsOperationPerformed += OnBoosterBitsOperation;
    protected override void SwitchedOff() => Singleton<RewardsData>.Instance.BoosterBitsOperationPerformed -= OnBoosterBitsOperation;

    static void OnBoosterBitsOperation(object? sender, BoosterBitsOperationEventArgs args)
    {
        Log.Info($"Rewards Info: Old XP = {args.OldXP}, New XP = {args.NewXP}, Old Bits = {args.OldBits}, New Bits = {args.NewBits}, Booster Bits Operation = {args.BoosterBitsOperation}");
        LogHandler.ForceLog(new RewardsDataDetails { Message = "Rewards Info", BoosterBits = args.NewBits, XP = args.NewXP,
            BoosterBitsOperation = args.BoosterBitsOperation.ToString() });
    }
}
