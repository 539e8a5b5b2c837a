/*
 * Takes a gift for one quest goal and then offers to multiply it for premium currency. Donate
 * posts the amount, and the guild's events bring the answer to HandleDonate or HandleDonateFail. A
 * first gift that leaves the goal open brings up the offer; a multiplied gift, a met goal or
 * declining the offer goes to Animate, which hands SetView on as its last step. SetView starts the
 * form afresh, or closes the screen if the goal is met.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Quests;

/// <summary>A quest, and the goal to give to.</summary>
public sealed record GuildQuestPopupData(GuildQuestData QuestInProgressData, NeededData QuestNeededData) : IPopupData;

/// <summary>Gives to one goal of the quest, and then offers to count the gift twice or three times.</summary>
public sealed class UIGuildQuestDonation : Screen<GuildQuestPopupData>, IMemberScreen
{
    private readonly Dialog _dialog = new("Guild_QuestDonation", DialogSize.Small);
    private readonly DonationForm _form = new();
    private readonly Section _doubling = new();
    private readonly Label _given = new(TextStyle.Body);
    private readonly CurrencyButton _double = new CurrencyButton().Compact().Named("Double");
    private readonly CurrencyButton _triple = new CurrencyButton().Compact().Named("Triple");
    /// <summary>
    /// Matters while the offer is open: it makes the close button leave the screen instead of
    /// playing the animation.
    /// </summary>
    private bool _hasFailed;

    private NeededData Need => Data.QuestNeededData;

    // Once the guild has gone on to another quest, this goal was met.
    private int Progress => Guilds.GuildQuestInProgress is { } quest && quest.ConfigId == Data.QuestInProgressData.ConfigId
        ? quest.Progress.GetValueOrDefault(Need.NeededId)
        : Need.NeededAmount;

    protected override Node Build() => _dialog.With(
        _form,
        _doubling.With(
            _given,
            new ListRow { new Label(TextStyle.Strong, "GuildQuest_double_question").Left().Grow(), _double },
            new ListRow { new Label(TextStyle.Strong, "guildquest_triple_question").Left().Grow(), _triple }));

    protected override void Initialize()
    {
        _form.DonateButton.Clicked.Add(() => Donate());
        _double.SetButton(() => Donate(isDuplicate: true), CurrencyIds.Premium, GuildQuestRules.DoublePrice);
        _triple.SetButton(() => Donate(isTriple: true), CurrencyIds.Premium, GuildQuestRules.TriplePrice);
        // With the offer open, closing declines it, and the gift already made is animated. After a
        // failed attempt, or without an offer, the screen closes.
        _dialog.CloseButton.Clicked.Set(() => (_doubling.Active && !_hasFailed ? Animate : (Action)OnClickClose)());
        Guilds.OnDonateGuildQuest += HandleDonate;
        Guilds.OnDonateGuildQuestFail += _ => HandleDonateFail();
        Guilds.OnLoadQuest += this.WhileShown(SetView);
    }

    protected override void OnOpened() => SetView();

    private void SetView()
    {
        _doubling.Active = false;
        _hasFailed = false;
        _form.Show(Need, Progress);
        // Also true when the guild has moved on to another quest, since Progress then equals the
        // needed amount.
        if (Progress >= Need.NeededAmount)
        {
            OnClickClose();
        }
    }

    private void Donate(bool isDuplicate = false, bool isTriple = false)
    {
        AwaitAnswer(showOverlay: false);
        // The offer's buttons post the same _form.Amount again with a flag, so the form must keep
        // its amount until the offer is settled.
        Guilds.DonateGuildQuest(_form.Amount, GuildQuestRules.Products, Need.NeededId, isDuplicate, isTriple);
    }

    private void HandleDonate(bool isDuplicate, bool isTriple)
    {
        StopAwaiting();
        // Progress must already include the gift here. With 100 needed and 60 given before, a gift
        // of 40 makes it 100 and skips the offer, while a gift of 30 makes it 90 and brings it up.
        if (isDuplicate || isTriple || Progress >= Need.NeededAmount)
        {
            // Doubling a gift to a goal that is met would buy nothing.
            Animate();
        }
        else
        {
            _form.AmountArea.Active = false;
            _doubling.Active = true;
            _hasFailed = false;
            _given.Text = "GuildQuest_DoubleAmount".Translate()
                .Replace("%%AMOUNT%%", $"{CurrencyHelper.GetAmountFormated(_form.Amount)} {CurrencyHelper.SpriteTag(Need.NeededId)}");
        }
    }

    private void HandleDonateFail()
    {
        StopAwaiting();
        // An open offer stays open, so another try is possible.
        _hasFailed = true;
    }

    private void Animate()
    {
        _doubling.Active = false;
        StartRoutine(_form.Animate(Progress, SetView));
    }
}
