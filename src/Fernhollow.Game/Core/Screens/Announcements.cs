using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Quests.Tutorial;

namespace Fernhollow.Game.Core.Screens;

/// <summary>What a screen that opens by itself brings, the most welcome first.</summary>
public enum Occasion
{
    /// <summary>A gift, or something that follows from what the player did: it comes at their next pause.</summary>
    Due,

    /// <summary>A gift that is gone at midnight: it comes at the next pause in a garden, but as a third window only after a while.</summary>
    Daily,

    /// <summary>News, told once: it comes as the player comes to a garden, after one gift at most, or at a pause there after a while.</summary>
    News,

    /// <summary>An advert, held out once a day: it comes at a pause in a garden, and a long while after the last one.</summary>
    Offer,
}

/// <summary>Lets in the screens that nobody has asked for, one at a time and only when that suits the player.</summary>
/// <remarks>After a long absence all of them are due at once, and the player has come to garden.</remarks>
public sealed class Announcements : SaveLoadManager<Announcements>, IUpdate
{
    private const string BlobKey = "Announcements";
    private const int RestSeconds = 2, ShortPause = 3 * 60, LongPause = 10 * 60, MemoryDays = 30;

    /// <summary>As long as it takes to see that something has come up, and to stop a hand.</summary>
    private const float ShieldSeconds = 1;

    private readonly List<Announcement> _waiting = [];

    /// <summary>What has opened since the player came to this place.</summary>
    private readonly List<Occasion> _opened = [];

    private Dictionary<string, DateOnly> _shown = [];
    private double _arrivedAt, _workedAt = double.NegativeInfinity, _openedAt = double.NegativeInfinity;

    /// <summary>When the pointer last went anywhere, and where to. A hand that only rests on the mouse trembles.</summary>
    private (double Time, Vector2 Place) _moved = (double.NegativeInfinity, default);

    /// <summary>When a screen was open last. Whoever closes one mostly goes on with what it was for.</summary>
    private double _coveredAt = double.NegativeInfinity;

    /// <summary>When something opened last before the player came to this place, and when the last offer did.</summary>
    private double _openedBefore = double.NegativeInfinity, _offeredAt = double.NegativeInfinity;

    /// <summary>Whether a gift or the like is about to open. Lessons let it go first.</summary>
    public static bool AreDue => HasInstance && Instance._waiting.Exists(next => next.Occasion is Occasion.Due);

    /// <summary>Whether the player has let go of the garden for a moment: in the midst of a row of drags a window would take the next one.</summary>
    public static bool IsPlayerAtRest => Time.Now - Instance._workedAt >= RestSeconds;

    private static DateOnly Today => DateOnly.FromDateTime(Time.ToLocal(FernDateTime.UtcNow));

    // At a start, all that there is to tell is known by the time that the loading screen is gone.
    private static bool IsInGarden => GardenManager.Instance.ActiveKind is not null && LoadingManager.Instance.GetIsFinishedLoading()
        && !BoostFieldsUI.Instance.BoosterUIOpen;

    private bool HasJustArrived => _workedAt < _arrivedAt;

    /// <summary>Whether the hand is not on its way to a press either. Only what can wait for another day waits for this.</summary>
    private bool IsHandAtRest => HasPaused(RestSeconds, _moved.Time);

    private bool HasRoom => HasPaused(ShortPause, _openedAt) && HasPaused(RestSeconds, _coveredAt);

    /// <summary>Whether one gift was all that has opened lately, so that a second window may follow at once.</summary>
    private bool HasRoomAfterGift => _opened is [Occasion.Due] && HasPaused(ShortPause, _openedBefore);

    /// <summary>Has something wait for its moment, in place of what waits under the same name.</summary>
    /// <param name="name">Under which news and offers are remembered.</param>
    /// <param name="isWanted">Asked when the moment has come. What is not wanted any more is dropped.</param>
    public void Add(Occasion occasion, string name, Func<bool> isWanted, Action open)
    {
        _waiting.RemoveAll(other => other.Name == name);
        if (IsNew(occasion, name))
        {
            _waiting.Add(new Announcement(occasion, name, isWanted, open));
        }
    }

    public override void Initialize() => Whereabouts.Instance.OnArrived += () =>
    {
        (_arrivedAt, _openedBefore) = (Time.Now, _openedAt);
        _opened.Clear();
    };

    public override void Load()
    {
        _shown = GameManager.SaveModule.GetSavedData<AnnouncementsSaveData>(BlobKey)?.Shown ?? _shown;
        Initialize();
    }

    public override void Save()
    {
        if (_shown.Count > 0)
        {
            GameManager.SaveModule.SetSaveData(BlobKey, new AnnouncementsSaveData(_shown));
        }
    }

    void IUpdate.Update()
    {
        if ((Pointer.IsHeld || Pointer.WentDown) && !TutorialManager.IsScreenOpen)
        {
            _workedAt = Time.Now;
        }

        if (Vector2.Distance(Pointer.Position, _moved.Place) > Pointer.DragThreshold)
        {
            _moved = (Time.Now, Pointer.Position);
        }

        _coveredAt = TutorialManager.IsScreenOpen ? Time.Now : _coveredAt;
        if (_waiting.Count > 0 && IsPlayerAtRest && GameManager.IsStageFree
            && _waiting.Where(IsWelcome).MinBy(next => (next.Occasion, _shown.GetValueOrDefault(next.Name))) is { } next)
        {
            _waiting.Remove(next);
            if (next.IsWanted())
            {
                Open(next);
            }
        }
    }

    private bool IsNew(Occasion occasion, string name) => occasion switch
    {
        Occasion.News => !_shown.ContainsKey(name),
        Occasion.Offer => !_shown.TryGetValue(name, out var day) || day != Today,
        _ => true,
    };

    private bool IsWelcome(Announcement next) => next.Occasion switch
    {
        Occasion.Daily => IsInGarden && (HasRoom || HasRoomAfterGift),
        Occasion.News => IsInGarden && ((HasRoom && IsHandAtRest) || (HasRoomAfterGift && HasJustArrived)),
        Occasion.Offer => IsInGarden && HasRoom && IsHandAtRest && HasPaused(LongPause, _offeredAt),
        _ => true,
    };

    private static bool HasPaused(int seconds, double since) => Time.Now >= since + seconds;

    private void Open(Announcement next)
    {
        _opened.Add(next.Occasion);
        _openedAt = Time.Now;
        _offeredAt = next.Occasion is Occasion.Offer ? Time.Now : _offeredAt;
        if (next.Occasion is Occasion.News or Occasion.Offer)
        {
            _shown = _shown.Where(past => Today.DayNumber - past.Value.DayNumber < MemoryDays).ToDictionary();
            _shown[next.Name] = Today;
        }

        next.Open();

        // A click that was on its way to the garden must not choose anything here.
        var shield = Scene.Root.Add(new Node("Shield") { HitTarget = true, SortingOrder = SortingOrders.PleaseWait }.Fill());
        After(ShieldSeconds, shield.Destroy);
    }

    private sealed record Announcement(Occasion Occasion, string Name, Func<bool> IsWanted, Action Open);

    /// <summary>The save blob: the news and offers that have opened, and the last day on which they did.</summary>
    private sealed record AnnouncementsSaveData(Dictionary<string, DateOnly> Shown);
}
