using Microsoft.Data.Sqlite;

namespace Fernhollow.Server.Storage;

/// <summary>The server's SQLite store, whose statements take their arguments as <c>$1</c>, <c>$2</c> and so on.</summary>
public sealed class Database : IDisposable
{
    public const string FileName = "fernhollow.db";

    private readonly SqliteConnection _connection;
    private readonly Dictionary<string, SqliteCommand> _prepared = [];
    private readonly Lock _turn = new();

    /// <param name="folder">Where the store lies; null keeps it in memory.</param>
    public Database(string? folder)
    {
        var source = folder is null ? ":memory:" : PrivateFile(Directory.CreateDirectory(folder));
        _connection = new SqliteConnection(new SqliteConnectionStringBuilder { DataSource = source, Pooling = false }.ToString());
        _connection.Open();
        RunScript("""
            PRAGMA journal_mode = WAL;
            PRAGMA synchronous = FULL;
            PRAGMA foreign_keys = ON;
            PRAGMA secure_delete = ON;
            CREATE TABLE IF NOT EXISTS schema_versions (owner TEXT PRIMARY KEY, version INTEGER NOT NULL);
            """);
    }

    /// <summary>The number of rows written since the store was opened.</summary>
    internal int RowsWritten => SQLitePCL.raw.sqlite3_total_changes(_connection.Handle);

    /// <summary>Runs the work alone and as a whole: it is on disk when this returns, and undone when this throws.</summary>
    public T InTransaction<T>(Func<T> work)
    {
        lock (_turn)
        {
            Execute("BEGIN IMMEDIATE");
            try
            {
                var result = work();
                Execute("COMMIT");
                return result;
            }
            finally
            {
                if (SQLitePCL.raw.sqlite3_get_autocommit(_connection.Handle) == 0)
                {
                    Execute("ROLLBACK");
                }
            }
        }
    }

    /// <summary>Finds what would else fail some player's first load: a file that takes no changes, or a damaged page.</summary>
    /// <param name="damagedRecord">Finds what is damaged inside a page, which SQLite can't tell.</param>
    /// <exception cref="InvalidDataException">The store is damaged.</exception>
    public void Check(Func<Database, string?> damagedRecord)
    {
        InTransaction(() => Execute("UPDATE schema_versions SET version = version"));
        var found = Text("PRAGMA quick_check(1)") is { } fault and not "ok" ? fault : damagedRecord(this);
        if (found is not null)
        {
            throw new InvalidDataException($"{FileName} is damaged, and a copy must be put in its place. ({found.Split('\n')[^1]})");
        }
    }

    /// <summary>Runs a statement and returns the number of rows that it changed.</summary>
    public int Execute(string sql, params ReadOnlySpan<object?> arguments) => Prepare(sql, arguments).ExecuteNonQuery();

    /// <summary>The first column of the first row, or null without a row.</summary>
    public string? Text(string sql, params ReadOnlySpan<object?> arguments) => Prepare(sql, arguments).ExecuteScalar() as string;

    /// <inheritdoc cref="Text"/>
    public long? Number(string sql, params ReadOnlySpan<object?> arguments) => Prepare(sql, arguments).ExecuteScalar() as long?;

    public List<T> Query<T>(string sql, Func<SqliteDataReader, T> read, params ReadOnlySpan<object?> arguments)
    {
        using var reader = Prepare(sql, arguments).ExecuteReader();
        var rows = new List<T>();
        while (reader.Read())
        {
            rows.Add(read(reader));
        }

        return rows;
    }

    public void Dispose()
    {
        lock (_turn)
        {
            foreach (var command in _prepared.Values)
            {
                command.Dispose();
            }

            _connection.Dispose();
        }
    }

    internal void RunScript(string sql)
    {
        using var command = new SqliteCommand(sql, _connection);
        command.ExecuteNonQuery();
    }

    // Messages and e-mail addresses are nobody's business but the server's.
    private static string PrivateFile(DirectoryInfo folder)
    {
        var path = Path.Combine(folder.FullName, FileName);
        if (!OperatingSystem.IsWindows())
        {
            const UnixFileMode Owners = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            const UnixFileMode Strangers = UnixFileMode.OtherRead | UnixFileMode.OtherWrite;
            if (!File.Exists(path))
            {
                // SQLite gives the files that it puts beside this one the same rights.
                var isNew = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = Owners };
                new FileStream(path, isNew).Dispose();
            }

            // The options pass over a folder that can't be listed.
            foreach (var file in folder.GetFiles($"{FileName}*", new EnumerationOptions()).Where(file => (file.UnixFileMode & Strangers) != 0))
            {
                try
                {
                    file.UnixFileMode &= Owners;
                }
                catch (Exception error) when (error is UnauthorizedAccessException or IOException)
                {
                    // Somebody else's file, or a drive without rights: the store is as private there as it can be.
                }
            }
        }

        return path;
    }

    private SqliteCommand Prepare(string sql, ReadOnlySpan<object?> arguments)
    {
        if (!_prepared.TryGetValue(sql, out var command))
        {
            _prepared[sql] = command = new SqliteCommand(sql, _connection);
            for (var number = 1; number <= arguments.Length; number++)
            {
                command.Parameters.Add(new SqliteParameter { ParameterName = $"${number}" });
            }
        }

        for (var index = 0; index < arguments.Length; index++)
        {
            command.Parameters[index].Value = arguments[index] ?? DBNull.Value;
        }

        return command;
    }
}
