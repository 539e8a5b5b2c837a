/*
 * Checks the test host itself, on whose strictness the other tests lean: it must turn logged
 * errors and faulty layouts into failures, and pass long times quickly. The faults here are
 * deliberate and are caught as exceptions whose messages must name the culprit.
 */
using Fernhollow.Testing;

namespace Fernhollow.Engine.Tests.Harness;

public sealed class TestHostTests : IDisposable
{
    private readonly TestHost _host = new();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_logged_error_fails_the_next_frame()
    {
        Log.Error("wilted");

        Assert.Contains("wilted", Assert.ThrowsAny<Exception>(() => _host.Step()).Message);
    }

    [Fact]
    public void A_picture_fails_on_text_without_room_and_stray_controls_but_not_on_rows_scrolled_away()
    {
        // The last button lies below a spacer of 3000 in a view 500 high, so it is out of sight
        // and must not be reported.
        _host.Add(new Node
        {
            new TextNode("Far too long for its box").Sized(100, 50),
            new TextNode("Planting tulips is an autumn chore").Sized(170, 900),
            new Button().Named("Stray").Sized(200).At(Anchor.Right, 50, 0),
            new ScrollView { new Spacer(3000), new Button().Named("Row").High(100) }.Sized(500),
        }.Fill());

        var message = Assert.ThrowsAny<Exception>(() => _host.Snapshot("engine-faulty-on-purpose")).Message;

        Assert.Contains("Far too long", message);
        Assert.Contains("Planting tulips is an autumn chore\" breaks", message);
        Assert.Contains("Stray", message);
        Assert.DoesNotContain("Row", message);
    }

    [Fact]
    public void A_day_passes_exactly_and_in_few_frames()
    {
        _host.Wait(TimeSpan.FromDays(1));

        Assert.Equal(TestHost.StartTime.AddDays(1), _host.Clock.GetUtcNow());
        // A day has 86,400 seconds, so at most 1000 frames means that waiting takes steps of more
        // than 86 seconds on average.
        Assert.InRange(Time.Frame, 1, 1000);
    }
}
