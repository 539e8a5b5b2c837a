/*
 * Looks up currency symbols and culture names in two tables that Table parses from text when the
 * class is first used. Both lookups answer "missing" for a null or unknown code, so callers get a
 * text and no exception.
 */
namespace Fernhollow.Foundation.Payment.Legacy;

/// <summary>The symbols of currencies, and the cultures of three-letter language codes.</summary>
public static class CurrencyList
{
    private const string Missing = "missing";

    /// <summary>
    /// Entries are separated by a bar or a line break, so a line must not end with a bar: the empty
    /// entry would have no value and stop the class from loading.
    /// </summary>
    public static IReadOnlyDictionary<string, string> Currencies { get; } = Table("""
        AED=د.إ|AFN=؋ |ALL=Lek|AMD=֏|ARS=$|AUD=$|AZN=₼|BAM=KM|BDT=৳|BGN=лв.|BHD=د.ب|BND=$|BOB=Bs|BRL=R$|BYR=Br|BZD=BZ$|CAD=$
        CHF=fr.|CLP=$|CNY=¥|COP=$|CRC=₡|CSD=Din.|CZK=Kč|DKK=kr.|DOP=RD$|DZD=DZD|EEK=kr|EGP=ج.م|ETB=ETB|EUR=€|GBP=£|GEL=₾|GTQ=Q
        HKD=HK$|HNL=L|HRK=kn|HUF=Ft|IDR=Rp|ILS=₪|INR=₹|IQD=د.ع|IRR=﷼|ISK=kr.|JMD=J$|JOD=د.ا|JPY=¥|KES=KSh|KGS=сом|KHR=៛|KRW=₩
        KWD=د.ك|KZT=₸|LAK=₭|LBP=ل.ل|LKR=Rs|LTL=Lt|LVL=Ls|LYD=د.ل|MAD=د.م|MKD=ден.|MNT=₮|MOP=MOP|MVR=Rf|MXN=$|MYR=RM|NIO=C$
        NOK=kr|NPR=रु|NZD=$|OMR=ر.ع|PAB=B/.|PEN=S/.|PHP=₱|PKR=Rs|PLN=zł|PYG=₲|QAR=ر.ق|RON=lei|RSD=Din.|RUB=₽|RWF=RWF|SAR=ر.س
        SEK=kr|SGD=$|SYP=ل.س|THB=฿|TJS=смн|TMT=m.|TND=د.ت|TRY=TL|TTD=TT$|TWD=NT$|UAH=₴|USD=$|UYU=$U|UZS=сўм|VEF=Bs.F.|VND=₫
        XOF=XOF|YER=ر.ي|ZAR=R|ZWL=Z$
        """);

    public static IReadOnlyDictionary<string, string> Countries { get; } = Table("""
        AFK=af-ZA|SQI=sq-AL|ARG=ar-DZ|ARH=ar-BH|ARE=ar-EG|ARI=ar-IQ|ARJ=ar-JO|ARK=ar-KW|ARB=ar-LB|ARL=ar-LY|ARM=ar-MA|ARO=ar-OM
        ARQ=ar-QA|ARA=ar-SA|ARS=ar-SY|ART=ar-TN|ARU=ar-AE|ARY=ar-YE|EUQ=eu-ES|BEL=be-BY|BGR=bg-BG|ZHH=zh-HK|ZHI=zh-SG|CHT=zh-TW
        HRV=hr-HR|CSY=cs-CZ|DAN=da-DK|NLB=nl-BE|ENA=en-AU|ENL=en-BZ|ENC=en-CA|ENI=en-IE|ENJ=en-JM|ENZ=en-NZ|ENS=en-ZA|ENT=en-TT
        ENG=en-GB|ENU=en-US|ETI=et-EE|FOS=fo-FO|FAR=fa-IR|FIN=fi-FI|FRB=fr-BE|FRC=fr-CA|FRL=fr-LU|FRS=fr-CH|DEA=de-AT|DEC=de-LI
        DEL=de-LU|DES=de-CH|ELL=el-GR|HEB=he-IL|HIN=hi-IN|HUN=hu-HU|ISL=is-IS|ITS=it-CH|JPN=ja-JP|KOR=ko-KR|LVI=lv-LV|LTH=lt-LT
        MKD=mk-MK|PLK=pl-PL|PTB=pt-BR|ROM=ro-RO|RUS=ru-RU|SKY=sk-SK|SLV=sl-SI|ESS=es-AR|ESB=es-BO|ESL=es-CL|ESO=es-CO|ESC=es-CR
        ESD=es-DO|ESF=es-EC|ESE=es-SV|ESG=es-GT|ESH=es-HN|ESM=es-MX|ESI=es-NI|ESA=es-PA|ESZ=es-PY|ESR=es-PE|ES=es-PR|ESY=es-UY
        ESV=es-VE|SVF=sv-FI|THA=th-TH|TRK=tr-TR|UKR=uk-UA|URD=ur-PK|VIT=vi-VN
        """);

    /// <summary>
    /// The key must match in case: "EUR" gives "€", but "eur" gives "missing". Null is looked up as
    /// an empty key, which the table does not hold.
    /// </summary>
    public static string GetSymbol(string? isoCode) => Currencies.GetValueOrDefault(isoCode ?? "", Missing);

    /// <summary>
    /// Takes a language code and returns a whole culture name, not just a country: "DEA" gives
    /// "de-AT".
    /// </summary>
    public static string GetCountryCode(string? isoCode) => Countries.GetValueOrDefault(isoCode ?? "", Missing);

    /// <summary>
    /// Line breaks become bars first, so rows and lines split alike, and "CAD=$" becomes key CAD
    /// with value $. A key that occurs twice makes ToDictionary throw, and spaces around a symbol
    /// are kept.
    /// </summary>
    private static Dictionary<string, string> Table(string rows) =>
        rows.ReplaceLineEndings("|").Split('|').Select(row => row.Split('=')).ToDictionary(row => row[0], row => row[1]);
}
