/*
 * Draws one crop of a house in one of three states: upgradable, at its highest level, or locked.
 * Each public method first calls the private Show, which sets the common parts and switches the
 * optional ones off, and then adds what its own state needs. That order lets a row be filled again
 * for another crop or state without keeping a price or quest button from before.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Model.MonsterPlants.Config;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.MonsterPlants.Houses;

/// <summary>One monster plant or honey in its house.</summary>
public sealed class CropHouseEntry : ListRow
{
    /// <summary>
    /// Picture size and RowHeight both depend on the orientation, so a change to one usually needs
    /// a look at the other.
    /// </summary>
    private readonly Image _picture = new Image().Sized(GameSettings.Current.Landscape ? 330 : 200);
    private readonly Label _name = new Label(TextStyle.Heading).Left().OneLine();
    private readonly Label _level = new Label(TextStyle.Hint).Right().OneLine();
    private readonly Label _note = new Label(TextStyle.Small).Left();
    private readonly Label _before = new Label(TextStyle.Small).OneLine(), _after = new Label(TextStyle.Strong).OneLine();
    private readonly Row _times = new() { Spacing = Gap.Small, Alignment = Anchor.Left };

    public CropHouseEntry()
    {
        Prices.Alignment = Anchor.Left;
        _times.With(new Icon(IconSize.Tiny, KitArt.Clock), _before, new Icon(IconSize.Tiny, KitArt.Right), _after);
        var heading = new Row { Spacing = Gap.Small, Children = [_name.Grow(), _level] };
        this.With(_picture, new Section { Spacing = Gap.Tiny, Children = [heading, _times, _note, Prices] }, LockedButton);
    }

    public static float RowHeight => GameSettings.Current.Landscape ? 395 : 330;

    public int ProductId { get; private set; }

    public GardenPrices Prices { get; } = new GardenPrices().Compact();

    public IconButton LockedButton { get; } = new(KitArt.Right, side: 112);

    /// <param name="upgrade">Gets the currency and the price.</param>
    public void ShowUpgrade(DataCrop crop, DataCropLevel now, DataCropLevel next, Action<int, int> upgrade)
    {
        // A null note key makes Show display the times instead of a note. The prices must be set
        // after this call, since Show switches them off.
        Show(crop, now.Level, noteKey: null);
        _before.Text = TimeHelper.GetTimeString(TimeType.DHMS, now.Duration());
        _after.Text = TimeHelper.GetTimeString(TimeType.DHMS, next.Duration());
        Prices.Show(GardenOffer.Of(crop.ProductId, next.SCPrice, next.HCPrice), upgrade);
    }

    public void ShowHighest(DataCrop crop, int level, string textKey) => Show(crop, level, textKey);

    public void ShowLocked(DataCrop crop, string textKey, SpecialQuestType line)
    {
        Show(crop, level: null, textKey);
        // A crop without an unlocking quest keeps the button off, as Show left it, and has only
        // its note.
        if (crop.UnlockedByQuestId is { } quest)
        {
            LockedButton.Active = true;
            // The quest data is fetched now, while the row is filled, and not on the click; only
            // OpenDetail waits for the click.
            LockedButton.Clicked.Set(QuestManager.Instance.GetSpecialQuestData(quest, line).OpenDetail);
        }
    }

    /// <summary>
    /// The two nullable arguments select the state: a null level means locked, and a null note key
    /// means that an upgrade is shown. For example, level 5 with a note key gives the plain card,
    /// the level text with 5, the note and no times, while a null level with a note key gives the
    /// dimmed picture, the locked card and an empty level text.
    /// </summary>
    private void Show(DataCrop crop, int? level, string? noteKey)
    {
        ProductId = crop.ProductId;
        _picture.Sprite = crop.Icon;
        _picture.Alpha = level is null ? 0.6f : 1;
        (_name.Text, _note.Text) = (ConfigManager.Config.Products[crop.ProductId].TranslatedName, noteKey?.Translate() ?? "");
        _level.Text = level is null ? "" : $"{"Level".Translate()} {level}";
        Plate = level is null ? Ui.Kit.Plate.CardLocked : Ui.Kit.Plate.Card;
        _note.Active = noteKey is not null;
        _times.Active = noteKey is null;
        // Off by default, so that a row which showed an upgrade or a quest before does not carry
        // it into the next state.
        Prices.Active = false;
        LockedButton.Active = false;
    }
}
