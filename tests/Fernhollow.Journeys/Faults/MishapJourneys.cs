using System.Net;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Garden;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Journeys.Faults;

/// <summary>Single faults at moments that chance seldom hits.</summary>
[Untold]
public sealed class MishapJourneys
{
    private const int Carrot = 1;
    private const string Apply = "api/garden/apply", ImpossibleDate = "/Date(999999999999999)/";

    [Fact]
    public void A_sale_does_not_overtake_the_dropped_harvest_that_it_needs()
    {
        using var game = HarvestForCustomer();
        const int Tries = 4;
        var tries = 0;
        game.Network.Intercept(Apply, (_, askServer) => ++tries < Tries ? throw new HttpRequestException("Dropped") : askServer());
        game.ClickText("SellCustomer", game.Greet(game.Customers.Single(customer => customer.CustomerId == "customer-0")));
        game.Screen<UICustomerReward>(seconds: 10);
        Assert.Equal(Tries, tries);
    }

    [Fact]
    public void A_call_whose_answers_are_all_lost_leads_to_a_restart_since_the_server_may_have_booked_it()
    {
        using var game = HarvestForCustomer();
        var coins = game.Coins;
        game.SendBatch();
        game.Network.Intercept(Model.Trade.ApiCalls_Customer.CustomerComplete.Path, (_, askServer) =>
        {
            askServer();
            throw new HttpRequestException("Dropped");
        });
        game.ClickText("SellCustomer", game.Greet(game.Customers.Single(customer => customer.CustomerId == "customer-0")));
        game.Click("Restart", game.Screen<UINeedReload>(seconds: 15));
        game.WaitForReload();
        Assert.True(game.Coins > coins);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_call_that_breaks_down_in_a_way_of_its_own_leads_to_a_restart_and_costs_nothing(bool isAnswered)
    {
        using var game = Play.AfterTutorial();
        game.AllowErrors("Ticks must be between");
        if (isAnswered)
        {
            game.Network.Rewrite(Apply, json => json["UtcTime"] = ImpossibleDate);
        }
        else
        {
            game.Network.Intercept(Apply, (_, _) => throw new ArgumentException(null));
        }

        game.Work(game.Fields[0]);
        game.SendBatch();
        var screen = game.Screen<UINeedReload>(seconds: 15);
        game.Network.Restore();
        game.Click("Restart", screen);
        game.WaitForReload();
        Assert.Equal(FieldState.Dry, game.Fields[0].FieldState);
    }

    [Fact]
    public void The_search_for_a_lost_server_outlasts_an_answer_that_breaks_down()
    {
        using var game = Play.AfterTutorial();
        game.AllowErrors("Ticks must be between");
        game.Network.Answer("api/", HttpStatusCode.BadGateway);
        game.Work(game.Fields[0]);
        game.SendBatch();
        game.Screen<UIError>(seconds: 15);
        game.Network.Rewrite(Model.Core.ApiCalls.Alive, json => json["UtcTime"] = ImpossibleDate);
        game.Wait(30);
        game.Network.Restore();
        game.WaitForReload();
        Assert.Equal(FieldState.Finished, game.Fields[0].FieldState);
    }

    [Fact]
    public void A_feature_that_cannot_save_holds_up_neither_the_others_nor_a_restart()
    {
        using var game = Play.AfterTutorial();
        game.AllowErrors(nameof(NotSupportedException));
        var saved = 0;
        GameManager.AddISaveLoad(new Saver(() => throw new NotSupportedException()));
        GameManager.AddISaveLoad(new Saver(() => saved++));
        GameManager.SaveModule.RaiseNeedReload("old_config");
        game.Click("Restart", game.Screen<UINeedReload>());
        game.WaitForReload();
        Assert.NotEqual(0, saved);
    }

    [Fact]
    public void A_start_whose_version_check_fails_goes_no_further()
    {
        using var game = Play.AfterTutorial();
        game.Quit();
        game.Network.Answer(Model.Core.Config.ApiCalls_Config.ConfigVersion, HttpStatusCode.NotFound);
        game.Launch();
        var screen = game.Screen<UINeedReload>(seconds: 15);
        game.Network.Restore();
        game.Click("Restart", screen);
        game.WaitForReload();
    }

    [Fact]
    public void The_garden_list_does_not_stay_locked_over_a_town_that_was_already_opening()
    {
        using var game = Play.AfterTutorial(LateProfile.Arrange);
        game.Click(MainUI.Instance.CityButton);
        GameManager.OpenPopup<UIGardenSelection>(new GardenSelectionPopUpData(GardenType.Normal));
        game.WaitUntilClosed<UIGardenSelection>();
        game.LeaveTown();
    }

    [Fact]
    public void The_restart_screen_outlasts_whatever_closes_all_screens()
    {
        using var game = Play.AfterTutorial();
        game.Work(game.Fields[0]);
        game.Network.Answer(Apply, HttpStatusCode.InternalServerError);
        game.SendBatch();
        GameManager.PopUpModule.CloseAllPopups();
        game.Wait(1);
        game.Click("Restart", game.Screen<UINeedReload>());
        game.WaitForReload();
    }

    [Fact]
    public void A_refused_first_start_is_begun_again_and_brings_the_starting_grant()
    {
        using var game = new Play();
        game.Network.Refuse("api/user/load", "invalid_request");
        game.Launch();
        game.Screen<UIError>();
        game.Network.Restore();
        game.Network.Answer("api/user/reward", HttpStatusCode.InternalServerError);
        game.Click("OK");

        // Opening this screen saves, after which the player no longer counts as new.
        game.Screen<UINeedReload>(seconds: 15);
        game.Network.Restore();
        game.Click("Restart");
        game.WaitForReload();
        Assert.Single(game.OnServer(player => player.User.Rewards));
    }

    [Fact]
    public void Each_file_of_the_profile_may_be_cut_short_on_its_own()
    {
        using var game = HarvestForCustomer();
        var player = game.User.Id;
        game.Quit();
        game.AllowErrors("Error reading gamestats offlinedata");
        var files = Directory.GetFiles(game.Host.Options.ProfileFolder, "*", SearchOption.AllDirectories).Order().ToList();
        Assert.NotEmpty(files);
        foreach (var (file, whole) in files.ToDictionary(path => path, File.ReadAllBytes))
        {
            // In the middle, and in the checksum that ends a packed file.
            foreach (var kept in new[] { whole.Length / 2, whole.Length - 3 })
            {
                File.WriteAllBytes(file, [.. whole.Take(kept)]);
                game.RestartHost();
                game.Start();
                Assert.Equal(player, game.User.Id);
                Assert.True(GameManager.IsStageFree && PaymentManager.Instance.Initialized, $"{file} was cut to {kept} bytes.");
                game.Quit();
            }
        }
    }

    [Fact]
    public void Each_file_may_be_held_by_another_program()
    {
        using var game = HarvestForCustomer();
        game.Quit();
        game.AllowErrors("Error reading gamestats offlinedata");
        foreach (var file in Directory.GetFiles(game.Host.Options.ProfileFolder, "*", SearchOption.AllDirectories).Order().ToList())
        {
            // Neither read nor replaced, as by a virus scanner.
            using (File.Open(file, FileMode.Open, FileAccess.Read, FileShare.None))
            {
                var draft = Directory.CreateDirectory($"{file}.new");
                game.RestartHost();
                game.Start();
                Assert.True(GameManager.IsStageFree, $"{file} is held.");
                game.WaitUntil(() => PaymentManager.Instance.Initialized, what: $"the shop is open while {file} is held");
                game.Quit();
                draft.Delete();
            }
        }
    }

    [Theory, InlineData("a text"), InlineData("nothing"), InlineData("ids that the data has lost")]
    public void Each_save_blob_may_hold_what_the_game_cannot_use(string content)
    {
        using var game = Play.AfterTutorial(LateProfile.Arrange);
        game.Quit();
        game.AllowErrors("Problem with");
        game.AllowErrors("Error trying to get ContestNotificationData");
        var whole = game.OnServer(player => player.Blobs.ToDictionary(blob => blob.Key, blob => blob.Value.ToString()));
        Assert.NotEmpty(whole);
        foreach (var damaged in whole.Keys)
        {
            game.OnServer(player => whole.ToList().ForEach(blob =>
                player.Blobs[blob.Key] = blob.Key == damaged ? Damage(JObject.Parse(blob.Value)) : JObject.Parse(blob.Value)));
            game.Launch();
            game.WaitUntil(() => game.IsPlaying, what: $"the game starts with {content} in {damaged}");
            game.Kill();
        }

        JObject Damage(JObject blob) => content == "ids that the data has lost" ? (JObject)LoseIds(blob)
            : new(blob.Properties().Select(member => new JProperty(member.Name, content == "nothing" ? null : content)));
    }

    private static JToken LoseIds(JToken stored)
    {
        const int Lost = 99_999;
        return stored switch
        {
            JObject blob => new JObject(
                blob.Properties().DistinctBy(NewName).Select(member => new JProperty(NewName(member), LoseIds(member.Value)))),
            JArray items => new JArray(items.Select(LoseIds)),
            { Type: JTokenType.Integer } => Lost,
            _ => stored,
        };

        static string NewName(JProperty member) => int.TryParse(member.Name, out _) ? $"{Lost}" : member.Name;
    }

    private sealed class Saver(Action save) : ISaveLoad
    {
        public void Load() { }

        public void Initialize() { }

        public void Save() => save();
    }

    private static Play HarvestForCustomer()
    {
        const int Held = 10;
        var game = Play.AfterTutorial(player =>
        {
            player.User.Level = 10;
            player.Stock.Entry(Carrot).Amount = Held;
            player.LineUp(new Dictionary<int, int> { [Carrot] = Held + 1 });
        });
        game.Work(game.Fields[0..6]);
        game.WaitUntilRipe();
        game.SendBatch();
        game.Work(game.Fields[0..6]);
        return game;
    }
}
