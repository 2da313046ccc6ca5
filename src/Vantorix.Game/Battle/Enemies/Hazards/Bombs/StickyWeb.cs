namespace Vantorix.Game;

/// <summary>A web that stays on the field for a while. Its <see cref="MGWebber"/> holds the ship.</summary>
public sealed class StickyWeb : Component
{
    public float lifeTime = 5;

    protected override void OnEnable() => PoolUtils.Despawn(Transform, lifeTime);
}
