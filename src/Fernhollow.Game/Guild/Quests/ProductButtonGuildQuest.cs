/*
 * Builds a button for one goal, with its picture, progress bar and mark all set in the
 * constructor. Later progress needs a new button, which UIGuildActiveQuest makes on every refill.
 * A click either runs the given donate action or shows the product's unlock text.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Guild.Quests;

/// <summary>One goal of the guild's quest. A product that the player cannot grow yet says where it is unlocked.</summary>
public sealed class ProductButtonGuildQuest : CardButton
{
    private const int HintSize = 80;

    private static readonly Plate s_met = Edged(0x55c9f5), s_open = Edged(0xff3f00);

    public ProductButtonGuildQuest(NeededData need, int progress, Action donate)
    {
        var isMet = progress >= need.NeededAmount;
        var picture = new NeedPicture(240);
        var bar = new ProgressBar();
        // Set before the mark below is made, because IsUnlocked reads it.
        ProductId = need.NeededId;
        Plate = isMet ? s_met : s_open;
        Interactable = !isMet;
        Content.Spacing = Gap.Small;
        picture.Show(need);
        bar.Show(progress, need.NeededAmount);
        bar.Label.Text = $"{CurrencyHelper.GetAmountFormated(progress)}/{CurrencyHelper.GetAmountFormated(need.NeededAmount)}";
        // Done when the goal is met, a lock when it is open but the product is not unlocked, and
        // hidden otherwise. With 50 needed, progress 50 shows Done even for a locked product.
        var mark = new Icon(IconSize.Small, isMet ? KitArt.Done : KitArt.Lock) { Active = isMet || !IsUnlocked };
        this.Sized(380, 380).With(picture.With(mark.At(Anchor.TopRight, Anchor.Center, y: -Gap.Medium)), bar);
        // IsUnlocked is asked at the click, not when the button is built.
        Clicked.Add(() => (IsUnlocked ? donate : ShowWhereUnlocked)());
    }

    public int ProductId { get; }

    private bool IsUnlocked => GameManager.User.HasUnlocked(ProductId);

    protected override void OnClicked() => SoundManager.Instance.PlayNormalSound(SoundName.ButtonSquare);

    private static Plate Edged(uint color) => Ui.Kit.Plate.Of(new PlateLook(Palette.Cream, 36) { Edge = Color.Rgb(color) });

    private void ShowWhereUnlocked() => FlyingTextService.Instance.SpawnFlyingText(
        ConfigManager.Config.Products[ProductId].UnlockText, this, HintSize, null, "troika OutlineBrown");
}
