namespace NV.Cloud;

/// <summary>
/// Tells sign-ins apart. Whatever is asked for in one of them changes nothing in the next: a late answer, a queued request, a held
/// log entry, a cached record.
/// </summary>
public static class SignIn
{
    static readonly PerRun<int> _number = new();

    /// <summary>Who is at work in the present one.</summary>
    static readonly PerRun<string> _student = new(() => "");

    /// <summary>Compare it with the one that something began under.</summary>
    public static int Number => _number.Value;

    /// <summary>Whether no student is at work, though the scene and the token of the last one may still be there.</summary>
    public static bool IsOver => _student.Value == "";

    /// <summary>A new sign-in begins, or the student has signed out.</summary>
    public static void Change()
    {
        _number.Value++;
        _student.Value = "";
    }

    /// <summary>From now on the student is at work, perhaps again.</summary>
    public static void Begin(string student) => _student.Value = student;

    /// <summary>Whether a student is at work again who has left since that sign-in.</summary>
    public static bool HasReturned(string student, int since) => since != Number && student != "" && student == _student.Value;
}
