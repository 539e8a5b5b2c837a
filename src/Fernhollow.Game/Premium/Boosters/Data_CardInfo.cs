using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>A small card of one grade with a figure on it, and texts below.</summary>
public sealed class Data_CardInfo : Column
{
    /// <summary>The width at which four stand side by side.</summary>
    public const float Small = 190;

    public Data_CardInfo(UpgradeCardType grade, string figure, float width, params string[] captions)
    {
        Spacing = Gap.Tiny;
        Add(new Image(CardLook.Face(grade))
        {
            new Image(KitArt.Sprout).Sized(width / 2).At(Anchor.Center),
            new Label(TextStyle.Caption) { Text = figure }.OneLine().At(Anchor.Bottom),
        }.Sized(width, width * BoosterCard.CardHeight / BoosterCard.CardWidth));
        foreach (var caption in captions)
        {
            Add(new Label(TextStyle.Small) { Text = caption }.AtMost(width + Gap.Small));
        }
    }
}
