using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.MonsterPlants.Helpers;

/// <summary>What a dwarf carries: his instrument, or a pickaxe.</summary>
public enum DwarfStatus { Normal, Mine }

/// <summary>The animations of <see cref="DwarfFigure"/>.</summary>
public static class SingingDwarfAnimationName
{
    public const string Singing = "singing", Dancing = "dancing", Idle = "idle", Mining = "mining", Walk = "walk";
    public const string Idle_Krank = "idle_krank", Idle_Krank2 = "idle_krank2", Walk_Sick = "walk_sick";
    public const string Idle_Liegen_Gesund = "idle_liegen_gesund", Idle_Liegen_Krank = "idle_liegen_krank";
}

/// <summary>A singing dwarf wherever he is seen: on a field, on a snail, in the mine or as a patient. He faces right.</summary>
public sealed class DwarfFigure() : PerformanceSkeletonGraphic("Dwarf", loop: SingingDwarfAnimationName.Idle)
{
    public DwarfFigure ChangeSkin(int dwarfId, DwarfStatus dwarfStatus = DwarfStatus.Normal)
    {
        Outfit = Wardrobe.OfDwarf(dwarfId);
        ResetSlots();
        if (dwarfStatus == DwarfStatus.Mine)
        {
            ShowInSlot("instrument", key: null);
            ShowInSlot("pickaxe", "mine");
            ShowInSlot("stones", "mine");
        }

        return this;
    }

    /// <summary>Loops an animation; one that is playing already goes on undisturbed.</summary>
    public void ChangeAnimation(string animationName)
    {
        if (Animation?.Name != animationName)
        {
            Play(animationName);
        }
    }
}
