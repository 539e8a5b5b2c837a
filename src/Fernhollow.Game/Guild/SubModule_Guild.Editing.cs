/*
 * Sends the requests that found, change, leave or delete the guild, and keeps the local Guild in
 * step with the answers. Free edits end in StartEditGuild and paid ones in StartEditBuyGuild. On
 * success the server's copy replaces Guild before the event is raised, so listeners read the new
 * state. Input that fails a check and requests that are refused come out of the same fail event,
 * so a screen needs one handler for both.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend.Json;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild;

// Founding, changing, leaving and deleting the guild.
public sealed partial class SubModule_Guild
{
    public event Action? OnCreateGuild, OnDeleteGuild, OnEditGuild, OnBuyQuestBoost;
    public event Action<string>? OnCreateGuildFail, OnDeleteGuildFail, OnEditGuildFail, OnLeaveGuildFail, OnBuyQuestBoostFail;

    /// <summary>The player has left, or was removed.</summary>
    public event Action? OnLeaveGuild;

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// An edit request carries the full set of values, so the unchanged ones are filled from the
    /// present guild and an edit replaces its own by a with expression. The null is NewLeader and
    /// means that the leader stays.
    /// </summary>
    private GuildEditData FreeValues => new(OwnGuild.Description, $"{OwnGuild.Application}", null, OwnGuild.Id);
    /// <summary>
    /// Filled from the present guild in the same way, so renaming sends the current logo, tag and
    /// colour along.
    /// </summary>
    private GuildEditBuyData PaidValues => new(OwnGuild.Name, OwnGuild.Logo, OwnGuild.Tag, OwnGuild.Id, OwnGuild.BackgroundColor);

    public void CreateGuild(string name, string description, ApplicationType mode, string tag, GuildLogoData logo)
    {
        // The rules see the text as typed; escaping comes afterwards, for the request alone.
        if (Passes(GuildRules.CheckFounding(name, description, tag), OnCreateGuildFail))
        {
            Post(
                ApiCalls_Guild.GuildCreate,
                new(StringConvert.EscapeString(name), StringConvert.EscapeString(description), tag, $"{mode}", logo),
                guild =>
                {
                    // Guild and HasGuild are set first, so that listeners of OnCreateGuild find
                    // the guild in place.
                    Guild = guild;
                    User.HasGuild = true;
                    LoadGuildOverview();
                    OnCreateGuild?.Invoke();
                },
                error => OnCreateGuildFail?.Invoke(error));
        }
    }

    public void DeleteGuild() => Post(
        ApiCalls_Guild.GuildDelete, OwnId,
        _ =>
        {
            // Quest and guild are dropped before the event, so that listeners do not read the
            // deleted guild's state.
            GuildQuestInProgress = null;
            ForgetGuild();
            OnDeleteGuild?.Invoke();
        },
        error => OnDeleteGuildFail?.Invoke(error));

    /// <summary>
    /// Leaving uses the call for removing a member, with null where another member would be named.
    /// </summary>
    public void LeaveGuild() =>
        Post(ApiCalls_Guild.GuildRemoveMember, new(OwnGuild.Id, null), _ => HandleLeaveGuild(), error => OnLeaveGuildFail?.Invoke(error));

    public void EditGuildDescription(string description)
    {
        // IsChange comes first and && stops there, so an unchanged text gives one failure,
        // NothingChanged, and is not checked further.
        if (IsChange(description != OwnGuild.Description) && Passes(GuildRules.CheckDescription(description), OnEditGuildFail))
        {
            StartEditGuild(FreeValues with { Description = StringConvert.EscapeString(description) });
        }
    }

    public void EditGuildApplication(ApplicationType mode)
    {
        if (IsChange(mode != OwnGuild.Application))
        {
            StartEditGuild(FreeValues with { Application = $"{mode}" });
        }
    }

    public void EditGuildLeader(string userId) => StartEditGuild(FreeValues with { NewLeader = userId });

    /// <summary>All free edits at once, unchecked.</summary>
    public void EditGuild(string description, ApplicationType mode, string? newLeader) =>
        StartEditGuild(new(StringConvert.EscapeString(description), $"{mode}", newLeader, OwnGuild.Id));

    public void EditGuildName(string name)
    {
        if (IsChange(name != OwnGuild.Name) && Passes(GuildRules.CheckName(name), OnEditGuildFail))
        {
            var edit = PaidValues with { Name = StringConvert.EscapeString(name) };
            StartEditBuyGuild(edit, "name", Config.NameEditCurrency, Config.NameEditCurrencyAmount);
        }
    }

    public void EditGuildTag(string tag)
    {
        if (IsChange(tag != OwnGuild.Tag) && Passes(GuildRules.CheckTag(tag), OnEditGuildFail))
        {
            StartEditBuyGuild(PaidValues with { Tag = tag }, "tag", Config.TagEditCurrency, Config.TagEditCurrencyAmount);
        }
    }

    public void EditGuildLogo(GuildLogoData logo)
    {
        if (IsChange(logo != OwnGuild.Logo))
        {
            StartEditBuyGuild(PaidValues with { Logo = logo }, "logo", Config.LogoEditCurrency, Config.LogoEditCurrencyAmount);
        }
    }

    /// <param name="price">For the statistics; the server charges the bank.</param>
    public void EditGuildColor(int color, int price)
    {
        if (IsChange(color != OwnGuild.BackgroundColor))
        {
            StartEditBuyGuild(PaidValues with { BackgroundColor = color }, "color", CurrencyIds.Premium, price);
        }
    }

    public void BuyQuestBoost(int level) => Post(
        ApiCalls_Guild.GuildBuyQuestBoost, new(level),
        guild =>
        {
            Guild = guild;
            // A level without a config row is logged with price 0.
            GameManager.GameStats.LoggingHandler.Log(
                1, GuildManager.GetGuildQuestBoost(level)?.Price ?? 0, CurrencyIds.Premium, LogAction.Guild, "Questpoints", $"{level}");
            OnBuyQuestBoost?.Invoke();
        },
        error => OnBuyQuestBoostFail?.Invoke(error));

    private void HandleLeaveGuild()
    {
        ForgetGuild();
        OnLeaveGuild?.Invoke();
    }

    /// <summary>
    /// Returns its argument, so it can lead a condition, and reports NothingChanged on the way if
    /// that is false. For a name equal to the current one this means one fail event, no request and
    /// no charge.
    /// </summary>
    private bool IsChange(bool differs)
    {
        if (!differs)
        {
            OnEditGuildFail?.Invoke(GuildRules.NothingChanged);
        }

        return differs;
    }

    private void StartEditGuild(GuildEditData edit) => Post(
        ApiCalls_Guild.GuildEdit, edit,
        guild =>
        {
            Guild = guild;
            if (edit.NewLeader is not null)
            {
                // The player has handed over the lead, so the rank is set to the default one
                // before listeners of OnEditGuild are told. It becomes null if there is no default
                // rank.
                guild.RankId = GuildRankDefault?.Id;
                LoadMember();
            }

            OnEditGuild?.Invoke();
        },
        error => OnEditGuildFail?.Invoke(error));

    /// <summary>
    /// Currency and price go to the log and not into the request, so a wrong price here would spoil
    /// the statistics but not the charge.
    /// </summary>
    private void StartEditBuyGuild(GuildEditBuyData edit, string item, int currency, int price) => Post(
        ApiCalls_Guild.GuildEditBuy, edit,
        guild =>
        {
            Guild = guild;
            GameManager.GameStats.LoggingHandler.Log(1, price, currency, LogAction.Guild, "Edit", item);
            OnEditGuild?.Invoke();
        },
        error => OnEditGuildFail?.Invoke(error));
}
