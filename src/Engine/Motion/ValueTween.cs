namespace NV.Engine;

/// <summary>Changes one value of a target. The functions take the target so that they need not hold anything themselves.</summary>
sealed class ValueTween<TTarget, T>(TTarget target, Func<TTarget, T> get, Action<TTarget, T> set, T to, float seconds)
    : Tween(seconds)
{
    T _from = default!;

    private protected override float Distance => Mixing<T>.Distance(get(target), to);
    private protected override void Begin() => _from = get(target);
    private protected override void Show(double part) => set(target, part switch
    {
        0 => _from,
        1 => to,
        _ => Mixing<T>.Mix(_from, to, Eased(part)),
    });
}
