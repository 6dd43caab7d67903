using NV.Cloud;
using NV.Network.Cloud.Session;
using NV.Settings;
using NVEAutomation;

namespace NV.Managers;

/// <summary>
/// The ways in which a student's work ends: by signing out, because the session's time is over, or because the window is closed.
/// </summary>
sealed class SessionEnding(HubEvents hub, GameStates states, GamePause pause, Departure departure, ActivityChanges activities)
{
    const float LogoutTime = 0.5f;

    readonly SessionData _sessionData = SessionData.Instance;
    Routine? _logout;

    /// <summary>How the student had signed in, for one who comes back to choose another product.</summary>
    public LoginType? KeptSignIn { get; set; }

    /// <summary>A message that the sign-in screen shows first.</summary>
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

    /// <summary>
    /// Called when the sign-in has expired, for example on a machine whose clock was wrong. After signing in again, the student goes on at
    /// the same place.
    /// </summary>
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

    /// <summary>Called when the window is being closed: the student leaves, and finds everything again next time.</summary>
    public void Close()
    {
        departure.Leave();
        EndSession();
    }

    /// <summary>Sends the student's time. Whatever comes later belongs to somebody else.</summary>
    public void EndSession()
    {
        if (_sessionData.SessionActive && !SessionTimes.Instance.HasEnded) hub.InvokeSessionEnd(SessionEndingStatus.ForcedExit);
        SignIn.Change();
    }

    /// <summary>Waits in real time, because game time may stand still.</summary>
    IEnumerator<Wait> ReturnToStart()
    {
        yield return Wait.RealSeconds(LogoutTime);
        pause.EndAll(); // a request may have failed meanwhile and opened a screen
        var isAutomated = AutomationServerManager.HasJob;
        if (isAutomated) AutomationServerManager.Instance!.TellOfLogout();
        activities.Begin(isAutomated ? OwnScenes.Automation : OwnScenes.Start, 1, 0, Language.None, null);
        states.Enter(GameState.Login);
    }
}
