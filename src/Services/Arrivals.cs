using System.Globalization;
using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

namespace NV.Services;

public enum ArrivalKind { Report, Progress, Heartbeat, Log, Rating, Tracking, Recording, Artifact, Job, Failure }

/// <summary>Something that a client sent, as it came. <c>Person</c> is the id of whoever signed in, if anyone.</summary>
public sealed record Arrival(ArrivalKind Kind, DateTimeOffset Time, string? Person, string Json);

/// <summary>Keeps what clients send for people to look at: their logs for a month, all else for good.</summary>
sealed class Arrivals(Database database, TimeProvider time)
{
    static readonly TimeSpan _logsKept = TimeSpan.FromDays(30), _newsKept = TimeSpan.FromDays(7);

    /// <summary>Whatever is dated earlier was dated by a wrong clock, such as that of a machine whose battery is empty.</summary>
    static readonly DateTimeOffset _earliest = new(2025, 1, 1, 0, 0, 0, TimeSpan.Zero);

    static readonly string[] _frequent =
        [nameof(ArrivalKind.Heartbeat), nameof(ArrivalKind.Tracking), nameof(ArrivalKind.Report), nameof(ArrivalKind.Progress)];

    /// <summary>Notes the names of people. Whoever leaves the school keeps one, for what they have done.</summary>
    public void Know(Person[] people) => database.Together(() => people.Sum(person => database.Run($"""
        INSERT INTO names VALUES ({person.Id}, {person.FullName})
        ON CONFLICT DO UPDATE SET name = excluded.name WHERE name <> excluded.name
        """)));

    public string NameOf(string person) => database.Value<string>($"SELECT name FROM names WHERE person = {person}") ?? person;

    public void Add(ArrivalKind kind, string? person, string json)
    {
        var now = time.GetUtcNow().ToString("o");
        if (kind == ArrivalKind.Log) database.Run($"INSERT INTO log.arrivals (time, kind, json) VALUES ({now}, 'Log', {json})");
        else database.Run($"INSERT INTO arrivals (time, kind, person, json) VALUES ({now}, {kind.ToString()}, {person}, {json})");
    }

    public void Add(ArrivalKind kind, string? person, IEnumerable<string> items)
    {
        database.Together(() =>
        {
            foreach (var item in items) Add(kind, person, item);
            // What a wrong clock has dated back is as old as its neighbours; the plus has these looked for in their order, not by the index.
            var (now, oldest) = (time.GetUtcNow().ToString("o"), (time.GetUtcNow() - _logsKept).ToString("o"));
            return database.Run($"""
                DELETE FROM log.arrivals WHERE time < {oldest}
                AND id < (SELECT id FROM log.arrivals WHERE +time BETWEEN {oldest} AND {now} ORDER BY id LIMIT 1)
                """);
        });
        try
        {
            if (database.HasRoom) PutAway();
        }
        catch (Exception exception) when (exception is SqliteException or IOException)
        {
            // All that was to go there has stayed here.
            if (database.Mend(exception) is { Length: > 0 } done) Add(ArrivalKind.Failure, null, Json.Text(JsonValue.Create(done)));
        }
    }

    /// <summary>Adds what a student sends. The same call sent again leaves no second trace.</summary>
    public void AddOnce(ArrivalKind kind, Call call, List<string> items)
    {
        var student = call.Student().Id;
        database.Together(() =>
        {
            if (call.Header("callIdentifier") is not { } identifier
                || database.Run($"INSERT OR IGNORE INTO answers VALUES ({student}, {identifier}, '')") > 0)
                items.ForEach(item => Add(kind, student, item));
            return true;
        });
    }

    /// <summary>What has arrived, newest first. More of it begins with the same.</summary>
    /// <param name="person">Of whom they are; without one, all.</param>
    public List<Arrival> Last(ArrivalKind? kind, int count, string? person = null) => kind switch
    {
        null => All(count, person),
        ArrivalKind.Log => Logs(count, person),
        _ => [.. News(kind, count, person).Concat(Past(kind, count, person)).Take(count)],
    };

    List<Arrival> All(int count, string? person) => [.. InOrder(News(null, count, person)).Concat(InOrder(Logs(count, person)))
        .Concat(Past(null, count, person).Select(static arrival => (arrival.Time, Arrival: arrival)))
        .OrderByDescending(static dated => dated.Time).Take(count).Select(static dated => dated.Arrival)];

    /// <summary>
    /// Gives each a time by which it stays between its neighbours: a wrong clock has dated some later than what followed, and some long
    /// before there was anything.
    /// </summary>
    static IEnumerable<(DateTimeOffset Time, Arrival Arrival)> InOrder(List<Arrival> arrivals)
    {
        var last = DateTimeOffset.MaxValue;
        foreach (var arrival in arrivals)
        {
            if (arrival.Time >= _earliest && arrival.Time < last) last = arrival.Time;
            yield return (last, arrival);
        }
    }

    /// <summary>The logs are those of machines: none belongs to a person.</summary>
    List<Arrival> Logs(int count, string? person) => person != null ? []
        : database.Rows($"SELECT kind, time, person, json FROM log.arrivals ORDER BY id DESC LIMIT {count}", Read);

    List<Arrival> News(ArrivalKind? kind, int count, string? person) => database.Rows($"""
        SELECT kind, time, person, json FROM arrivals WHERE kind = coalesce({kind?.ToString()}, kind)
        AND person IS coalesce({person}, person) ORDER BY id DESC LIMIT {count}
        """, Read);

    /// <summary>What lies with the log has come there kind by kind, and is found by its kind: there may be years in it.</summary>
    IEnumerable<Arrival> Past(ArrivalKind? kind, int count, string? person) =>
        _frequent.Where(name => kind == null || name == kind.ToString()).SelectMany(name => database.Rows($"""
            SELECT kind, time, person, json FROM past WHERE kind = {name}
            AND person IS coalesce({person}, person) ORDER BY time DESC, id DESC LIMIT {count}
            """, Read));

    /// <summary>
    /// What comes all the time goes to the logs' file after a week, a little at a time, so that nobody has to wait. No transaction spans
    /// both files: all is there before it goes here, and what a killed run has left in both isn't taken over again.
    /// </summary>
    void PutAway()
    {
        const int most = 500;
        var old = (time.GetUtcNow() - _newsKept).ToString("o");
        foreach (var kind in _frequent)
        {
            var last = database.Value<string>(
                $"SELECT max(time) FROM (SELECT time FROM arrivals WHERE kind = {kind} AND time < {old} ORDER BY time LIMIT {most})");
            if (last == null) continue;
            database.Run($"""
                INSERT INTO past (time, kind, person, json)
                SELECT time, kind, person, json FROM arrivals AS one WHERE kind = {kind} AND time <= {last}
                AND NOT EXISTS (SELECT 1 FROM past WHERE kind = one.kind AND time = one.time AND json = one.json) ORDER BY id
                """);
            database.Run($"DELETE FROM arrivals WHERE kind = {kind} AND time <= {last}");
        }
    }

    static Arrival Read(SqliteDataReader row) => new(Enum.Parse<ArrivalKind>(row.GetString(0)),
        DateTimeOffset.Parse(row.GetString(1), CultureInfo.InvariantCulture), row.IsDBNull(2) ? null : row.GetString(2), row.GetString(3));
}
