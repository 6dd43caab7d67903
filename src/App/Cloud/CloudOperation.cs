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

    /// <summary>Never overlaps another such call.</summary>
    Sequential = 4,

    /// <summary>Tells the number of the attempt, and which call it belongs to, so that the service does it once only.</summary>
    Once = 8,

    NonEssential = 16,

    /// <summary>An upload of the log, which is not logged itself.</summary>
    LogUpload = 32,

    /// <summary>The body is an HTML form.</summary>
    Form = 64,

    /// <summary>For a service outside the family: nothing of ours goes along.</summary>
    Foreign = 128,

    /// <summary>"Not found" is an answer like any other, not a failure.</summary>
    MayBeMissing = 256,

    /// <summary>An answer that can't be read is a failure: it must not pass for "nothing stored", and be written over.</summary>
    Stored = 512,

    /// <summary>What is refused for good isn't tried again at once, nor told as a failure: whoever sent it can go on without.</summary>
    MayBeRefused = 1024,
}

/// <summary>One line of the table of cloud operations.</summary>
/// <param name="Path">Follows the base address; {0}, {1} … are the call's arguments.</param>
/// <param name="Timeout">Seconds for one attempt; none for the usual time, 0 for as long as something moves.</param>
/// <param name="Holds">
/// What its answer must hold, a member or one in it ("a.b"): whatever lacks that comes from a filter, a login page or a service that has
/// lost its way. Empty where any answer will do that is no page.
/// </param>
/// <param name="Line">Sequential calls wait only for those in the same line: what hangs in one holds up no other.</param>
sealed record CloudOperation(string Method, Func<CloudUrlProvider, string> Base, string Path, CallFlags Flags = CallFlags.None,
    int Retries = 3, int? Timeout = null, string Holds = "", string Line = "");
