using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>A snail in harness, and the dwarf who drives it with food on a rod: on a lane of the racecourse, or on a wagon.</summary>
public sealed partial class SnailTeam : Node, IUpdate
{
    /// <summary>How far a team that was fed runs ahead of its place, before it falls back.</summary>
    public const float SpurtLength = 200;

    private const float SpurtSeconds = 10, WheelDegrees = 1.5f;

    private readonly int _turn;
    private (int ProductId, int Amount, bool IsHeld)? _food;

    public SnailTeam(HelperUseCase dwarfsUse, bool facesLeft = false)
    {
        _turn = facesLeft ? 1 : -1;
        Build(facesLeft);
        DwarfAddButton.Clicked.Add(() => GameManager.OpenPopup<UISingingDwarfHouse>(new SingingDwarfHousePopUpData
        {
            UseCase = dwarfsUse,
            SelectFirstUnused = true,
            Callback = dwarf => Take<UISingingDwarfHouse>(dwarf?.DwarfId, DwarfChosen),
        }));
        SnailAddButton.Clicked.Add(() => GameManager.OpenPopup<UISnailHouse>(new SnailHousePopUpData
        {
            UseCase = HelperUseCase.Snailrace,
            Callback = snail => Take<UISnailHouse>(snail?.SnailId, SnailChosen),
        }));
        DwarfRemoveButton.Clicked.Add(() => DwarfChosen?.Invoke(null));
        SnailRemoveButton.Clicked.Add(() => SnailChosen?.Invoke(null));
        BoostButton.Clicked.Add(Feed);
    }

    /// <summary>The player wants this dwarf here, or none.</summary>
    public event Action<int?>? DwarfChosen;

    /// <summary>The player wants this snail here, or none.</summary>
    public event Action<int?>? SnailChosen;

    /// <summary>The player offers the food, and can spare it.</summary>
    public event Action? Fed;

    public int? DwarfId { get; private set; }

    public int? SnailId { get; private set; }

    /// <summary>The seconds left of the spurt after a meal.</summary>
    public float SpurtLeft { get; private set; }

    /// <summary>The room ahead, which a spurt does not leave.</summary>
    public float Headroom { get; set; } = SpurtLength;

    public void Show(int? dwarfId, int? snailId, bool canChange)
    {
        (DwarfId, SnailId) = (dwarfId, snailId);
        _dwarf.Active = dwarfId is not null;
        _snail.Active = snailId is not null;
        _harness.Active = dwarfId is not null;
        (DwarfAddButton.Active, DwarfRemoveButton.Active) = (canChange && !_dwarf.Active, canChange && _dwarf.Active);
        (SnailAddButton.Active, SnailRemoveButton.Active) = (canChange && !_snail.Active, canChange && _snail.Active);
        if (dwarfId is { } dwarf)
        {
            _dwarf.ChangeSkin(dwarf);
        }

        if (snailId is { } snail)
        {
            _snail.ChangeSkin(snail);
        }
    }

    public void SetRunning(bool running)
    {
        _dwarf.ChangeAnimation(running ? SingingDwarfAnimationName.Singing : SingingDwarfAnimationName.Idle);
        var gait = running ? SnailFigure.Run : SnailFigure.Idle;
        if (_snail.Animation?.Name != gait)
        {
            _snail.Play(gait);
        }

        if (!running)
        {
            _snail.Speed = 1;
            SpurtLeft = 0;
            _rodFood.Id = null;
            HideFood();
        }
    }

    public void Spurt() => SpurtLeft = SpurtSeconds;

    /// <summary>Asks for food: in green if the player has enough, else in red.</summary>
    public void SetFood(int productId, int amount)
    {
        var food = (productId, amount, IsHeld: FieldManager.CheckStorage(productId, amount));
        if (_food == food)
        {
            return;
        }

        _food = food;
        _rodFood.Id = productId;
        BoostButton.Active = true;
        BoostButton.Icon.Active = true;
        (BoostButton.Icon.Sprite, BoostButton.Text) = (_rodFood.Sprite, $"{amount}");
        BoostButton.SetButtonStyle(food.IsHeld ? ButtonStyle.Green : ButtonStyle.Red);
        BoostButton.Punch();
    }

    public void HideFood()
    {
        _food = null;
        BoostButton.Active = false;
    }

    /// <summary>Turns the wheel for a stretch of ground; the snail hurries with the pace, which is 1 as a rule.</summary>
    public void Roll(float ground, float pace)
    {
        _wheel.Rotation = (_wheel.Rotation + (_turn * ground * WheelDegrees)) % 360;
        _snail.Speed = MathF.Sqrt(pace);
    }

    void IUpdate.Update()
    {
        SpurtLeft = Math.Max(SpurtLeft - Time.Delta, 0);
        Shift = new Vector2(-_turn * Math.Min(SpurtLength, Headroom) * Ease.Hump(SpurtLeft / SpurtSeconds), 0);
    }

    private static void Take<THouse>(int? id, Action<int?>? chosen)
        where THouse : Screen
    {
        if (id is not null)
        {
            GameManager.PopUpModule.GetPopupOfType<THouse>()?.OnClickClose();
            chosen?.Invoke(id);
        }
    }

    private void Feed()
    {
        if (_food is { IsHeld: false })
        {
            BoostButton.SayRefusal("not_enough_products");
        }
        else if (_food is var (productId, amount, _) && FieldManager.CheckSeedsRemain([(productId, amount)]))
        {
            SoundManager.Instance.PlayNormalSound(SoundName.SnailRaceFeeding);
            HideFood();
            Fed?.Invoke();
        }
    }
}
