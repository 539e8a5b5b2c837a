/*
 * Shows the animal house of the town, with a row for each configured kind of animal. AnimalDoor
 * leads to the UIAnimalHouse screen, which wires its buttons once and refills its rows whenever it
 * opens. SetEntry then paints a row as owned or locked and points its button at that kind's
 * enclosure.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Attractions.Animals;

/// <summary>The animal house in the town.</summary>
public sealed class AnimalDoor() : CityDoor<UIAnimalHouse>(new(FeatureType.AnimalHouse, "AnimalHouse", 900, 3020));

/// <summary>Lists every kind of animal, and leads to the enclosures of those that the player owns.</summary>
public sealed class UIAnimalHouse : Screen
{
    private readonly IconButton _informationButton = new(KitArt.Info, side: 110);
    private readonly TextButton _gardenSelectionButton = new("AnimalHouse_GoToGarden");

    /// <summary>
    /// The factory makes blank rows. A row learns its kind only through SetEntry, so its
    /// constructor cannot depend on one.
    /// </summary>
    public CardList<AnimalHouseEntry> Rows { get; } = new(() => new AnimalHouseEntry(), Landscape ? 365 : 310);

    protected override Node Build() => new Dialog("AnimalHouse_Header", DialogSize.Large)
    {
        new Row { Spacing = Gap.Medium, Children = [new Label(TextStyle.Small, "AnimalHouse_Description").Grow(), _informationButton] },
        Rows,
        new ButtonRow { _gardenSelectionButton },
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _gardenSelectionButton.Clicked.Add(OnClickClose);
        // Closing and opening are two handlers on one button: the house goes away and the garden
        // selection is opened for the animal type.
        _gardenSelectionButton.Clicked.Add(() => GardenManager.Instance.OpenGardenSelection(GardenType.Animal));
        _informationButton.Clicked.Add(
            () => UIInfoPopup.Tell("header_animalhousefeature".Translate(), "description_animalhousefeature".Translate()));
    }

    protected override void OnOpened()
    {
        // Without an animal there is no enclosure to go to. This is worked out on opening only, so
        // an animal won while the screen is open shows the next time.
        _gardenSelectionButton.Active = SubModule_Animals.Instance.Animals.Count > 0;
        // Passes locked kinds too, so the player can see what there is to win; SetEntry tells them
        // apart.
        Rows.Show(ConfigManager.Config.Animals.Values, (row, kind) => row.SetEntry(kind));
    }
}

/// <summary>A kind of animal in the animal house.</summary>
public sealed class AnimalHouseEntry : ListRow
{
    private readonly Icon _icon = new(IconSize.Large);
    private readonly Icon _product = new(IconSize.Small);
    private readonly Label _name = new Label(TextStyle.Strong).Left().OneLine(), _state = new Label(TextStyle.Hint).Left();

    /// <summary>
    /// GardenButton is declared further down but already exists here, because property initializers
    /// run before the constructor's body.
    /// </summary>
    public AnimalHouseEntry() => this.With(
        _icon,
        new Section { Spacing = Gap.Tiny, Children = [_name, _state, new Row { Alignment = Anchor.Left, Children = [GardenButton] }] },
        _product);

    public TextButton GardenButton { get; } = new TextButton("animalhouse_gotogardenbutton").Compact();

    public int AnimalId { get; private set; }

    public void SetEntry(DataAnimals kind)
    {
        // Both states are written out in full below, so a row that changes from locked to owned
        // keeps nothing of its old look.
        var isOwned = SubModule_Animals.Instance.Animals.Contains(kind.Id);
        AnimalId = kind.Id;
        GardenButton.Active = isOwned;
        _icon.Sprite = kind.IconSprite;
        _product.Sprite = kind.DropIconSprite;
        // The name goes by the id: kind 7 needs a translation under Enclosure_7.
        _name.Text = $"Enclosure_{kind.Id}".Translate();
        _state.Text = (isOwned ? "animalhouse_animal_unlocked" : "animalhouse_animal_locked").Translate();
        Plate = isOwned ? Ui.Kit.Plate.Card : Ui.Kit.Plate.CardLocked;
        // Set and not Add, so that a row filled again does not keep the handler from its earlier
        // filling.
        GardenButton.Clicked.Set(() => GardenManager.Instance.ChangeAnimalGarden(kind.Id));
        GardenButton.Sounds(SoundName.ButtonArrow);
    }
}
