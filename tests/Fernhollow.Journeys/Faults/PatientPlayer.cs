using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Premium.Shop.Entries;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Trade;

namespace Fernhollow.Journeys.Faults;

/// <summary>Gardens, sells, hands in quests and buys, with the mouse alone, and takes whatever screen comes up in their stride.</summary>
public sealed class PatientPlayer(Play game, Random chance)
{
    private const string Pay = "LocalStore_Buy";
    private const int MostRecoverySeconds = 150;

    // Longer than the pauses between two batches and between two tries of a receipt.
    private static readonly TimeSpan s_longestPause = TimeSpan.FromSeconds(22);

    private static readonly string[] s_waysOn = ["Button_OkayErrorPopup", "Button_ReloadGame", "Button_LevelUp", "btn_ok", "skip"];
    private static readonly string[] s_deals = ["SellCustomer", "Quest_SolveButton", Pay];

    /// <summary>How often the player has agreed to pay in the store.</summary>
    public int Payments { get; private set; }

    /// <summary>Whether the game runs, with no call under way and no trouble on the screen.</summary>
    public bool IsInPlay => game.IsPlaying && GameManager.SaveModule.IsIdle && game.Host.PendingRequests == 0
        && !game.IsOpen<UIError>() && !game.IsOpen<UINeedReload>();

    private bool IsGardenOpen => game.IsPlaying && GameManager.IsStageFree && game.CanClick(MainUI.Instance.SettingsButton);

    public void Move()
    {
        if (IsGardenOpen)
        {
            MoveInGarden();
        }
        else if (chance.Next(4) == 0 || !ClickAny(Deals()))
        {
            ClickAny(WaysOn());
        }

        game.Step(TimeSpan.FromSeconds(0.3));
        game.Step(chance.Next(1, 5));
    }

    /// <summary>Finds the way back to the garden and stays until the last batch and the last retry have been answered.</summary>
    public void ComeToRest() => StayWhile(() => IsInPlay && IsGardenOpen);

    /// <summary>The same, wherever the player is.</summary>
    public void OutlastRetries() => StayWhile(() => IsInPlay);

    /// <summary>Clicks only what leads back to the garden, and fails unless that brings the goal about.</summary>
    public void FindWayBack(Func<bool> goal)
    {
        for (var giveUp = game.Clock.GetUtcNow().AddSeconds(MostRecoverySeconds); !goal(); game.Step(4))
        {
            Assert.True(game.Clock.GetUtcNow() < giveUp, $"There is no way on from: {string.Join(" | ", game.ShownTexts())}");
            ClickAny(WaysOn());
            game.Step(TimeSpan.FromSeconds(0.9));
        }
    }

    private void StayWhile(Func<bool> isCalm)
    {
        var busyAt = game.Clock.GetUtcNow();
        FindWayBack(() =>
        {
            busyAt = isCalm() ? busyAt : game.Clock.GetUtcNow();
            return game.Clock.GetUtcNow() - busyAt > s_longestPause;
        });
    }

    private void MoveInGarden()
    {
        var hud = MainUI.Instance;
        switch (chance.Next(12))
        {
            case < 4:
                game.Drag(AnyField(), AnyField());
                break;
            case < 7:
                ClickAny(game.Customers.Select(customer => customer.CustomerObject).OfType<Node>());
                break;
            case < 9:
                game.Step(TimeSpan.FromSeconds(GameManager.SaveModule.IsIdle ? chance.Next(40) : 1));
                break;
            default:
                ClickAny([hud.QuestButton, hud.PremiumButtonTop, .. Named("Bank")]);
                break;
        }

        Vector2 AnyField() => game.Fields[chance.Next(game.Fields.Length)].WorldCenter;
    }

    private IEnumerable<Node> Deals() =>
    [
        .. Saying(s_deals),
        .. game.FindAll<QuestEntry>().Where(entry => game.Shows("100 %", entry)),
        .. game.FindAll<OfferEntryPayment>().Take(1).SelectMany(entry => entry.FindAll<Button>()),
        .. Named("Exchange 2").SelectMany(entry => entry.FindAll<Button>()),
        .. game.FindAll<UISimplePopup>().Select(question => question.AcceptButton),
    ];

    private IEnumerable<Node> WaysOn() => [.. Saying(s_waysOn), .. Named("Close")];

    private List<Node> Named(string name) => game.FindAll<Node>().FindAll(node => node.Name == name);

    private IEnumerable<Node> Saying(string[] keys)
    {
        // A start shows no button before its texts have arrived.
        var texts = keys.Select(key => key.Translate());
        return game.FindAll<Button>().Where(button => game.ShownTexts(button).Exists(texts.Contains));
    }

    private bool ClickAny(IEnumerable<Node> wanted)
    {
        if (wanted.Where(game.CanClick).ToList() is not { Count: > 0 } open)
        {
            return false;
        }

        var target = open[chance.Next(open.Count)];
        if (target is Button button && Saying([Pay]).Contains(button))
        {
            button.Clicked.Add(CountPayment);
        }

        game.ClickAt(game.PointToClick(target));
        (target as Button)?.Clicked.Remove(CountPayment);
        return true;
    }

    private void CountPayment() => Payments++;
}
