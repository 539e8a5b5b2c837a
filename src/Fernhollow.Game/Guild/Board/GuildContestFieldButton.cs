/*
 * Runs one field of the contest board: it derives the field's state from its data and turns a
 * click into the move that fits, be it donating, buying, placing or removing a helper. Each move
 * raises Moving, posts through Guilds, and once booked changes _data locally and calls Finish,
 * which redraws and raises Moved. A refused move doesn't come back here; the overview listens for
 * the failure and reloads the board. SetData replaces _data whenever the board is loaded.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Board;

/// <summary>What a click on a field would do.</summary>
public enum ContestFieldState { Free, Cooldown, Locked, HCLocked, FreeBooster, OccupiedBooster }

/// <summary>One field of the contest board, which takes a donation or a helper.</summary>
public sealed partial class GuildContestFieldButton : CardButton
{
    private readonly int _contestId;
    private readonly int? _price;
    private readonly DataGuildContestField _config;
    private readonly List<FieldDirection> _paths;
    /// <summary>
    /// Holds a blank field until the first SetData. Moves change this object in place, so it runs
    /// ahead of the server's data until the next load.
    /// </summary>
    private GuildContestFieldData _data = new();
    /// <summary>
    /// The state last drawn, which can lag behind FieldState when a cooldown runs out between two
    /// redraws.
    /// </summary>
    private ContestFieldState _shown;

    public GuildContestFieldButton(DataGuildContests contest, int position, Vector2 size, GuildContestArrowField arrowField)
    {
        var map = ConfigManager.Config.GuildContestMap[contest.MapId];
        _contestId = contest.Id;
        // The map holds a field id for each position; the id then leads to the configuration, so
        // several positions can share one.
        _config = ConfigManager.Config.GuildContestFields[map.Fields[position]];
        _price = map.PriceOf(position);
        var openers = map.UnlockChain.GetValueOrDefault(position, []);
        // One arrow for each field that leads to this one. Where DirectionOf finds no direction
        // the result is null, and OfType drops it.
        _paths = [.. openers.Select(from => BoardRules.DirectionOf(from, position)).OfType<FieldDirection>()];
        (FieldId, ArrowField) = (position, arrowField);
        Build(size);
        Clicked.Add(AsMember(OnClick));
        // A cooldown ends by the clock alone, with no event, so the field has to look for itself.
        Add(new SecondTicker(CountDown));
    }

    /// <summary>A move has been posted, and the board is to wait for it.</summary>
    public event Action? Moving;

    /// <summary>The move is booked; true if only the server knows what else it has changed.</summary>
    public event Action<bool>? Moved;

    public int FieldId { get; }

    public GuildContestArrowField ArrowField { get; }

    /// <summary>
    /// The order matters: the lock is checked before the cooldown, and the cooldown before the
    /// booster. A locked field with a price of 50 is HCLocked; with a price of 0 or null it is
    /// Locked. Unlocked is ignored for booster fields. A null cooldown compares as false and so
    /// counts as over.
    /// </summary>
    public ContestFieldState FieldState => (_config.IsBooster(), _data) switch
    {
        (false, { Unlocked: false }) => _price > 0 ? ContestFieldState.HCLocked : ContestFieldState.Locked,
        _ when _data.Cooldown > FernDateTime.UtcNow => ContestFieldState.Cooldown,
        (false, _) => ContestFieldState.Free,
        (true, var data) => data.Booster is null ? ContestFieldState.FreeBooster : ContestFieldState.OccupiedBooster,
    };

    private BoosterKind Helpers => BoosterKind.Of(_config.FieldType);

    public void SetData(GuildContestFieldData fieldData)
    {
        _data = fieldData;
        SetView();
    }

    private void CountDown()
    {
        // Testing the drawn state, not FieldState, gives one last redraw after the cooldown has
        // passed. That redraw changes _shown, and the ticks then do nothing.
        if (_shown == ContestFieldState.Cooldown)
        {
            SetView();
        }
    }

    private void OnClick()
    {
        // Reads the state afresh rather than from _shown, so a click acts on the present. Locked
        // and Cooldown have no case and do nothing.
        switch (FieldState)
        {
            case ContestFieldState.Free:
                var need = NeededData.Of(_config.Need(_config.MaxAmount));
                // UIDonate calls OnDonate as it closes, and only if the player confirmed an
                // amount.
                GameManager.OpenPopup<UIDonate>(new GuildDonationPopupData(need, _data.Progress, OnDonate));
                break;
            case ContestFieldState.HCLocked when _price is { } price:
                Buy(price);
                break;
            case ContestFieldState.FreeBooster:
                Helpers.Pick(Place);
                break;
            case ContestFieldState.OccupiedBooster when _data.Booster is { } booster:
                AskToRemove(booster);
                break;
        }
    }

    // Others give too, so any donation may be the one that fills the field.
    private void OnDonate(int amount)
    {
        Moving?.Invoke();
        Guilds.DonateContest(_contestId, FieldId, _config, amount, taken =>
        {
            // Adds what was taken, which the answer reports separately from the amount offered.
            _data.Progress += taken;
            Finish(reload: true);
        });
    }

    private void Buy(int price)
    {
        // The right is checked first, so a member without it never reaches the check of the price.
        if (this.CheckRight(MemberRight.edit_guild) && GuildCurrencyButton.CanPay(CurrencyIds.Premium, price))
        {
            Moving?.Invoke();
            Guilds.BuyContestField(_contestId, FieldId, price, () =>
            {
                _data.Unlocked = true;
                Finish();
            });
        }
    }

    private void Place(int helperId)
    {
        Moving?.Invoke();
        Guilds.PlaceContestBooster(_contestId, FieldId, _config.FieldType, helperId, boost =>
        {
            // Marked only once the server has booked the placing, so a refused move leaves the
            // helper free.
            Helpers.Mark(helperId, true);
            _data.Place(_config.FieldType, helperId, boost, GameManager.User.UserName);
            Finish();
        });
    }

    private void AskToRemove(BaseGuildContestBoosterData booster)
    {
        // Ownership is judged by user name, the same value that Place stores with the booster.
        var isOwn = booster.Username == GameManager.User.UserName;
        if (!isOwn && !Guilds.HasRight(MemberRight.edit_guild))
        {
            UIInfoPopup.Tell("guild_insufficientrank".Translate(), "guild_insufficientrank_description".Translate());
            return;
        }

        GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
        {
            HeaderTranslationTag = "guildcontest_removebooster_header",
            DescriptionTranslationTag = "guildcontest_removebooster_description",
            AcceptTranslationTag = "yes",
            DeclineTranslationTag = "no",
            AcceptAction = AsMember(() => Remove(isOwn ? booster.ContentId : null)),
            CloseOnAccept = true,
            CloseOnDecline = true,
            DisableCloseButton = true,
        });
    }

    private void Remove(int? ownHelperId)
    {
        Moving?.Invoke();
        Guilds.RemoveContestBooster(_contestId, FieldId, _config.FieldType, () =>
        {
            if (ownHelperId is { } id)
            {
                Helpers.Mark(id, false);
            }

            // The field has one slot for each kind; clearing all three empties it without asking
            // for the type.
            _data.Dwarf = null;
            _data.Bee = null;
            _data.Snail = null;
            // Set from the local clock so that the countdown starts at once: with CooldownMinutes
            // at 30, a removal at 12:00 lasts until 12:30.
            _data.Cooldown = FernDateTime.UtcNow.AddMinutes(_config.CooldownMinutes);
            Finish();
        });
    }

    private void Finish(bool reload = false)
    {
        // Redraws first, so listeners to Moved find the field already up to date.
        SetView();
        Moved?.Invoke(reload);
    }
}
