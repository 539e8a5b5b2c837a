using Fernhollow.Foundation.Services.Modules;

namespace Fernhollow.Foundation.Reporting;

/// <summary>The error reporter as a service; it reports anonymously until the game gives the module settings of its own.</summary>
public class ExceptionService<T> : ModuleService<T> where T : class, IExceptionHandlerModule, new()
{
    /// <summary>The game's name at the error-report server.</summary>
    public string GameId { get; set; } = "";

    /// <summary>The secret with which that server expects reports to be signed.</summary>
    public string Secret { get; set; } = "";

    public T GetModule() => Module;

    public virtual GraylogSettings GetSettings() => new() { GameId = GameId, Secret = Secret };

    protected override void OnAllServicesRegistered() => Module.UseGraylog(GetSettings());
}

/// <summary>The error reporter over the standard module, or over a subclass of it that the scene provides.</summary>
public class DefaultExceptionService : ExceptionService<ExceptionHandlerModule>;
