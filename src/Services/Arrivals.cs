using System.Globalization;

namespace NV.Services;

public enum ArrivalKind { Report, Progress, Heartbeat, Log, Rating, Tracking, Recording, Artifact, Job, Failure }

/// <summary>Something that a client sent, as it came. <c>Person</c> is the id of whoever signed in, if anyone.</summary>
public sealed record Arrival(ArrivalKind Kind, DateTimeOffset Time, string? Person, string Json);

/// <summary>Keeps what clients send for people to look at: their logs for a month, all else for good.</summary>
sealed class Arrivals(Database database, TimeProvider time)
{
    static readonly TimeSpan LogsKept = TimeSpan.FromDays(30);

    public void Add(ArrivalKind kind, string? person, string json) =>
        database.Run($"INSERT INTO arrivals (time, kind, person, json) VALUES ({time.GetUtcNow().ToString("o")}, {kind.ToString()}, {person}, {json})");

    public void Add(ArrivalKind kind, string? person, IEnumerable<string> items) => database.Together(() =>
    {
        foreach (string item in items) Add(kind, person, item);
        database.Run($"DELETE FROM arrivals WHERE kind = 'Log' AND time < {(time.GetUtcNow() - LogsKept).ToString("o")}");
        return true;
    });

    /// <summary>The last ones first.</summary>
    public List<Arrival> Last(ArrivalKind? kind, int count) => database.Rows(
        $"SELECT kind, time, person, json FROM arrivals WHERE kind = coalesce({kind?.ToString()}, kind) ORDER BY id DESC LIMIT {count}",
        row => new Arrival(Enum.Parse<ArrivalKind>(row.GetString(0)), DateTimeOffset.Parse(row.GetString(1), CultureInfo.InvariantCulture),
            row.IsDBNull(2) ? null : row.GetString(2), row.GetString(3)));
}
