/*
 * Checks the game data the server ships with and the loader that guards it. Data is the intact
 * set, and Data.With loads it with one file edited, so a fault shows as a ContentException from
 * With itself. The first two tests look at the configuration built from good data; the others
 * break one thing at a time and check that the message names it.
 */
using System.Reflection;
using Fernhollow.Model.Core.Config;
using Fernhollow.Server.Content;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using static Fernhollow.Server.Tests.Content.ShippedData;

namespace Fernhollow.Server.Tests.Content;

public sealed class GameDataTests
{
    [Fact]
    public void The_configuration_holds_every_value_and_every_table()
    {
        // Takes the name each property has in JSON, from its attribute if that gives one. A null
        // on the other side counts as not sent, so a forgotten table and a surplus key both fail
        // the comparison.
        var declared = from member in typeof(FernConfigData).GetProperties()
                       where !member.IsDefined(typeof(JsonIgnoreAttribute), inherit: false)
                       select member.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName ?? member.Name;
        var sent = from member in JObject.Parse(Data.ConfigJson).Properties()
                   where member.Value.Type != JTokenType.Null
                   select member.Name;

        Assert.Equal(declared.Order(), sent.Order());
    }

    [Fact]
    public void A_row_with_ranges_stands_for_many_and_its_series_follow_the_last_range()
    {
        var data = Data.With("EventCountPrices", rows => rows[0]!["PriceSC"] = JToken.Parse("{ From: 100, Times: 2, Plus: 4, Round: 10 }"));

        foreach (var biome in data.Config.Biomes.Keys)
        {
            // After n steps the price is 100 × 2ⁿ + 4 × n, rounded to tens at the end: 204, 408
            // and 812 become 200, 410 and 810. The series runs over the counts, so it starts again
            // at 100 in each biome.
            Assert.Equal([100, 200, 410, 810], data.Config.OrderedEventCountPrices[biome][1004].Values.Take(4).Select(row => row.PriceSC));
        }
    }

    /// <summary>
    /// The entry is a position counted from 0, but a message names a row by its key: the product
    /// whose Id is set to 1 is reported as row 1, and the first quest as row 3001. The value is
    /// parsed as JSON, so text needs quotes of its own.
    /// </summary>
    [Theory]
    [InlineData("garden/Products", 1, "Biome", "9", "row 2: Biomes has no 9")]
    [InlineData("garden/Products", 1, "Id", "1", "row 1: an earlier row has the same Id")]
    [InlineData("garden/Products", 1, "Prize", "5", "row 2: Could not find member 'Prize'")]
    [InlineData("garden/Products", 1, "Price", "'cheap'", "row 2: Could not convert")]
    [InlineData("garden/ProductUnlocks", 1, "Product", "77", "row 2: there is no product 77")]
    [InlineData("garden/Storage", 0, "Level", "1", "an earlier row already stands for 1")]
    [InlineData("garden/Storage", 1, "Each", "{ Level: [5, 1] }", "entry 2: the range of Level")]
    [InlineData("core/Levels", 49, "Level", "51", "row 50: it is missing")]
    [InlineData("core/Levels", 3, "RewardAvatars", "[404]", "row 4: there is no Avatar 404 to give")]
    [InlineData("quests/Quests", 0, "ProductsAmount", "[]", "row 3001: its lists differ in length")]
    [InlineData("quests/Quests", 1, "NextQuestId", "3001", "row 3001: its line does not lead to it, or runs in a circle")]
    [InlineData("quests/DailyQuests", 0, "Id", "3001", "row 3001: a quest of a line has the same id")]
    public void Broken_data_is_refused_with_its_file_and_row(string file, int entry, string key, string value, string problem)
    {
        var fault = Assert.Throws<ContentException>(() => Data.With(file, rows => rows[entry]![key] = JToken.Parse(value)));

        Assert.StartsWith($"data/{file}.json: ", fault.Message);
        Assert.Contains(problem, fault.Message);
    }

    [Fact]
    public void Missing_values_and_rows_and_repeated_keys_are_refused()
    {
        static string Refusal(Action load) => Assert.Throws<ContentException>(load).Message;

        // A value cannot be taken out of its property, so the property around it is removed.
        // Setting it to null would test something else.
        Assert.Contains("MarketFee is missing", Refusal(() => Data.With("trade/Tuning", values => values["MarketFee"]!.Parent!.Remove())));
        Assert.Contains("levels do not run from 1", Refusal(() => Data.With("community/DonationLevels", rows => rows[0]!["Level"] = 2)));
        Assert.Contains("protection has no animation", Refusal(() => Data.With("garden/BuffAnimations", rows => rows[0]!.Remove())));
        // The offer is found by name, so the order of the offers in the file does not matter.
        Assert.Contains("no GardenEvent 1004 to give", Refusal(() => Data.With("premium/Offers", offers =>
            offers.SelectToken("$[?(@.Name == 'MoleProtection')].Products[0].Entries")!.Replace(new JArray("1004")))));
        // Two offers sold for the same payment package could not be told apart by it, so the
        // second is refused.
        Assert.Contains("has its id or its package", Refusal(() => Data.With("premium/Offers", offers =>
        {
            var sold = offers.SelectTokens("$[?(@.PaymentPackage)]").ToList();
            sold[1]["PaymentPackage"] = sold[0]["PaymentPackage"];
        })));
        Assert.Contains("package tin is missing", Refusal(() => Data.With("premium/Tuning", values =>
            values["PiggybankPaymentPackageName"] = "tin")));
        // MarketFee already stands in trade/Tuning, and a value may come from one file only.
        Assert.Contains("in another file too", Refusal(() => Data.With("garden/Tuning", values => values["MarketFee"] = 1)));
        Assert.Contains("stands for UIBank", Refusal(() => Data.With("garden/PopupLayer", rows => rows[0]!["PopupName"] = "UIBank")));
        Assert.Contains("product 3 has no growing time", Refusal(() => Data.With("Research", plan => plan["GrowingSeconds"]!["3"] = 0)));
        // Json.NET by default lets the last of two equal keys win without a word, so DataFile has
        // to refuse them itself.
        Assert.StartsWith("a.json: ", Refusal(() => DataFile.Parse("a.json", "{ Id: 1, Id: 2 }")));
    }
}
