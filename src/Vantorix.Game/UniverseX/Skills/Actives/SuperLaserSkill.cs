/*
 * Takes a beam through charging, firing and narrowing, then removes it. Activate spawns the beam,
 * which stays off until the timeline from ApplyLevel calls Fire; Narrow and Finish follow. A beam
 * that isn't null means that the weapon is paused, and Finish ends both states together.
 */
namespace Vantorix.Game;

/// <summary>
/// The ship charges, then fires one wide beam. The weapon pauses meanwhile, and part of its damage is added to the
/// beam.
/// </summary>
sealed class SuperLaserSkill : ActiveSkill
{
    const float NarrowSeconds = 0.45f;

    // By level.
    static readonly float[] BeamWidths = [0.32f, 0.4f, 0.48f, 0.56f, 0.64f];
    static readonly float[] MuzzleGlowSizes = [1.2f, 1.3f, 1.4f, 1.5f, 1.6f];

    /// <summary>The part of the weapon's damage that is added to the beam.</summary>
    static readonly float[] WeaponShares = [0.3f, 0.3f, 0.33f, 0.36f, 0.4f];

    readonly CameraShaker.ShakeRequest shake = new() { Intensity = 0.1f };
    SkillSteps? steps;
    DamageBeam? beam;
    bool isNarrowing;

    public override int Id => 11;

    static UniverseXSkillManager? SkillManager => UniverseXSkillManager.Instance;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        steps
            .AddStep(Data.WaitTime, Fire)
            .AddStep(Data.WaitTime + Data.Lifetime, Narrow)
            .AddStep(Data.WaitTime + Data.Lifetime + NarrowSeconds, Finish);
    }

    protected override void Activate()
    {
        // The last beam may still be on.
        Finish();
        SkillManager?.SetWeaponActive(this, false);
        beam = Pools.Spawn<DamageBeam>(
            SkillLevel < MaxLevel ? "UniverseX/SuperLaser" : "UniverseX/MasterLaser",
            ShipPosition
        );
        // The effect ends together with the beam.
        Pools.Spawn<FollowingEffect>("UniverseX/Effects/LaserCharge", ShipPosition).Target = beam.Transform;
        steps!.Run();
        PlaySound("charge");
    }

    void Fire()
    {
        // TurnOn draws the beam and plays the glow at once, so both sizes are set before it.
        beam!.Width = BeamWidths[Data.LevelIndex];
        beam.MuzzleGlow!.SizeFactor = MuzzleGlowSizes[Data.LevelIndex];
        float weaponDamage = SkillManager!.Weapon.DamagePerSecond * WeaponShares[Data.LevelIndex] * Data.Lifetime;
        beam.TurnOn(Data.HitInterval, (int)((Data.Damage + weaponDamage) * Data.HitInterval));
        CameraShaker.Instance?.StartShake(shake);
        PlaySound("laser-heavy");
    }

    void Narrow()
    {
        isNarrowing = true;
        beam!.MuzzleGlow!.Stop();
    }

    protected override void LateUpdate()
    {
        if (beam == null)
            return;
        beam.Transform.Position = ShipPosition + new Vector2(0, 0.7f);
        // The width shrinks by a share of itself per frame, to roughly 4% after NarrowSeconds. The
        // lower limit matters in a frame longer than 1/7 s, where the factor would be negative.
        // The beam's hit area narrows too.
        if (isNarrowing)
            beam.Width = Math.Max(0.01f, beam.Width * (1 - 7 * Time.Delta));
    }

    void Finish()
    {
        isNarrowing = false;
        // Without a beam there is nothing to undo, so repeated calls don't touch the weapon or the
        // shake.
        if (beam == null)
            return;
        Pools.Despawn(beam.GameObject);
        beam = null;
        CameraShaker.Instance?.StopShake(shake);
        SkillManager?.SetWeaponActive(this, true);
    }

    public override void Stop()
    {
        base.Stop();
        // The steps stop before the beam is gone, because Fire and Narrow would fail without one.
        steps?.Stop();
        Finish();
    }
}
