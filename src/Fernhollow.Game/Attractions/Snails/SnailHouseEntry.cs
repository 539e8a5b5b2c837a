using Fernhollow.Game.Garden;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>A snail in its house, pictured on its favourite track.</summary>
public sealed partial class SnailHouseEntry : ListRow
{
    private const int HintSize = 55;

    public SnailHouseEntry() => Build();

    public int SnailId { get; private set; }

    private static FernConfigData Config => ConfigManager.Config;

    /// <param name="select">Picks the snail; null where it is looked after instead.</param>
    public void SetEntry(SnailsData snail, HelperUseCase useCase, Action? select)
    {
        SnailId = snail.SnailId;
        var kind = Config.Snails[SnailId];
        var track = Config.RaceTracks[kind.FavouriteRaceTrack];
        var isTaken = select is not null && snail.IsInUse;
        var isForBoard = useCase == HelperUseCase.GuildContest;
        _raceTrack.SetLayerSprites(track);
        (_portrait.Sprite, _title.Text) = (Wardrobe.OfSnail(SnailId).Portrait, kind.TranslatedName);
        _level.Text = $"{"SingingDwarfLevel".Translate()} {snail.Level}";
        (_speed.Icon.Sprite, _speed.Label.Text) = isForBoard
            ? (Art.Get("MainElementsAtlas/icon_wettbewerbspunkte"), $"{snail.Speed(Config)}%")
            : (Art.Get("MainElementsAtlas/icon_speed"), $"{snail.Speed(Config)}{"snailrace_speedmeasurement".Translate()}");
        _favouriteTrack.Text = $"{"Snails_FavouriteTrack".Translate()} {track.TranslatedName}";
        _favouriteTrack.Active = !isTaken && !isForBoard && GardenManager.Instance.ActiveGardenType != GardenType.SnailProduction;
        _placed.Active = isTaken;
        LevelUpButton.Active = _levelUp.Active = select is null;
        SelectButton.Active = select is not null && !isTaken;
        Plate = isTaken ? Ui.Kit.Plate.CardLocked : Ui.Kit.Plate.Card;
        SelectButton.Clicked.Set(select);
    }

    public void SetupLevelUp(SnailsData snail, Action<DataSnailLevels> buy)
    {
        var next = snail.LevelStep(Config, snail.Level + 1);
        LevelUpButton.Interactable = next is not null;
        _levelUp.Active &= next is not null;
        LevelUpButton.CurrencyIcon.Active = false;
        if (next is null)
        {
            LevelUpButton.Text = "max_level_reached".Translate();
        }
        else if (snail.Amount >= next.NeededSnails)
        {
            LevelUpButton.SetButton(() => buy(next), CurrencyIds.Money, next.SCPrice, ButtonStyle.Green);
        }
        else
        {
            var hint = "Snail_Get_more".Translate().Replace("%%NAME%%", Config.Snails[SnailId].Name, StringComparison.Ordinal);
            LevelUpButton.Text = $"{snail.Amount}/{next.NeededSnails}";
            LevelUpButton.SetButton(ButtonStyle.Grey, () => FlyingTextService.Instance.SpawnFlyingText(hint, this, HintSize));
        }
    }
}
