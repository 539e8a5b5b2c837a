/*
 * Shows the name, description, emblem and remaining time of one contest or fair. OnOpened fills
 * the dialog from the data and calls RefreshTimer, which the ticker then repeats each second until
 * the time is up and the screen closes. The continue button closes it too, and for a fair goes on
 * to the pair game.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Attractions.Pairs;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The contest, or else the fair, that the news is about.</summary>
public sealed record ContestNewsPopUpData : IPopupData
{
    /// <summary>
    /// Comes first if both are set: the texts and the end are then taken from the contest.
    /// </summary>
    public DataParkContest? Contest { get; init; }
    public DataFairHouse? Fair { get; init; }
}

/// <summary>Announces a running contest or fair, and closes by itself when that ends.</summary>
public sealed class UIContestNews : Screen<ContestNewsPopUpData>
{
    private readonly Dialog _dialog = new();
    private readonly Icon _picture = new(IconSize.Huge);
    private readonly Label _description = new(TextStyle.Body);
    private readonly Label _timer = new Label(TextStyle.Strong).OneLine();
    private readonly TextButton _continue = new("contest_continue");

    protected override Node Build() => _dialog.WithRibbon(Palette.Gold).With(
        new Split
        {
            new Spotlight { new Sunbeams(), _picture },
            new Section { _description, new Row { new Pill { new Icon(IconSize.Tiny, KitArt.Clock), _timer } } },
        },
        new ButtonRow { _continue });

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _continue.Clicked.Add(() =>
        {
            // Closes the news before opening the game, so that it does not stay open beneath it.
            OnClickClose();
            if (Data.Fair is not null)
            {
                GameManager.OpenPopup<UIPairGame>();
            }
        });
        Add(new SecondTicker(RefreshTimer));
    }

    protected override void OnOpened()
    {
        (_dialog.Title.Text, _description.Text, _picture.Sprite) = Data switch
        {
            { Contest: { } contest } => (contest.TranslatedName, contest.Description, contest.Emblem),
            { Fair: { } fair } => (fair.TranslatedName, fair.Description, fair.Emblem),
            _ => ("", "", null),
        };
        _continue.Text = (Data.Fair is null ? "contest_continue" : "fair_visit").Translate();
        // Called at once so that the time does not stay blank until the first tick; for an event
        // that is already over this closes the screen straight away.
        RefreshTimer();
    }

    private void RefreshTimer()
    {
        // With neither contest nor fair the difference is null and fails the pattern, just as a
        // negative one does, so both cases close the screen. At exactly zero the time is still
        // shown.
        if ((Data.Contest?.End ?? Data.Fair?.End) - FernDateTime.UtcNow is { Ticks: >= 0 } left)
        {
            _timer.Text = TimeHelper.GetTimeString(TimeType.OnlyThree, left);
        }
        else
        {
            OnClickClose();
        }
    }
}
