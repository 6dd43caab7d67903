using System.Globalization;
using Microsoft.Data.Sqlite;

namespace NV.Services;

/// <summary>
/// All that the services keep, in one file that survives a kill at any moment. Values in a statement's braces travel as parameters.
/// Clients' logs, and what else they told some time ago, are many times larger and lie in a file of their own, "log": what is checked at
/// each start and copied while children play stays small.
/// </summary>
sealed class Database : IDisposable
{
    /// <summary>What SQLite says of a file that isn't whole, or none of its own; a table that lacks its columns is no better.</summary>
    const int NoTable = 1, Damaged = 11, NoDatabase = 26, CutOff = 522;

    /// <summary>Bytes on the disk that older data leave to what children do.</summary>
    const long LeastFree = 1 << 27;

    const string Tables = """
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = FULL;
        BEGIN IMMEDIATE;
        CREATE TABLE IF NOT EXISTS settings   (name TEXT PRIMARY KEY, value) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS names      (person TEXT PRIMARY KEY, name TEXT) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS failures   (person TEXT PRIMARY KEY, count INT, last INT) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS tickets    (hash BLOB PRIMARY KEY, kind TEXT, person TEXT, detail TEXT, expires INT) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS tested     (person TEXT, provider TEXT, PRIMARY KEY (person, provider)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS documents  (person TEXT, key TEXT, json TEXT, PRIMARY KEY (person, key)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS supported  (person TEXT, number INT, PRIMARY KEY (person, number)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS turns      (person TEXT, product TEXT, activity TEXT, dataset INT, PRIMARY KEY (person, product)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS dealt      (person TEXT, product TEXT, PRIMARY KEY (person, product)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS begun      (person TEXT, product TEXT, PRIMARY KEY (person, product)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS vain       (person TEXT, product TEXT, times INT, PRIMARY KEY (person, product)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS plays      (person TEXT, product TEXT, activity TEXT, dataset INT, times INT, PRIMARY KEY (person, product, activity)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS results    (person TEXT, product TEXT, activity TEXT, dataset INT, mastered INT, turn INT, times INT, PRIMARY KEY (person, product, activity, dataset)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS levels     (person TEXT, product TEXT, above INT, PRIMARY KEY (person, product)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS graded     (person TEXT, product TEXT, turn INT, PRIMARY KEY (person, product)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS progress   (person TEXT, product TEXT, activity TEXT, key TEXT, value TEXT, PRIMARY KEY (person, product, activity, key)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS asked      (test TEXT PRIMARY KEY, section TEXT) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS answers    (person TEXT, call TEXT, json TEXT, PRIMARY KEY (person, call)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS sessions   (person TEXT, session TEXT, day TEXT, seconds INT, PRIMARY KEY (person, session)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS jobs       (device TEXT PRIMARY KEY, job TEXT, file TEXT) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS kept_recordings (id TEXT PRIMARY KEY, person TEXT, name TEXT, file TEXT);
        CREATE TABLE IF NOT EXISTS arrivals   (id INTEGER PRIMARY KEY, time TEXT, kind TEXT, person TEXT, json TEXT);
        CREATE INDEX IF NOT EXISTS arrivals_by_kind ON arrivals (kind, time);
        DELETE FROM arrivals WHERE kind = 'Log';
        DROP TABLE IF EXISTS passwords;
        COMMIT;
        """;

    const string LogTables = """
        PRAGMA log.journal_mode = WAL;
        PRAGMA log.synchronous = FULL;
        CREATE TABLE IF NOT EXISTS log.arrivals (id INTEGER PRIMARY KEY, time TEXT, kind TEXT, person TEXT, json TEXT);
        CREATE INDEX IF NOT EXISTS log.arrivals_by_time ON arrivals (time);
        CREATE TABLE IF NOT EXISTS log.past (id INTEGER PRIMARY KEY, time TEXT, kind TEXT, person TEXT, json TEXT);
        CREATE INDEX IF NOT EXISTS log.past_by_kind ON past (kind, time);
        """;

