using System.Globalization;
using System.Text.RegularExpressions;
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Currency;

/// <summary>Writes amounts of the game's currencies, and edits the store's price texts.</summary>
public static partial class CurrencyHelper
{
    private static readonly Lazy<Dictionary<string, RegionInfo>> s_regionsByCode = new(() => CultureInfo
        .GetCultures(CultureTypes.SpecificCultures)
        .Where(culture => culture.Name.Length > 0)
        .Select(culture => new RegionInfo(culture.Name))
        .DistinctBy(region => region.ISOCurrencySymbol)
        .ToDictionary(region => region.ISOCurrencySymbol));

    /// <summary>A whole number, with its groups of three and its decimals.</summary>
    [GeneratedRegex(@"[+-]?(?:\d+(?:[.,'’\u00a0\u202f ]\d{3}(?!\d)|[.,]\d+)*|\.\d+)")]
    private static partial Regex FloatRegex { get; }

    public static string GetAmountFormated(long amount) => amount.ToString("N0", GameManager.CurrentCulture);

    /// <summary>How much of something there is, and how much there can or must be.</summary>
    public static string OutOf(long amount, long whole) => $"{GetAmountFormated(amount)} / {GetAmountFormated(whole)}";

    /// <summary>The tag that shows a currency's or a product's picture inside a text.</summary>
    public static string SpriteTag(int id) => $"<sprite name=\"{id}\">";

    /// <summary>Puts another number into a price text, keeping the currency sign.</summary>
    public static string ReplaceText(string oldText, string newText) => FloatRegex.Replace(oldText, _ => newText);

    public static string GetSymbol(string isoCode) => s_regionsByCode.Value[isoCode].CurrencySymbol;

    /// <summary>The culture that is named like the first region to use a currency, if there is one.</summary>
    public static CultureInfo? GetCultureInfo(string isoCode) => CultureInfo.GetCultures(CultureTypes.AllCultures)
        .FirstOrDefault(culture => culture.EnglishName == s_regionsByCode.Value[isoCode].EnglishName);
}
