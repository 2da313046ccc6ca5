namespace Vantorix.Game;

/// <summary>Goes back to its pool after so many seconds; 0 is never.</summary>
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
