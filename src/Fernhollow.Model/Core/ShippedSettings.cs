namespace Fernhollow.Model.Core;

/// <summary>The defaults of the settings on which game and server must agree, so that both work together out of the box.</summary>
public static class ShippedSettings
{
    public static string ApiKey => "fernhollow-local";
}
