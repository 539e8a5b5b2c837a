namespace Fernhollow.Model.Core.Config;

/// <summary>A configuration that cannot be used, with the table and row at fault.</summary>
public sealed class ConfigException(string table, int? row, string problem)
    : Exception(row is null ? $"{table}: {problem}" : $"{table}, row {row}: {problem}")
{
    public string Table => table;

    public int? Row => row;

    public string Problem => problem;
}
