using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Managers;

/// <summary>The one moment in which a student leaves a scene, wherever to.</summary>
sealed class Departure(HubEvents hub, GamePause pause)
{
    /// <summary>The activity whose scene came last; the one before it may still be there.</summary>
    string _present = OwnScenes.Start;

    /// <summary>The student has left the scene that is still on the screen.</summary>
    public bool HasLeft { get; private set; }

    /// <summary>Home, to the sign-in or the farewell: nothing that an activity, a game or a late answer wants comes in between.</summary>
    public bool IsForGood { get; set; }

    /// <summary>Called first by all that takes a student away.</summary>
    public void Leave()
    {
        if (HasLeft) return;
        HasLeft = true;
        HaltAll();
        Clickable.InputDisabled = true;
        hub.InvokeLeave();
        ActivityPlay.Latest.End();
    }

    /// <summary>On the start and on a reward screen there is something to be done until the next scene may come.</summary>
    public void LeaveAtOnce()
    {
        if (!OwnScenes.IsStart(_present) && !OwnScenes.IsReward(_present)) Leave();
    }

    /// <summary>The next scene is there, before its first frame. One that was on its way to a student who has left is nobody's.</summary>
    public void Arrive(string activity)
    {
        if (IsForGood && !OwnScenes.IsStart(activity) && !OwnScenes.IsFarewell(activity))
        {
            HaltAll();
            return;
        }
        _present = activity;
        HasLeft = IsForGood = false;
        if (!OwnScenes.Contains(activity)) ActivityPlay.Begin();
        pause.AllowInput();
    }

    static void HaltAll()
    {
        foreach (var scene in Scenes.Loaded.ToList()) scene.Halt();
    }
}
