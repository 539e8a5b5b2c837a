namespace Fernhollow.Engine.Scenes;

/// <summary>A node or component that is called once a frame while it runs, before routines resume.</summary>
public interface IUpdate
{
    void Update();
}

/// <summary>A node or component that is posed once a frame while it runs, after routines resume.</summary>
public interface IAnimate
{
    void Animate(float seconds);
}

/// <summary>A node or component that is called once a frame while it runs, after animation and before layout.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}

/// <summary>The running objects of one phase of the frame. Hidden ones drop out, so that they cost nothing.</summary>
internal sealed class FramePhase<T>(Action<T> call) where T : class
{
    private readonly List<SceneObject> _members = [];
    private readonly HashSet<SceneObject> _known = [];

    public void Enlist(SceneObject member)
    {
        if (member is T && _known.Add(member))
        {
            _members.Add(member);
        }
    }

    public void Run()
    {
        var kept = 0;
        for (var i = 0; i < _members.Count; i++)
        {
            var member = _members[i];
            if (!member.IsRunning)
            {
                _known.Remove(member);
                continue;
            }

            _members[kept++] = member;
            if (member.IsStarted)
            {
                Log.Guard((T)(object)member, call);
            }
        }

        _members.RemoveRange(kept, _members.Count - kept);
    }
}
