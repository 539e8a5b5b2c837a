using Fernhollow.Foundation.Services.Modules;

namespace Fernhollow.Foundation.Reporting;

/// <summary>Hears of each error when its turn comes.</summary>
public delegate void ExceptionCallback(ExceptionMessage message);

/// <summary>Catches logged errors and handles them one at a time.</summary>
public interface IExceptionHandlerModule : IModule
{
    event ExceptionCallback? Callback;

    /// <summary>Releases the current message and handles the next.</summary>
    void HandleNextException();

    /// <summary>Exceptions of this type still reach the callback but are not reported.</summary>
    void AddToHarmless(Type? type);

    void UseGraylog(GraylogSettings settings);
}
