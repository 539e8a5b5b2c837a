/*
 * Shows the race house and serves as the entrance to the races. Open sends the player to the
 * racecourse if a race is running, and otherwise opens this screen. Build puts two sections into
 * the dialog, the list of tracks and the hint about the licence quest, and OnOpened shows one of
 * them depending on the licence. The same method runs again when new snail data arrives, so an
 * open list stays up to date.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>The race house: every track with the level reached there or, for a player without a licence, the way to one.</summary>
public sealed class UISnailraceOverview : Screen
{
    /// <summary>
    /// Exactly one of the two is active after OnOpened.
    /// </summary>
    private readonly Section _overview = new(), _needQuest = new();
    private readonly TextButton _snailButton = new TextButton("Snail_House_Header", ButtonStyle.Blue).Compact();

    public CardList<SnailraceEntry> Rows { get; } = new(() => new SnailraceEntry(), SnailraceEntry.RowHeight);

    public TextButton QuestButton { get; } = new("Snailrace_ToQuest");

    private static SubModule_Snails Module => SubModule_Snails.Instance;

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>Opens the house, or goes straight to the race that is running.</summary>
    public static void Open()
    {
        // The race's TrackId is a key into the levels, and the level found there names the track
        // itself. A race whose level is not in the config falls through to the house.
        if (Module.RunningRace is { } race && Config.RaceTrackLevels.TryGetValue(race.TrackId, out var level))
        {
            GameManager.OpenPopup<UISnailrace>(new SnailRacePopupData(Config.RaceTracks[level.TrackId], level, race), closeOthers: true);
        }
        else
        {
            GameManager.OpenPopup<UISnailraceOverview>(closeOthers: true);
        }
    }

    protected override Node Build() => new Dialog("Header_Snailrace", DialogSize.Large)
    {
        _overview.With(Rows, new ButtonRow { _snailButton }),
        _needQuest.With(
            new Split
            {
                new Spotlight { new Icon(IconSize.Huge, Art.Get("SnailAtlas/Licence")) },
                new Section
                {
                    new Label(TextStyle.Heading, "snailrace_licensequest_header"),
                    new Label(TextStyle.Body, "snailrace_licensequest_description"),
                },
            },
            new ButtonRow { QuestButton }),
    };

    protected override void Initialize()
    {
        QuestButton.Clicked.Add(OpenQuest);
        _snailButton.Clicked.Add(() => GameManager.OpenPopup<UISnailHouse>(new SnailHousePopUpData { UseCase = HelperUseCase.Snailrace }));
        // Reuses the opening code as a refresh, so OnOpened must remain harmless when it runs
        // repeatedly.
        Module.OnSnailOverview += OnOpened;
    }

    protected override void OnOpened()
    {
        (_overview.Active, _needQuest.Active) = (Module.HasLicense, !Module.HasLicense);
        Rows.Show(Config.RaceTracks.Values, (row, track) => row.Setup(track));
    }

    private void OpenQuest()
    {
        // The house closes before the quest opens.
        OnClickClose();
        GameManager.OpenPopup<UISpecialQuestDetail>(new QuestDetailPopupData
        {
            QuestId = Config.LicenseQuestId,
            QuestLineId = Config.SnailQuestLine,
            SpecialQuestType = SpecialQuestType.Snail,
        });
    }
}
