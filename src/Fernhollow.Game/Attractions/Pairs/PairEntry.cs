/*
 * Draws the pair game's cards and the prize pictures on them. SetEntry puts a card straight into a
 * given state, while Turn and Vanish animate it from there. SetEntry and Turn both set IsTurned
 * first, because ShowSide reads it to choose the sprite and to show or hide the picture.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Game.Attractions.Pairs;

/// <summary>A prize's picture, with the mark of a decoration part or of seeds.</summary>
public sealed class PairPicture : Image
{
    private readonly Icon _mark = new Icon(IconSize.Tiny).At(Anchor.BottomRight);

    public PairPicture(float side) => this.Sized(side).Add(_mark);

    public void Show(RewardData reward)
    {
        var frame = Owners.All.LookOf(reward.RewardType).Frame;
        Sprite = reward.RewardSprite;
        _mark.Active = frame is RewardFrame.PuzzlePiece or RewardFrame.SeedPacket;
        _mark.Sprite = Art.Get(frame is RewardFrame.SeedPacket ? "MainElementsAtlas/SeedPacket" : "MainElementsAtlas/Puzzle");
    }
}

/// <summary>One card of the pair game.</summary>
public sealed class PairEntry : PlainButton
{
    private const float TurnSeconds = 0.15f, VanishSeconds = 0.5f, PictureShare = 0.76f;

    private readonly Image _card = new();
    private readonly PairPicture _picture;

    public PairEntry(float side)
    {
        _picture = new PairPicture(PictureShare * side);
        this.Sized(side).Add(_card.Sized(side).With(_picture.At(Anchor.Center)));
    }

    public bool IsTurned { get; private set; }

    public void SetEntry(RewardData reward, bool isTurned, bool isGone)
    {
        // The cards are reused when the board is shown again, so one that has vanished must get
        // its scale of 1 back.
        _card.ScaleTo(isGone ? 0 : 1, 0);
        _picture.Show(reward);
        IsTurned = isTurned;
        // A turned card takes no click, so it cannot be picked as its own partner.
        Enabled = !isTurned && !isGone;
        ShowSide();
    }

    public void Turn(bool faceUp)
    {
        IsTurned = faceUp;
        Enabled = !faceUp;
        // The side is swapped only at zero width, where the change cannot be seen; the two halves
        // take 0.3 seconds together.
        _card.ScaleTo(new Vector2(0, 1), TurnSeconds, Ease.InQuart).Then(() =>
        {
            ShowSide();
            _card.ScaleTo(1, TurnSeconds, Ease.OutQuart);
        });
    }

    public void Vanish() => _card.ScaleTo(0, VanishSeconds, Ease.InBack);

    private void ShowSide()
    {
        _card.Sprite = Art.Get(IsTurned ? "PairGame/card_front" : "PairGame/card_back");
        _picture.Active = IsTurned;
    }
}
