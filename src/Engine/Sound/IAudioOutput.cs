namespace NV.Engine;

/// <summary>Where mixed sound goes. It asks the mixer for more as it needs it.</summary>
interface IAudioOutput : IDisposable
{
    /// <summary>Whether somebody takes sound; if not, the mixer moves on with the game's frames.</summary>
    bool IsTaking { get; }

    /// <summary>Whether there is no device, or none any more.</summary>
    bool IsMissing => false;

    /// <summary>Tells that something begins to sound.</summary>
    void Wake();
}
