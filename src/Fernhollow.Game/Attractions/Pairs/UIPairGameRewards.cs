/*
 * Lists what each kind of pair pays in the given game. The rewards come from the same manager
 * method as the pictures on the board, so list and cards agree.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Attractions.Config;

namespace Fernhollow.Game.Attractions.Pairs;

/// <summary>The pair game whose prizes are to be listed.</summary>
public sealed record PairGameRewardsData(DataPairs Game) : IPopupData;

/// <summary>The ten prizes of the pair game.</summary>
[Path("PairGame/UIPairGameRewards")]
public sealed class UIPairGameRewards : Screen<PairGameRewardsData>
{
    private const float PictureSide = 190;

    private readonly Grid _entries = new() { Columns = Landscape ? 5 : 3, Spacing = Gap.Medium, AlignLastRow = true };

    protected override Node Build() => new Dialog("pairrewards_header") { _entries }.WithRibbon(Palette.Gold);

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened()
    {
        // The entries are built anew at each opening; without this a second opening would append
        // the prizes again.
        _entries.DestroyChildren();
        foreach (var kind in Enum.GetValues<PairRewardType>())
        {
            var reward = PairGameManager.GetRewardData(Data.Game, kind);
            var picture = new PairPicture(PictureSide);
            picture.Show(reward);
            // An offer counts as one prize whatever amount its reward data holds; the other kinds
            // show their own amount.
            var amount = kind is PairRewardType.Offer ? 1 : reward.RewardAmount;
            _entries.Add(new Card { picture, new Label(TextStyle.Amount) { Text = CurrencyHelper.GetAmountFormated(amount) }.OneLine() });
        }
    }
}
