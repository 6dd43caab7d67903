using NV.Cloud;
using NV.Network.Cloud.Session;

namespace NV.Managers;

// The one moment in which a student leaves a scene, wherever to.
public partial class GlobalEventManager
{
    /// <summary>Home, to the sign-in or the farewell: nothing that an activity, a game or a late answer wants comes in between.</summary>
    bool _isLeavingForGood;

    /// <summary>The activity whose scene came last; the one before it may still be there.</summary>
    string _present = OwnScenes.Start;

    /// <summary>
    /// The student leaves the scene. Its machines, routines and input have stopped, and nothing of what was done there has been cleared:
    /// whoever still has some of it keeps it now.
    /// </summary>
    public event EventHandler? OnLeave;

    /// <summary>The student has left the scene that is still on the screen.</summary>
    public bool HasLeft { get; private set; }

    /// <summary>The window is being closed: whoever is at work leaves, and finds everything again.</summary>
    public void Close()
    {
        Leave();
        EndSession();
    }

    /// <summary>Called first by all that takes a student away.</summary>
    void Leave()
    {
        if (HasLeft) return;
        HasLeft = true;
        foreach (var scene in Scenes.Loaded.ToList()) scene.Halt();
        InputEnabled = false;
        OnLeave.RaiseEvent(this, EventArgs.Empty);
        ActivityPlay.Latest.End();
    }

    /// <summary>On the start and on a reward screen there is something to be done until the next scene may come.</summary>
    void LeaveAtOnce()
    {
        if (!OwnScenes.IsStart(_present) && !OwnScenes.IsReward(_present)) Leave();
    }

    /// <summary>The next scene is there, before its first frame.</summary>
    internal void Arrive(string activity)
    {
        _present = activity;
        HasLeft = _isLeavingForGood = false;
        if (!OwnScenes.Contains(activity)) ActivityPlay.Begin();
        if (_stateStack.Contains(GameState.Paused)) _pauseState = false;
        else InputEnabled = true;
    }
}
