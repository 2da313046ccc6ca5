namespace Vantorix.Game;

/// <summary>Base class of the scripted animations that a boss's animation clips trigger.</summary>
public abstract class ScriptedAnimation : Component
{
    /// <summary>The object to move; null for the object to which this component belongs.</summary>
    public Transform? TargetOverride;

    protected Transform Target => TargetOverride ?? Transform;

    public abstract void Play();
}
