/*
 * Defines the analytics events as immutable records, each passing a fixed event name to the base
 * class. Send hands that name and the result of GetParameters to a sink, so a new event mainly
 * needs a name, its members and the parameters made from them. Present builds the parameter list
 * and leaves out nulls. The JSON names on the members are the stored form of a waiting event and
 * are separate from the parameter names that the sink receives.
 */
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Tracking.Analytics;

/// <summary>Something that the analytics are told; its members are what is saved while it waits.</summary>
public abstract record FirebaseEvent
{
    /// <summary>
    /// Being a private field, the name is not part of the default JSON; a restored event gets it
    /// again from its own constructor.
    /// </summary>
    private readonly string _eventName;

    /// <summary>
    /// Only types in this assembly can derive from the record, which matches the single assembly
    /// that KnownTypes searches.
    /// </summary>
    private protected FirebaseEvent(string eventName) => _eventName = eventName;

    // The assembly is searched only when a stored queue names an event.
    internal static IEnumerable<Type> KnownTypes => new[] { typeof(FirebaseEvent).Assembly }
        .SelectMany(assembly => assembly.GetTypes()).Where(type => type.IsSubclassOf(typeof(FirebaseEvent)));

    /// <summary>
    /// Parameters are worked out at delivery, not when the event is created, so a queued event
    /// needs only its members to be stored.
    /// </summary>
    public void Send(IAnalyticsSink sink) => sink.LogEvent(_eventName, GetParameters());

    /// <summary>
    /// Sealing stops the compiler from generating a ToString in each derived record, which would
    /// bypass Details. A level start for "W1" gives "FirebaseLevelStartEvent (W1)", and an event
    /// without details gives its type name alone.
    /// </summary>
    public sealed override string ToString() => Details() is { } details ? $"{GetType().Name} {details}" : GetType().Name;

    /// <summary>Those of the parameters that have a value.</summary>
    protected static EventParameter[] Present(params ReadOnlySpan<(string Name, object? Value)> parameters)
    {
        List<EventParameter> present = [];
        foreach (var (name, value) in parameters)
        {
            // Only null counts as absent: an empty string, 0 and false are kept. The order of the
            // arguments is preserved.
            if (value is not null)
            {
                present.Add(new EventParameter(name, value));
            }
        }

        return [.. present];
    }

    /// <summary>
    /// Events without members inherit this and are sent with an empty parameter list.
    /// </summary>
    protected virtual EventParameter[] GetParameters() => [];

    protected virtual string? Details() => null;
}

/// <summary>The game was started.</summary>
public sealed record FirebaseAppOpenEvent() : FirebaseEvent("app_open");

/// <summary>A returning player's game began.</summary>
public sealed record FirebaseLoginEvent() : FirebaseEvent("login");

/// <summary>The tutorial began.</summary>
public sealed record FirebaseTutorialBeginEvent() : FirebaseEvent("tutorial_begin");

/// <summary>The tutorial was finished.</summary>
public sealed record FirebaseTutorialCompleteEvent() : FirebaseEvent("tutorial_complete");

/// <summary>A stage was begun.</summary>
public sealed record FirebaseLevelStartEvent([property: JsonProperty("_levelName")] string LevelName)
    : FirebaseEvent("level_start")
{
    protected override EventParameter[] GetParameters() => Present(("level_name", LevelName));

    protected override string Details() => $"({LevelName})";
}

/// <summary>A stage was won or lost.</summary>
public sealed record FirebaseLevelEndEvent(
    [property: JsonProperty("_levelName")] string LevelName,
    [property: JsonProperty("_success")] bool Success) : FirebaseEvent("level_end")
{
    /// <summary>
    /// Success travels as the text "True" or "False", not as a boolean.
    /// </summary>
    protected override EventParameter[] GetParameters() => Present(("level_name", LevelName), ("success", Success.ToString()));

    protected override string Details() => $"({LevelName}={Success})";
}

/// <summary>The player reached a level, which the reports know as the end of a stage.</summary>
public sealed record FirebaseLevelUpEvent(
    [property: JsonProperty("_level")] long Level,
    [property: JsonProperty("_character")] string? Character) : FirebaseEvent("level_end")
{
    /// <summary>
    /// Shares its event name with FirebaseLevelEndEvent but fills the parameters differently: the
    /// level number goes under level_name and the character under success. Level 12 without a
    /// character sends level_name=12 alone.
    /// </summary>
    protected override EventParameter[] GetParameters() => Present(("level_name", Level), ("success", Character));

    /// <summary>
    /// Level 12 reads "(Mia=12)" with the character "Mia" and "(12)" without one.
    /// </summary>
    protected override string Details() => $"({(Character is null ? "" : $"{Character}=")}{Level})";
}

/// <summary>A score was made.</summary>
public sealed record FirebasePostScoreEvent(
    [property: JsonProperty("_score")] long Score,
    [property: JsonProperty("_level")] long? Level,
    [property: JsonProperty("_character")] string? Character) : FirebaseEvent("post_score")
{
    /// <summary>
    /// A null level or character drops out, whereas level 0 is still sent.
    /// </summary>
    protected override EventParameter[] GetParameters() => Present(("score", Score), ("level", Level), ("character", Character));
}

