using System.Collections;
using System.ComponentModel;
using System.Globalization;

namespace Fernhollow.Foundation.Validation;

/// <summary>The value is present.</summary>
public readonly struct NotNullConstraint<T> : IConstraint<T>
{
    public Exception? Check(T value, string name) => value is null ? new ArgumentNullException(name) : null;
}

/// <summary>A text or collection is present and holds something; other kinds of value always pass.</summary>
public readonly struct NotEmptyConstraint<T> : IConstraint<T>
{
    public Exception? Check(T value, string name) =>
        IsEmpty(value) ? new ArgumentException($"Value of '{name}' must not be empty") : null;

    private static bool IsEmpty(T value) => value switch
    {
        null => typeof(IEnumerable).IsAssignableFrom(typeof(T)),
        string text => text.Length == 0,
        ICollection collection => collection.Count == 0,
        IEnumerable sequence => !sequence.Cast<object>().Any(),
        _ => false,
    };
}

/// <summary>The value is a named member of its enumeration; a failure is thrown even under a validation.</summary>
public sealed class IsDefinedConstraint<T> : IConstraint<T> where T : struct, Enum
{
    public Exception? Check(T value, string name) => Enum.IsDefined(value)
        ? null
        : throw new InvalidEnumArgumentException(name, Convert.ToInt32(value, CultureInfo.InvariantCulture), typeof(T));
}

/// <summary>A directory exists at the path.</summary>
public readonly struct DirectoryExistsConstraint : IConstraint<string?>
{
    public Exception? Check(string? value, string name) =>
        Directory.Exists(value) ? null : new DirectoryNotFoundException($"Directory {name} '{value}' was not present");
}

/// <summary>A file exists at the path.</summary>
public readonly struct FileExistsConstraint : IConstraint<string?>
{
    public Exception? Check(string? value, string name) =>
        File.Exists(value) ? null : new FileNotFoundException($"File {name} was not present", value);
}

/// <summary>The value compares equal to the limit.</summary>
public readonly struct SameAsConstraint<T>(T limit) : IConstraint<T> where T : IComparable<T>
{
    public Exception? Check(T value, string name) =>
        limit.CompareTo(value) == 0 ? null : new ArgumentOutOfRangeException(name, value, $"Value must be the same as {limit}");
}

/// <summary>The value differs from the limit.</summary>
public readonly struct NotSameAsConstraint<T>(T limit) : IConstraint<T> where T : IComparable<T>
{
    public Exception? Check(T value, string name) =>
        limit.CompareTo(value) != 0 ? null : new ArgumentOutOfRangeException(name, value, $"Value must not be the same as {limit}");
}

/// <summary>The value is the limit or above it.</summary>
public readonly struct AtLeastConstraint<T>(T limit) : IConstraint<T> where T : IComparable<T>
{
    public Exception? Check(T value, string name) =>
        limit.CompareTo(value) <= 0 ? null : new ArgumentOutOfRangeException(name, value, $"Value must be at least {limit}");
}

/// <summary>The value is above the limit.</summary>
public readonly struct MoreThanConstraint<T>(T limit) : IConstraint<T> where T : IComparable<T>
{
    public Exception? Check(T value, string name) =>
        limit.CompareTo(value) < 0 ? null : new ArgumentOutOfRangeException(name, value, $"Value must be more than {limit}");
}

/// <summary>The value is below the limit.</summary>
public readonly struct LessThanConstraint<T>(T limit) : IConstraint<T> where T : IComparable<T>
{
    public Exception? Check(T value, string name) =>
        limit.CompareTo(value) > 0 ? null : new ArgumentOutOfRangeException(name, value, $"Value must be less than {limit}");
}

/// <summary>The value is the limit or below it.</summary>
public readonly struct AtMostConstraint<T>(T limit) : IConstraint<T> where T : IComparable<T>
{
    public Exception? Check(T value, string name) =>
        limit.CompareTo(value) >= 0 ? null : new ArgumentOutOfRangeException(name, value, $"Value must be at most {limit}");
}
