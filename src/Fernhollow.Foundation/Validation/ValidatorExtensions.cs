/*
 * Gives both validators the same fluent checks, where each method wraps its limit in a constraint
 * and hands it to Check. On a Guard a failing check throws, so the chain ends there. On a Validate
 * the first error is carried along in the returned value and later constraints are not run. Both
 * are read-only structs, so a Validate's outcome is in the value the chain returns, not in the
 * variable it started from.
 */
namespace Fernhollow.Foundation.Validation;

/// <summary>The checks that chain on a guard or a validation.</summary>
/// <remarks>They are spelled out for each of the two, because going through the interface would box the validator.</remarks>
public static class ValidatorExtensions
{
    extension<T>(Guard<T> guard)
    {
        public Guard<T> NotNull() => guard.Check(new NotNullConstraint<T>());
        public Guard<T> NotEmpty() => guard.Check(new NotEmptyConstraint<T>());
        // NotEmpty already fails a null when T is a string or another enumerable type, so no
        // separate null check is needed.
        public Guard<T> NotNullOrEmpty() => guard.NotEmpty();
    }

    extension<T>(Guard<T> guard) where T : IComparable<T>
    {
        // Equality here means that CompareTo gives 0; Equals is not consulted.
        public Guard<T> SameAs(T limit) => guard.Check(new SameAsConstraint<T>(limit));
        public Guard<T> NotSameAs(T limit) => guard.Check(new NotSameAsConstraint<T>(limit));
        // The limit itself passes here and in AtMost, but fails MoreThan and LessThan: 5 is at
        // least 5, not more than 5.
        public Guard<T> AtLeast(T limit) => guard.Check(new AtLeastConstraint<T>(limit));
        public Guard<T> MoreThan(T limit) => guard.Check(new MoreThanConstraint<T>(limit));
        public Guard<T> LessThan(T limit) => guard.Check(new LessThanConstraint<T>(limit));
        public Guard<T> AtMost(T limit) => guard.Check(new AtMostConstraint<T>(limit));
    }

    extension<T>(Guard<T> guard) where T : struct, Enum
    {
        public Guard<T> IsDefined() => guard.Check(new IsDefinedConstraint<T>());
    }

    extension(Guard<string> guard)
    {
        // A null path fails like a missing directory, because Directory.Exists answers false for
        // it.
        public Guard<string> DirectoryExists() => guard.Check(new DirectoryExistsConstraint());
        public Guard<string> FileExists() => guard.Check(new FileExistsConstraint());
    }

    extension<T>(Validate<T> validation)
    {
        public Validate<T> NotNull() => validation.Check(new NotNullConstraint<T>());
        public Validate<T> NotEmpty() => validation.Check(new NotEmptyConstraint<T>());
        public Validate<T> NotNullOrEmpty() => validation.NotEmpty();
    }

    extension<T>(Validate<T> validation) where T : IComparable<T>
    {
        public Validate<T> SameAs(T limit) => validation.Check(new SameAsConstraint<T>(limit));
        public Validate<T> NotSameAs(T limit) => validation.Check(new NotSameAsConstraint<T>(limit));
        public Validate<T> AtLeast(T limit) => validation.Check(new AtLeastConstraint<T>(limit));
        public Validate<T> MoreThan(T limit) => validation.Check(new MoreThanConstraint<T>(limit));
        public Validate<T> LessThan(T limit) => validation.Check(new LessThanConstraint<T>(limit));
        public Validate<T> AtMost(T limit) => validation.Check(new AtMostConstraint<T>(limit));
    }

    extension<T>(Validate<T> validation) where T : struct, Enum
    {
        // This constraint throws by itself, so an undefined value is not stored in Exception.
        // After an earlier failure it is skipped and does not throw.
        public Validate<T> IsDefined() => validation.Check(new IsDefinedConstraint<T>());
    }

    extension(Validate<string> validation)
    {
        public Validate<string> DirectoryExists() => validation.Check(new DirectoryExistsConstraint());
        public Validate<string> FileExists() => validation.Check(new FileExistsConstraint());
    }
}
