namespace Vantorix.Game;

/// <summary>Returns its object to the pool some time after it is enabled.</summary>
public class AutoDespawn : Component
{
    /// <summary>0 for no limit.</summary>
    public float LifetimeSeconds;

    protected override void OnEnable()
    {
        if (LifetimeSeconds > 0)
            CallLater(nameof(Despawn), LifetimeSeconds);
    }

    protected override void OnDisable() => CancelCalls();

    public void Despawn() => BattlePool.Despawn(Transform);
}
