namespace Vantorix.Game;

/// <summary>Makes a thin beam damage the target at its end while the ship may fire.</summary>
public sealed class ThinLaser : Component
{
    /// <summary>Defaults to the beam on the same object.</summary>
    public ShipBeam Beam = null!;

    public float DamagePerSecond = 1;

    /// <summary>Additional damage per second for each power level.</summary>
    public float DamagePerPowerLevel;

    protected override void Wake() => Beam ??= Get<ShipBeam>()!;

    protected override void Update()
    {
        if (Beam.HitTarget is not { } target)
            return;
        PlayerController controller = PlayerController.Instance;
        if (controller.FiringBan.IsActive)
            return;
        float damagePerSecond = DamageBonuses.Apply(DamagePerSecond + DamagePerPowerLevel * controller.Power.Level);
        ShotTargets.TryDamage(target, damagePerSecond * Time.Delta);
    }
}
