using NV.Input;
using NV.Network.Cloud.Session;

namespace NV.Managers;

/// <summary>The one moment in which a student leaves a scene, wherever to.</summary>
sealed class Departure(HubEvents hub, GamePause pause)
{
    /// <summary>The activity whose scene was loaded last. The scene before it may still be there.</summary>
    string _present = OwnScenes.Start;

    /// <summary>Whether the student has left the scene, which is still on the screen.</summary>
    public bool HasLeft { get; private set; }

    /// <summary>
    /// Whether the student is on the way home, to the sign-in screen or to the farewell. Until then, nothing that an activity, a game or a
    /// late answer asks for has any effect.
    /// </summary>
    public bool IsForGood { get; set; }

    /// <summary>Notes that the student leaves. Call this first, wherever one is taken out of a scene.</summary>
    public void Leave()
    {
        if (HasLeft) return;
        HasLeft = true;
        HaltAll();
        Clickable.InputDisabled = true;
        hub.InvokeLeave();
        ActivityPlay.Latest.End();
    }

    /// <summary>Leaves at once, unless the student can still do something: on the first screen, and on a reward screen.</summary>
    public void LeaveAtOnce()
    {
        if (!OwnScenes.IsStart(_present) && !OwnScenes.IsReward(_present)) Leave();
    }

    /// <summary>
    /// Called when the next scene is there, before its first frame. A scene that was loading for a student who has left is dropped.
    /// </summary>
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
