using System.Globalization;
using Fernhollow.Foundation.Reporting;
using Fernhollow.Foundation.Services;
using Fernhollow.Model.Core;
using Fernhollow.Model.Reports;

namespace Fernhollow.Game.Core.Reporting;

/// <summary>Sends the game's errors to its own server and never shows them; the main scene provides it to the exception service.</summary>
public sealed class FernExceptionHandler(GameSettings game) : ExceptionHandlerModule
{
    private string _userId = "";

    public FernExceptionHandler() : this(GameSettings.Current)
    {
    }

    protected override string BuiltInUrl => game.ServerUrl + ErrorReports.Path;

    public override void OnRegister()
    {
        base.OnRegister();
        var service = ServiceManager.GetService<DefaultExceptionService>();
        service.GameId = ErrorReports.GameId;
        service.Secret = game.ReportSecret;
        // From the very start, so that a report that fails before the player is loaded cannot hold up all later ones.
        Callback += _ => HandleNextException();
    }

    /// <summary>Names the player in the reports from now on.</summary>
    public void ReportFor(User user)
    {
        _userId = user.Id;
        UseGraylog(new GraylogSettings
        {
            GameId = ErrorReports.GameId,
            Secret = game.ReportSecret,
            PlayerId = long.TryParse(user.PaymentUserId, CultureInfo.InvariantCulture, out var paymentId) ? paymentId : 0,
            PlayerStringer = user.Id,
        });
    }

    protected override GraylogForm GetGraylogForm(GraylogSettings settings) =>
        new FernGraylogForm(base.GetGraylogForm(settings)) { UserId = _userId, Environment = game.UseLive ? "live" : "dev" };
}
