namespace Fernhollow.Engine.Layout;

/// <summary>The shown branches whose layout is out of date.</summary>
internal sealed class LayoutQueue
{
    // Laying out one branch may resize the ones stretched inside it. Two that never agree must not hang the frame.
    private const int MostRounds = 32;

    private readonly Queue<Node> _branches = new();

    public void Add(Node branch)
    {
        if (!branch.IsQueuedForLayout)
        {
            branch.IsQueuedForLayout = true;
            _branches.Enqueue(branch);
        }
    }

    public void Run()
    {
        for (var round = 0; round < MostRounds && _branches.Count > 0; round++)
        {
            for (var left = _branches.Count; left > 0; left--)
            {
                var branch = _branches.Dequeue();
                branch.IsQueuedForLayout = false;
                if (branch.ActiveInScene)
                {
                    Log.Guard(branch, static node => node.RunLayout());
                }
            }
        }
    }
}
