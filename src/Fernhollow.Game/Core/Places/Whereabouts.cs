using Fernhollow.Game.Core.Loading;

namespace Fernhollow.Game.Core.Places;

/// <summary>Knows the one place that the player is in, and the one that they are on their way to. Nobody else keeps a copy.</summary>
/// <remarks>
/// Whoever leads the player somewhere calls <see cref="SetOut"/> and asks for the place, whose answer ends in <see cref="Arrive"/> or
/// <see cref="GiveUp"/>. An answer for a place that nobody awaits any more is thus of no effect.
/// </remarks>
public sealed class Whereabouts : Manager<Whereabouts>
{
    private Routine? _arrival;

    /// <summary>The player has set out for another place, or has given one up.</summary>
    public event Action? OnAwaitedChanged;

    /// <summary>The place in view is no longer the player's.</summary>
    public event Action? OnLeft;

    /// <summary>Another place is in view, ready to be used.</summary>
    public event Action? OnArrived;

    /// <summary>Null from the moment a garden has given way to another until that is there.</summary>
    public IPlace? InView { get; private set; }

    /// <summary>The place that the player is on the way to.</summary>
    public IPlace? Awaited { get; private set; }

    /// <summary>The place that was left last.</summary>
    public IPlace? Last { get; private set; }

    /// <summary>The place that takes the player in whenever no other does.</summary>
    public IPlace? Home { get; set; }

    /// <summary>From now on only this place is awaited.</summary>
    public void SetOut(IPlace place)
    {
        _arrival?.Stop();
        Awaited = place;
        if (InView?.GivesWayAtOnceTo(place) == true)
        {
            Leave();
        }

        OnAwaitedChanged?.Invoke();
    }

    /// <summary>Brings an awaited place into view.</summary>
    /// <param name="pictures">What the place waits for, unless the player sets out for another meanwhile.</param>
    /// <returns>False if the place is not awaited.</returns>
    public bool Arrive(IPlace place, Action show, Wait? pictures = null)
    {
        if (Awaited != place)
        {
            return false;
        }

        _arrival?.Stop();
        if (pictures is { } wait)
        {
            _arrival = After(wait, Enter);
        }
        else
        {
            Enter();
        }

        return true;

        void Enter()
        {
            Leave();
            Last?.Hide();
            (InView, Awaited) = (place, null);
            show();
            OnAwaitedChanged?.Invoke();
            OnArrived?.Invoke();
            Uncover();
        }
    }

    /// <summary>An awaited place will not come. The player stays, or is led back to where they were.</summary>
    public void GiveUp(IPlace place)
    {
        if (Awaited != place)
        {
            return;
        }

        _arrival?.Stop();
        Awaited = null;
        if (InView is null && (Last == place ? Home : Last) is { } refuge && refuge != place)
        {
            refuge.Return();
        }
        else
        {
            Uncover();
        }

        OnAwaitedChanged?.Invoke();
    }

    private static void Uncover()
    {
        LoadingManager.Instance.DeactivateLoadingScreen();
        FernLoadingService.Instance.HideLoading();
    }

    private void Leave()
    {
        if (InView is { } left)
        {
            (InView, Last) = (null, left);
            left.Leave();
            OnLeft?.Invoke();
        }
    }
}
