/*
 * Keeps the running guild quest, its neighbours in the line and its donors. SetQuest stores a
 * quest and derives the ids around it; IncreaseGuildQuestInProgress moves on to the next. A quest
 * can end through the player's own donation or through a notification, and whichever comes first
 * moves the line, since the other then no longer names the running quest. Rewards are collected by
 * a separate call that needs no held guild.
 */
using System.Globalization;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild;

// The running quest. Whatever is told of a quest names it, so that late or repeated word never moves the line twice.
public sealed partial class SubModule_Guild
{
    /// <summary>Whether the donation was doubled, and whether tripled.</summary>
    public event Action<bool, bool>? OnDonateGuildQuest;

    /// <summary>The quest, and the player's share of its currencies, which the server has paid and the game not yet booked.</summary>
    public event Action<int, Dictionary<int, int>>? OnCollectGuildQuestReward;

    public event Action? OnLoadQuest, OnStartQuest, OnLoadMemberDonations, OnQuestNotification;
    public event Action<string>? OnDonateGuildQuestFail, OnCollectGuildQuestRewardFail;
    public event Action<string>? OnLoadQuestFail, OnStartQuestFail, OnLoadMemberDonationsFail;

    public void DonateGuildQuest(long amount, string itemType, int itemId, bool isDuplicate, bool isTriple)
    {
        // Built before anything is sent, so a missing guild throws first. The answer's handler
        // reads the same request to know what was given.
        var request = new GuildDonateQuestData(itemType, itemId, amount, OwnGuild.Id, isDuplicate, isTriple);
        // Sent ahead so that the server knows the latest garden work before it judges the
        // donation.
        Backend.SendFieldBulks();
        Post(ApiCalls_Guild.GuildQuestDonate, request, answer => HandleDonateGuildQuest(request, answer), error =>
        {
            OnDonateGuildQuestFail?.Invoke(error);
            // The server is on another quest than the local copy, so both quest and donors are
            // loaded again. The guild is checked because those loads throw without one.
            if (Guild is not null && error == "guild_quest_moved_on")
            {
                ReloadQuest();
            }
        });
    }

    public void LoadMemberDonations() => Post(
        ApiCalls_Guild.GuildMemberDonations, OwnId,
        answer =>
        {
            GuildMembersDonation = answer.Members;
            OnLoadMemberDonations?.Invoke();
        },
        error => OnLoadMemberDonationsFail?.Invoke(error));

    public void LoadQuests() => Post(
        ApiCalls_Guild.GuildQuestLoad, OwnId,
        answer =>
        {
            SetQuest(answer.InProgress);
            OnLoadQuest?.Invoke();
        },
        error => OnLoadQuestFail?.Invoke(error));

    public void StartQuest(string questId) => Post(
        ApiCalls_Guild.GuildQuestStart, new(questId, OwnGuild.Id),
        answer =>
        {
            SetQuest(answer.Quest);
            OnStartQuest?.Invoke();
        },
        error => OnStartQuestFail?.Invoke(error));

    /// <summary>Goes on to the next quest, or to none after the last.</summary>
    private void IncreaseGuildQuestInProgress()
    {
        // Reads GuildNextQuestId, which SetQuest then overwrites: with 7 running and 8 next, 8
        // becomes the running quest and the next id becomes whatever follows 8.
        SetQuest(GuildNextQuestId is { } next ? GuildManager.GetGuildQuest(next)?.Begin(FernDateTime.UtcNow) : null);
        // These donors gave to the quest that has ended.
        GuildMembersDonation = [];
        OnQuestNotification?.Invoke();
    }

    private void ReloadQuest()
    {
        LoadQuests();
        LoadMemberDonations();
    }

    private void SetQuest(GuildQuestData? quest)
    {
        GuildQuestInProgress = quest;
        // Without a quest the three ids stay as they were, so after the last quest they still
        // describe it.
        if (quest is { ConfigId: var questId })
        {
            GuildQuestConfigId = questId;
            GuildNextQuestId = GuildManager.GetNextQuestId(questId);
            PreviousQuestId = GuildManager.GetPreviousQuestId(questId);
        }
    }

    private void HandleDonateGuildQuest(GuildDonateQuestData request, GuildDonationQuestResponseData answer)
    {
        // A repeat is paid in premium currency and takes no products; if both flags are set, the
        // triple price counts.
        if (request.IsDuplicate || request.IsTriple)
        {
            var price = GuildQuestRules.PriceOfRepeat(request.IsTriple);
            GameManager.GameStats.LoggingHandler.Log(
                1, price, CurrencyIds.Premium, LogAction.Guild, "Spend", request.IsTriple ? "triple" : "double");
            Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, price);
        }
        else
        {
            // Only what the quest took leaves the stock: 30 given and 12 returned removes 18.
            SubModule_Product.Instance.RemoveProductAmount(request.ItemId, request.Amount - answer.ReturnedAmount);
        }

        SetQuest(answer.Quest);
        GuildViews.AsMember(LoadMemberDonations)();
        // Raised before the line moves, so listeners still find the quest that was donated to.
        OnDonateGuildQuest?.Invoke(request.IsDuplicate, request.IsTriple);
        if (answer.Quest.Finished is not null)
        {
            // Must follow SetQuest, which puts the configured next id here; the server's answer
            // takes precedence.
            GuildNextQuestId = answer.NextQuestId;
            IncreaseGuildQuestInProgress();

            // Not left to the next poll: the server must have paid before the player can spend what the chest shows.
            CollectQuestReward($"{answer.Quest.ConfigId}", "", request.GuildId);
        }
    }

    /// <summary>
    /// Uses the guild named by the notification or request, and the held one only if none is named,
    /// so a reward can be collected after leaving.
    /// </summary>
    private void CollectQuestReward(string questId, string notificationId, string? guildId) => Post(
        ApiCalls_Guild.GuildCollectReward, new(questId, notificationId, guildId ?? Guild?.Id ?? ""),
        answer =>
        {
            // A collection that follows a donation has no notification to put in the batch.
            if (notificationId != "")
            {
                SubModule_Notification.Instance.AddNotificationToBatch(notificationId);
            }

            // No currencies in the answer means no event. The quest id must be a whole number in
            // text, or the parse throws.
            if (answer.Currencies is { } share)
            {
                OnCollectGuildQuestReward?.Invoke(int.Parse(questId, CultureInfo.InvariantCulture), share);
            }
        },
        error => OnCollectGuildQuestRewardFail?.Invoke(error));

    /// <summary>
    /// Notifications carry the id as text, so the held number is turned into text to compare.
    /// </summary>
    private bool IsOfRunningQuest(GuildBaseNotification told) => told.QuestId == $"{GuildQuestInProgress?.ConfigId}";

    // The donors may have been loaded since the gift, so adding it here could count it twice.
    private void ApplyDonation(GuildBaseNotification told)
    {
        // The word holds the whole progress, so it replaces the old one, and hearing it twice does
        // no harm.
        GuildQuestInProgress?.Progress = told.Progress ?? [];
        if (!Backend.IsPending(ApiCalls_Guild.GuildMemberDonations))
        {
            LoadMemberDonations();
        }

        OnQuestNotification?.Invoke();
    }

    private void ApplyQuestEnd(GuildBaseNotification told)
    {
        // The quest has given the guild experience.
        LoadUserGuild();
        // False if the player's own donation has already moved the line: word of quest 7 is
        // ignored once 8 is running.
        if (IsOfRunningQuest(told))
        {
            GuildNextQuestId = told.NextQuestId;
            IncreaseGuildQuestInProgress();
        }
    }
}
