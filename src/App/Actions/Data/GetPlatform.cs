using NV.Input;

namespace NV.FSMActions.Data;

/// <summary>What the application runs on. A computer counts as a tablet once its screen has been touched.</summary>
public class GetPlatform : OneShotAction
{
    [Output] public Var<Platform>? Platform;

    /// <summary>Takes true on a tablet; it is only ever set, never cleared.</summary>
    [Output] public Var<bool>? IsTablet;

    protected override void Act()
    {
        var platform = LogHandler.Instance?.GetPlatForm() ?? Logging.Platform.Unknown;
        Platform?.Value = platform;
        if (platform is Logging.Platform.Android or Logging.Platform.iOS || Clickable.HasTouchedScreen) IsTablet?.Value = true;
        Log.Info($"Platform {platform}, Input has Multi-touch: True");
    }
}
