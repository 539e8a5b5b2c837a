using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>A card for each requirement, side by side and wrapping, with how much of it is met.</summary>
public sealed class NeededRow : Grid
{
    public NeededRow()
    {
        Spacing = Gap.Small;
        AlignLastRow = true;
        StretchesAcross = true;
    }

    /// <param name="needs">What is asked for.</param>
    /// <param name="held">How much the player has of a need, where <see cref="NeededData.Held"/> does not know.</param>
    public void Show(IEnumerable<NeededData> needs, Func<NeededData, long>? held = null)
    {
        DestroyChildren();
        foreach (var need in needs)
        {
            Add(new NeededCard()).Show(need, held?.Invoke(need) ?? need.Held);
        }
    }
}

/// <summary>A requirement's picture over a bar of how much of it is met.</summary>
public sealed class NeededCard : Card
{
    private const float CardWidth = 420;

    private readonly Icon _icon = new(IconSize.Medium);
    private readonly ProgressBar _progress = new(64);
    private readonly Icon _done = new Icon(IconSize.Tiny, KitArt.Done).IgnoreLayout().At(Anchor.TopRight, -Gap.Small, -Gap.Small);

    public NeededCard() => this.Wide(CardWidth).With(_icon, _progress, _done);

    public void Show(NeededData need, long held)
    {
        _icon.Sprite = need.NeededSprite;
        _done.Active = held >= need.NeededAmount;
        _progress.Show(held, need.NeededAmount);
        _progress.Label.Text = $"{CurrencyHelper.GetAmountFormated(held)} / {CurrencyHelper.GetAmountFormated(need.NeededAmount)}";
    }
}
