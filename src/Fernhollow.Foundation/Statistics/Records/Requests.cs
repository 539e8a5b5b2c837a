namespace Fernhollow.Foundation.Statistics.Records;

/// <inheritdoc cref="LogRequestData"/>
public sealed class LogRequest(LogRequestData? data = null) : BaseRequest<LogRequestData>("/log", data);

/// <inheritdoc cref="LogLevelRequestData"/>
public sealed class LogLevelRequest(LogLevelRequestData? data = null) : BaseRequest<LogLevelRequestData>("/level", data);

/// <inheritdoc cref="LogPaymentRequestData"/>
public sealed class LogPaymentRequest(LogPaymentRequestData? data = null) : BaseRequest<LogPaymentRequestData>("/payment", data);

/// <inheritdoc cref="LogCustomRequestData"/>
public sealed class LogCustomRequest(LogCustomRequestData? data = null) : BaseRequest<LogCustomRequestData>("/custom", data);

/// <inheritdoc cref="LogAchievementRequestData"/>
public sealed class LogAchievementRequest(LogAchievementRequestData? data = null)
    : BaseRequest<LogAchievementRequestData>("/achievement", data);

/// <inheritdoc cref="LogTutorialRequestData"/>
public sealed class LogTutorialRequest(LogTutorialRequestData? data = null) : BaseRequest<LogTutorialRequestData>("/tutorial", data);

/// <inheritdoc cref="LogCurrencyUpdateRequestData"/>
public sealed class LogCurrencyUpdateRequest(LogCurrencyUpdateRequestData? data = null)
    : BaseRequest<LogCurrencyUpdateRequestData>("/player/update/currency", data);

/// <inheritdoc cref="EditPlayerRoleRequestData"/>
public sealed class EditPlayerRoleRequest(EditPlayerRoleRequestData? data = null)
    : BaseRequest<EditPlayerRoleRequestData>("/player/edit/role", data);

/// <inheritdoc cref="LogLanguageRequestData"/>
public sealed class LogLanguageRequest(LogLanguageRequestData? data = null) : BaseRequest<LogLanguageRequestData>("/language", data);

/// <inheritdoc cref="LogDeviceRequestData"/>
public sealed class LogDeviceRequest(LogDeviceRequestData? data = null) : BaseRequest<LogDeviceRequestData>("/device", data);

/// <inheritdoc cref="LogRegionRequestData"/>
public sealed class LogRegionRequest(LogRegionRequestData? data = null) : BaseRequest<LogRegionRequestData>("/region", data);

/// <inheritdoc cref="LogPlayerRequestData"/>
public sealed class LogPlayerRequest(LogPlayerRequestData? data = null) : BaseRequest<LogPlayerRequestData>("/player", data);

/// <inheritdoc cref="LogSessionRequestData"/>
public sealed class LogSessionRequest(LogSessionRequestData? data = null) : BaseRequest<LogSessionRequestData>("/session", data);
