using NV.Cloud;
using NV.Cloud.DTO;
using NV.Common.Yieldables;
using NV.Network.Cloud.Session;
using NV.Network.MediaSet;

namespace NV.Managers;

/// <summary>
/// The steps that all ways of signing in share: judging the answer, loading the student, beginning with a product. Each ends quietly
/// when its student has left meanwhile.
/// </summary>
public static class LoginHelper
{
    public const string AuthFailedError = "invalid_grant", BadCredentialsError = "invalid_username_or_password",
        TooManyLoginsError = "user_locked_toomanyattempts",
        UserLockedError = "user_locked", UnknownExternalProduct = "unknown_external_product";

    const string StudentRole = "Student";

    static GlobalEventManager Hub => GlobalEventManager.Instance!;

    /// <param name="loginResponse">The finished request for a token.</param>
    public static IEnumerator<Wait> ProcessLoginResponse(NetworkRequestYieldable<TokenData> loginResponse, LoginType loginType)
    {
        if (!loginResponse.Success || loginResponse.Result != TokenData.Instance) Fail(Explain(loginResponse));
        else if (loginType == LoginType.PKCEWithOTTRedirect)
        {
            if (ExternalProductLauncher.Instance is not { } launcher || !launcher.LaunchQueuedExternalProduct())
                Fail(UnknownExternalProduct);
        }
        else if (TokenData.Instance.role != StudentRole) Fail(StaticData.TeacherLoginError);
        else
            foreach (var wait in SetStudentData(loginType)) yield return wait;
    }

    /// <summary>Loads what belongs to the student who has the token, and announces the sign-in.</summary>
    public static IEnumerator<Wait> SetStudentData(LoginType loginType)
    {
        var signIn = SignIn.Number;
        SignIn.Begin(TokenData.Instance.id);
        var session = SessionData.Instance;
        var impersonator = session.ImpersonatorName;
        session.Reset();
        session.LaunchSource = loginType;

        Log.Info("Making session request for StudentData");
        var settings = CloudCommunication.GetSettings();
        var student = CloudCommunication.GetStudent();
        var rewards = CloudCommunication.GetStudentDataValue<RewardsDataSerializable>(nameof(StudentDataKey.StudentData));
        yield return student;
        if (signIn != SignIn.Number) yield break;
        if (!student.Success)
        {
            Fail(Explain(student as NetworkRequestYieldable<StudentData>));
            yield break;
        }
        Log.Info("Student Data should be set now for this session.");
        var flags = FlagManager.Instance is { } manager ? manager.Start(manager.FetchFlagsForStudent(session)) : null;
        foreach (var wait in YieldableHelpers.WaitShortly(() =>
            settings.IsComplete() && rewards.IsComplete() && flags is not { IsDone: false })) yield return wait;
        if (signIn != SignIn.Number) yield break;
        Singleton<RewardsData>.Instance.UpdateSerializedData(rewards.Success ? rewards.Result : null, rewards.Success);
        if (!rewards.IsComplete()) Hub.Start(Singleton<RewardsData>.Instance.TakeOver(rewards));
        Outbox.Instance.SendAll();

        Log.Info("Login Complete");
        LogHandler.ForceLog(new LoginDetails { Message = "Login Complete", LoginType = loginType.ToString() });
        if (impersonator != "")
        {
            session.ImpersonatorName = impersonator;
            var notice = $"{impersonator} is impersonating user: {session.StudentName}@{session.SiteCode}";
            Log.Info(notice);
            LogHandler.ForceLog(new LogEntry { Message = notice });
        }
        Hub.LoginComplete();
        Hub.Start(TakeSettings(settings));
    }

    static IEnumerator<Wait> TakeSettings(ResultYieldable<SettingsResponse> settings)
    {
        var signIn = SignIn.Number;
        while (!settings.IsComplete()) yield return Wait.Frame;
        if (!settings.Success) Log.Error("Count not properly acquire settings for user, failing.");
        else if (signIn == SignIn.Number && settings.Result is { } known) Hub.InvokeSettingsChanged(known);
    }

    /// <summary>Goes to the first activity that the sequencer deals for a product, at the next try if need be.</summary>
    public static IEnumerator<Wait> StartSequence(Product product, bool enableTimeout)
    {
        var signIn = SignIn.Number;
        ActivityMetaManager.SetActivityCollectionProduct(product);
        Outbox.Instance.SendAll(); // before it is asked what comes next
        foreach (var wait in YieldableHelpers.WaitShortly(static () => !Outbox.Instance.IsSavingProgress)) yield return wait;
        while (true)
        {
            var failure = "Could not get the next activity successfully, failing";
            var next = CloudCommunication.GetNextActivity();
            yield return next;
            // it doesn't know yet what this client can play
            if (next is { Success: false, Response.ResponseCode: 404 } && signIn == SignIn.Number)
            {
                var post = CloudCommunication.UploadSupportedActivities();
                yield return post;
                if (!post.Success) failure = "Could not post the completed activity hash, failing";
                else yield return next = CloudCommunication.GetNextActivity();
            }
            if (signIn != SignIn.Number) yield break;
            if (next.Success) break;
            Log.Error(failure);
            if (Diagnostics.Instance is not { } diagnostics) yield break;
            foreach (var wait in diagnostics.WaitToRetry(failure)) yield return wait;
            if (signIn != SignIn.Number) yield break;
        }
        Diagnostics.Instance.Live?.Recover();
        NavBarManager.Instance.Live?.ShowNavBarInterface(true);
        Hub.ChangeActivity(forceLoad: true);
        TimerManager.Instance.Live?.EnableTimeout(enableTimeout);
    }

    /// <summary>Tells why the sign-in failed, and makes sure that nobody is signed in.</summary>
    public static void Fail(ShellMessage message)
    {
        SessionManager.Instance.Live?.ForceTokenReset();
        Diagnostics.Instance.Live?.Recover(); // it is told where it can be tried again
        Hub.LoginFailed(message);
    }

    static ShellMessage Explain(NetworkRequestYieldable<TokenData> refused) =>
        refused is { Response.ResponseCode: 400, Result: { error: AuthFailedError } answer }
        ? answer.error_description switch
        {
            TooManyLoginsError => StaticData.TooManyLoginAttemptsError,
            UserLockedError => StaticData.UserLockedError,
            _ => StaticData.UserPassLoginError,
        }
        : Explain<TokenData>(refused);

    /// <param name="refusal">What to say if the service has refused it.</param>
    internal static ShellMessage Explain<T>(NetworkRequestYieldable<T> failed, ShellMessage refusal) =>
        failed.Response is { ResponseCode: >= 400 and < 500 } ? refusal : Explain<T>(failed);

    static ShellMessage Explain<T>(NetworkRequestYieldable<T>? failed) =>
        (failed?.Response?.ResponseCode ?? 0) switch
        {
            var code when StaticData.IsOffline(code) => StaticData.InternetNotConnectedError,
            StaticData.DiskFullStatus => StaticData.DiskFullError,
            var code => ShellTexts.With($"Error Code: {code}. Please try again later."),
        };
}
