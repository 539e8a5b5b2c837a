/*
 * Checks how PopupService and its module stack, reuse, queue and close popups. The constructor
 * puts a configured service on the host, registers it and then announces that registration is
 * complete, which has to come before a test opens anything. Most tests open the bare Plain popup
 * through Open, and the library popup test builds a SimplePopup in code. A popup closes itself by
 * raising an event, to which the module answers by taking it off its layer.
 */
using Fernhollow.Engine.Animation;
using Fernhollow.Engine.Controls;
using Fernhollow.Engine.Input;
using Fernhollow.Engine.Layout;
using Fernhollow.Engine.Scenes;
using Fernhollow.Engine.Text;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Foundation.Ui.Popups.Library;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Ui;

public sealed class PopupTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly PopupService _service;

    public PopupTests()
    {
        _host.Add(new PopupService
        {
            PopupRoot = _host.Add(new Node { SortingOrder = 100 }.Fill()),
            UseCanvasSorting = true,
            UseCloseGamePopup = true,
            CloseGamePopup = PopupTemplate.Of<QuitQuestion>(),
            LoadTemplate = address => PopupTemplate.Load(PopupTemplate.Folder + address, typeof(PopupTests).Assembly),
        });
        _service = ServiceManager.Register<PopupService>();
        ServiceManager.OnRegisteredAll();
    }

    private PopupModule Module => _service.Module;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void The_first_on_the_highest_layer_is_current_and_a_layer_blocks_until_it_is_empty()
    {
        var below = _host.Add(new Button().Sized(100));
        var (first, second, top) = (Open(3), Open(3), Open(5));
        top.OnClickClose();
        // Of the two popups on layer 3 the one opened first becomes current, not the latest.
        Assert.Equal((first, 3), (Module.CurrentPopup, Module.CurrentMaxLayer));

        first.OnClickClose();
        // The second popup is still open on the layer, so the button below stays out of reach
        // until that one closes too.
        Assert.False(_host.CanClick(below));
        second.OnClickClose();
        Assert.True(_host.CanClick(below));
        Assert.Null(Module.CurrentPopup);
    }

    [Fact]
    public void Closed_instances_are_reused_and_layers_stay_in_order()
    {
        var (first, second) = (Open(10), Open(2));
        Assert.NotSame(first, second);
        Module.CloseAllPopups();

        Assert.Same(first, Open(7));
        // Layers that have been emptied stay in place, and the new layer 7 is put between 2 and 10
        // by number, although it was made last.
        Assert.Equal(["Layer02", "Layer07", "Layer10"], Module.PopupRoot.Select(layer => layer.Name));
        // The root sorts at 100, and layer 7 adds its number to that.
        Assert.Equal(107, first.Node.Parent?.SortingOrder);

        // A destroyed popup must not come back from the pool, so the next opening gets the other
        // closed instance.
        Module.DestroyPopup(first);
        Assert.Same(second, Open(7));
    }

    [Fact]
    public void Closing_the_others_drops_only_the_same_layer()
    {
        var (other, same) = (Open(2), Open(4));
        var closed = new List<IPopup>();
        Module.EventPopupClosed += closed.Add;
        Module.OpenPopup(PopupTemplate.Of<QuitQuestion>(), null, 4, closeOthers: true);
        Assert.Equal([same], closed);
        Assert.Same(other, Module.GetPopupOfType<Plain>());
    }

    [Fact]
    public void A_queued_request_waits_for_a_closing_and_then_opens_on_top()
    {
        var (bottom, top) = (Open(3), Open(9));
        Plain? queued = null;
        _service.Queue.AddPopupToQueue<Plain>("Tests/Plain", null, opened => queued = opened);
        Assert.Null(queued);
        top.OnClickClose();
        // The new popup goes one above the highest layer left after the closing: 9 is gone, 3
        // remains, so it opens on 4.
        Assert.Equal(bottom.Layer + 1, queued?.Layer);
        Assert.Throws<InvalidOperationException>(() => _service.ShowAddressablePopup<Plain>("Nowhere", null));
    }

    [Fact]
    public void The_back_key_closes_a_popup_or_asks_to_quit_unless_blocked()
    {
        Open(4);
        _host.PressKey(Key.Back);
        _service.AddExitGameBlocker(this);
        _host.PressKey(Key.Back);
        // Covers both key presses: the first closed the popup, and the second, while blocked, did
        // not bring up the question to quit.
        Assert.Empty(Module.ActivePopups);

        _service.RemoveExitGameBlocker(this);
        _host.PressKey(Key.Back);
        Assert.IsType<QuitQuestion>(Module.CurrentPopup).Confirm();
        Assert.True(_host.Host.QuitRequested);
    }

    [Fact]
    public void A_library_popup_counts_its_lock_down_fires_once_and_closes_after_its_clip()
    {
        var template = new PopupTemplate(BuildMessage);
        var clicks = 0;
        var data = new SimplePopupData { Buttons = [new ValueButtonData { Text = "Go", LockTime = 3.2f, OnClicked = _ => clicks++ }] };
        var popup = _service.ShowPopup<SimplePopup>(template, data);
        _host.Step();
        // While locked, the button shows the whole seconds left in place of its text, so 3.2 reads
        // as 3.
        Assert.Equal(["( 3 )"], _host.ShownTexts());

        _host.Wait(3.2);
        _host.Click("Go");
        // Clicks the button directly, past the pointer, to show that a second click on a closing
        // popup is not passed on to OnClicked.
        popup.Buttons[0].Button.Click();
        Assert.Equal((1, true), (clicks, popup.IsClosing));
        Assert.Empty(_service.GetOpenPopups());
        // Outlasts the closing clip of 0.5 seconds, after which the popup is no longer active.
        // Before that it is already missing from the open popups.
        _host.Wait(1);
        Assert.Empty(Module.ActivePopups);

        Assert.Same(popup, _service.ShowPopup<SimplePopup>(template, data with { Uncloseable = true }));
        // The reused popup must clear its old button before it adds the new one, or two would be
        // found here.
        Assert.Single(_host.FindAll<Button>());
        _service.CloseAllPopups(force: false);
        Assert.False(popup.IsClosing);
        _service.CloseAllPopups(force: true);
        Assert.True(popup.IsClosing);
    }

    /// <summary>
    /// Builds the view with a row for the buttons and a closing clip that lasts 0.5 seconds but
    /// moves nothing, so that the test can tell the start of closing from its end.
    /// </summary>
    private static SimplePopup BuildMessage()
    {
        var buttons = new Row();
        var animator = new ClipPlayer(new Clip(PopupView.CloseClip, 0.5f, _ => { }));
        var view = new PopupView(buttons.With(animator)) { ButtonLayout = buttons, Animator = animator, BtnValuePrefab = ValueButton };
        return new SimplePopup(view);

        static ValuePopupButton ValueButton()
        {
            var label = new TextNode();
            return new ValuePopupButton(new Button { label }, label, new TextNode(), new Engine.Drawing.Image());
        }
    }

    private IPopup Open(int layer) => Module.OpenPopup(PopupTemplate.Of<Plain>(), null, layer);

    [Path("Tests/Plain")]
    private class Plain : Node, IPopup
    {
        public event Action<IPopup>? EventClosed;

        public int? Layer { get; set; }

        public Node Node => this;

        /// <summary>
        /// Does not remove the node itself. The listener gets the popup as argument and does the
        /// closing.
        /// </summary>
        public void OnClickClose() => EventClosed?.Invoke(this);

        public void OnOpen(IPopupData? data) { }
    }

    private sealed class QuitQuestion : Plain, ICloseGamePopup
    {
        public event Action? EventCloseGame;

        public void Confirm() => EventCloseGame?.Invoke();
    }
}
