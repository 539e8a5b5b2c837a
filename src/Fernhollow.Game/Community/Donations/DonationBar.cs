using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Community.Donations;

/// <summary>The points that a building has, in green, and ahead of them in gold those that the chosen goods would add.</summary>
internal sealed class DonationBar : ProgressBar
{
    private const float Thickness = 84, Rim = 6, LeastShare = 0.07f;

    private readonly Image _collected = new Image(Plate.Chip(Palette.Green, 0)).Fill();

    public DonationBar() : base(Thickness)
    {
        Shade = Palette.Gold;
        Add(new Node("Groove") { _collected }.Fill(Rim)).SendToBack();
    }

    public void ShowCollected(long points, int needed)
    {
        _collected.AnchorMax = new Vector2(Share(points, needed), 1);
        _collected.SetOffsets(default, default);
        Label.Text = $"{CurrencyHelper.GetAmountFormated(points)} / {CurrencyHelper.GetAmountFormated(needed)}";
    }

    public void ShowOffered(long points, int needed) => Value = Share(points, needed);

    private static float Share(long points, int needed) => Math.Clamp((float)points / needed, LeastShare, 1);
}
