/*
 * Draws one slot of a production machine and turns clicks on it into server calls. SetWagon takes
 * the slot, its machine and the time, and derives what is visible, what may be changed and whether
 * the treadmill moves; Update then animates from that result until the next SetWagon. Choices made
 * on the team or the unlock button go out through Asks as actions that still lack the garden id,
 * because the wagon does not know its garden. The listener supplies the id and runs them.
 */
using Fernhollow.Foundation.Ui.Images;
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Attractions.Production;

namespace Fernhollow.Game.Attractions.Production;

/// <summary>A slot of the machine: a treadmill on which a team runs towards it, or cobwebs and a price.</summary>
public sealed class SnailProductionWagon : Node, IUpdate
{
    private const float Speed = 100, BoostPace = 4, DeckWidth = 700, DeckHeight = 86, WheelX = 250;

    private readonly int _forward;
    private readonly Image _deck = new Image(Art.Get("SnailProduction/Wagon")).Sized(DeckWidth, 110).At(Anchor.Bottom);
    private readonly UVImage _belt = new UVImage(Art.Get("SnailProduction/Belt")) { PreserveAspect = true }.Fill();
    private readonly Image[] _wheels = [Wheel(-WheelX), Wheel(WheelX)];
    private readonly Image _spiderweb = new Image(Art.Get("SnailProduction/Cobweb")).Sized(480, 270).At(Anchor.Bottom, y: DeckHeight);
    /// <summary>
    /// Kept for the Fed handler, which is attached once in the constructor but must read the food
    /// of the slot shown at the time of the click.
    /// </summary>
    private SnailProductionSlotData _slot = new();
    private bool _isMoving;

    public SnailProductionWagon(int slotId)
    {
        // Odd slots run to the right and even ones to the left: slot 1 gets 1, slot 2 gets -1. The
        // sign also turns the belt and the wheels and picks the corner where the team stands.
        _forward = int.IsOddInteger(slotId) ? 1 : -1;
        Team = new SnailTeam(HelperUseCase.Mine, facesLeft: _forward < 0)
            .At(_forward < 0 ? Anchor.BottomRight : Anchor.BottomLeft, y: DeckHeight + Gap.Small);
        var track = new Node("Track") { ClipsChildren = true, Children = [_belt] }.Sized(DeckWidth - 60, 22).At(Anchor.Bottom, y: 80);
        this.Sized(DeckWidth, SnailTeam.TeamHeight + DeckHeight)
            .With([_spiderweb, _deck, track, .. _wheels, Team, UnlockButton.At(Anchor.Center)]);
        // A null id means that the place was cleared, so the same event leads either to placing or
        // to removing. The dwarf's handler below works alike.
        Team.SnailChosen += snailId => Asks?.Invoke(snailId is { } id
            ? gardenId => Module.PlaceSnail(id, gardenId, slotId)
            : gardenId => Module.RemoveSnail(gardenId, slotId));
        Team.DwarfChosen += dwarfId => Asks?.Invoke(dwarfId is { } id
            ? gardenId => Module.PlaceDwarf(id, gardenId, slotId)
            : gardenId => Module.RemoveDwarf(gardenId, slotId));
        Team.Fed += () => Asks?.Invoke(gardenId =>
            Module.BoostSnail(gardenId, slotId, _slot.NeededProduct.GetValueOrDefault(), _slot.NeededProductAmount.GetValueOrDefault()));
    }

    /// <summary>The player wants something of the server: the listener runs the action with the garden's id.</summary>
    public event Action<Action<int>>? Asks;

    public SnailTeam Team { get; }

    public CurrencyButton UnlockButton { get; } = new CurrencyButton().Compact().Named("Unlock");

    private static SubModule_SnailProduction Module => SubModule_SnailProduction.Instance;

    /// <summary>Makes the wagon smaller, but not what is clicked and read on it.</summary>
    public void Shrink(float scale)
    {
        Scale = new Vector2(scale);
        // Inactive buttons are included because they may be shown later, and the scale is not set
        // again then. At 0.76 a button gets about 1.32, which multiplies back to 1.
        foreach (var button in this.FindAll<StyledButton>(includeInactive: true))
        {
            button.Scale = new Vector2(1 / scale);
        }
    }

    public void SetWagon(SnailProductionSlotData slot, SnailProductionData machine, DateTime now)
    {
        // Resting means not started. A run that is over but not yet finished by the player still
        // has Started set, so its team stays fixed and its slots cannot be unlocked.
        var isResting = machine.Started is null;
        _slot = slot;
        _isMoving = now < machine.End && slot.Snail is not null;
        _spiderweb.Active = UnlockButton.Active = _deck.GreyScale = slot.UnlockId is not null;
        // An open slot without a snail shows its team only at rest, when one can be chosen; during
        // a run it stays empty.
        Team.Active = slot.UnlockId is null && (isResting || slot.Snail is not null);
        UnlockButton.Interactable = isResting;
        if (slot.UnlockId is { } unlockId)
        {
            var price = ConfigManager.Config.SnailProductionLockedSlots[unlockId];
            UnlockButton.SetButton(
                () => Asks?.Invoke(gardenId => Module.UnlockSlot(gardenId, slot.SlotId, price.Currency, price.CurrencyAmount)),
                price.Currency, price.CurrencyAmount, ButtonStyle.Gold);
        }

        Team.Show(slot.Dwarf?.DwarfId, slot.Snail?.SnailId, canChange: isResting);
        Team.SetRunning(_isMoving);
        if (_isMoving && slot is { NeededProduct: { } food, NeededProductAmount: { } amount } && slot.NextBoost < now)
        {
            Team.SetFood(food, amount);
        }
        else
        {
            Team.HideFood();
        }
    }

    void IUpdate.Update()
    {
        if (_isMoving)
        {
            // With a Delta of 0.02 the ground moves 2 units, or 8 during a spurt.
            var pace = Team.SpurtLeft > 0 ? BoostPace : 1;
            var ground = Time.Delta * Speed * pace;
            Team.Roll(ground, pace);
            // The remainder keeps the offset within one belt width. It keeps its sign too, so on
            // even slots it runs from 0 down towards minus the width.
            _belt.MoveOffsetX = (_belt.MoveOffsetX + (_forward * ground)) % _belt.Width;
            _wheels[0].Rotation = _wheels[1].Rotation = (_wheels[0].Rotation + (_forward * ground)) % 360;
        }
    }

    private static Image Wheel(float x) => new Image(Art.Get("SnailProduction/Cog")).Sized(84).At(Anchor.Bottom, Anchor.Center, x, 40);
}
