namespace NV.Cloud;

/// <summary>
/// Tells sign-ins apart. Whatever is asked for in one of them changes nothing in the next: a late answer, a queued request, a held
/// log entry, a cached record.
/// </summary>
public static class SignIn
{
    static readonly PerRun<int> _number = new();

    /// <summary>Compare it with the one that something began under.</summary>
    public static int Number => _number.Value;

    /// <summary>A new sign-in begins, or the student has signed out.</summary>
    public static void Change() => _number.Value++;
}
