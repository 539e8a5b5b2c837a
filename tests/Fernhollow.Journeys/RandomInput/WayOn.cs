using Fernhollow.Game.Community.City;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Park.Hud;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Quests.Tutorial.Overlay;
using Fernhollow.Game.Quests.Tutorial.Parts;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Core;
using Fernhollow.Server.Garden;

namespace Fernhollow.Journeys.RandomInput;

/// <summary>Proves that the player is not stuck, by finding a way back to a playable garden with visible controls alone.</summary>
/// <remarks>
/// The garden is playable when no lesson is left hanging, nothing covers a field, a click on a field is answered, and the settings
/// button opens its screen. The search restarts the game only when told to, and uses keys only to fill in a text field.
/// </remarks>
internal sealed class WayOn(Play game, Random chance, Diary diary)
{
    private const int MostTries = 1500;
    private const double Glance = 0.7;

    private readonly Dictionary<string, int> _tried = [];
    private (string Owner, HashSet<int> Sowable) _seeds = ("", []);

    private static bool NeedsLettuce => TutorialManager.Instance.TutorialStepRunning is TutorialStep.Storage or TutorialStep.QuestFinish
        && TutorialManager.Instance.TutorialIsRunning && FieldManager.SelectedProduct?.Id != TutorialPartStorage.Lettuce;

    public void Find()
    {
        diary.Note("look for a way on");
        _tried.Clear();
        Reach(() => !TutorialManager.Instance.TutorialIsRunning && FieldAnswers(), "a field that answers");
        Reach(SettingsOpen, "a button that answers");
        Reach(IsAtRest, "a garden at rest");
        CheckSeeds();
    }

    /// <summary>The shorter proof for a player who has had every lesson.</summary>
    public void FindGarden()
    {
        diary.Note("look for a way back");
        _tried.Clear();
        Reach(IsAtRest, "a garden at rest");
    }

    /// <summary>A plant is sown from its own harvest, so one that is lost would close every quest that asks for it.</summary>
    private void CheckSeeds()
    {
        var (owner, sowable) = game.OnServer(player => (player.Id, player.Config.Products.Keys
            .Where(id => player.CanSow(id) || (player.HasEarned(FeatureType.Shop) && player.Stock.IsUnlocked(id))).ToHashSet()));
        Assert.NotEmpty(sowable);
        Assert.True(owner != _seeds.Owner || sowable.IsSupersetOf(_seeds.Sowable), "The last seeds of a plant are gone.");
        _seeds = (owner, sowable);
    }

    private void Reach(Func<bool> goal, string what)
    {
        for (var tries = 0; !(game.IsGardenInFront && goal()); tries++)
        {
            Assert.True(tries < MostTries, $"No way leads to {what}.");
            Try();
            game.Wait(Glance);
        }
    }

    private bool IsAtRest()
    {
        game.Wait(3);
        return game.IsGardenInFront;
    }

    private bool SettingsOpen()
    {
        game.ClickAt(diary.Note("click the settings at", MainUI.Instance.SettingsButton.WorldCenter));
        return TutorialManager.IsScreenOpen;
    }

    private bool FieldAnswers()
    {
        var field = game.Fields[chance.Next(game.Fields.Length)];
        var before = field.FieldState;
        diary.Note($"try field {field.FieldId}: {before}, {field.FieldBlockedState}");
        game.ClickAt(field.WorldCenter);
        game.Wait(0.2);
        return field.FieldState != before || TutorialManager.IsScreenOpen;
    }

    private void Try()
    {
        if (game.IsOver)
        {
            game.Relaunch();
        }
        else if (game.FindAll<UITutorialOverlay>() is [{ SpeechbubbleActive: true } overlay] && game.CanClick(overlay.BubbleButton))
        {
            Click(new Spot(overlay.BubbleButton, overlay.BubbleButton.WorldCenter));
        }
        else if (game.Pointed is { } target && chance.Next(4) > 0)
        {
            Click(new Spot(target, game.Find<TutorialHighlight>().WorldPosition));
        }
        else if (HandIn() is { Node: not null } button && chance.Next(4) > 0)
        {
            Click(button);
        }
        else if (game.IsPlaying && NeedsLettuce && chance.Next(3) > 0 && TowardsLettuce() is [_, ..] steps)
        {
            Click(steps[chance.Next(steps.Count)]);
        }
        else if (game.IsPlaying && !game.IsGardenInFront && chance.Next(4) > 0 && TowardsBed() is [_, ..] ways)
        {
            Click(ways[chance.Next(ways.Count)]);
        }
        else if (game.IsGardenInFront && chance.Next(4) > 0)
        {
            Garden();
        }
        else
        {
            TryControl();
        }
    }

