namespace Fernhollow.Engine.Scenes;

/// <summary>Behaviour without a place of its own, carried by a node: a manager, a service, an effect.</summary>
public abstract class Component : SceneObject
{
    private Node? _node;

    public Node Node => _node ?? throw new InvalidOperationException($"{GetType().Name} has not been added to a node.");

    /// <summary>A disabled component gets no updates, but its routines go on.</summary>
    public bool Enabled
    {
        get;
        set
        {
            field = value;
            SyncRunning();
        }
    } = true;

    private protected override bool ShouldRun => Enabled && CanHostRoutines;

    private protected override bool CanHostRoutines => _node is { ActiveInScene: true } && !IsDestroyed;

    public override void DestroyNow()
    {
        Enabled = false;
        _node?.Remove(this);
        Finish();
    }

    internal void AttachTo(Node node) =>
        _node = _node is null ? node : throw new InvalidOperationException($"{GetType().Name} already belongs to a node.");
}
