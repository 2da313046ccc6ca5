namespace Vantorix.Game;

/// <summary>A flash of light from the ship to the top of the screen that hits everything in it at once.</summary>
sealed class LightGunWeapon : WeaponSkill
{
    static readonly Vector2 BeamSize = new(0.75f, 20);

    // By level.
    static readonly float[] SizeFactors = [1, 1.05f, 1.1f, 1.2f, 1.3f];
    static readonly float[] BurnChances = [0.3f, 0.35f, 0.4f, 0.45f, 0.5f];
    static readonly string[] Colors = ["#FFE9A8", "#FFD36A", "#FFB04A", "#FF8A6A", "#FF6AD0"];

    readonly List<IDamageable> targets = [];

    protected override int[] NominalShotsByLevel => [6, 7, 8, 10, 12];

    protected override void Activate()
    {
        Vector2 size = BeamSize * SizeFactors[Data.LevelIndex];
        Vector2 from = ShipPosition + Vector2.UnitY;
        LightFlash.Show(from, size, Color.FromHex(Colors[Data.LevelIndex]));
        TargetDetection.FindInBox(from + new Vector2(0, size.Y / 2), size, 0, targets);
        foreach (IDamageable target in targets)
        {
            Hurt(target, IDamageable.HitImpactType.Laser);
            RollEffect(target, StatusEffectType.Burn, Data.EffectChancePercent / 100 * BurnChances[Data.LevelIndex]);
        }
    }
}