    /// <summary>A copy is made at the start, of what a killed run has left, then this often at most, and at the end.</summary>
    static readonly TimeSpan _copyInterval = TimeSpan.FromMinutes(1);

    readonly Lock _lock = new(), _copyLock = new();
    readonly SqliteConnection _connection;
    readonly string _file, _copy, _log;
    readonly Timer _copying;
    int _changes, _copiedChanges = -1;
    readonly Dictionary<string, SqliteCommand> _commands = [];

    /// <summary>A damaged file is put aside, and the last sound copy takes its place; without one, all begins anew.</summary>
    public Database(string folder)
    {
        _file = Path.Combine(folder, "services.db");
        _copy = Path.Combine(folder, "services.copy.db");
        _log = Path.Combine(folder, "services.log.db");
        _connection = Open(_file) ?? Restore(_file);
        Shrink();
        AttachLog();
        _copying = new(_ => Copy(), null, TimeSpan.Zero, _copyInterval);
    }

    /// <summary>What had to be done to open it, for the log; empty when all was well.</summary>
    public string Repair { get; private set; } = "";

    /// <summary>Whether the disk has room: without any, nobody could sign in. Of a folder on another machine nobody knows.</summary>
    public bool HasRoom
    {
        get
        {
            try { return new DriveInfo(_file).AvailableFreeSpace > LeastFree; }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException) { return true; }
        }
    }

    /// <summary>Runs a statement; answers how many rows it changed.</summary>
    public int Run(FormattableString sql)
    {
        lock (_lock)
        {
            var changed = Command(sql).ExecuteNonQuery();
            _changes++; // not before: a copy that begins meanwhile would seem to have it
            return changed;
        }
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

    /// <summary>Lets all be kept that <paramref name="work"/> writes, or nothing of it.</summary>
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
                try { Run($"ROLLBACK"); }
                catch (SqliteException) { } // on a full disk that has happened already, and the first failure tells more
                throw;
            }
        }
    }

    /// <summary>
    /// After a failure, looks whether the log is damaged inside, which no start does: there may be years in it. Then it begins anew, so that
    /// the next try succeeds. Answers what was done; empty for nothing.
    /// </summary>
    public string Mend(Exception failure)
    {
        lock (_lock)
        {
            if (failure is not SqliteException exception || !IsOfDamage(exception) || IsSound(_connection, "log")) return "";
            var done = PutLogAside();
            AttachLog();
            return done;
        }
    }

    public void Dispose()
    {
        _copying.DisposeAsync().AsTask().Wait();
        Copy();
        lock (_lock)
        {
            foreach (var command in _commands.Values) command.Dispose();
            _connection.Dispose();
        }
    }

    /// <summary>Opens a database; null when it is damaged.</summary>
    static SqliteConnection? Open(string file)
    {
        var isEmpty = !File.Exists(file) || new FileInfo(file).Length == 0;
        if (isEmpty && File.Exists(file.Replace(".db", ".copy.db"))) return null; // a run was killed before the copy took its place
        CreateForOwner(file);
        var connection = Connect(file);
        try
        {
            RunAll(Tables, connection);
            if (IsSound(connection)) return connection;
        }
        catch (SqliteException exception) when (IsOfDamage(exception)) { }
        catch
        {
            connection.Dispose(); // or what it has begun would lock out the next try
            throw;
        }
        connection.Dispose();
        return null;
    }

    /// <summary>
    /// Runs several statements. Without a look at each result, what fails after a pragma that answers would go unnoticed.
    /// </summary>
    static void RunAll(string statements, SqliteConnection connection)
    {
        using var command = new SqliteCommand(statements, connection);
        using var results = command.ExecuteReader();
        while (results.NextResult()) { }
    }

    static bool IsOfDamage(SqliteException exception) =>
        exception.SqliteErrorCode is Damaged or NoDatabase or NoTable || exception.SqliteExtendedErrorCode == CutOff;

    /// <summary>Makes a file that nobody else may read: it holds children's data and the signing key.</summary>
    static void CreateForOwner(string file)
    {
        var owner = new FileStreamOptions { Mode = FileMode.OpenOrCreate, Access = FileAccess.ReadWrite, Share = FileShare.ReadWrite };
        if (!OperatingSystem.IsWindows()) owner.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        new FileStream(file, owner).Dispose();
    }

    /// <summary>Gives room back to the disk, once most of what was here lies with the log.</summary>
    void Shrink()
    {
        if (Value<long>($"SELECT 2 * freelist_count > page_count FROM pragma_freelist_count, pragma_page_count") == 0) return;
        try { Run($"VACUUM"); }
        catch (SqliteException) { } // a full disk
    }

    /// <summary>Opens the log beside the database. A damaged one is put aside, and begins anew.</summary>
    void AttachLog()
    {
        for (var isSecondTry = false; ; isSecondTry = true)
        {
            CreateForOwner(_log);
            try
            {
                Run($"ATTACH {_log} AS log");
                RunAll(LogTables, _connection);
                return;
            }
            catch (SqliteException exception) when (!isSecondTry && IsOfDamage(exception))
            {
                Repair = $"{Repair} {PutLogAside()}".Trim();
            }
        }
    }

    /// <summary>Closes the damaged log; answers what has become of it.</summary>
    string PutLogAside()
    {
        if (Value<long>($"SELECT count(*) FROM pragma_database_list WHERE name = 'log'") > 0) Run($"DETACH log");
        return $"The log was damaged and lies in '{Path.GetFileName(PutAside(_log))}' now, with older records.";
    }

    /// <summary>Whether a file is sound. It reads all of it: a quick check leaves out long texts, but is no quicker.</summary>
    static bool IsSound(SqliteConnection connection, string part = "main")
    {
        using var check = new SqliteCommand($"PRAGMA {part}.integrity_check(1)", connection);
        return (string?)check.ExecuteScalar() == "ok";
    }

    SqliteConnection Restore(string file)
    {
        var (hasCopy, draft) = (File.Exists(_copy), file + ".new");
        if (hasCopy) File.Copy(_copy, draft, overwrite: true); // first, in case the disk is full
        var aside = PutAside(file);
        Repair = File.Exists(aside) ? $"The database was damaged and lies in '{Path.GetFileName(aside)}' now." : "The database was gone.";
        if (hasCopy)
        {
            File.Move(draft, file);
            if (Open(file) is { } restored)
            {
                Repair += $" The copy of {File.GetLastWriteTimeUtc(_copy):u} took its place.";
                return restored;
            }
            File.Delete(file);
            PutAside(_copy);
        }
        Repair += hasCopy ? " So was its copy, and all begins anew." : " There was no copy.";
        return Open(file)!;
    }

    /// <summary>Gives a damaged database another name, and answers that.</summary>
    static string PutAside(string file)
    {
        var aside = $"{file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        foreach (var part in (string[])["", "-wal", "-shm"])
            if (File.Exists(file + part)) File.Move(file + part, aside + part, overwrite: true);
        return aside;
    }

    /// <summary>
    /// Copies the database, first beside the old copy, so that there always is a whole one. Nobody waits for that meanwhile.
    /// </summary>
    void Copy()
    {
        lock (_copyLock)
        {
            var changes = Volatile.Read(ref _changes);
            if (changes == _copiedChanges) return;
            var draft = _copy + ".new";
            try
            {
                File.Delete(draft);
                CreateForOwner(draft);
                using (var source = Connect(_file))
                using (var write = new SqliteCommand("VACUUM INTO $draft", source)) // without the room that older data have left
                {
                    if (!IsSound(source)) throw new IOException("The database has been damaged since the start.");
                    write.Parameters.AddWithValue("$draft", draft);
                    write.ExecuteNonQuery();
                }
                File.Move(draft, _copy, overwrite: true);
                _copiedChanges = changes;
            }
            catch (Exception exception) when (exception is SqliteException or IOException or UnauthorizedAccessException
                or InvalidOperationException)
            {
                if (File.Exists(draft)) File.Delete(draft); // a full disk, or damage: the old copy stays
            }
        }
    }

    static SqliteConnection Connect(string file)
    {
        var connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ConnectionString);
        connection.Open();
        return connection;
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
