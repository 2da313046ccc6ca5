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

    /// <summary>An object that did not come from a pool is always hidden.</summary>
    void HideOrDespawn()
    {
        bool isDespawned = ShouldDespawn && BattlePool.Despawn(Transform);
        if (!isDespawned)
            GameObject.SetActive(false);
    }
}
