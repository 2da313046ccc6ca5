namespace Vantorix.Game;

/// <summary>Makes a thin beam damage the target at its end while the ship may fire.</summary>
public sealed class MGSimpleLaser : Component
{
    /// <summary>Defaults to the beam on the same object.</summary>
    public ShipBeam line = null!;

    /// <summary>Damage per second, and the additional damage per power level.</summary>
    public float dps = 1;
    public float powerBonusMult;

    protected override void Wake() => line ??= Get<ShipBeam>()!;

    protected override void Update()
    {
        if (line.HitTarget is not { } target)
            return;
        PlayerController ship = PlayerController.Instance;
        if (ship.GetShootBanned())
            return;
        float damagePerSecond = BulletController.WithDamageBonuses(dps + powerBonusMult * ship.levelBull);
        HitScan.TryDamage(target, damagePerSecond * Time.Delta);
    }
}
