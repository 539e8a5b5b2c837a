/*
 * Connects the animals to the garden, quest, reward and need systems. Enclosures opens and leaves
 * yards through SubModule_Animals: Enter sends a load request, and the module's events later lead
 * to Show or Refuse. AnimalQuestLines starts and finishes quests through the server, while
 * AnimalGoods registers the callbacks that grant animals and count or take their products.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Special;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Attractions.Animals;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Services;

namespace Fernhollow.Game.Attractions.Animals;

/// <summary>The enclosures as a kind of garden: one for each kind of animal that the player owns.</summary>
internal sealed class Enclosures(SubModule_Animals module) : YardKind
{
    /// <summary>
    /// Made when the first enclosure is shown and reused for later ones, so its subscriptions to
    /// the module's events are made only once.
    /// </summary>
    private AnimalsUi? _view;

    public override GardenType Type => GardenType.Animal;

    public override SummerrainType? RainType => SummerrainType.Animal;

    public override string NameKey => "GardenSelection_Animals";

    public override bool IsKnown => module.Animals.Count > 0;

    public override int? CurrentId => module.CurrentAnimal;

    public override ProductSelectionType? Stock => ProductSelectionType.Animal;

    public override GardenIcons Icons => new(GardenIconType.Animal, SpriteAtlasName.MainElementsAtlas, []);

    /// <summary>
    /// There is no icon until an enclosure has been loaded, because CurrentId is null before that.
    /// </summary>
    public override ShownStock ShownStock => new(CurrentId is { } animal ? Config.Animals[animal].DropIconSprite : null);

    /// <summary>
    /// Without a view there is no hindrance. With one, a single animal that is not hungry is enough
    /// to allow the rain.
    /// </summary>
    public override string? RainHindrance => _view is { AreAllHungry: true } ? "Animals_AllHungry".Translate() : null;

    public override ICustomerBackend Customers => module;

    public override int? VideoGardenId => VideoParameter.Enclosures;

    /// <summary>
    /// Makes a record through SetAnimalGarden if none is saved, so TakeAnimals can write to the
    /// result straight away.
    /// </summary>
    public static AnimalGardenSaveData Record(int animalId) =>
        Gardens.AnimalsGardenData.GetValueOrDefault(animalId) ?? Gardens.SetAnimalGarden(animalId);

    public override void Initialize()
    {
        // Nothing here unsubscribes, so a second call would have each answer handled twice.
        module.OnGardenLoad += Show;
        module.OnEnclosureLoadFail += Refuse;
        module.OnSummerRain += RaiseRain;
        module.OnSummerRainFail += RaiseRainFail;
        module.OnCustomerOverview += CustomerManager.Instance.ShowAllCustomer;
    }

    public override List<GardenEntryData> Rows() => module.Animals.ConvertAll(id => new GardenEntryData(id, Type));

    public override VisitedGarden RecordOf(int gardenId) => Record(gardenId);

    /// <summary>
    /// Reads the saved times and not the loaded enclosure, so it also works for enclosures that are
    /// not open. With next times of 10:00 and 12:00, 11:00 gives one ready crop. A record without
    /// animals gives none.
    /// </summary>
    public override IEnumerable<GardenCrop> Growing(int gardenId) =>
        from nextTime in (Record(gardenId).Animals ?? []).Values
        where nextTime <= FernDateTime.UtcNow
        select new GardenCrop(Config.Animals[gardenId].IconSprite, IsReady: true);

    /// <summary>
    /// The price is not passed on, because the module books the price that the server's answer
    /// names.
    /// </summary>
    public override void BuyRain(int currency, int price) => module.SummerRain(currency);

    /// <summary>
    /// Only sends the request. The yard is opened later by Show, once OnGardenLoad is raised.
    /// </summary>
    protected override void Enter(int gardenId) => Ask(() => module.LoadGarden(gardenId));

    protected override void Leave()
    {
        // Ends the pending customer check first, then empties the list in the customer sub-module,
        // which the enclosure's customers had taken over. Otherwise they would still stand there
        // after leaving.
        module.UnloadGarden();
        SubModule_Customer.Instance.ActualCustomers.Clear();
    }

    private void Show()
    {
        // When TakeAnswer declines, the loaded data stays in the module but no yard is opened.
        if (TakeAnswer())
        {
            _view ??= new AnimalsUi();
            // The kind is read when the callback runs. LoadGarden sets CurrentAnimal before it
            // raises the event, so a value is present by then.
            ShowYard(_view, () => _view.OpenAnimalEnclosure(Config.Animals[module.CurrentAnimal.GetValueOrDefault()]));
        }
    }
}

/// <summary>The animals' quests: a line for each kind, opened by a quest of the kind before.</summary>
internal sealed class AnimalQuestLines() : SpecialQuestLine(SpecialQuests.Of(SpecialQuestType.Animal))
{
    /// <summary>
    /// The answer lists completed lines too. These are filtered out, and each remaining line starts
    /// its quest in SubModule_Quest.
    /// </summary>
    public override void StartNextQuest(int? finishedQuestId) => GameManager.SaveModule.Post(
        ApiCalls_Animals.QuestStartNext, new(finishedQuestId),
        answer => answer.AnimalQuests.FindAll(line => !line.Completed).ForEach(line =>
            SubModule_Quest.Instance.HandleAnimalQuestStart(line.QuestId)));

    protected override void PostCompletion(int questId, Action accepted, Action<string> failed) =>
        GameManager.SaveModule.Post(ApiCalls_Animals.QuestFinish, new(questId), _ => accepted(), failed);
}

/// <summary>Animals as rewards, and their products as needs.</summary>
internal sealed class AnimalGoods : IOwner
{
    private static SubModule_Animals Module => SubModule_Animals.Instance;

    public void Claim(Owners owners)
    {
        // Granting goes by the id alone: AddAnimal adds the kind once, whatever amount the reward
        // carries.
        owners.Reward(
            RewardType.Animal,
            new(reward => ConfigManager.Config.Animals[reward.Id].IconSprite)
            {
                Amount = RewardLook.Plain,
                Name = NameOf,
                Hint = _ => "RewardEntryTooltip_Animal".Translate(),
            },
            reward => Module.AddAnimal(reward.Id));
        // Progress is read from the held stock. Payment goes through RemoveProductAmount, which
        // ignores a product without an inventory record.
        owners.Need(
            NeededType.AnimalProduct,
            new("Quest_TargetAnimal", need => ConfigManager.Config.Animals[need.Id].DropIconSprite) { Name = NameOf },
            need => Module.GetProductAmount(need.Id),
            need => Module.RemoveProductAmount(need.Id, need.Amount));
    }

    private static string NameOf(int id) => ConfigManager.Config.Animals[id].Name.Translate();
}
