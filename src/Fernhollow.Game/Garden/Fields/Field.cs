using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing.Processes;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Garden.Fields.Kinds;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Fields;

/// <summary>One square of the bed. A press picks the tool that it needs, and a drag applies that tool to every field passed.</summary>
public sealed partial class Field : Node, IPointerDownHandler, IPointerEnterHandler, IPointerUpHandler
{
    private readonly FieldPicture _picture = new();
    private readonly ShieldAnimation _shield;
    private FieldKind _kind = new NormalFields();
    private DataProduct? _plantedProduct;

    /// <param name="id">The place in the bed, row by row from the top.</param>
    /// <param name="bedScale">How much the bed is shrunk, which texts must not be.</param>
    public Field(int id, float bedScale) : base($"Field {id}")
    {
        FieldId = id;
        HitTarget = true;
        Add(_picture.Fill());
        _shield = Add(new ShieldAnimation(bedScale));
    }

    public int FieldId { get; }
    public FieldState FieldState { get; private set; } = FieldState.Empty;
    public FieldType FieldType => _kind.Type;

    /// <summary>Whether the harvest counts double.</summary>
    public bool IsBoosted
    {
        get;
        private set => _picture.ShowBoost(field = value);
    }

    private static FernConfigData Config => ConfigManager.Config;
    private static InputManager Input => InputManager.Instance;

    // Between two gardens the fields still hold the old one, which the server has put away.
    private static bool IsInPlay => GardenManager.Instance.AreFieldsInPlay;

    /// <summary>The product's id, or -1 unless this is a planted normal field.</summary>
    public int GetPlantedProduct() => GetPlanted(FieldType.Normal);

    /// <summary>The herb's id, or -1 unless this is a planted herb field.</summary>
    public int GetPlantedHerb() => GetPlanted(FieldType.Herb);

    /// <summary>The contest's id, or -1 unless this is a planted contest field.</summary>
    public int GetPlantedContestProduct() => GetPlanted(FieldType.Contest);

    /// <summary>What grows here, or -1 unless this is a planted field of that type.</summary>
    public int GetPlanted(FieldType type) => FieldType == type && _plantedProduct is { } crop ? _kind.IdOf(crop) : -1;

    public void ActivateBoostField() => IsBoosted = true;

    public void DeactivateBoostField() => IsBoosted = false;

    public void Hide() => _picture.Alpha = 0;

    public void Show() => _picture.Alpha = 1;

    /// <summary>Applies the cursor's tool, if the field has use for it.</summary>
    public void TryChangeState()
    {
        switch (Input.ActualMouseState, FieldState)
        {
            case (MouseState.Plant, FieldState.Empty) when MayBePlanted():
                PlantField();
                if (FieldState == FieldState.Empty && _kind.Objection is { } reason)
                {
                    Input.Object(reason, this);
                }

                break;
            case (MouseState.Water, FieldState.Dry):
                WaterField();
                break;
            case (MouseState.Harvest, FieldState.Finished) when IsFree:
                HarvestField();
                break;
        }
    }

    void IPointerDownHandler.OnPointerDown(PointerEvent pointer)
    {
        if (!IsInPlay)
        {
            return;
        }

        _picture.Nudge();
        if (BoostFieldsUI.Instance.BoosterUIOpen)
        {
            ToggleBoostChoice(BoostFieldsUI.Instance);
        }
        else if (NeededTool() is { } tool)
        {
            Input.SetMouseState(tool);
            TryChangeState();
        }
        else
        {
            OfferSkip();
            ShowTimer(autoDeactivate: true);
        }
    }

    void IPointerEnterHandler.OnPointerEnter(PointerEvent pointer)
    {
        if (!Pointer.IsHeld || !IsInPlay)
        {
            return;
        }

        ShowTimer(autoDeactivate: true);
        _picture.Nudge();
        if (Input.InputAllowed && IsWorkable)
        {
            TryChangeState();
        }
    }

    void IPointerUpHandler.OnPointerUp(PointerEvent pointer) => Input.SetMouseState(MouseState.Normal);

    private void ToggleBoostChoice(BoostFieldsUI panel)
    {
        if (!panel.Interactable)
        {
            return;
        }

        if (panel.GetFieldList().Contains(FieldId))
        {
            panel.RemoveFieldFromList(FieldId);
            DeactivateBoostField();
        }
        else if (panel.CanPlaceField() && !IsBoosted)
        {
            panel.AddFieldToList(FieldId);
            ActivateBoostField();
        }
    }

    /// <summary>Null for a field that can only tell how long it still needs.</summary>
    private MouseState? NeededTool() => !IsWorkable ? null : FieldState switch
    {
        FieldState.Empty => IsFree ? MouseState.Plant : MouseState.Normal,
        FieldState.Dry => MouseState.Water,
        FieldState.Finished when IsFree => MouseState.Harvest,
        _ => null,
    };

    private bool MayBePlanted() =>
        GardenTutorial.MayPlantEverywhere || Config.Garden[GardenRules.FirstGarden].ProtectedFields.Contains(FieldId);

    private static T Run<T>(T timer) where T : Process
    {
        GameManager.Instance.Processor.AddProcess(timer);
        timer.Start();
        return timer;
    }

    private static void Forget<T>(ref T? timer) where T : Process
    {
        GameManager.Instance.Processor.RemoveProcess(timer);
        timer = null;
    }
}
