using System.Runtime.CompilerServices;

namespace NV;

/// <summary>Does its work when its state is entered, and is done.</summary>
public abstract class OneShotAction : MachineAction
{
    protected abstract void Act();

    protected sealed override void Enter()
    {
        Act();
        Finish();
    }

    /// <summary>What the scene has given the action to work on. The log says if there is nothing.</summary>
    protected T? Given<T>(Var<T?>? input, [CallerArgumentExpression(nameof(input))] string name = "") where T : class
    {
        if (input?.Value is { } value) return value;
        Log.Warning($"{GetType().Name} has no {name} in {Machine!.Describe()}.");
        return null;
    }
}
