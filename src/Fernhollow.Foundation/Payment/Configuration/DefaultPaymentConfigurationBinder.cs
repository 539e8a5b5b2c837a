namespace Fernhollow.Foundation.Payment.Configuration;

/// <summary>The source of the payment configuration.</summary>
public interface IPaymentConfigurationBinder
{
    PaymentConfiguration GetConfiguration();
}

/// <summary>A configuration that is given when the scene is built.</summary>
public sealed record DefaultPaymentConfigurationBinder(int TitleId, int GameServerId, string LiveUrl, string Salt, uint SteamAppId = 0)
    : IPaymentConfigurationBinder
{
    public PaymentConfiguration GetConfiguration()
    {
        var configuration = new PaymentConfiguration(TitleId, LiveUrl, GameServerId) { Salt = Salt };
        configuration.Add(new SteamConfiguration(SteamAppId));
        return configuration;
    }
}
