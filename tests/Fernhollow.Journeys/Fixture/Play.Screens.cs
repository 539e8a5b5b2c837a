using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Trade.Customers.Figures;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Journeys.Fixture;

// The game's screens.
public sealed partial class Play
{
    private const double ScreenPatience = 5;

    private readonly List<string> _pictures = [];

    public bool IsOpen<T>() where T : class, IPopup => GameManager.PopUpModule.IsPopupActive<T>();

    /// <summary>Waits until a screen is open and has finished springing up.</summary>
    public T Screen<T>(double seconds = ScreenPatience) where T : Screen
    {
        WaitUntil(() => FindAll<T>().Exists(HasArrived), seconds, $"{typeof(T).Name} is open");
        return Find<T>(HasArrived);
    }

    public void WaitUntilClosed<T>() where T : class, IPopup =>
        WaitUntil(() => !IsOpen<T>(), ScreenPatience, $"{typeof(T).Name} is closed");

    public void DismissError()
    {
        ClickText("Button_OkayErrorPopup", Screen<UIError>());
        WaitUntilClosed<UIError>();
    }

    /// <summary>Opens a screen from code, where the way to it is not what the journey is about.</summary>
    public T Open<T>(IPopupData? data = null) where T : Screen, new()
    {
        GameManager.OpenPopup<T>(data);
        return Screen<T>();
    }

    /// <summary>Clicks what shows the text of a key.</summary>
    public void ClickText(string key, Node? within = null) => Click(key.Translate(), within);

    /// <summary>Saves a picture whose name ends in the layout, unless that is landscape. The next of its name gets a number.</summary>
    /// <remarks>
    /// No other journey may use the name. Customers and the toast may be on their way in, and the town is wider than the window.
    /// </remarks>
    public new void Snapshot(string name, params Node[] except)
    {
        _pictures.Add(name);
        name += _pictures.Count(taken => taken == name) is var times and > 1 ? $"-{times}" : "";
        Tell(name);
        var path = base.Snapshot(
            _settings.Landscape ? name : $"{name}-portrait",
            [.. except, .. Root.FindAll<CustomerMono>(), .. Root.FindAll<NewAchievementInfo>(includeInactive: true), .. Root.FindAll<PanZoomView>()]);
        Assert.All(FindAll<Dialog>(), static dialog => Assert.InRange(dialog.Frame.Height, 0, dialog.Height - dialog.Padding.Vertical + 1));
        TellLook(path, except);
    }

    private static bool HasArrived(Screen screen) => !screen.IsClosing && !screen.Animation.IsPlaying(Game.Ui.Screens.Screen.OpenClip);
}
