/*
 * Lays out the celebration: sunbeams, an icon fountain, the customer's figure and the flying texts
 * stacked in one square, with a line of thanks and a skip button below. Figure, fountain and text
 * parent are fields because each opening gives them a new skin, new sprites and new texts.
 */
using Fernhollow.Game.Trade.Customers.Figures;

namespace Fernhollow.Game.Trade.Customers.Screens;

public sealed partial class UICustomerReward
{
    /// <summary>
    /// Names no sprites; SetUpIcons puts them into a copy, so this shared instance stays the same
    /// for each showing.
    /// </summary>
    private static readonly ParticleEffect s_fountain = new()
    {
        Burst = 10,
        PerSecond = 8,
        Duration = 1.5f,
        Direction = (35, 145),
        Speed = (800, 1300),
        Gravity = new Vector2(0, -1700),
        Life = (1.1f, 1.5f),
        Spin = (-200, 200),
        Scale = (0.8f, 1.2f),
    };

    private readonly Figure _character = new(CustomerMono.Rig);
    private readonly Particles _rewardIcons = new(s_fountain);
    private readonly Node _flyingTextParent = new("Texts");
    private readonly TextButton _skipButton = new("skip", ButtonStyle.Blue);

    protected override Node Build() => new Column
    {
        Spacing = Gap.Large,
        Children =
        [
            new Stack
            {
                new Sunbeams(300),
                _rewardIcons.IgnoreLayout().Sized(Gap.Huge).At(Anchor.Center),
                _character.Sized(540, 860),
                _flyingTextParent.IgnoreLayout().At(Anchor.Top),
            }.Sized(900),
            new Label(TextStyle.Hero, "Customer_Thanks").OneLine(),
            _skipButton,
        ],
    }.Fill(new Insets(0, 260, 0, 0));
}
