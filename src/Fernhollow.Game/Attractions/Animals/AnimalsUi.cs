/*
 * Shows one enclosure at a time, as a ground picture with a herd on it. OpenAnimalEnclosure clears
 * the herd for the new kind, and SpawnAndRefresh fills it from SubModule_Animals.CurrentAnimals;
 * later changes update the records in place and add newcomers. ActiveAnimals is kept in index
 * order, with index 1 at position 0, and both Find and the spawning rely on that.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Attractions.Config;

namespace Fernhollow.Game.Attractions.Animals;

/// <summary>An enclosure: its fenced ground, which is one drawing, and the animals that wander about on it.</summary>
public sealed class AnimalsUi : Node, IUpdate
{
    /// <summary>Where an animal may set its feet, about the middle of the ground.</summary>
    private static readonly Rect s_pasture = new(new Vector2(-660, -540), new Vector2(1320, 640));

    private readonly Image _ground = new Image().Sized(1820, 1260);
    private readonly Node _herd = new("Animals");
    private DataAnimals _kind = new();

    public AnimalsUi()
    {
        var wide = GameSettings.Current.Landscape;
        this.Fill().With(_ground.At(Anchor.Bottom, y: wide ? 40 : 500).With(_herd));
        _ground.Scale = new Vector2(wide ? 1 : 0.6f);
        Add(new SecondTicker(CheckForFood));
        Module.OnAnimalsChanged += SpawnAndRefresh;
        Module.OnAnimalFeed += (kind, index) => Find(kind, index)?.AnimalFeeded();
        Module.OnAnimalFeedFail += (kind, index) => Find(kind, index)?.AnimalFeededFailed();
    }

    public List<Animal> ActiveAnimals { get; } = [];

    /// <summary>
    /// Also true while the list is empty, as TrueForAll is for no elements.
    /// </summary>
    public bool AreAllHungry => ActiveAnimals.TrueForAll(animal => animal.NeedsFood);

    private static SubModule_Animals Module => SubModule_Animals.Instance;

    public static Vector2 GetRandomPositionInGarden() => s_pasture.Min + (s_pasture.Size * new Vector2(Chance.Value, Chance.Value));

    public void OpenAnimalEnclosure(DataAnimals kind)
    {
        // Comes before SpawnAndRefresh, which does nothing unless this kind is the module's
        // current one.
        _kind = kind;
        _ground.Sprite = Art.Get($"Enclosures/{kind.Name}_enclosure");
        // Nodes and list are emptied together. Spawning compares with the list's count, so
        // leftover entries would keep new animals from being made.
        _herd.DestroyChildren();
        ActiveAnimals.Clear();
        SpawnAndRefresh();
    }

    // Whoever stands lower is in front. One step of sorting a frame is enough at their pace.
    void IUpdate.Update()
    {
        // Swaps neighbours in a single pass: heights of 10, 20, 30 become 20, 30, 10 in one frame
        // and 30, 20, 10 in the next.
        for (var i = 1; i < _herd.Children.Count; i++)
        {
            if (_herd.Children[i].Position.Y > _herd.Children[i - 1].Position.Y)
            {
                _herd.Children[i].SiblingIndex = i - 1;
            }
        }
    }

    /// <summary>
    /// Indexes count from 1. An answer for another kind, for a hidden view or for an index out of
    /// range finds null, and the callers then skip it.
    /// </summary>
    private Animal? Find(int kind, int index) => ActiveInScene && kind == _kind.Id ? ActiveAnimals.ElementAtOrDefault(index - 1) : null;

    private void SpawnAndRefresh()
    {
        if (!ActiveInScene || Module.CurrentAnimal != _kind.Id)
        {
            return;
        }

        foreach (var record in Module.CurrentAnimals)
        {
            // Needs records in ascending order without gaps: with two animals present, record 3
            // adds the third, which then stands at position 2.
            if (record.Index > ActiveAnimals.Count)
            {
                ActiveAnimals.Add(_herd.Add(new Animal(_kind, record, ActiveAnimals)));
            }

            ActiveAnimals[record.Index - 1].Record = record;
        }

        CheckForFood();
    }

    private void CheckForFood()
    {
        ActiveAnimals.ForEach(animal => animal.CheckForFood());
        MainUI.Instance.Refresh();
    }
}
