/*
 * Fills a picker row with an entry's facts, in its unlocked or its locked form. ProductCell calls
 * Show at each filling; Show keeps the facts, activates one of the two buttons and fills only that
 * one. The click handlers are added once, in the constructor, and read _shown at the click, so
 * they act on the entry shown last even though rows are reused.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Garden.Picker;

/// <summary>A row of the product picker: an entry's facts and stock, or what unlocks it.</summary>
public sealed partial class OneLineButton : ProductCell
{
    /// <summary>
    /// Lower limit for the bar and for the reserved part within it, so that small amounts stay
    /// visible.
    /// </summary>
    private const float LeastFill = 0.1f;

    private EntryFacts? _shown;

    public OneLineButton()
    {
        Build();
        SlotButton.Sounds(SoundName.ButtonRect).Clicked.Add(Choose);
        UpgradeButton.Sounds(SoundName.ButtonRect).Clicked.Add(() => _shown?.Upgrade?.Invoke());
        DeleteButton.Sounds(SoundName.ButtonRect).Clicked.Add(() => _shown?.Discard?.Invoke());
        LockedButton.Clicked.Add(() => _shown?.Unlock.OpenQuest?.Invoke());
    }

    private protected override void Show(EntryFacts facts)
    {
        _shown = facts;
        SlotButton.Active = facts.IsUnlocked;
        LockedButton.Active = !facts.IsUnlocked;
        _new.Active = facts is { IsUnlocked: true, IsNew: true };
        if (facts.IsUnlocked)
        {
            ShowUnlocked(facts);
            ShowStock(facts.Stock);
        }
        else
        {
            _lockedIcon.Show(facts.Picture);
            _lockedPremium.Active = facts.LacksLicence;
            _lockedText.Text = facts.Unlock.Text;
            // A locked row reacts to clicks only if a quest can be opened; the next line takes its
            // arrow or lock from this.
            LockedButton.Interactable = facts.Unlock.OpenQuest is not null;
            _lock.Sprite = LockedButton.Interactable ? KitArt.Right : KitArt.Lock;
        }
    }

    private void ShowUnlocked(EntryFacts facts)
    {
        SlotButton.Plate = facts.IsCurrent ? Plate.CardSelected : facts.IsPremium ? Plate.CardPremium : Plate.Card;
        _icon.Show(facts.Picture);
        (_name.Text, _wanted.Active, _forQuest.Active) = (facts.Name, facts.IsWanted, facts.IsForQuest);
        _noPlanting.Active = facts.LacksLicence;
        // A product without its licence gets both marks, a drop of it only the no-planting one.
        _premium.Active = facts.LacksLicence && GetProductInformation()?.DropType is null;
        ShowFact(_experience, facts.Experience is { } xp ? $"{xp} {"short_xp".Translate()}" : null);
        ShowFact(_duration, facts.GrowingSeconds is { } seconds ? TimeHelper.GetTimeString(TimeType.DHMS, seconds).Trim() : null);
        // A drop has a donation score but no experience, so asking for both keeps the score off
        // its row.
        ShowFact(_score, facts is { Experience: not null, DonationScore: { } score } ? $"{score}" : null);
        _facts.Active = facts.GrowingSeconds is not null;
        UpgradeButton.Active = facts.Upgrade is not null;
        DeleteButton.Active = facts is { Discard: not null, Stock.Held.Amount: > 0 }
            && GardenTutorial.AllowsDiscarding(GetProductInformation()?.Id);
        // Without a limit the present mode is compared with itself, which holds. With a limit to
        // Product, both buttons can still show in Donate mode but cannot be clicked.
        UpgradeButton.Interactable = DeleteButton.Interactable = (facts.ManagedIn ?? Mode) == Mode;

        static void ShowFact(Label label, string? text)
        {
            label.Text = text ?? "";
            label.Parent?.Active = text is not null;
        }
    }

    private void ShowStock(StockView? stock)
    {
        _bar.Active = stock is not null;
        _reserved.Active = _reservedText.Active = stock is { Held.Locked: > 0 };
        // Entries without stock end here; their bar and reserved text were switched off above.
        if (stock is not { Held: var held })
        {
            return;
        }

        _bar.Label.Text = $"{CurrencyHelper.GetAmountFormated(held.TotalAmount)}/{CurrencyHelper.GetAmountFormated(stock.Capacity)}";
        // An empty stock shows 0, any other at least a tenth: 5 of 200 would be 0.025 and becomes
        // 0.1, while 150 of 200 gives 0.75. The cast comes before the division, so that the
        // fraction is kept.
        _bar.Value = held.TotalAmount == 0 ? 0 : Math.Max(LeastFill, (float)held.TotalAmount / stock.Capacity);
        if (_reserved.Active)
        {
            // A share of the filled part, not of the capacity: with the bar at 0.5 and 20 of 100
            // reserved, it is 0.5 × 0.2 = 0.1 of the whole bar. With 1 of 100 reserved, the lower
            // limit gives 0.5 × 0.1 = 0.05.
            var share = _bar.Value * Math.Max(LeastFill, (float)held.Locked / held.TotalAmount);
            // Fill comes first and spans the whole bar; the right anchor then cuts it down to the
            // share.
            _reserved.Fill().AnchorMax = new Vector2(share, 1);
            _reservedText.Text = $"{"Storage_LockedDescription".Translate()} {CurrencyHelper.GetAmountFormated(held.Locked)}";
        }
    }
}
