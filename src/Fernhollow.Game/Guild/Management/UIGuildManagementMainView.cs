/*
 * Shows the guild's settings and upgrades as rows, each with its present state and a control to
 * change or buy it. SetView reads the guild and the configuration again and binds the controls
 * anew, so it has to run after each change. Changes go out through Send, which hands them to the
 * owner's send action; name, tag, emblem and colour first open a popup, whose result comes back to
 * Send. The boost row is also redrawn by a ticker, because its time runs on without any event.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Management;

/// <summary>Member slots, the way of joining, name, tag, emblem, colour and the quest boost.</summary>
public sealed class UIGuildManagementMainView : ScrollArea
{
    private readonly Action<Action> _send;
    private readonly SettingRow<GuildCurrencyButton> _members = new("Guild_GetMoreMember", GuildArt("Members"));
    private readonly SettingRow<Switch> _status = new(null, GuildArt("Letter"));
    private readonly SettingRow<GuildCurrencyButton> _name = new("Guild_ChangeName", GuildArt("Management"));
    private readonly SettingRow<GuildCurrencyButton> _tag = new("Guild_ChangeTag", GuildArt("Tag"));
    private readonly SettingRow<GuildCurrencyButton> _logo = new("Guild_ChangeLogo", SpriteService.IconOf(CurrencyIds.GuildPoints));
    private readonly SettingRow<GuildCurrencyButton> _color = new("Guild_ChangeColor", GuildArt("Paints"));
    private readonly SettingRow<GuildCurrencyButton> _boost = new("Guild_QuestBoost", GuildArt("Quest"));

    /// <param name="send">Posts a call, and locks the screen until its answer.</param>
    public UIGuildManagementMainView(Action<Action> send)
    {
        _send = send;
        // Emblem and colour have no value to put into words, so their detail lines stay hidden.
        _logo.Detail.Active = _color.Detail.Active = false;
        // Added once here, and not in SetView, so that refreshing does not pile up handlers.
        _status.Control.ValueChanged.Add(_ => ToggleGuildStatus());
        this.With(_members, _status, _name, _tag, _logo, _color, _boost, new SecondTicker(AsMember(SetQuestBoost)));
    }

    private static FernConfigData Config => ConfigManager.Config;

    public void SetView()
    {
        (_name.Detail.Text, _tag.Detail.Text) = (OwnGuild.Name, OwnGuild.Tag);
        // The handler reads the name when it is clicked, so the popup starts from the guild's name
        // at that moment.
        _name.Control.SetButton(
            () => EditText(OwnGuild.Name, Guilds.EditGuildName), Config.NameEditCurrency, Config.NameEditCurrencyAmount);
        _tag.Control.SetButton(() => EditText(OwnGuild.Tag, Guilds.EditGuildTag), Config.TagEditCurrency, Config.TagEditCurrencyAmount);
        _logo.Control.SetButton(OpenEditLogo, Config.LogoEditCurrency, Config.LogoEditCurrencyAmount);
        // Opening the choice is free because the price depends on the colour that is picked there.
        _color.Control.SetFreeButton(OpenEditColor, "Guild_Choose".Translate());
        SetMoreMemberButton();
        SetToggle();
        SetQuestBoost();
    }

    /// <summary>
    /// Popups call this some time after they were opened, so AsMember is applied when the change is
    /// sent and not only when the popup opens.
    /// </summary>
    private void Send(Action post) => AsMember(() => _send(post))();

    /// <summary>
    /// The popup waits for the answer on its own, and Send makes the management screen wait too.
    /// IsLong is left at false, so name and tag get the single line.
    /// </summary>
    private void EditText(string text, Action<string> edit) =>
        GameManager.OpenPopup<UIGuildEditStrings>(new GuildEditPopupData(typed => Send(() => edit(typed)), text));

    private void OpenEditLogo() =>
        GameManager.OpenPopup<UIGuildLogoCreation>(new GuildLogoCreationPopupData(logo => Send(() => Guilds.EditGuildLogo(logo))));

    /// <summary>
    /// The price sent is the one that the popup took at the click on the swatch, or 0 if the colour
    /// was left as it was.
    /// </summary>
    private void OpenEditColor() =>
        GameManager.OpenPopup<UIGuildEditColor>(
            new GuildEditColorPopupData((color, price) => Send(() => Guilds.EditGuildColor(color, price))));

    private void SetMoreMemberButton()
    {
        _members.Detail.Text = $"{"Guild_MemberCount".Translate()} {OwnGuild.MembersText}";
        // The pattern fails when there is no further step, which means the maximum. The price is
        // caught in a local, so the call sends the price that the button shows.
        if (Config.NextMemberSlot(OwnGuild) is { UpgradePrice: var price } step)
        {
            _members.Control.SetButton(
                () => Send(() => Guilds.IncreaseGuildMemberSlots(price)), step.UpgradeCurrency, price, ButtonStyle.Blue);
        }
        else
        {
            // Adds to the member count set above, so it must come after it.
            _members.Detail.Text += $"<br>{"Guild_MaxMemberReached".Translate()}";
            _members.Control.SetMaximum();
        }
    }

    private void SetToggle()
    {
        var (title, detail) = OwnGuild.Application switch
        {
            ApplicationType.off => ("Guild_Status_Off", "Guild_Status_Off_Description"),
            ApplicationType.open => ("Guild_Status_Open", "Guild_Status_Open_Description"),
            _ => ("Guild_Status_On", "Guild_Status_On_Description"),
        };
        (_status.Title.Text, _status.Detail.Text) = (title.Translate(), detail.Translate());
        // Both on and open show the switch as on. Setting it without notice matters: ValueChanged
        // would otherwise send a change at each refresh.
        _status.Control.SetIsOnWithoutNotify(OwnGuild.Application != ApplicationType.off);
    }

    private void ToggleGuildStatus()
    {
        // The knob has already moved when this runs, so without the right SetToggle has to put it
        // back to the guild's state.
        if (_status.Control.CheckRight(MemberRight.edit_guild))
        {
            // The new value follows from the guild and not from the knob: on becomes off, while
            // off and open become on.
            Send(() => Guilds.EditGuildApplication(OwnGuild.Application == ApplicationType.on ? ApplicationType.off : ApplicationType.on));
        }
        else
        {
            SetToggle();
        }
    }

    /// <summary>
    /// Offers the boost one level above the running one, and shows the running one beneath. At
    /// level 1 the button sells level 2; if no level 2 is configured, the control shows the
    /// maximum.
    /// </summary>
    private void SetQuestBoost()
    {
        var level = OwnGuild.BoostLevel(FernDateTime.UtcNow);
        // Stays in place only when there is no next level; otherwise the offer below replaces it.
        var text = "storage_slotfullyupgraded".Translate();
        if (GuildManager.GetGuildQuestBoost(level + 1) is { } next)
        {
            _boost.Control.SetButton(() => Send(() => Guilds.BuyQuestBoost(next.Level)), CurrencyIds.Premium, next.Price);
            // Fills the translated pattern from the configured level: a BoostPercentage of 20 puts
            // "+20%" in place of the first mark.
            text = "questpoints".Translate()
                .Replace("%%PERCENTAGE%%", $"+{next.BoostPercentage}%")
                .Replace("%%DURATION%%", $"+{TimeHelper.GetTimeString(TimeType.OnlyOne, TimeSpan.FromHours(next.DurationHours))}");
        }
        else
        {
            _boost.Control.SetMaximum();
        }

        // The line for the running boost needs both a configured level and a boost on the guild.
        // Without either, only the offer or the maximum text is left.
        _boost.Detail.Text = GuildManager.GetGuildQuestBoost(level) is { } running && OwnGuild.QuestBoost is { End: var end }
            ? $"{text}<br>{TimeHelper.GetTimeString(TimeType.HMS, end)} +{running.BoostPercentage}%"
            : text;
    }
}
