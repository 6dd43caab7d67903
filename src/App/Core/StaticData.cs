namespace NV.Common;

public static class StaticData
{
    public const string
        TeacherLoginError = "Teacher accounts not supported. Please use the Nuvela Learning Portal.",
        UserPassLoginError =
            "Invalid username, password, or sitecode. Excessive failed attempts will result in the account being temporarily locked.",
        TooManyLoginAttemptsError =
            "Your account has been temporarily locked due to a high number of unsuccessful logins. Try again in 2 minutes.",
        UserLockedError = "Your account has been temporarily locked. Try again in a few minutes.",
        SiteCodeError =
            "Site Code may be incorrect. If you are unsure of your Site Code, please contact <color=blue><u><link=\"support\">Customer Care</link></u></color>.",
        SignInAgain = "Sign in again to go on.",
        InternetNotConnectedError = "Internet connection not detected",
        DiskFullError = "Nothing can be saved: the disk is full.",
        UpdateError = "This program has to be updated before you can go on.",
        UpdatedNotice = "This program has been updated. Please close it, and start it again.";

    /// <summary>The status with which a service says that its disk is full.</summary>
    public const int DiskFullStatus = 507;

    /// <summary>The status with which a service says that it has nothing for this version of the program.</summary>
    public const int UpdateStatus = 426;

    /// <summary>The status with which a network says that it wants a login of its own.</summary>
    const int NeedsNetworkLogin = 511;

    /// <summary>
    /// Whether a failure with that status means that no service was reached. A correct answer of the wrong kind comes from a filter or a
    /// login page.
    /// </summary>
    public static bool IsOffline(long status) => status is < 400 or NeedsNetworkLogin;

    /// <summary>
    /// Whether the service refuses the request for good, so that sending it again is useless. An expired sign-in, too many requests, a lack
    /// of time and faults of the service itself are temporary.
    /// </summary>
    public static bool IsRefusal(long status) => status is >= 400 and < 500 and not (401 or 407 or 408 or 425 or 429);

    public static readonly IReadOnlyList<string> NativeLanguages =
    [
        "arabic", "cantonese", "french", "haitiancreole", "hmong", "japanese", "korean", "mandarin", "marshallese", "portuguesebrazil",
        "russian", "somali", "spanish", "tagalog", "vietnamese", "ukrainian", "dari", "pashto", "farsi", "chuukese",
    ];
}
