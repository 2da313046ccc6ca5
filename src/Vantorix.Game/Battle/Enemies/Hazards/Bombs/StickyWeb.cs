namespace Vantorix.Game;

/// <summary>A web that stays on the field for a while. Its <see cref="ShipSlower"/> holds the ship.</summary>
public sealed class StickyWeb : Component
{
    public const string Template = "StickyWeb";

    public float LifetimeSeconds = 5;

    protected override void OnEnable() => BattlePool.Despawn(Transform, LifetimeSeconds);
}
