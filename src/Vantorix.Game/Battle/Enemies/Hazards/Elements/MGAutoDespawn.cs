namespace Vantorix.Game;

/// <summary>Returns its object to the pool <see cref="lifeTime"/> seconds after it is enabled; 0 means never.</summary>
public class MGAutoDespawn : Component
{
    public float lifeTime;

    protected override void OnEnable()
    {
        if (lifeTime > 0)
            Invoke(nameof(Despawn), lifeTime);
    }

    protected override void OnDisable() => CancelInvoke();

    public void Despawn() => PoolUtils.Despawn(Transform);
}
