/*
 * Keeps count of what each plant is wanted for and decides from it which quests to hand in, which
 * customers to serve and whom to send away. WantedOf adds up the claims on a plant, while CanSpare
 * and CanSell test whether giving goods away leaves enough behind. HandIn, Sell and SendAway
 * return a Move or null, and the Move's delegate does the clicking later. Quests and customers are
 * read from the running game at each call, so a result holds only for the moment.
 */
using Fernhollow.Game.Core.Config.Display;
using Fernhollow.Game.Quests.Daily;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Quests;

namespace Fernhollow.Journeys.Playthrough;

// Customers and quests.
internal sealed partial class Gardener
{
    /// <summary>The units of a plant that are not given away unless more of it is growing.</summary>
    private const int SeedsKept = 3;

    /// <summary>
    /// Quest lines come before daily quests, so a search for the first match prefers them. The
    /// sequence is lazy and is built anew by each enumeration.
    /// </summary>
    private static IEnumerable<QuestPage> OpenQuests => SubModule_Quest.Instance.ActualQuestLines.Values.Select(QuestPage.Of)
        .Concat(SubModule_DailyQuest.Instance.ActualDailyQuests.Select(daily => new DailyQuestPage(daily.QuestId)))
        .Where(quest => quest.State == QuestState.Active);

    private IEnumerable<CustomerDataDefault> Buyers => game.Customers.OfType<CustomerDataDefault>();

    /// <summary>
    /// Needs of other types are dropped, so a quest without product needs gives an empty sequence,
    /// and a test with All passes for it.
    /// </summary>
    private static IEnumerable<KeyValuePair<int, int>> Goods(QuestPage quest) =>
        quest.Needs.Where(need => need.Type == NeededType.Product).Select(need => KeyValuePair.Create(need.Id, need.Amount));

    private static IEnumerable<NeedItem> QuestNeeds(NeededType type) =>
        OpenQuests.SelectMany(quest => quest.Needs).Where(need => need.Type == type);

    /// <summary>Chooses the monster plant, honey or snail product that a quest asks for.</summary>
    private Move? PickForQuest(NeededType type, int? selected) => QuestNeeds(type).ToList() is [var need, ..] && need.Id != selected
        ? new("pick", () => Pick(Config.Products[need.Id]), need.Id)
        : null;

    /// <summary>
    /// Claims are summed: two quests wanting 5 and 10 and a customer wanting 4 make 19, before
    /// guild and balloon are added. A plant missing from the balloon's order counts as 0.
    /// </summary>
    private int WantedOf(int plant) => OpenQuests.SelectMany(Goods).Concat(Buyers.SelectMany(buyer => buyer.Customer.RequiredProducts))
        .Where(goods => goods.Key == plant).Sum(goods => goods.Value) + GuildLacks(plant) + BalloonOrder.GetValueOrDefault(plant);

    /// <summary>
    /// While the plant grows on a field, the stock may go down to zero. Otherwise the seeds for
    /// three plantings must remain: at a planting cost of 1 and a stock of 10, giving 7 is allowed
    /// and giving 8 is not.
    /// </summary>
    private bool CanSpare(KeyValuePair<int, int> goods) =>
        game.Stock(goods.Key) - goods.Value >= (FieldsOf(goods.Key) > 0 ? 0 : SeedsKept * Config.Products[goods.Key].PlantingCost);

    /// <summary>The balloon's order is put by, and what a quest needs of a plant that cannot be grown again in this sitting.</summary>
    private bool CanSell(KeyValuePair<int, int> goods)
    {
        // The cast to a nullable int makes Max return null instead of throwing when no quest wants
        // the plant. The largest single need is taken, not the sum.
        var promised = OpenQuests.SelectMany(Goods).Where(need => need.Key == goods.Key).Max(need => (int?)need.Value) ?? 0;
        // A plant that ripens within the sitting can be grown again for the quest, so only the
        // balloon's share is kept. For a slower one, a sale of 4 with 5 for the balloon and 6
        // promised is tested as 15.
        var kept = BalloonOrder.GetValueOrDefault(goods.Key) + (Config.Products[goods.Key].Duration < SecondsLeft ? 0 : promised);
        return CanSpare(new(goods.Key, goods.Value + kept));
    }

