/*
 * Checks what the game keeps in its data folder between starts: translated texts, the shop's
 * packages and its save files. Each journey changes the network or the files, starts the game
 * again and looks at both the screen and the recorded calls. Those calls add up over restarts, so
 * the expected counts cover the whole journey. Files are touched only after Quit, while no running
 * game can write them again.
 */
using System.IO.Compression;
using System.Net;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Ui.Hud;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Core;

/// <summary>What the game keeps on the device so as not to download it again.</summary>
public class CacheJourneys
{
    /// <summary>
    /// Sheet begins with Translations but is longer, so counting by it leaves out the requests for
    /// the version list.
    /// </summary>
    private const string Translations = "api/project/", Sheet = "api/project/get/", Packages = "API/package/getBasePackages";
    private const int Level = 12;

    private static string PaymentCache => Path.Combine(Application.DataFolder, "cache", "payment");

    [Fact]
    public void Texts_are_downloaded_once_for_each_change_and_stay_when_their_server_is_lost()
    {
        using var game = Play.AfterTutorial(player => player.User.Level = Level);
        game.Restart();
        Assert.Equal(("Level 12", 1), (MainUI.Instance.LevelText.Text, SheetDownloads(game)));

        Publish(game, "Level", "Rank");
        // The first restart fetches the changed sheet and the second must not, so the count goes
        // from 1 to 2 and not to 3.
        game.Restart();
        game.Restart();
        Assert.Equal(("Rank 12", 2), (MainUI.Instance.LevelText.Text, SheetDownloads(game)));

        LoseTranslations(game);
        game.Restart();
        game.AssertShows("Rank 12");
    }

    [Fact]
    public void A_first_start_without_translations_shows_the_garden_with_the_shipped_texts()
    {
        using var game = new Play();
        game.StorePlayer(player => player.User.Level = Level);
        // The server is lost before the first start, so no downloaded text can exist and those
        // shipped with the game have to serve.
        LoseTranslations(game);
        game.Start();

        game.AssertShows("Level 12");
        Assert.NotEmpty(game.Fields);
    }

    [Fact]
    public void The_shops_packages_come_from_their_archive_after_a_restart_and_anew_if_that_is_damaged()
    {
        using var game = Play.AfterTutorial(player => player.User.Level = Level);
        var packages = ShownPackages(game);
        game.Quit();
        using (var archive = ZipFile.OpenRead(PaymentCache))
        {
            Assert.Contains(archive.Entries, entry => entry is { FullName: "hash/value", Length: > 0 });
        }

        game.Start();
        Assert.Equal(packages, ShownPackages(game));
        // Two starts have shown the packages by now, but only the first asked the server for them.
        Assert.Single(game.Network.Calls, Packages);

        game.Quit();
        // A zip archive is read from the directory at its end. Without the last 30 bytes it cannot
        // be opened, even if the packed data before them is whole.
        File.WriteAllBytes(PaymentCache, File.ReadAllBytes(PaymentCache)[..^30]);
        game.Start();
        Assert.Equal(packages, ShownPackages(game));
        Assert.Equal(2, game.Network.Calls.Count(call => call == Packages));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    public void The_game_starts_with_every_cache_and_save_file_cut_short(int percentKept)
    {
        using var game = Play.AfterTutorial(player => player.User.Level = Level);
        game.Quit();
        game.AllowErrors("Error reading gamestats offlinedata");
        foreach (var file in Directory.GetFiles(Application.DataFolder, "*", SearchOption.AllDirectories))
        {
            // OpenWrite keeps the existing content, so SetLength cuts it to the given share: at 50
            // a file of 101 bytes keeps 50, and at 0 it remains as an empty file.
            using var stream = File.OpenWrite(file);
            stream.SetLength(stream.Length * percentKept / 100);
        }

        game.Start();
        game.AssertShows("Level 12");
        Assert.NotEmpty(ShownPackages(game));
    }

    private static List<string> ShownPackages(Play game)
    {
        game.Click(MainUI.Instance.PremiumButtonTop);
        game.Screen<UIPremiumShop>();
        game.Find<OfferEntryPayment>();
        // The texts of all offers in one list, in order, so comparing two lists also notices a
        // changed price or sequence.
        return [.. game.FindAll<OfferEntryPayment>().SelectMany(game.ShownTexts)];
    }

    private static int SheetDownloads(Play game) => game.Network.Calls.Count(call => call.StartsWith(Sheet, StringComparison.Ordinal));

    private static void LoseTranslations(Play game)
    {
        // Fails as a broken connection does, without any HTTP status for the game to read.
        game.Network.Intercept(Translations, (_, _) => throw new HttpRequestException("No route to the host"));
        game.AllowErrors("Request error");
    }

    private static void Publish(Play game, string key, string text)
    {
        // The same date goes into the version list and into the sheet, so that both tell of one
        // and the same change.
        var modified = new JObject { ["date"] = "2026-06-01 08:00:00" };
        var versions = new JArray(new JObject { ["version"] = "1.0.0", ["last_translation_modification"] = modified });
        game.Network.Answer($"{Translations}{GameSettings.Current.TranslationKey}/versions", HttpStatusCode.OK, versions.ToString());
        // The real sheet is altered rather than replaced, so the other keys keep their texts.
        game.Network.Rewrite(Sheet, sheet =>
        {
            sheet["content"]![key] = text;
            sheet["meta"] = new JObject { ["last_modified"] = modified };
        });
    }
}
