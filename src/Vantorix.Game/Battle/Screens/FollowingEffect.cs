namespace Vantorix.Game;

/// <summary>A pooled effect that follows its target, and ends when the target is gone or its time is up.</summary>
public partial class FollowingEffect : Component
{
    /// <summary>Seconds for the last particles to fade after the effect has been detached.</summary>
    const float FadeSeconds = 1;

    public bool ShouldCopyRotation;

    LastKnownPosition lastSeen;
    double detachTime = double.MaxValue;

    public Transform? Target
    {
        get;
        set
        {
            field = value;
            lastSeen = value.Exists() ? new(value) : default;
        }
    }

    /// <summary>Ends the effect after this time. A negative number removes the limit.</summary>
    public void DetachAfter(float seconds) => detachTime = seconds < 0 ? double.MaxValue : Time.Now + seconds;

    protected override void OnSpawned()
    {
        Target = null;
        detachTime = double.MaxValue;
    }

    protected override void LateUpdate()
    {
        if (Target == null)
            return;
        if (!lastSeen.IsTargetAlive || Time.Now >= detachTime)
        {
            Detach();
            return;
        }
        Transform.Position = Target.Position;
        if (ShouldCopyRotation)
            Transform.Rotation = Target.Rotation;
    }

    public virtual void Detach()
    {
        Target = null;
        if (!GameObject.IsActive)
            return;
        List<ParticleSystem> effects = GetAllInChildren<ParticleSystem>();
        effects.ForEach(static effect => effect.Stop());
        Pools.Despawn(GameObject, effects.Count > 0 ? FadeSeconds : 0);
    }
}
