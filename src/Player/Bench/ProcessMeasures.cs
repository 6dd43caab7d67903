using System.Diagnostics;
using System.Globalization;

namespace NV.Player;

/// <summary>What only a process of its own can tell: how long it takes to start, and how much memory it needs.</summary>
static class ProcessMeasures
{
    /// <summary>What the program is called with to print its memory in an activity.</summary>
    public const string PrintsMemory = "memory-in-activity";

    const int Rounds = 5; // the machine has other things to do, too
    const double ToSettle = 3;

    public static readonly Measure[] All =
    [
        new("start: to a sign-in screen that takes input", 400, "ms", () => Enumerable.Range(0, Rounds).Min(_ => TakeStart())),
        new("memory: in an activity, services included", 200, "MB",
            () => Run([PrintsMemory], process => double.Parse(process.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture))),
    ];

    public static int PrintMemory()
    {
        using var student = new PacedStudent();
        student.SignIn();
        student.PickProduct();
        student.Rest(ToSettle);
        Console.WriteLine((System.Environment.WorkingSet / 1e6).ToString(CultureInfo.InvariantCulture));
        return 0;
    }

    /// <summary>In milliseconds; the log tells when the card can be written on.</summary>
    static double TakeStart()
    {
        var begun = Stopwatch.GetTimestamp();
        return Run([], process =>
        {
            while (process.StandardError.ReadLine() is { } line)
                if (line.Contains("Enabling login card")) return Stopwatch.GetElapsedTime(begun).TotalMilliseconds;
            throw new CommandException("The program ends before anybody can sign in.");
        });
    }

    static double Run(string[] arguments, Func<Process, double> read)
    {
        using var folder = Folders.Temporary();
        var start = new ProcessStartInfo(System.Environment.ProcessPath!, arguments) { RedirectStandardOutput = true,
            RedirectStandardError = true };
        (start.Environment["NV_DATA"], start.Environment["SDL_VIDEODRIVER"], start.Environment["SDL_AUDIODRIVER"]) =
            (folder.Path, "dummy", "dummy");
        start.Environment["TMPDIR"] = folder.Path; // it is killed, and can't clean up
        using var process = Process.Start(start)!;
        try { return read(process); }
        finally
        {
            process.Kill();
            process.WaitForExit();
        }
    }
}
