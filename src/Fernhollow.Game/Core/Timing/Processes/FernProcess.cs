namespace Fernhollow.Game.Core.Timing.Processes;

/// <summary>The base of the game's processes, whose end can be moved.</summary>
public abstract class AdjustableProcess(int duration) : Process(duration)
{
    /// <summary>Moves the end of a running process; negative seconds shorten it.</summary>
    public void AddSeconds(float seconds)
    {
        if (IsRunning)
        {
            EndTime = EndTime.AddSeconds(seconds);
        }
    }
}

/// <summary>A general countdown, such as the clearing of a field.</summary>
public sealed class FernProcess(int duration, bool video) : AdjustableProcess(duration)
{
    /// <summary>Whether a video advert goes with this countdown.</summary>
    public bool Video { get; set; } = video;
}

/// <summary>The countdown of something that grows or is being made.</summary>
public sealed class FernProductionProcess(int duration) : AdjustableProcess(duration)
{
    /// <summary>Whether a video advert goes with this countdown.</summary>
    public bool Video { get; set; }
}

/// <summary>The countdown of a summer storm.</summary>
public sealed class FernSummerstormProcess(int duration) : AdjustableProcess(duration)
{
    /// <summary>What shows the storm in the garden.</summary>
    public Node? EventObject { get; set; }
}
