namespace Vantorix.Game;

/// <summary>Hides or despawns its object <see cref="lifeTime"/> seconds after it is enabled; 0 means never.</summary>
public class MGAutoDisable : Component
{
    public float lifeTime;

    /// <summary>Whether to return the object to its pool instead of only hiding it.</summary>
    public bool despawn;

    protected override void OnEnable()
    {
        if (lifeTime > 0)
            Invoke(End, lifeTime);
    }

    protected override void OnDisable() => CancelInvoke();

    void End()
    {
        if (!despawn || !PoolUtils.Despawn(Transform))
            GameObject.SetActive(false);
    }
}

/// <summary>Enables a collider only for the first moment after its object is shown.</summary>
public class MGAutoDisableCol : Component
{
    public float lifeTime = 0.2f;
    public Collider col = null!;

    protected override void OnEnable()
    {
        col.Enabled = true;
        Invoke(End, lifeTime);
    }

    protected override void OnDisable()
    {
        CancelInvoke();
        End();
    }

    void End() => col.Enabled = false;
}

/// <summary>
/// Clears particles and trails when disabled, so that no trail is drawn from the old position to the next.
/// </summary>
public class MGAutoClearEffect : Component
{
    public ParticleSystem[] ps = [];
    public TrailRenderer[] trs = [];

    protected override void OnDisable() => Clear();

    public void Clear()
    {
        Array.ForEach(ps, static effect => effect.Clear());
        Array.ForEach(trs, static trail => trail.Clear());
    }
}
