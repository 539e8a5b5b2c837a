/*
 * Shows one rank's name and rights, and lets a player with the right to manage ranks change them.
 * OnOpened copies the given rank into _rank; the switches write rights straight into that copy,
 * and ApplyChanges adds the name and sends it as a new or an edited rank. The rank that the caller
 * holds is not edited by this screen. Closing also applies the changes, unless the player may not
 * edit or the name is still the one that was refused.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Management;

/// <summary>The rank to show, and whether the guild does not have it yet.</summary>
public sealed record GuildEditRankPopupData(GuildRank GuildRank, bool IsNew) : IPopupData;

/// <summary>A rank's name and rights. It edits a copy, which the close button saves too.</summary>
public sealed class UIGuildEditRank : Screen<GuildEditRankPopupData>, IMemberScreen
{
    private readonly Dialog _dialog = new("Guild_Edit_Rank");
    private readonly TextField _name = new() { CharacterLimit = GuildRules.LongestRankName };
    private readonly Icon _pen = new(IconSize.Small, KitArt.Edit);
    private readonly RowList<GuildRightEntry> _rights = new();
    private readonly TextButton _apply = new("button_apply");
    private readonly Label _whyNot = new(TextStyle.Hint);
    private GuildRank _rank = new();
    /// <summary>
    /// The name in the last refused attempt, or null when nothing has been refused since the
    /// opening.
    /// </summary>
    private string? _refusedName;

    private bool MayEdit => !_rank.Protected && Guilds.HasRight(MemberRight.manage_ranks);

    protected override Node Build() => _dialog.With(
        new Row { Spacing = Gap.Medium, Children = [_name.Wide(0).Grow(), _pen] },
        _rights,
        new ButtonRow { _apply, _whyNot });

    protected override void Initialize()
    {
        _apply.Clicked.Add(ApplyChanges);

        // Whoever closes the screen on a name that was refused gives the changes up.
        _dialog.CloseButton.Clicked.Set(() => (MayEdit && _name.Text != _refusedName ? ApplyChanges : (Action)OnClickClose)());
        // One screen serves adding and editing, so it listens to the answers of both, although
        // each send makes only one of the calls.
        Guilds.OnAddRank += CloseOnAnswer;
        Guilds.OnEditRank += CloseOnAnswer;
        Guilds.OnAddRankFail += HandleRefusal;
        Guilds.OnEditRankFail += HandleRefusal;
    }

    protected override void OnOpened()
    {
        // The copy must be in place before MayEdit is read, because MayEdit looks at
        // _rank.Protected.
        _rank = Data.GuildRank.Copy();
        _refusedName = null;
        _name.Interactable = _pen.Active = _apply.Active = MayEdit;
        _name.Text = _rank.ShownName;
        var rights = Enum.GetValues<MemberRight>();
        // The hint also shows to an editor who lacks some right, since the switch for that right
        // stays locked. For the text, a protected rank comes before a missing right to manage
        // ranks.
        _whyNot.Active = !MayEdit || !rights.All(Guilds.HasRight);
        _whyNot.Text = (_rank.Protected ? "Guild_Rank_Protected" : MayEdit ? "guild_right_not_held" : "Guild_No_Right").Translate();
        _rights.Show(rights, (row, right) => row.SetEntry(_rank, right, MayEdit));
    }

    // Only a name can be mended here.
    private void HandleRefusal(string error)
    {
        // If "Elder" is refused as a bad name, closing with "Elder" still in the field gives up,
        // while "Elders" is sent as another try. Errors other than a bad name close the screen.
        _refusedName = _rank.Name;
        (error == SubModule_Guild.BadRankName ? StopAwaiting : (Action)CloseOnAnswer)();
    }

    private void ApplyChanges()
    {
        // Only the name has to be collected here; the switches have already put the rights into
        // _rank.
        _rank.Name = _name.Text;
        AwaitAnswer();
        (Data.IsNew ? Guilds.AddRank : (Action<GuildRank>)Guilds.EditRank)(_rank);
    }
}

/// <summary>One right, with the switch that gives it to a rank or takes it away.</summary>
public sealed class GuildRightEntry : ListRow
{
    private readonly Label _name = new Label(TextStyle.Strong).Left(), _description = new Label(TextStyle.Hint).Left();
    private readonly Switch _switch = new();

    public GuildRightEntry() => this.With(new Section { Spacing = 0, Children = [_name, _description] }.Wide(0).Grow(), _switch);

    /// <summary>
    /// Binds the row to one rank and one right. Nobody can give or take a right that they do not
    /// hold themselves, even when they may edit the rank.
    /// </summary>
    public void SetEntry(GuildRank rank, MemberRight right, bool mayEdit)
    {
        (_name.Text, _description.Text) = ($"{right}".Translate(), $"{right}_description".Translate());
        (_switch.Name, _switch.Interactable) = ($"{right}", mayEdit && Guilds.HasRight(right));
        // Set without notice, because the handler from an earlier SetEntry is still bound at this
        // point and would write to the rank shown before.
        _switch.SetIsOnWithoutNotify(rank.MemberRights.Contains(right));
        // Set replaces that earlier handler, where Add would keep it. Union adds no second copy of
        // a right that is already there.
        _switch.ValueChanged.Set(isOn =>
            rank.MemberRights = [.. isOn ? rank.MemberRights.Union([right]) : rank.MemberRights.Except([right])]);
    }
}
