/*
 * Drives one button of the buff list through three states: running with a countdown, owned, and
 * for sale. Both public setters lead to Show, which stores what the entry stands for and calls
 * Refresh. From then on the ticker repeats Refresh, which works out the state afresh from the
 * clock, the garden's protection status and the inventory. Open uses the same stored values to
 * choose between the shop and the item's popup.
 */
using System.Globalization;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Garden.Buffs;

/// <summary>One buff in the garden list: it counts down while the buff runs, and otherwise offers to buy or use it.</summary>
public sealed class BuffEntry : BaseButton
{
    private const string Still = "BuffEntry_None";

    // The nearer the end, the faster the icon beats.
    private static readonly (string Clip, int SecondsLeft, float Beat)[] s_pulses =
        [("BuffEntry_Fast", 60, 0.4f), ("BuffEntry_Normal", 600, 0.8f), ("BuffEntry_Slow", 1800, 1.6f)];

    private readonly ClipPlayer _animation = new();
    private string _offerId = "";
    /// <summary>
    /// Until Show sets it this is DateTime.MinValue, so an entry that is not filled yet counts as
    /// not running.
    /// </summary>
    private DateTime _endDate;
    /// <summary>
    /// Null marks the customer buff, which has no garden event behind it.
    /// </summary>
    private int? _eventId;

    public BuffEntry()
    {
        Compact();
        Icon.Sized((float)IconSize.Small).Active = true;
        Label.OneLine();
        _animation.Add(new Clip(Still, 1, _ => Icon.Scale = Vector2.One));
        foreach (var (clip, _, beat) in s_pulses)
        {
            _animation.Add(new Clip(clip, beat, t => Icon.Scale = new Vector2(1 + (0.2f * Ease.Hump(t)))) { Loops = true });
        }

        this.AtLeast(440, 150).With(_animation, new SecondTicker(Refresh));
        Clicked.Add(Open);
    }

    /// <summary>Names the buff; the owner puts it above the button.</summary>
    public Label Caption { get; } = new Label(TextStyle.Hint).OneLine();

    private bool IsInInventory => SubModule_Inventory.Instance.GetInventoryItemAmount(InventoryItemType.Offer, _offerId) > 0;

    /// <summary>Shows the protection against a garden event.</summary>
    public void SetBuffEntry(int id, DateTime endDate) =>
        Show(id, ConfigManager.Config.Events[id].PremiumOfferId ?? "", $"icon_{id}_on", endDate);

    /// <summary>Shows the time without pauses between customers, which an offer sells.</summary>
    public void SetCustomerBuffEntry(string id, DateTime endDate) => Show(eventId: null, id, "Icon_Unendlich_Kunden", endDate);

    /// <summary>
    /// The fields must be set before Refresh, which reads them.
    /// </summary>
    private void Show(int? eventId, string offerId, string icon, DateTime endDate)
    {
        _eventId = eventId;
        _offerId = offerId;
        _endDate = endDate;
        Name = eventId is null ? "Buff customers" : $"Buff {eventId}";
        Caption.Text = $"BuffEntry_Caption_{eventId?.ToString(CultureInfo.InvariantCulture) ?? "Customers"}".Translate();
        Icon.Sprite = SpriteService.GetSprite(SpriteAtlasName.MainElementsAtlas, icon);
        Refresh();
    }

    private void Refresh()
    {
        var left = (_endDate - FernDateTime.UtcNow).TotalSeconds;
        // A garden protection must have time left and also be reported as active; the customer
        // buff goes by time alone.
        var runs = left > 0 && (_eventId is not { } id || SubModule_Garden.Instance.GetProtectionStatus(id));
        var isOwned = runs || IsInInventory;
        SetButtonStyle(isOwned ? ButtonStyle.Blue : ButtonStyle.Green);
        Icon.GreyScale = !isOwned;
        // Drops the fraction of a second, and turns a span too long for an int into int.MaxValue
        // instead of overflowing.
        Text = runs ? TimeHelper.GetThreeTimeString(int.CreateSaturating(left))
            : (isOwned ? "BuffEntry_Inventory" : "BuffEntry_Buy").Translate();

        // The first match wins, so s_pulses must stay sorted by rising SecondsLeft: 45 seconds
        // gives the fast clip, 300 the normal one, 1200 the slow one. Above 1800 Find returns a
        // default tuple, whose null Clip means no pulse.
        var clip = runs ? Array.Find(s_pulses, pulse => left <= pulse.SecondsLeft).Clip : null;
        if (clip is null)
        {
            _animation.Sample(Still, 0);
        }
        else if (!_animation.IsPlaying(clip))
        {
            // Started only on a change, since a restart at every tick would cut the 1.6-second
            // beat short.
            _animation.Play(clip);
        }
    }

    private void Open()
    {
        // Only the customer buff leads to the shop, and it does so even while running if none is
        // in stock. A garden protection opens its item popup whether owned or not.
        if (_eventId is null && !IsInInventory)
        {
            UIPremiumShop.Open(UIPremiumShop.GeneralTab);
        }
        else
        {
            GameManager.OpenPopup<UIInventoryItem>(new InventoryItemPopupData(_offerId, _endDate));
        }
    }
}
