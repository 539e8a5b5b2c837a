namespace Fernhollow.Model.Core.Config;

/// <summary>The paths of the two configuration calls, which are not signed.</summary>
public static class ApiCalls_Config
{
    public const string Config = "api/config";
    public const string ConfigVersion = "api/config/version";
}

/// <summary>The body of the configuration call.</summary>
public sealed record LoadConfigRequestData(string Id);
