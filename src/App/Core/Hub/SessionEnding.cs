using NV.Cloud;
using NV.Network.Cloud.Session;
using NV.Settings;
using NVEAutomation;

namespace NV.Managers;

/// <summary>How a student's work ends: with a sign-out, with the session's time, or with the window.</summary>
sealed class SessionEnding(HubEvents hub, GameStates states, GamePause pause, Departure departure, ActivityChanges activities)
{
    const float LogoutTime = 0.5f;

    readonly SessionData _sessionData = SessionData.Instance;
    Routine? _logout;

    /// <summary>How the student had signed in who now comes back for another product.</summary>
    public LoginType? KeptSignIn { get; set; }

    /// <summary>What the sign-in screen says first.</summary>
    public ShellMessage? Notice { get; set; }

    /// <summary>
    /// Ends the student's work, whatever is going on: paused, with an error on the screen, or in a scene that hangs.
    /// </summary>
    /// <param name="returnToProductSelection">The student stays signed in and picks a product again, unless the sign-in is cleared.</param>
    public void Logout(bool clearAuthSession, bool returnToProductSelection)
    {
        Log.Info("Logging out");
        departure.Leave();
        departure.IsForGood = true;
        KeptSignIn = returnToProductSelection && !clearAuthSession ? _sessionData.LaunchSource : null;
        activities.Drop();
        pause.EndAll();
        _logout?.Stop();
        _logout = hub.Start(ReturnToStart());
        hub.InvokeLogout();
        EndSession();
        if (clearAuthSession) Callbacks.Run(CloudCommunication.LogUserOut); // without a cloud it fails
        else if (returnToProductSelection)
        {
            Log.Info("Returning to Product Selection");
            CloudCommunication.ReturnToProductSelection();
        }
    }

    /// <summary>The sign-in has run out, as on a machine whose clock was wrong. Whoever signs in anew goes on where it was.</summary>
    public void AskToSignInAgain()
    {
        Log.Warning("The services take the student's token no longer.");
        Logout(clearAuthSession: true, returnToProductSelection: false);
        Notice = StaticData.SignInAgain;
    }

    public void GoToFarewell(SessionEndingStatus status)
    {
        departure.LeaveAtOnce();
        departure.IsForGood = departure.HasLeft;
        hub.InvokeSessionEnd(status);
        activities.Begin(ProductSetting.Instance.Product.Choose("EndOfSession", "EndOfSessionEsp"), 1, 0, Language.None, null);
        states.Enter(GameState.EndOfSession);
    }

    /// <summary>The window is being closed: whoever is at work leaves, and finds everything again.</summary>
    public void Close()
    {
        departure.Leave();
        EndSession();
    }

    /// <summary>The student's time is told, and what comes later is somebody else's.</summary>
    public void EndSession()
    {
        if (_sessionData.SessionActive && !SessionTimes.Instance.HasEnded) hub.InvokeSessionEnd(SessionEndingStatus.ForcedExit);
        SignIn.Change();
    }

    /// <summary>In real time, so that nothing can hold it up.</summary>
    IEnumerator<Wait> ReturnToStart()
    {
        yield return Wait.RealSeconds(LogoutTime);
        pause.EndAll(); // a request may have failed meanwhile, and shown so
        var isAutomated = AutomationServerManager.HasJob;
        if (isAutomated) AutomationServerManager.Instance!.TellOfLogout();
        activities.Begin(isAutomated ? OwnScenes.Automation : OwnScenes.Start, 1, 0, Language.None, null);
        states.Enter(GameState.Login);
    }
}
