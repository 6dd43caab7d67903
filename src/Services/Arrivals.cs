using System.Globalization;
using Microsoft.Data.Sqlite;

namespace NV.Services;

public enum ArrivalKind { Report, Progress, Heartbeat, Log, Rating, Tracking, Recording, Artifact, Job, Failure }

/// <summary>Something that a client sent, as it came. <c>Person</c> is the id of whoever signed in, if anyone.</summary>
public sealed record Arrival(ArrivalKind Kind, DateTimeOffset Time, string? Person, string Json);

/// <summary>Keeps what clients send for people to look at: their logs for a month, all else for good.</summary>
sealed class Arrivals(Database database, TimeProvider time)
{
    static readonly TimeSpan LogsKept = TimeSpan.FromDays(30);

    public void Add(ArrivalKind kind, string? person, string json)
    {
        string now = time.GetUtcNow().ToString("o");
        if (kind == ArrivalKind.Log) database.Run($"INSERT INTO log.arrivals (time, kind, json) VALUES ({now}, 'Log', {json})");
        else database.Run($"INSERT INTO arrivals (time, kind, person, json) VALUES ({now}, {kind.ToString()}, {person}, {json})");
    }

    public void Add(ArrivalKind kind, string? person, IEnumerable<string> items) => database.Together(() =>
    {
        foreach (string item in items) Add(kind, person, item);
        database.Run($"DELETE FROM log.arrivals WHERE time < {(time.GetUtcNow() - LogsKept).ToString("o")}");
        return true;
    });

    /// <summary>What a student sends: the same call sent again leaves no second trace.</summary>
    public void AddOnce(ArrivalKind kind, Call call, List<string> items)
    {
        string student = call.Student().Id;
        database.Together(() =>
        {
            if (call.Header("callIdentifier") is not { } identifier
                || database.Run($"INSERT OR IGNORE INTO answers VALUES ({student}, {identifier}, '')") > 0)
                items.ForEach(item => Add(kind, student, item));
            return true;
        });
    }

    /// <summary>The last ones first.</summary>
    public List<Arrival> Last(ArrivalKind? kind, int count) => kind switch
    {
        null => [.. Others(null, count).Concat(Logs(count)).OrderByDescending(arrival => arrival.Time).Take(count)],
        ArrivalKind.Log => Logs(count),
        _ => Others(kind, count),
    };

    List<Arrival> Logs(int count) =>
        database.Rows($"SELECT kind, time, person, json FROM log.arrivals ORDER BY id DESC LIMIT {count}", Read);

    List<Arrival> Others(ArrivalKind? kind, int count) => database.Rows(
        $"SELECT kind, time, person, json FROM arrivals WHERE kind = coalesce({kind?.ToString()}, kind) ORDER BY id DESC LIMIT {count}", Read);

    static Arrival Read(SqliteDataReader row) => new(Enum.Parse<ArrivalKind>(row.GetString(0)),
        DateTimeOffset.Parse(row.GetString(1), CultureInfo.InvariantCulture), row.IsDBNull(2) ? null : row.GetString(2), row.GetString(3));
}
