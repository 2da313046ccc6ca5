namespace Vantorix.Game;

/// <summary>Base class of the scripted animations that a boss's animation clips trigger.</summary>
public abstract partial class MGAnimBase : Component
{
    public MGAnimEvent? owner;
    public bool loop;

    /// <summary>Number of repetitions, and how many are left in the current play.</summary>
    public int loops;
    public int _loops;

    /// <summary>The object to move; its own object if null.</summary>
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