/// <summary>Something was bought for real money.</summary>
public sealed record FirebasePurchaseEvent(
    [property: JsonProperty("_transactionId")] string? TransactionId,
    [property: JsonProperty("_price")] double Price,
    [property: JsonProperty("_currencyCode")] string? CurrencyCode,
    [property: JsonProperty("_itemId")] string? ItemId) : FirebaseEvent("purchase")
{
    /// <summary>
    /// The transaction id is always sent, as an empty string if it is null. Price depends on the
    /// currency code, since an amount means nothing without its currency: 4.99 with a null or empty
    /// code sends neither currency nor value. An empty item id is treated like a missing one.
    /// </summary>
    protected override EventParameter[] GetParameters() => Present(
        ("transaction_id", TransactionId ?? ""),
        ("currency", string.IsNullOrEmpty(CurrencyCode) ? null : CurrencyCode),
        ("value", string.IsNullOrEmpty(CurrencyCode) ? null : Price),
        ("item_id", string.IsNullOrEmpty(ItemId) ? null : ItemId));

    /// <summary>
    /// Null ids print as nothing, so the labels show which of the two is missing.
    /// </summary>
    protected override string Details() => $"(_itemId={ItemId}, _transactionId={TransactionId})";
}

/// <summary>Game money was earned.</summary>
public sealed record FirebaseEarnCurrencyEvent(
    [property: JsonProperty("_currencyName")] string CurrencyName,
    [property: JsonProperty("_value")] long Value) : FirebaseEvent("earn_virtual_currency")
{
    /// <summary>
    /// The value goes out as given, zero and negative amounts included.
    /// </summary>
    protected override EventParameter[] GetParameters() => Present(("virtual_currency_name", CurrencyName), ("value", Value));

    protected override string Details() => $"({CurrencyName}={Value})";
}

/// <summary>Game money was spent.</summary>
public sealed record FirebaseSpendCurrencyEvent(
    [property: JsonProperty("_itemName")] string ItemName,
    [property: JsonProperty("_currencyName")] string CurrencyName,
    [property: JsonProperty("_value")] long Value) : FirebaseEvent("spend_virtual_currency")
{
    protected override EventParameter[] GetParameters() =>
        Present(("item_name", ItemName), ("virtual_currency_name", CurrencyName), ("value", Value));

    /// <summary>
    /// Spending 50 gems on a hat reads "(hat: gems=50)".
    /// </summary>
    protected override string Details() => $"({ItemName}: {CurrencyName}={Value})";
}

/// <summary>The player joined a group.</summary>
public sealed record FirebaseJoinGroupEvent([property: JsonProperty("_groupId")] string GroupId) : FirebaseEvent("join_group")
{
    protected override EventParameter[] GetParameters() => Present(("group_id", GroupId));

    protected override string Details() => $"({GroupId})";
}

/// <summary>A screen was shown.</summary>
public sealed record FirebaseScreenViewEvent(
    [property: JsonProperty("_screenClass")] string? ScreenClass,
    [property: JsonProperty("_screenName")] string? ScreenName) : FirebaseEvent("screen_view")
{
    /// <summary>
    /// Either part may be null and is then left out. Details is not overridden, so logs show only
    /// the type name.
    /// </summary>
    protected override EventParameter[] GetParameters() => Present(("screen_class", ScreenClass), ("screen_name", ScreenName));
}

/// <summary>An achievement was earned, which the reports know as a finished tutorial.</summary>
public sealed record FirebaseUnlockAchievementEvent([property: JsonProperty("_achievementId")] string AchievementId)
    : FirebaseEvent("tutorial_complete")
{
    /// <summary>
    /// The achievement_id parameter is what sets this apart from FirebaseTutorialCompleteEvent,
    /// which sends the same event name without parameters.
    /// </summary>
    protected override EventParameter[] GetParameters() => Present(("achievement_id", AchievementId));

    protected override string Details() => $"({AchievementId})";
}

/// <summary>An advert was seen.</summary>
public sealed record FirebaseAdImpressionEvent(
    [property: JsonProperty("_adPlatform")] string? AdPlatform,
    [property: JsonProperty("_adFormat")] string? AdFormat,
    [property: JsonProperty("_adSource")] string? AdSource,
    [property: JsonProperty("_adUnitName")] string? AdUnitName,
    [property: JsonProperty("_currency")] string? Currency,
    [property: JsonProperty("_value")] double? Value) : FirebaseEvent("ad_impression")
{
    /// <summary>
    /// Each of the six parameters drops out on its own when null; a value of 0 is still sent.
    /// </summary>
    protected override EventParameter[] GetParameters() => Present(
        ("ad_platform", AdPlatform),
        ("ad_format", AdFormat),
        ("ad_source", AdSource),
        ("ad_unit_name", AdUnitName),
        ("currency", Currency),
        ("value", Value));
}
