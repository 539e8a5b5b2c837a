/*
 * Checks the questions asked before a first start: the age in the USA and the consent dialog in
 * Europe. The local Launch sets the locale and a stored player and returns without waiting for
 * play, since a question may hold the game back. The tests then answer, or leave the question
 * open, and look at GameManager and its ConsentService.
 */
using System.Globalization;
using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Consent.Age;
using Fernhollow.Game.Services.Consent;

namespace Fernhollow.Journeys.Services;

public sealed class ConsentJourneys
{
    [Theory, BothLayouts]
    public void In_the_USA_thirteen_reaches_the_garden_and_is_not_asked_again(bool landscape)
    {
        using var game = Launch("en-US", landscape);
        var view = game.View<AgeVerificationView>();
        Assert.False(view.BtnConfirmAge.Active);
        game.Type("13");
        game.Snapshot(nameof(AgeVerificationView));
        game.Click(view.BtnConfirmAge);
        game.WaitUntilPlaying();
        // Nobody answers an age question during this restart, so the stored answer has to be
        // enough.
        game.Restart();
    }

    [Fact]
    public void Twelve_is_refused_at_every_start_and_the_game_never_begins()
    {
        using var game = Launch("en-US");
        game.Type(game.View<AgeVerificationView>().InpAge, "12");
        game.PressKey(Engine.Input.Key.Enter);
        game.AssertShows("Age_Refusal".Translate());
        game.Quit();

        // The refusal has to return from storage without a new entry, and ten seconds later the
        // game must still not be loaded.
        game.Launch();
        var view = game.View<AgeVerificationView>();
        game.Wait(10);
        game.Snapshot($"{nameof(AgeVerificationView)}-refusal");
        Assert.False(GameManager.Instance.Loaded);
        game.Click(view.BtnResponseOk);
        Assert.True(game.Host.QuitRequested);
    }

    [Theory, BothLayouts]
    public void Consent_holds_the_first_start_in_Europe_and_can_be_changed_in_the_settings(bool landscape)
    {
        using var game = Launch("en-IE", landscape);
        game.View<ConsentDialog>();
        game.Wait(3);
        Assert.False(GameManager.Instance.Loaded);
        game.Click("Consent_ANALYTICS_STORAGE");
        game.Snapshot(nameof(ConsentDialog));
        game.ClickText("Consent_Save");
        game.WaitUntilPlaying();
        game.Restart();
        // Read after a restart, so the answer comes from storage and includes just the one box
        // that was ticked.
        Assert.Equal([ConsentType.ANALYTICS_STORAGE], Granted());

        var closings = 0;
        GameManager.ConsentService.EventPopupClosed += () => closings++;
        game.OpenSettings();
        game.ClickSetting("Button_Consent".Translate());
        game.View<ConsentDialog>();
        game.ClickText("Consent_AllowAll");
        // Array equality includes the order, so the service has to list its types in the order of
        // the enum values.
        Assert.Equal(Enum.GetValues<ConsentType>(), Granted());
        Assert.Equal(1, closings);
    }

    [Fact]
    public void A_locale_without_a_region_is_asked_nothing_and_stored_answers_are_read_strictly()
    {
        using var game = Launch("");
        game.WaitUntilPlaying();
        Assert.Equal((Enum.GetValues<ConsentType>().Length, false), (Granted().Length, GameManager.ConsentService.IsEea()));
        game.AllowErrors("The stored consent cannot be read");
        (string Json, int Granted, bool Eea)[] cases =
        [
            ("""{"consentmode":{"AD_STORAGE":"GRANTED"},"gdprApplies":false}""", 1, false),
            ("""{"gdprApplies":"false"}""", 0, true),
            ("""{"consentmode":{"AD_STORAGE":"MAYBE"}}""", 0, true),
            ("{", 0, true),
        ];
        foreach (var (json, granted, eea) in cases)
        {
            // There is no restart between the cases: the service has to read the stored text
            // afresh at each query.
            Application.Settings.Set(StoredConsent.Key, json);
            Assert.Equal((granted, eea), (Granted().Length, GameManager.ConsentService.IsEea()));
        }
    }

    private static ConsentType[] Granted() =>
        [.. GameManager.ConsentService.GetGoogleConsent().Where(each => each.Value == ConsentStatus.GRANTED).Select(each => each.Key)];

    /// <summary>
    /// Locale and player are set before Launch, because the start itself decides what to ask.
    /// </summary>
    private static Play Launch(string locale, bool landscape = true)
    {
        var game = new Play(landscape) { AsksForConsent = true };
        game.Platform.Locale = CultureInfo.GetCultureInfo(locale);
        game.StorePlayer();
        game.Launch();
        return game;
    }
}
