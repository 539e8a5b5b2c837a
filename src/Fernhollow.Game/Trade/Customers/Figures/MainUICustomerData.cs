using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Trade.Customers.Figures;

/// <summary>The customers' stretch of the path. Its origin is under the middle of the line, and landscape enlarges it as a whole.</summary>
public sealed class MainUICustomerData : Node, IUpdate
{
    /// <summary>Where figures set out from and walk back to.</summary>
    public const float CustomerSpawnPosition = 680;

    /// <summary>Figures are seen only to the left of this.</summary>
    public const float FadeMarker = 660;

    private const float SignPosition = 430, StonePosition = 590, LandscapeScale = 1.5f;

    private static readonly (float First, float Distance) s_wideSlots = (-560, 245), s_narrowSlots = (-462, 207);

    private static MainUICustomerData? s_instance;

    private readonly Node _customerParent = new("Figures");
    private readonly Label _timerText = new Label(TextStyle.Strong).OneLine();
    private int _shownSeconds;

    public MainUICustomerData()
    {
        s_instance = this;
        this.At(Anchor.Bottom, y: GardenScenery.PathHeight).Scale = new Vector2(GameSettings.Current.Landscape ? LandscapeScale : 1);

        var bell = new PlainButton { new Image(CustomerArt.Sign).Sized(170, 230) }.Named("Call a customer");
        bell.Clicked.Add(() => GameManager.OpenPopup<UIRequestCustomer>());
        CustomerButton = new PathSign("CustomerButton", bell, SoundName.CountdownSign);
        CustomerTimer = new PathSign("CustomerTime", new Pill
        {
            Spacing = Gap.Small,
            Children = [new Icon(IconSize.Tiny, KitArt.Clock), new Label(TextStyle.Small, "Customer_Timer").OneLine(), _timerText],
        });
        this.With(
            CustomerButton.At(Anchor.Bottom, SignPosition, Gap.Tiny),
            CustomerTimer.At(Anchor.Bottom, -Gap.Huge, Gap.Huge),
            new CustomerCollision(_customerParent).At(Anchor.Bottom, StonePosition),
            _customerParent);
    }

    public static MainUICustomerData Instance => s_instance ?? throw new InvalidOperationException("The scene has no customers' path.");

    /// <summary>Calls a customer; it stands in the last place while that is free.</summary>
    public PathSign CustomerButton { get; }

    /// <summary>The time until the next customer, for an empty path.</summary>
    public PathSign CustomerTimer { get; }

    public static float PositionOf(int slot)
    {
        var (first, distance) = GameSettings.Current.Landscape ? s_wideSlots : s_narrowSlots;
        return first + (slot * distance);
    }

    /// <summary>Puts a figure at the entrance, behind those who came before.</summary>
    public void Admit(CustomerMono figure, float xPositionCorrection) =>
        _customerParent.Add(figure.At(Anchor.Bottom, CustomerSpawnPosition + xPositionCorrection)).SendToBack();

    public void Clear()
    {
        _customerParent.DestroyChildren();
        CustomerButton.HideNow();
        CustomerTimer.HideNow();
    }

    void IUpdate.Update()
    {
        if (CustomerTimer.IsWanted && SubModule_Customer.Instance.SecondsToNextCustomer is > 0 and var seconds && seconds != _shownSeconds)
        {
            _shownSeconds = seconds;
            _timerText.Text = TimeHelper.GetTimeString(TimeType.DHMS, seconds);
        }
    }
}
