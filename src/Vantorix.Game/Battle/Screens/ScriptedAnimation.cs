namespace Vantorix.Game;

/// <summary>Base class of the scripted animations that a boss's animation clips trigger.</summary>
public abstract partial class ScriptedAnimation : Component
{
    public BossEventReceiver? Owner;
    public bool IsLooping;

    /// <summary>Number of repetitions, and how many are left in the current play.</summary>
    public int RepetitionCount;
    public int RepetitionsLeft;

    /// <summary>The object to move; its own object if null.</summary>
    public Transform? TargetOverride;

    protected Transform Target => TargetOverride ?? Transform;

    public void Play()
    {
        RepetitionsLeft = RepetitionCount;
        PlayOnce();
    }

    protected virtual void PlayOnce()
    {
        if (RepetitionsLeft > 0)
            RepetitionsLeft--;
    }

    public virtual void Stop(bool kill) { }
}
