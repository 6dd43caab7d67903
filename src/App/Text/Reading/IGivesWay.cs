namespace NV.Managers;

/// <summary>Something that is heard without being the activity's voice, and waits while the screen reader answers a key.</summary>
interface IGivesWay
{
    /// <summary>Holds what goes on; false when there is nothing to hold.</summary>
    bool Hold();

    /// <summary>Lets it go on, unless it was stopped meanwhile.</summary>
    void GoOn();
}
