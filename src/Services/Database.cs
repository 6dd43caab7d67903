using System.Globalization;
using Microsoft.Data.Sqlite;

namespace NV.Services;

/// <summary>All that the services keep, in one file that survives a kill at any moment. Values in a statement's braces travel as parameters.</summary>
sealed class Database : IDisposable
{
    const string Tables = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = FULL;
        BEGIN;
        CREATE TABLE IF NOT EXISTS settings   (name TEXT PRIMARY KEY, value) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS passwords  (person TEXT PRIMARY KEY, salt BLOB, hash BLOB) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS failures   (person TEXT PRIMARY KEY, count INT, last INT) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS tickets    (hash BLOB PRIMARY KEY, kind TEXT, person TEXT, detail TEXT, expires INT) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS tested     (person TEXT, provider TEXT, PRIMARY KEY (person, provider)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS documents  (person TEXT, key TEXT, json TEXT, PRIMARY KEY (person, key)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS supported  (person TEXT, number INT, PRIMARY KEY (person, number)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS turns      (person TEXT, product TEXT, activity TEXT, dataset INT, PRIMARY KEY (person, product)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS plays      (person TEXT, product TEXT, activity TEXT, dataset INT, times INT, PRIMARY KEY (person, product, activity)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS progress   (person TEXT, product TEXT, activity TEXT, key TEXT, value TEXT, PRIMARY KEY (person, product, activity, key)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS answers    (person TEXT, call TEXT, json TEXT, PRIMARY KEY (person, call)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS sessions   (person TEXT, session TEXT, day TEXT, seconds INT, PRIMARY KEY (person, session)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS recordings (id TEXT PRIMARY KEY, person TEXT, name TEXT, sound BLOB);
        CREATE TABLE IF NOT EXISTS arrivals   (id INTEGER PRIMARY KEY, time TEXT, kind TEXT, person TEXT, json TEXT);
        CREATE INDEX IF NOT EXISTS arrivals_by_kind ON arrivals (kind, time);
        COMMIT;
        """;

    readonly Lock _lock = new();
    readonly SqliteConnection _connection;
    readonly Dictionary<string, SqliteCommand> _commands = [];

    public Database(string folder)
    {
        string file = Path.Combine(folder, "services.db");
        var owner = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.ReadWrite };
        if (!OperatingSystem.IsWindows()) owner.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite; // children's data and the signing key
        new FileStream(file, owner).Dispose();
        _connection = new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ConnectionString);
        _connection.Open();
        using var tables = new SqliteCommand(Tables, _connection);
        tables.ExecuteNonQuery();
    }

    /// <summary>Runs a statement; answers how many rows it changed.</summary>
    public int Run(FormattableString sql)
    {
        lock (_lock) return Command(sql).ExecuteNonQuery();
    }

    /// <summary>The first column of the first row, or the type's default when there is none.</summary>
    public T? Value<T>(FormattableString sql) => Rows(sql, row => row.IsDBNull(0) ? default : row.GetFieldValue<T>(0)).FirstOrDefault();

    public List<T> Rows<T>(FormattableString sql, Func<SqliteDataReader, T> read)
    {
        lock (_lock)
        {
            using var reader = Command(sql).ExecuteReader();
            var rows = new List<T>();
            while (reader.Read()) rows.Add(read(reader));
            return rows;
        }
    }

    /// <summary>All that <paramref name="work"/> writes is kept, or nothing of it.</summary>
    public T Together<T>(Func<T> work)
    {
        lock (_lock)
        {
            Run($"BEGIN IMMEDIATE");
            try
            {
                T result = work();
                Run($"COMMIT");
                return result;
            }
            catch
            {
                Run($"ROLLBACK");
                throw;
            }
        }
    }

    public void Dispose()
    {
        lock (_lock)
        {
            foreach (var command in _commands.Values) command.Dispose();
            _connection.Dispose();
        }
    }

    SqliteCommand Command(FormattableString sql)
    {
        if (!_commands.TryGetValue(sql.Format, out var command))
        {
            object[] names = [.. Enumerable.Range(0, sql.ArgumentCount).Select(i => $"$p{i}")];
            command = new(string.Format(CultureInfo.InvariantCulture, sql.Format, names), _connection);
            foreach (string name in names) command.Parameters.Add(new SqliteParameter { ParameterName = name });
            _commands[sql.Format] = command;
        }
        for (int i = 0; i < sql.ArgumentCount; i++) command.Parameters[i].Value = sql.GetArgument(i) ?? DBNull.Value;
        return command;
    }
}
