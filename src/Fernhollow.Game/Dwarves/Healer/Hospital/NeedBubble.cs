/*
 * Shows an icon and an amount on a plate whose edge colour tells whether the need is met. The
 * overload for a sickness looks up the medicine and asks the healer module about the stock, so the
 * colour is only as fresh as the last call.
 */
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Dwarves.Healer.Hospital;

/// <summary>What somebody in the ward asks for: green if the stock covers it, and red if not.</summary>
public sealed class NeedBubble : Panel
{
    private static readonly Color s_covered = Color.Rgb(0x6ab735), s_lacking = Color.Rgb(0xff3f00);

    private readonly Icon _icon = new(IconSize.Small);
    private readonly Label _amount = new Label(TextStyle.Strong).OneLine();

    public NeedBubble() : base(null, Axis.Horizontal)
    {
        Padding = Gap.Small;
        Spacing = 0;
        this.With(_icon, _amount);
    }

    public bool IsCovered { get; private set; }

    public void Show(Sprite? icon, int amount, bool isCovered)
    {
        _icon.Sprite = icon;
        _amount.Text = $"{amount}";
        // A need of 1 is shown by the icon alone; the number appears from 2 upwards.
        _amount.Active = amount > 1;
        IsCovered = isCovered;
        Plate = Ui.Kit.Plate.Of(new PlateLook(Color.White, 48) { Edge = isCovered ? s_covered : s_lacking, EdgeWidth = 12 });
    }

    public void Show(DataSickness sickness) => Show(
        ConfigManager.Config.Medicine[sickness.NeededMedicineId].Icon,
        sickness.NeededMedicineAmount,
        Submodule_DwarfHealer.Instance.HasMedicineFor(sickness));
}
