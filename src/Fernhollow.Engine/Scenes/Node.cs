using System.Collections;

namespace Fernhollow.Engine.Scenes;

/// <summary>A rectangle in the scene's tree, with children and components. Whatever is seen or clicked is a node.</summary>
/// <remarks>
/// A view is one nested initialiser: <c>new Row { a, b }</c>, or with properties <c>new Row { Spacing = 8, Children = [a, b] }</c>.
/// </remarks>
public partial class Node : SceneObject, IEnumerable<Node>
{
    private readonly List<Node> _children = [];
    private List<Component>? _components;
    private bool _isRoot;

    public Node(string? name = null) => Name = name ?? GetType().Name;

    public string Name { get; set; }

    public Node? Parent { get; private set; }

    /// <summary>The live list, back to front. Enumerating the node itself walks a copy, which is safe while children come and go.</summary>
    public IReadOnlyList<Node> Children
    {
        get => _children;
        init
        {
            foreach (var child in value)
            {
                Add(child);
            }
        }
    }

    public IReadOnlyList<Component> Components => (IReadOnlyList<Component>?)_components ?? [];

    /// <summary>The node's own switch. It is shown only when its ancestors are active too: see <see cref="ActiveInScene"/>.</summary>
    public bool Active
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Parent?.NotifyChildrenChanged();
                SyncBranch();
            }
        }
    } = true;

    public bool ActiveInScene { get; private set; }

    /// <summary>A child of <see cref="Scene.Root"/> with this set outlives scene loads.</summary>
    public bool KeepAcrossScenes { get; set; }

    public int SiblingIndex
    {
        get => Parent?._children.IndexOf(this) ?? 0;
        set
        {
            if (Parent is { } parent)
            {
                parent._children.Remove(this);
                parent._children.Insert(Math.Clamp(value, 0, parent._children.Count), this);
                parent.NotifyChildrenChanged();
            }
        }
    }

    /// <summary>The names from the root down, for messages.</summary>
    public string Path => Parent is null or { _isRoot: true } ? Name : $"{Parent.Path}/{Name}";

    private protected override bool ShouldRun => ActiveInScene;

    private protected override bool CanHostRoutines => ActiveInScene;

    /// <summary>Adds a child in front of the others, or a component, and returns it.</summary>
    public T Add<T>(T item) where T : SceneObject
    {
        if (item is Node child)
        {
            Adopt(child);
        }
        else if (item is Component component)
        {
            component.AttachTo(this);
            (_components ??= []).Add(component);
            if (IsCreated)
            {
                component.Create();
                component.SyncRunning();
            }
        }

        return item;
    }

    public void SetParent(Node? parent)
    {
        if (parent == Parent)
        {
            return;
        }

        if (parent is not null && parent.IsWithin(this))
        {
            throw new ArgumentException($"{Name} cannot be put inside itself.", nameof(parent));
        }

        var previous = Parent;
        previous?._children.Remove(this);
        Parent = parent;
        parent?._children.Add(this);
        AnchorOffset = default;
        RefreshRect();
        InvalidateLayout();
        previous?.NotifyChildrenChanged();
        parent?.NotifyChildrenChanged();
        SyncBranch();
    }

    public void BringToFront() => SiblingIndex = int.MaxValue;

    public void SendToBack() => SiblingIndex = 0;

    /// <summary>Whether this is the given node or lies below it.</summary>
    public bool IsWithin(Node ancestor) => this == ancestor || Parent?.IsWithin(ancestor) == true;

    /// <summary>This node if it is a <typeparamref name="T"/>, else its first component that is.</summary>
    public T? Get<T>() where T : class
    {
        if (this is T self)
        {
            return self;
        }

        for (var i = 0; i < _components?.Count; i++)
        {
            if (_components[i] is T component)
            {
                return component;
            }
        }

        return null;
    }

    /// <summary>The nearest <typeparamref name="T"/> on this node or above it.</summary>
    public T? FindAbove<T>() where T : class => Get<T>() ?? Parent?.FindAbove<T>();

    /// <summary>The first of <see cref="FindAll"/>.</summary>
    public T? Find<T>(bool includeInactive = false) where T : class
    {
        var found = Get<T>();
        for (var i = 0; found is null && i < _children.Count; i++)
        {
            found = includeInactive || _children[i].Active ? _children[i].Find<T>(includeInactive) : null;
        }

        return found;
    }

    /// <summary>Every node and component of a type in this branch, parents first.</summary>
    public List<T> FindAll<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(found, includeInactive);
        return found;
    }

    /// <summary>Destroys every child at once.</summary>
    public void DestroyChildren()
    {
        foreach (var child in this)
        {
            child.DestroyNow();
        }
    }

    public override void DestroyNow()
    {
        if (IsDestroyed)
        {
            return;
        }

        _isRoot = false;
        SetParent(null);
        SyncBranch();
        FindAll<SceneObject>(includeInactive: true).ForEach(static member => member.Finish());
    }

    public IEnumerator<Node> GetEnumerator() => _children.ToList().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString() => Path;

    /// <summary>Where <see cref="Add"/> puts a child. A frame with an inner area overrides this to pass children on.</summary>
    protected virtual void Adopt(Node child) => child.SetParent(this);

    /// <summary>A child was added, removed, moved, shown or hidden.</summary>
    protected virtual void OnChildrenChanged() { }

    internal static Node CreateRoot()
    {
        var root = new Node("Root") { _isRoot = true, ActiveInScene = true };
        root.Create();
        return root;
    }

    internal void Remove(Component component) => _components?.Remove(component);

    private void NotifyChildrenChanged()
    {
        InvalidateLayout();
        Redraw();
        OnChildrenChanged();
    }

    private void Collect<T>(List<T> found, bool includeInactive) where T : class
    {
        if (this is T self)
        {
            found.Add(self);
        }

        if (_components is not null)
        {
            found.AddRange(_components.OfType<T>());
        }

        foreach (var child in _children)
        {
            if (includeInactive || child.Active)
            {
                child.Collect(found, includeInactive);
            }
        }
    }

    /// <summary>Settles all flags of the branch first and only then calls back, so that callbacks see a consistent tree.</summary>
    private void SyncBranch()
    {
        var joining = !IsCreated && Parent is { IsCreated: true };
        if (!joining && ActiveInScene == ShouldBeActive)
        {
            return;
        }

        var changed = new List<SceneObject>();
        Settle(changed, joining);
        if (joining)
        {
            changed.ForEach(static member => member.Create());
        }

        changed.ForEach(static member => member.SyncRunning());
        changed.ForEach(static member => Log.Guard(member as Node, static node => node?.OnAvailabilityChanged()));
    }

    private bool ShouldBeActive => Active && !IsDestroyed && (_isRoot || Parent is { ActiveInScene: true });

    private void Settle(List<SceneObject> changed, bool joining)
    {
        if (!joining && ActiveInScene == ShouldBeActive)
        {
            return;
        }

        ActiveInScene = ShouldBeActive;
        QueueLayout();
        var first = changed.Count;
        changed.Add(this);
        changed.AddRange(Components);
        for (var i = first; !ActiveInScene && i < changed.Count; i++)
        {
            changed[i].StopAllRoutines();
        }

        foreach (var child in _children)
        {
            child.Settle(changed, joining);
        }
    }
}