    /// <summary>
    /// A customer who is still walking, fading, covered or without a figure cannot be clicked, and
    /// the pattern also fails on a null figure.
    /// </summary>
    private bool Stands(CustomerData customer) =>
        customer.CustomerObject is { IsMoving: false, Alpha: 1 } figure && game.CanClick(figure);

    private Move? HandIn() => OpenQuests.FirstOrDefault(quest => quest.CanBeSolved && Goods(quest).All(CanSpare)) is { } solved
        ? new(solved is DailyQuestPage ? "daily quest" : $"quest {solved.Id}", () => HandIn(solved), solved.Id)
        : null;

    private void HandIn(QuestPage quest)
    {
        game.Click(MainUI.Instance.QuestButton);
        // The quest button may show the list first; if it does not, the detail screen is expected
        // straight away.
        if (game.IsOpen<UIQuestMain>())
        {
            game.Click<QuestEntry>(row => row.Quest?.Id == quest.Id, game.Screen<UIQuestMain>());
        }

        QuestScreen detail = quest is SpecialQuestPage ? game.Screen<UISpecialQuestDetail>() : game.Screen<UIQuestDetail>();
        Pass(Glance);
        game.Click(detail.GetSolveButtonRect());
        Pass(Glance);
    }

    /// <summary>
    /// A buyer who can be served but does not stand yet is left for a later turn.
    /// </summary>
    private Move? Sell() => Buyers.FirstOrDefault(buyer => buyer.Customer.RequiredProducts.All(CanSell) && Stands(buyer)) is { } buyer
        ? new("sale", () => Tell(buyer, "SellCustomer"), buyer.CustomerId)
        : null;

    /// <summary>Makes room at a full fence by declining the offer, or the order that would take longest.</summary>
    private Move? SendAway()
    {
        // Waits until all customers stand, visitors with an offer included.
        if (!CustomerManager.Instance.IsFull || !game.Customers.All(Stands))
        {
            return null;
        }

        // An offer is declined before any order is touched. With 600 seconds left, a longest order
        // of 900 seconds is dismissed and one of 300 is kept; after the sitting has run out,
        // nobody is dismissed.
        return game.Customers.OfType<CustomerDataPremiumOffer>().FirstOrDefault() is { } visitor
            ? new("declined offer", () => Tell(visitor, "ClientOffer_Decline"))
            : Buyers.MaxBy(SecondsToFill) is { } buyer && SecondsLeft > 0 && SecondsToFill(buyer) > SecondsLeft
                ? new("dismissal", () => Tell(buyer, "SkipCustomer"), buyer.CustomerId)
                : null;
    }

    /// <summary>
    /// The slowest of the goods decides. Goods that can be sold now take no time, and a missing
    /// licence counts as the longest wait, which makes that buyer the first to go.
    /// </summary>
    private float SecondsToFill(CustomerDataDefault buyer) =>
        buyer.Customer.RequiredProducts.Max(goods => CanSell(goods) ? 0
            : game.User.LacksLicence(Config.Products[goods.Key]) ? float.MaxValue
            : Config.Products[goods.Key].Duration);

    /// <summary>
    /// The answer is the text key of a button on the customer's screen, which lets sale, refusal
    /// and dismissal share these clicks.
    /// </summary>
    private void Tell(CustomerData customer, string answer)
    {
        game.Click(customer.CustomerObject);
        var screen = game.Screen<UICustomer>();
        Pass(Thought);
        game.ClickText(answer, screen);
        game.WaitUntilClosed<UICustomer>();
    }
}
