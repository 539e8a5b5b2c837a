using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.City;

/// <summary>A feature's building: where it stands, what it opens and what shows on it.</summary>
/// <remarks>
/// A subclass in the feature's folder is found by itself. It keeps no state: there is one of each for the life of the program.
/// </remarks>
public abstract class CityDoor(CitySite site)
{
    /// <summary>Those of the whole town. What stands farther down the valley's drawing hides what is behind it.</summary>
    public static IReadOnlyList<CityDoor> All { get; } = [.. Discovery.All<CityDoor>().OrderBy(door => door.Site.Y)];

    public CitySite Site => site;

    public FeatureType Feature => site.Feature;

    /// <summary>Whether the building shows its marker; asked only of an unlocked feature, as is the next.</summary>
    public virtual bool HasNews => false;

    /// <summary>Whether the building bounces.</summary>
    public virtual bool IsHighlighted => false;

    /// <summary>Whether the feature's screen is open; the marker keeps its state meanwhile.</summary>
    public virtual bool IsInside => false;

    /// <summary>The text key of what the player must own before they may donate to this feature; null if nothing is missing.</summary>
    public virtual string? MissingForDonation => null;

    /// <summary>The text key of why the building does not lead to its donation yet, apart from the player's level.</summary>
    public virtual string? DonationLockKey => MissingForDonation;

    /// <summary>The text key of what the locked building says, in place of the level or chapter that unlocks it.</summary>
    public virtual string? LockKey => null;

    public static CityDoor Of(FeatureType feature) =>
        All.FirstOrDefault(door => door.Feature == feature)
        ?? throw new ArgumentOutOfRangeException(nameof(feature), feature, $"The town has no {nameof(CityDoor)} for it.");

    /// <summary>The unlocked building was clicked.</summary>
    public abstract void Open(CityButtonData building);

    /// <summary>The town has opened, whether or not the feature is unlocked.</summary>
    public virtual void OnCityOpened(UICity city) { }
}

/// <summary>A door that leads to one screen, which it opens over the town.</summary>
public abstract class CityDoor<TScreen>(CitySite site) : CityDoor(site) where TScreen : Screen, new()
{
    public override bool IsInside => GameManager.PopUpModule.IsPopupActive<TScreen>();

    public override void Open(CityButtonData building) => GameManager.OpenPopup<TScreen>();
}
