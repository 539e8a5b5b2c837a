/*
 * Shows whose park is being visited and how far the coin hunt has come. Initialize connects the
 * buttons and the manager's coin event; Open then sets the name and starting count for one visit.
 * Open and OnCollect both hand a count to Show, which compares it with the configured limit and
 * settles the counter, the done mark and the buttons to offer.
 */
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Hud;

/// <summary>The heads-up display of a friend's park: whose it is, the coins found so far, and the ways onward.</summary>
public sealed class ParkVisitUI : Node
{
    private readonly Label _header = new Label(TextStyle.Title).OneLine().Literal();
    private readonly Label _coins = new Label(TextStyle.Heading).OneLine();
    private readonly Icon _collected = new(IconSize.Small, KitArt.Done);

    public ParkVisitUI()
    {
        FindCoinButton.Icon.Sprite = Art.Get("Park/Magnifier");
        NextFriendButton.Icon.Sprite = KitArt.Right;
        this.Fill().With(
            new Column
            {
                Spacing = Gap.Small,
                Children =
                [
                    new Panel(Plate.Raised(Palette.Green, 64)) { Padding = new Insets(Gap.Huge, 30, Gap.Huge, 46), Children = [_header] },
                    new Pill { new ProductIcon(IconSize.Small, CurrencyIds.RainbowCoins), _coins, _collected },
                ],
            }.AtMost(MainScene.PortraitWidth - Gap.Large).At(Anchor.Top, y: -Gap.Large),
            new Row { Spacing = Gap.Medium, Children = [GardenSelectionButton, FriendsButton, FindCoinButton, NextFriendButton] }
                .At(Anchor.Bottom, y: Gap.Large));
    }

    public HudButton GardenSelectionButton { get; } = new("GardenSelection", "Hud_Gardens", Side) { Style = ButtonStyle.Blue };

    public HudButton FriendsButton { get; } = new("Relationships", "Hud_Friends", Side) { Style = ButtonStyle.Blue };

    public HudButton FindCoinButton { get; } = new(null, "VisitFriend_FindCoin", Side) { Style = ButtonStyle.Gold };

    public HudButton NextFriendButton { get; } = new(null, "VisitFriend_Next", Side) { Style = ButtonStyle.Green };

    /// <summary>
    /// Read while the buttons are being created, so their size follows the orientation at that
    /// moment: 264 in landscape, 220 otherwise.
    /// </summary>
    private static float Side => GameSettings.Current.Landscape ? 264 : 220;

    private static int Limit => ConfigManager.Config.VisitParkCollectCurrencyLimit;

    private static ParkManager Manager => ParkManager.Instance;

    public void Initialize()
    {
        GardenSelectionButton.Clicked.Add(() => GardenManager.Instance.OpenGardenSelection(GardenType.Normal));
        FriendsButton.Clicked.Add(() => UIFriends.Open());
        FindCoinButton.Sounds(SoundName.ButtonSquare).Clicked.Add(FindNextPot);
        NextFriendButton.Sounds(SoundName.ButtonSquare).Clicked.Add(Manager.VisitNextFriend);
        Manager.EventRainbowCoinCollected += OnCollect;
    }

    public void Open(ParkVisitResponseData visit)
    {
        _header.Text = visit.UserName ?? "";
        // A visit that may not collect starts at the limit, which makes Show present it as
        // finished. With a limit of 10, the others start at "0 / 10".
        Show(visit.CanCollect ? 0 : Limit);
    }

    private static void FindNextPot()
    {
        var view = ParkStage.Instance.View;
        // Squared distances sort the same way as real ones, so no root is needed. A null result,
        // as when there is no world, leaves the view where it is. Once the view rests on a coin,
        // that coin is the nearest, so another press stays with it for as long as it is in the
        // list.
        if (Manager.World?.RainbowCoins.MinBy(coin => Vector2.DistanceSquared(coin.Position, view.Focus)) is { } nearest)
        {
            view.Focus = nearest.Position;
        }
    }

    private void OnCollect(int total)
    {
        Show(total);
        // Congratulates here and not in Show, so that opening a park with nothing left to collect
        // does not set off the message.
        if (total >= Limit)
        {
            FlyingTextService.Instance.SpawnFlyingTextCongratulations("VisitFriend_AllCollected".Translate());
        }
    }

    private void Show(int found)
    {
        // Searching and moving on take turns. With a limit of 10, a count of 4 gives "4 / 10" and
        // the find button; a count of 10 gives the finished text and the next button, provided
        // that the manager knows a next friend.
        var isDone = found >= Limit;
        _coins.Text = isDone ? "VisitFriend_AlreadyCollected".Translate() : $"{found} / {Limit}";
        _collected.Active = isDone;
        FindCoinButton.Active = !isDone;
        NextFriendButton.Active = isDone && Manager.NextFriendId is not null;
    }
}
