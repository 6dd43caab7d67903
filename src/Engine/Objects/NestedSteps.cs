namespace NV.Engine;

/// <summary>
/// What a routine leaves to another method: <c>foreach (var wait in Turn(page)) yield return wait;</c>. If the routine is stopped, the
/// <c>finally</c> blocks of that method run, too.
/// </summary>
public static class NestedSteps
{
    public static IEnumerator<Wait> GetEnumerator(this IEnumerator<Wait> steps) => steps;
}
