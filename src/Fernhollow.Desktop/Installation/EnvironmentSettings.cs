namespace Fernhollow.Desktop.Installation;

/// <summary>Lets <c>FERNHOLLOW_NewsSecret</c> and its like replace the shipped keys, for the game and its local server alike.</summary>
internal static class EnvironmentSettings
{
    private const string Prefix = "FERNHOLLOW_";

    /// <summary>Overwrites each text of the settings for which the environment has a value.</summary>
    public static T ApplyTo<T>(T settings) where T : class
    {
        foreach (var setting in typeof(T).GetProperties().Where(member => member.PropertyType == typeof(string) && member.CanWrite))
        {
            if (Environment.GetEnvironmentVariable(Prefix + setting.Name) is { Length: > 0 } value)
            {
                setting.SetValue(settings, value);
            }
        }

        return settings;
    }
}
