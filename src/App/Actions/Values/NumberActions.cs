namespace NV.Actions.Math
{
    /// <summary>Finds out whether a number is within a range; both ends are.</summary>
    public class IntInRange : OneShotAction
    {
        public Var<int>? Value, LowBound, HighBound;
        [Output] public Var<bool>? StoreResult;

        protected override void Act() =>
            StoreResult?.Value = Value != null && LowBound?.Value <= Value.Value && Value.Value <= HighBound?.Value;
    }

    /// <summary>Finds the remainder of a division, which has the sign of the first number; a division by 0 leaves that whole.</summary>
    public class IntMod : OneShotAction
    {
        public Var<int> integer1 = 0, integer2 = 0;
        [Output] public Var<int>? storeResult;

        protected override void Act() => storeResult?.Value = integer2.Value switch
        {
            0 => integer1.Value,
            -1 => 0, // the smallest number has no opposite
            var by => integer1.Value % by,
        };
    }

    public class FloatLerp : EveryFrameAction
    {
        public Var<float>? startFloat, endfloat;

        /// <summary>Where the number lies between the two, from 0 to 1.</summary>
        public Var<float> amount = 0;

        protected override float Compute() =>
            float.Lerp(startFloat?.Value ?? 0, endfloat?.Value ?? 0, System.Math.Clamp(amount.Value, 0, 1));
    }

    /// <summary>Computes a number once, or again and again while its state lasts.</summary>
    public abstract class EveryFrameAction : MachineAction
    {
        [Output] public Var<float>? storeResult;
        public Var<bool> everyFrame = false;

        protected abstract float Compute();

        protected override void Enter()
        {
            storeResult?.Value = Compute();
            if (!everyFrame.Value) Finish();
        }

        protected override void Update() => storeResult?.Value = Compute();
    }
}

namespace Nv.Actions.Math
{
    /// <summary>Carries a number from one range over to another, also from beyond its ends.</summary>
    public class FloatRemap : NV.Actions.Math.EveryFrameAction
    {
        public Var<float> theFloat = 50, baseStart = 0, baseEnd = 100, targetStart = 0, targetEnd = 1;

        protected override void Reset() => everyFrame = true;

        protected override float Compute() => baseEnd.Value == baseStart.Value ? targetStart.Value
            : (theFloat.Value - baseStart.Value) * (targetEnd.Value - targetStart.Value) / (baseEnd.Value - baseStart.Value)
            + targetStart.Value;
    }
}

namespace NV.Actions.Logic
{
    /// <summary>Sends its event on this many visits of its state; on the next it lets the state end.</summary>
    public class Repeater : MachineAction
    {
        public Var<int> NumberOfRepeats = 0;

        /// <summary>Takes the number of the turn, from 1 on.</summary>
        [Output] public Var<int>? Index;
        public string? LoopEvent;

        int _count;

        protected override void Enter()
        {
            if (_count < NumberOfRepeats.Value)
            {
                Index?.Value = ++_count;
                Send(LoopEvent);
                return;
            }
            _count = 0;
            Finish();
        }
    }
}
