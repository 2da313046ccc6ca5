namespace Vantorix.Game;

/// <summary>Hides or despawns its object some time after it is enabled.</summary>
public class AutoDisable : Component
{
    /// <summary>0 for no limit.</summary>
    public float LifetimeSeconds;

    /// <summary>Whether to return the object to its pool instead of only hiding it.</summary>
    public bool ShouldDespawn;

    protected override void OnEnable()
    {
        if (LifetimeSeconds > 0)
            CallLater(HideOrDespawn, LifetimeSeconds);
    }

    protected override void OnDisable() => CancelCalls();

    void HideOrDespawn()
    {
        if (!ShouldDespawn || !BattlePool.Despawn(Transform))
            GameObject.SetActive(false);
    }
}

/// <summary>Enables a collider only for the first moment after its object is shown.</summary>
public class BriefCollider : Component
{
    public float EnabledSeconds = 0.2f;
    public Collider Collider = null!;

    protected override void OnEnable()
    {
        Collider.Enabled = true;
        CallLater(DisableCollider, EnabledSeconds);
    }

    protected override void OnDisable()
    {
        CancelCalls();
        DisableCollider();
    }

    void DisableCollider() => Collider.Enabled = false;
}

/// <summary>
/// Clears particles and trails when disabled, so that no trail is drawn from the old position to the next.
/// </summary>
public class EffectClearer : Component
{
    public ParticleSystem[] ParticleEffects = [];
    public TrailRenderer[] Trails = [];

    protected override void OnDisable() => Clear();

    public void Clear()
    {
        Array.ForEach(ParticleEffects, static effect => effect.Clear());
        Array.ForEach(Trails, static trail => trail.Clear());
    }
}
