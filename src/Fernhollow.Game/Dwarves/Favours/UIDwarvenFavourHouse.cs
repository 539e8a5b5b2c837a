using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Dwarves.Favours;

/// <summary>The chain of favours that runs or is on offer, under its running time or what it takes to start it.</summary>
public sealed class UIDwarvenFavourHouse : Screen
{
    private const float ScrollDelay = 0.2f, RestingAlpha = 0.75f;

    private readonly ScrollArea _list = new();
    private readonly Label _panelText = new(Landscape ? TextStyle.Heading : TextStyle.Strong);
    private readonly EmptyMessage _noFavour = new("DwarvenFavour_NoneAvailable");

    public List<DwarfFavourEntry> Entries { get; } = [];
    public TextButton StartButton { get; } = new TextButton("start").Compact().AtLeast(300, 140);

    private static SubModule_DwarfenFavour Module => SubModule_DwarfenFavour.Instance;
    private static DwarvenFavourResponseData Current => Module.CurrentFavour;

    /// <summary>The whole seconds until a time; with less than one left it counts as past.</summary>
    public static int SecondsUntil(DateTime? end) => int.CreateSaturating((end - FernDateTime.UtcNow)?.TotalSeconds ?? 0);

    protected override Node Build()
    {
        var host = new Figure("Wanderer", "Base", "idle") { Mirrored = true }.Sized(170, 250);
        var panel = new ListRow { Plate = Plate.CardSpecial, Children = [host, _panelText.Grow(), StartButton] };
        return new Dialog("Header_DwarvenFavour") { panel, _noFavour, _list };
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        StartButton.Clicked.Add(() => AwaitAnswerTo(Module.StartFavour));
        Module.OnGetOverview += SetView;
        Module.OnStartFavour += HandleAnswer;
        Module.OnStartFavourFail += _ => HandleAnswer();
        Module.OnCollectFavour += HandleCollectFavour;
        Module.OnCollectFavourFail += _ => HandleAnswer();
        Add(new SecondTicker(SetView));
    }

    protected override void OnOpened()
    {
        // A product may have come from a harvest that the server has yet to hear of.
        GameManager.SaveModule.SendFieldBulks();
        SetView();
        After(ScrollDelay, ShowCurrent);
    }

    private void SetView()
    {
        var chain = ConfigManager.Config.GetAllFavoursByMinLevel(Current.MinLevel);
        while (Entries.Count < chain.Count)
        {
            Entries.Add(_list.Add(new DwarfFavourEntry(favour => AwaitAnswerTo(() => Module.CollectFavour(favour)), OnClickClose)));
        }

        var runs = SecondsUntil(Current.End) > 0;
        foreach (var (place, entry) in Entries.Index())
        {
            entry.SetEntry(chain.ElementAtOrDefault(place), runs ? Current : null);
        }

        (_noFavour.Active, _panelText.Parent!.Active) = (chain is [], chain is not []);
        if (chain is [var first, ..])
        {
            var obstacle = runs ? Time("dwarvenfavour_timerheader".Translate(), Current.End) : Obstacle(first);
            _panelText.Text = obstacle ?? $"{"Duration".Translate()}: <br>{first.DurationHours} {"short_hours".Translate()}";
            StartButton.Active = obstacle is null;
            _list.Alpha = runs || obstacle is null ? 1 : RestingAlpha;
        }
    }

    /// <summary>What keeps the player from starting the chain, or null.</summary>
    private static string? Obstacle(DataDwarvenFavour first)
    {
        // A chain that ran out while the game was open still carries the wait of its favour, and not yet its pause.
        var pause = Current.End?.AddHours(first.CooldownHours ?? 0) ?? Current.Cooldown;
        return SecondsUntil(pause) > 0 ? Time($"{"wait".Translate()}: ", pause)
            : GameManager.User.Level < first.MinLevel ? $"{"dwarvenFavour_reach_level".Translate()} {first.MinLevel}"
            : null;
    }

    private static string Time(string heading, DateTime? end) =>
        $"{heading}<br>{TimeHelper.GetTimeString(TimeType.DHMS, SecondsUntil(end))}";

    private void ShowCurrent()
    {
        if (Entries.Find(entry => entry.Favour?.Id == Current.CurrentId && entry.Active) is { } current)
        {
            _list.CenterOn(current);
        }
        else
        {
            _list.ScrollToStart();
        }
    }

    private void HandleAnswer()
    {
        StopAwaiting();
        SetView();
    }

    private void HandleCollectFavour(DataDwarvenFavour favour)
    {
        Entries.Find(entry => entry.Favour == favour)?.CollectAnimation();
        HandleAnswer();
        ShowCurrent();
    }
}
