namespace Vantorix.Game;

/// <summary>A web left lying for a while; its <see cref="MGWebber"/> holds the ship.</summary>
public sealed class StickyWeb : Component
{
    public float lifeTime = 5;

    protected override void OnEnable() => PoolUtils.Despawn(Transform, lifeTime);
}
