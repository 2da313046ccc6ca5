namespace Vantorix.Game;

/// <summary>Base class of the scripted animations that a boss's animation clips trigger.</summary>
public abstract partial class ScriptedAnimation : Component
{
    public BossEventReceiver? Owner;
    public bool IsLooping;

    public int RepetitionCount;
    public int RepetitionsLeft;

    /// <summary>The object to move; null for the object to which this component belongs.</summary>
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
