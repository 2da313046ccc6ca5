namespace Vantorix.Game;

/// <summary>Base of the scripted animations that a boss's clips set off.</summary>
public abstract partial class MGAnimBase : Component
{
    public MGAnimEvent? owner;
    public bool loop;

    /// <summary>How often it plays; the rest of the running play.</summary>
    public int loops, _loops;

    /// <summary>What moves; the own object when unset.</summary>
    public Transform? target;

    protected Transform Target => target ?? Transform;

    public void Play()
    {
        _loops = loops;
        _Play();
    }

    protected virtual void _Play()
    {
        if (_loops > 0)
            _loops--;
    }

    public virtual void Stop(bool kill) { }
}
