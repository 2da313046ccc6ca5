namespace Vantorix.Game;

/// <summary>Returns its object to the pool <see cref="LifetimeSeconds"/> seconds after it is enabled; 0 means never.</summary>
public class AutoDespawn : Component
{
    public float LifetimeSeconds;

    protected override void OnEnable()
    {
        if (LifetimeSeconds > 0)
            CallLater(nameof(Despawn), LifetimeSeconds);
    }

    protected override void OnDisable() => CancelCalls();

    public void Despawn() => BattlePool.Despawn(Transform);
}
