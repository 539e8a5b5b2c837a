using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden;

/// <summary>All that the garden tells the heads-up display.</summary>
// TODO(fields): wire to MainUI as soon as it has landed.
internal static class GardenHud
{
    public static void ShowGarden(GardenType kind) { }

    public static void ShowContest(int contestId) { }

    public static void ShowSelectedProduct() { }

    public static void ShowSelectedHerb() { }

    public static void ShowStockTaken() { }

    public static void ShowQuestText(float seconds) { }

    public static void ShowUnusedBoosts() { }

    public static void FlyToStorage(int amount, Sprite? icon, Vector2 from) { }
}