    /// <summary>The button of a quest that can be handed in, since a lesson may wait for just that and its finger comes too late.</summary>
    private Spot HandIn() =>
        game.OpenControls().Find(spot => spot.Node.FindAbove<QuestScreen>() is { } quest && spot.Node == quest.GetSolveButtonRect());

    /// <summary>Choosing the lettuce, and discarding the carrots that fill the storage and so keep the fields from being freed.</summary>
    private List<Spot> TowardsLettuce() => game.OpenControls().FindAll(spot => spot.Node switch
    {
        StorageButton => chance.Next(2) == 0,
        var node when node.FindAbove<UIDeleteProducts>() is { } discard => node == discard.Slider || node == discard.DeleteButton,
        var node when node.FindAbove<ProductCell>() is { } cell => cell.GetProductInformation()?.Id == TutorialPartStorage.Lettuce
            || (cell is OneLineButton row && node == row.DeleteButton),
        var node => node == node.FindAbove<UIProductSelection>()?.ChangeContentTypeButton && game.FindAll<OneLineButton>() is [],
    });

    /// <summary>From the park to the town, from there to a garden, and from a garden without a bed through the list to one with.</summary>
    private List<Spot> TowardsBed() => game.OpenControls().FindAll(spot => spot.Node switch
    {
        var node when node.FindAbove<ParkUserUI>() is { } hud => node == hud.CityButton,
        var node when node.FindAbove<UICity>() is { } city => node == city.ToGardenButton,
        _ when GardenManager.Instance.AreFieldsInPlay => false,
        var node when node.FindAbove<GardenEntry>() is { } row => node == row.ChangeGardenButton && chance.Next(2) == 0,
        var node when node.FindAbove<UIGardenSelection>() is { } list => node.FindAbove<DropDownMenu>() == list.DropDownMenu,
        var node => node == MainUI.Instance.ChangeGardenButton,
    });

    /// <summary>Tries every control in turn, and a close button more often.</summary>
    private void TryControl()
    {
        var spots = game.OpenControls();
        if (spots.Count == 0)
        {
            game.Wait(diary.Note("see no control, wait", 1));
            return;
        }

        var spot = chance.Next(2) == 0 && spots.FindIndex(each => Closes(each.Node)) is >= 0 and var exit
            ? spots[exit]
            : spots.MinBy(each => _tried.GetValueOrDefault(each.Name) + chance.NextDouble());
        Click(spot);
        if (spot.Node is TextInput)
        {
            // An empty field shows a searched list whole again.
            game.PressKey(Engine.Input.Key.SelectAll);
            game.PressKey(Engine.Input.Key.Backspace);
            game.Host.Input.TypeText(chance.Next(2) == 0 ? "" : $"Ada{chance.Next(1000)}");
        }

        static bool Closes(Node node) => node.FindAbove<Dialog>()?.CloseButton == node;
    }

    /// <summary>Does what a lesson may be waiting for: a hopping button, the fields, or time.</summary>
    private void Garden()
    {
        var hopping = game.OpenControls().FindAll(spot => (spot.Node as HudButton)?.Animation.IsPlaying(HudButton.BounceClip) == true);
        var workable = game.OpenFields().FindAll(each => each.IsFree && each.FieldState != FieldState.Watered
            && (each.FieldState != FieldState.Empty || !NeedsLettuce));
        switch (chance.Next(4))
        {
            case 0 when hopping.Count > 0:
                Click(hopping[chance.Next(hopping.Count)]);
                break;
            case 1 or 2 when workable.Count > 0:
                var state = diary.Note("work the fields that are", workable[chance.Next(workable.Count)].FieldState);
                var path = workable.Where(each => each.FieldState == state).Select(each => each.WorldCenter).ToList();
                game.Drag(path[0], path[1..]);
                break;
            default:
                game.Wait(diary.Note("wait", 20));
                break;
        }
    }

    private void Click(Spot spot)
    {
        _tried[spot.Name] = _tried.GetValueOrDefault(spot.Name) + 1;
        diary.NoteClick(spot);
        game.ClickAt(spot.Point);
    }
}
