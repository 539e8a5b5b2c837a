/*
 * Shows one medicine as a card that is either locked, with the healer level it needs, or open,
 * with recipe, stock and upgrade button. The constructor builds the nodes for both states, and
 * SetEntry fills them from the configuration and the medicine storage and picks which are visible.
 * It has to run before the card is of use, and again after the stock or level changes.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Dwarves.Healer.Pharmacy;

/// <summary>One medicine of the list: its stock and recipe, or the healer level that brings it.</summary>
public sealed class MedicineEntry : CardButton
{
    private readonly Image _picture = new Image().Sized(Landscape ? 260 : 160);
    private readonly Label _name = new Label(TextStyle.Strong).Left().OneLine();
    private readonly Label _facts = new Label(TextStyle.Small).Left().OneLine();
    private readonly Label _lockedText = new Label(TextStyle.Hint).Left();
    private readonly Icon _firstHerb = new(HerbSize), _secondHerb = new(HerbSize), _lock = new(IconSize.Small, KitArt.Lock);
    private readonly ProgressBar _stock = new();
    private readonly Node _recipe;

    public MedicineEntry() : base(Axis.Horizontal)
    {
        _recipe = new Row { Spacing = Gap.Tiny, Children = [_firstHerb, _secondHerb, _facts.Grow()] };
        this.With(
            _picture,
            new Column { Spacing = Gap.Small, StretchChildren = true, Children = [_name, _recipe, _stock, _lockedText] }.Grow(),
            new Column { Spacing = Gap.Small, Children = [UpgradeButton, DeleteButton, _lock] }.Wide(120));
        // MedicineId is read at the click and not here, so both buttons follow the medicine that
        // SetEntry was last given.
        UpgradeButton.Clicked.Add(() => OpenUpgrade(MedicineId));
        DeleteButton.Clicked.Add(() => GameManager.OpenPopup<UIDeleteProducts>(
            new StoreDetailPopupData { ProductId = MedicineId, DeleteType = StorageDeleteType.Medicine }));
    }

    public static float RowHeight => Landscape ? 350 : 300;

    public int MedicineId { get; private set; }
    public IconButton UpgradeButton { get; } = new(Art.Get("MainElementsAtlas/icon_upgrade"), ButtonStyle.Green, 116);
    public IconButton DeleteButton { get; } = new(KitArt.Bin, ButtonStyle.Red, 116);

    /// <summary>
    /// Static because the field initializers above use it, directly or through HerbSize, and C#
    /// lets them read no instance members.
    /// </summary>
    private static bool Landscape => GameSettings.Current.Landscape;
    private static IconSize HerbSize => Landscape ? IconSize.Small : IconSize.Tiny;

    public static void OpenUpgrade(int medicineId) =>
        GameManager.OpenPopup<UIStorageUpgrade>(new UpgradeStorageData { Id = medicineId, UpgradeType = StorageUpgradeType.Medicine });

    public void SetEntry(DataMedicine medicine, Action<int>? choose)
    {
        MedicineId = medicine.Id;
        var stock = MedicineStorage.View(medicine.Id);
        var herbs = ConfigManager.Config.Herbs;
        var amount = stock.Held.Amount;
        // The level alone decides about the lock, and the amount alone about the delete button
        // below.
        var isLocked = stock.Held.Level < 1;
        (_picture.Sprite, _name.Text) = (medicine.Icon, medicine.TranslatedName);
        _picture.GreyScale = _lock.Active = _lockedText.Active = isLocked;
        _recipe.Active = _stock.Active = UpgradeButton.Active = !isLocked;
        DeleteButton.Active = amount > 0;
        Plate = isLocked ? Ui.Kit.Plate.CardLocked : Ui.Kit.Plate.Card;
        // A locked medicine gets no action, and neither does a card whose caller passes no choose.
        Clicked.Set(isLocked || choose is null ? null : () => choose(medicine.Id));

        _lockedText.Text = $"{"HealerLevel".Translate()} {medicine.NeededHealerLevel}";
        (_firstHerb.Sprite, _secondHerb.Sprite) = (herbs[medicine.FirstHerbId].ProductIcon, herbs[medicine.SecondHerbId].ProductIcon);
        var duration = TimeHelper.GetTimeString(TimeType.DHMS, TimeSpan.FromMinutes(medicine.DurationMinutes));
        _facts.Text = $" {duration.TrimEnd()} · {medicine.RewardXP} {"short_xp".Translate()}";
        // The cast keeps the fraction, which a division of integers would drop. A stock of 1 in
        // 200 gives 0.005 and is raised to LeastFill if that is larger, so that a small stock
        // stays visible, while an empty one remains at 0.
        _stock.Value = amount == 0 ? 0 : Math.Max((float)amount / stock.Capacity, Countdown.LeastFill);
        _stock.Label.Text = $"{amount}/{stock.Capacity}";
    }
}
