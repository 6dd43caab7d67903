namespace NV.Managers;

/// <summary>Is heard without being the activity's voice, and waits while the screen reader answers a key.</summary>
interface IGivesWay
{
    /// <summary>False when there is nothing to hold.</summary>
    bool Hold();

    /// <summary>Unless it was stopped meanwhile.</summary>
    void GoOn();
}
