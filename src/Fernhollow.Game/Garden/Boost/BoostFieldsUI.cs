using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Garden.Boost;

/// <summary>The panel above the bed with which the player picks fields to boost, by clicking them, and confirms the choice.</summary>
public sealed partial class BoostFieldsUI : Node
{
    private static BoostFieldsUI? s_instance;

    private readonly List<int> _fieldIds = [];
    private readonly ClipPlayer _animation = new();

    public BoostFieldsUI()
    {
        s_instance = this;
        var view = this.Fill().Hidden().With(_animation).Add(Build());
        _animation.Add(PopupLook.Opening(Screen.OpenClip, this, view));
        _animation.Add(PopupLook.Closing(Screen.CloseClip, this, view));
        _yesButton.Clicked.Add(PlaceFields);
        _noButton.Clicked.Add(Cancel);
        _closeButton.Clicked.Add(Cancel);
    }

    public static BoostFieldsUI Instance => s_instance ?? throw new InvalidOperationException("The scene has no boost panel.");

    /// <summary>While this holds, a click on a field chooses it in place of working it.</summary>
    public bool BoosterUIOpen { get; private set; }

    /// <summary>Opens the panel.</summary>
    public void SetView()
    {
        if (BoosterUIOpen)
        {
            return;
        }

        StopAllRoutines();
        BoosterUIOpen = Active = Interactable = true;
        _animation.Play(Screen.OpenClip);
        TendedKind.Shown.Module.OnPlaceBoostFields -= Close;
        TendedKind.Shown.Module.OnPlaceBoostFields += Close;
        SetText();
    }

    public bool CanPlaceField() => _fieldIds.Count < GameManager.User.BoostFields;

    /// <summary>The chosen fields, in the order of the clicks.</summary>
    public IReadOnlyList<int> GetFieldList() => _fieldIds;

    public void AddFieldToList(int id)
    {
        _fieldIds.Add(id);
        SetText();
    }

    public void RemoveFieldFromList(int id)
    {
        _fieldIds.Remove(id);
        SetText();
    }

    /// <summary>Closes the panel and takes the marks off the chosen fields.</summary>
    public void Cancel()
    {
        FieldManager.Instance.DeselectBoostFields(_fieldIds);
        Close();
    }

    private void SetText()
    {
        _confirmation.Active = _fieldIds.Count > 0;
        _counter.Text = $"{_fieldIds.Count}/{GameManager.User.BoostFields}";
        _text.Text = (_fieldIds.Count switch
        {
            0 => "boosterfield_question",
            1 => "boostField_confirmation_singular",
            _ => "boostField_confirmation_multiple",
        }).Translate();
    }

    private void PlaceFields()
    {
        // Locked until the answer, so that what is marked stays what was sent.
        Interactable = false;
        TendedKind.Shown.Module.PlaceBoostFields([.. _fieldIds]);
    }

    private void Close()
    {
        if (BoosterUIOpen)
        {
            BoosterUIOpen = Interactable = false;
            _fieldIds.Clear();
            After(_animation.Play(Screen.CloseClip), () => Active = false);
        }
    }
}
