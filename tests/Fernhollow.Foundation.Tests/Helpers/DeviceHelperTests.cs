/*
 * Exercises helpers that depend on the device: language from locale, date format, device
 * identifier and scrambled settings. Each test gets its own TestHost, created before the test
 * body, and sets the locale or stored settings through it before calling the helper.
 */
using System.Globalization;
using Fernhollow.Engine.Device;
using Fernhollow.Foundation.Helpers;
using Fernhollow.Foundation.Identifiers;
using Fernhollow.Foundation.Languages;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Helpers;

public sealed class DeviceHelperTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// The name and the portal code are decided separately: Korean keeps its name but falls back to
    /// the portal code EN. Danish gives DK, not the language code DA.
    /// </summary>
    [Theory]
    [InlineData("", "English", "EN")]
    [InlineData("da-DK", "Danish", "DK")]
    [InlineData("ko-KR", "Korean", "EN")]
    [InlineData("nb-NO", "Norwegian", "EN")]
    [InlineData("ka-GE", "Georgian", "EN")]
    public void The_locale_decides_the_language(string locale, string name, string portalCode)
    {
        _host.Platform.Locale = CultureInfo.GetCultureInfo(locale);
        Assert.Equal((name, portalCode), (TolvanLanguageTool.GetSystemLanguage(), TolvanLanguageHelper.GetValidPortalLanguageCode()));
    }

    [Fact]
    public void Dates_are_written_as_the_devices_own_country_does()
    {
        _host.Platform.Locale = CultureInfo.GetCultureInfo("en-US");
        // Month before day shows that the en-US locale was used; British English would put the day
        // first.
        Assert.Equal("12/3/2026", new DateTime(2026, 12, 3).ToString("d", LanguageHelper.GetDefaultCultureInfo(SystemLanguage.English)));
    }

    [Fact]
    public void The_device_identifier_is_kept_and_leaves_the_account_alone()
    {
        Application.Settings.Set("PlayerId", "account");
        var identifier = UniqueIdentifier.GetUniqueDeviceIdentifier(hash: true, "salt");
        // 128 hex digits are 64 bytes.
        Assert.Matches("^[0-9A-F]{128}$", identifier);
        // The stored identifier is returned, and the hash and salt of this later call have no
        // effect.
        Assert.Equal(identifier, UniqueIdentifier.GetUniqueDeviceIdentifier(hash: false, "other"));
        UniqueIdentifier.DeleteIdentifier();
        Assert.Equal("account", Application.Settings.GetString("PlayerId"));
    }

    [Fact]
    public void A_scrambled_setting_replaces_the_plain_one()
    {
        Application.Settings.Set("Score", 12);
        // Without a scrambled value, the plain setting is read.
        Assert.Equal(12, PlayerPrefsEncrypted.GetInt("Score"));
        PlayerPrefsEncrypted.SetString("Score", "zwölf 🌱");
        Assert.False(Application.Settings.Has("Score"));
        // Text that is no number gives the caller's default.
        Assert.Equal(("zwölf 🌱", -1), (PlayerPrefsEncrypted.GetString("Score"), PlayerPrefsEncrypted.GetInt("Score", -1)));

        // A stored value that cannot be decoded reads as an empty string and does not throw.
        Application.Settings.Set("Score_encoded", "%%");
        Assert.Equal("", PlayerPrefsEncrypted.GetString("Score"));
    }
}
