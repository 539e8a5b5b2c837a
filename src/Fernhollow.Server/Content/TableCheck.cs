/*
 * Puts rules to a table's rows through two loops: Has looks for required keys, and Refuse, on
 * which Each, NamesAll and Unique rest, asks the rows for a problem. A rule runs when it is
 * called, throws at the first fault and otherwise returns the same object for chaining.
 */
using System.Runtime.CompilerServices;

namespace Fernhollow.Server.Content;

/// <summary>The rules that can be put to one table; a broken one throws a <see cref="ConfigException"/> that names the row.</summary>
internal sealed class TableCheck<T>(string name, Dictionary<int, T> rows)
{
    /// <summary>The table's name from an expression such as <c>config.Products</c>.</summary>
    public static string TableName(string expression) => expression[(expression.LastIndexOf('.') + 1)..];

    public TableCheck<T> Each(Func<T, bool> holds, string problem) => Refuse(row => holds(row) ? null : problem);

    /// <summary>
    /// A null id names nothing and passes. The target's name is handed on, since NamesAll would
    /// otherwise capture the word target.
    /// </summary>
    public TableCheck<T> Names<TTarget>(
        Dictionary<int, TTarget> target, Func<T, int?> id, [CallerArgumentExpression(nameof(target))] string targetName = "") =>
        NamesAll(target, row => id(row) is { } named ? [named] : [], targetName);

    public TableCheck<T> NamesAll<TTarget>(
        Dictionary<int, TTarget> target,
        Func<T, IEnumerable<int>> ids,
        [CallerArgumentExpression(nameof(target))] string targetName = "") =>
        Refuse(row => ids(row).Where(id => !target.ContainsKey(id)).Select(id => $"{TableName(targetName)} has no {id}").FirstOrDefault());

    public TableCheck<T> Unique<TKey>(Func<T, TKey> key)
    {
        var seen = new HashSet<TKey>();
        return Refuse(row => seen.Add(key(row)) ? null : $"an earlier row already stands for {key(row)}");
    }

    /// <summary>
    /// An empty table fails for want of row 1. Keys 1, 2, 4 fail at 3, because three rows must fill
    /// 1 to 3.
    /// </summary>
    public TableCheck<T> CountsFromOne() => Has(Enumerable.Range(1, Math.Max(1, rows.Count)));

    /// <summary>
    /// Further keys are allowed.
    /// </summary>
    public TableCheck<T> Has(IEnumerable<int> keys)
    {
        foreach (var key in keys)
        {
            if (!rows.ContainsKey(key))
            {
                throw new ConfigException(name, key, "it is missing");
            }
        }

        return this;
    }

    public TableCheck<T> Refuse(Func<T, string?> problemOf)
    {
        foreach (var (key, row) in rows)
        {
            if (problemOf(row) is { } problem)
            {
                throw new ConfigException(name, key, problem);
            }
        }

        return this;
    }
}
