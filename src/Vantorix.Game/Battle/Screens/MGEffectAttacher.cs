namespace Vantorix.Game;

/// <summary>A pooled effect that follows its target, and ends when the target is gone or its time is up.</summary>
public partial class MGEffectAttacher : Component
{
    /// <summary>Seconds for the last particles to fade after the effect has been detached.</summary>
    const float FadeSeconds = 1;

    public bool copyRot;

    LastSeen lastSeen;
    double detachAt;

    public Transform? target
    {
        get;
        set
        {
            field = value;
            lastSeen = value.IsAlive() ? new(value) : default;
        }
    }

    /// <summary>Seconds from now until the effect is detached; -1 for never.</summary>
    public float detachDelay
    {
        get;
        set
        {
            field = value;
            detachAt = value < 0 ? double.MaxValue : Time.Now + value;
        }
    } = -1;

    protected override void OnSpawned()
    {
        target = null;
        detachDelay = -1;
    }

    protected override void LateUpdate()
    {
        if (target == null)
            return;
        if (!lastSeen.IsTargetAlive || Time.Now >= detachAt)
        {
            Detach();
            return;
        }
        Transform.Position = target.Position;
        if (copyRot)
            Transform.Rotation = target.Rotation;
    }

    public virtual void Detach()
    {
        target = null;
        if (!GameObject.Active)
            return;
        List<ParticleSystem> effects = GetAllInChildren<ParticleSystem>();
        effects.ForEach(static effect => effect.Stop());
        Pools.Despawn(GameObject, effects.Count > 0 ? FadeSeconds : 0);
    }
}
