using NV.Network.Cloud;

namespace NV.Cloud;

[Flags]
enum CallFlags
{
    None = 0,

    /// <summary>Carries the student's token.</summary>
    Authorised = 1,

    /// <summary>The student can't go on without it.</summary>
    Critical = 2,

    /// <summary>Waits until other calls of this kind have ended.</summary>
    Sequential = 4,

    /// <summary>Sends the number of the attempt and the id of the call, so that the service does it only once.</summary>
    Once = 8,

    NonEssential = 16,

    /// <summary>An upload of the log, which is not logged itself.</summary>
    LogUpload = 32,

    /// <summary>The body is an HTML form.</summary>
    Form = 64,

    /// <summary>The service is somebody else's: no token or header of ours is sent.</summary>
    Foreign = 128,

    /// <summary>"Not found" is an answer like any other here, not a failure.</summary>
    MayBeMissing = 256,

    /// <summary>
    /// An answer that can't be read is a failure. Otherwise it would count as "nothing stored", and the record would be overwritten.
    /// </summary>
    Stored = 512,

    /// <summary>A refusal for good isn't tried again at once, nor shown as a failure: the student can go on without it.</summary>
    MayBeRefused = 1024,
}

/// <summary>One line of the table of cloud operations.</summary>
/// <param name="Path">Follows the base address; {0}, {1} … are the call's arguments.</param>
/// <param name="Timeout">Seconds for one attempt; left out, the usual time. With 0 there is no limit as long as data still arrive.</param>
/// <param name="Holds">
/// A member that the answer must have, or one inside it ("a.b"). An answer without it comes from a filter, a login page or a faulty
/// service. Empty if any answer will do that is no web page.
/// </param>
/// <param name="Line">Calls in the same line wait for each other. A call that hangs doesn't hold up other lines.</param>
sealed record CloudOperation(string Method, Func<CloudUrlProvider, string> Base, string Path, CallFlags Flags = CallFlags.None,
    int Retries = 3, int? Timeout = null, string Holds = "", string Line = "");
