namespace Fernhollow.Model.Services;

/// <summary>The numbers by which the statistics server tells kinds of player apart.</summary>
public abstract class BaseRoles
{
    public const int User = 0, Intern = 1, Tester = 2, Beta1 = 3, Beta2 = 4, Beta3 = 5;
}

/// <summary>The game's own roles, for comparing groups of players.</summary>
public abstract class CustomRoles : BaseRoles
{
    public const int RoleA = 6, RoleB = 7;
}
