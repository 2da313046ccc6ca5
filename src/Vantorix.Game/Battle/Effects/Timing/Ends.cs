namespace Vantorix.Game;

/// <summary>Is gone after so many seconds; 0 is never.</summary>
public class MGAutoDisable : Component
{
    public float lifeTime;

    /// <summary>Back to its pool instead of only hidden.</summary>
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

/// <summary>Hurts only for a moment after it was shown.</summary>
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

/// <summary>Forgets what it has left in the air, so that nothing is drawn from its last place to its next.</summary>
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
