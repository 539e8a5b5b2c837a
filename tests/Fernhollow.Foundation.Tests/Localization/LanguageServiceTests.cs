/*
 * Tests how LanguageService settles on a language. It collects the languages each registered
 * constraint allows, keeps those they have in common, and then takes the stored choice, the
 * device's language or English, in that order. Start plays this through with one constraint that
 * answers at once and one that answers late, so a test must set the locale and stored settings
 * before calling it.
 */
using Fernhollow.Engine.Device;
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Localization;
using Fernhollow.Foundation.Services;
using Fernhollow.Testing;
using static Fernhollow.Foundation.Languages.SystemLanguage;

namespace Fernhollow.Foundation.Tests.Localization;

public sealed class LanguageServiceTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// German is stored as 15. French is allowed by Prompt but not by Late, so a French device gets
    /// English. The stored 14 yields no common language and {damaged cannot be read, so both leave
    /// the decision to the device.
    /// </summary>
    [Theory]
    [InlineData("de-DE", "", German)]
    [InlineData("fr-FR", "", English)]
    [InlineData("", "", English)]
    [InlineData("en-GB", """{"SelectedLanguage":15}""", German)]
    [InlineData("de-DE", """{"SelectedLanguage":14}""", German)]
    [InlineData("de-DE", "{damaged", German)]
    public void The_choice_or_else_the_device_decides_among_what_all_support(string locale, string stored, SystemLanguage expected)
    {
        _host.Platform.Locale = new(locale);
        Application.Settings.Set(LanguageService.PrefsKey, stored);

        Assert.Equal(expected, Start().CurrentLanguage);
    }

    [Fact]
    public void A_chosen_language_is_stored_and_picks_the_assets_value()
    {
        var service = Start();
        var greeting = new Greeting();
        var heard = new List<string>();
        service.EventLoadedLanguageData += () => heard.Add(greeting.GetForCurrentLanguage());
        service.EventUsedLanguageChanged += () => heard.Add(greeting.GetForCurrentLanguage());
        // Asking for French logs an error, which the host is told to expect.
        _host.AllowErrors("Attempted to unsupported language French!");

        service.UseLanguage(German);
        service.UseLanguage(French);

        // One handler sees the old language's text and the other the new one's, so the events lie
        // on either side of the switch. The refused French adds nothing.
        Assert.Equal(["Hello", "Hallo"], heard);
        // The stored choice is still German after French was refused.
        Assert.Equal("""{"SelectedLanguage":15}""", Application.Settings.GetString(LanguageService.PrefsKey));
    }

    [Fact]
    public void Codes_convert_both_ways_except_where_there_is_none()
    {
        // Several languages can share a code: ChineseTraditional gives ZH, but ZH is read back as
        // plain Chinese.
        Assert.Equal(["ZH", "EN", "IW"], new[] { ChineseTraditional, Unknown, Hebrew }.Select(language => language.GetLanguageCode()));
        Assert.Equal(Chinese, SystemLanguageExtensions.ParseLanguageCode("zh"));
        Assert.Throws<ArgumentOutOfRangeException>(() => Hindi.GetLanguageCode());
        Assert.Throws<ArgumentOutOfRangeException>(() => SystemLanguageExtensions.ParseLanguageCode("hi"));
    }

    private LanguageService Start()
    {
        ServiceManager.Register<Prompt>();
        var late = ServiceManager.Register<Late>();
        var service = ServiceManager.Register<LanguageService>();
        service.StartRoutine(service.Initialize());
        _host.Step(3);
        // After three steps Late has still not answered, and until it does there is no current
        // language to read.
        Assert.Throws<InvalidOperationException>(() => service.CurrentLanguage);

        // Together with Prompt's list this leaves English and German. The step after it lets the
        // waiting routine finish.
        late.Answer?.Invoke([German, English]);
        _host.Step();
        return service;
    }

    /// <summary>
    /// German is listed twice on purpose: the first override, Hallo, has to win.
    /// </summary>
    private sealed class Greeting() : LanguageAsset<string>("Hello", new Override(German, "Hallo"), new Override(German, "Moin"));

    private sealed class Prompt : IService, ILanguageConstraint
    {
        public void GetValidLanguages(Action<IReadOnlyCollection<SystemLanguage>> onCompletion) => onCompletion([English, German, French]);
    }

    private sealed class Late : IService, ILanguageConstraint
    {
        public Action<IReadOnlyCollection<SystemLanguage>>? Answer { get; private set; }

        /// <summary>
        /// Keeps the callback so that Start can choose when to answer.
        /// </summary>
        public void GetValidLanguages(Action<IReadOnlyCollection<SystemLanguage>> onCompletion) => Answer = onCompletion;
    }
}
