namespace NV.Cloud;

/// <summary>
/// Tells sign-ins apart. Something that began in one sign-in must change nothing in the next: a late answer, a waiting request, a stored
/// line of the log, a cached record.
/// </summary>
public static class SignIn
{
    static readonly PerRun<int> _number = new();

    /// <summary>The student who is at work in the present sign-in.</summary>
    static readonly PerRun<string> _student = new(() => "");

    /// <summary>The number of the present sign-in. Note it when something begins, and compare it when that ends.</summary>
    public static int Number => _number.Value;

    /// <summary>Whether no student is at work. The scene and the token of the last student may still be there.</summary>
    public static bool IsOver => _student.Value == "";

    /// <summary>Called when a new sign-in begins, or the student has signed out.</summary>
    public static void Change()
    {
        _number.Value++;
        _student.Value = "";
    }

    /// <summary>Notes who is at work from now on, perhaps again.</summary>
    public static void Begin(string student) => _student.Value = student;

    /// <summary>Whether a student who has left since that sign-in is at work again.</summary>
    public static bool HasReturned(string student, int since) => since != Number && student != "" && student == _student.Value;
}
