namespace Vantorix.Game;

/// <summary>
/// The ship charges, then fires one wide beam. The weapon pauses meanwhile, and part of its damage is added to the
/// beam.
/// </summary>
sealed class SuperLaserSkill : ActiveSkill
{
    const float NarrowSeconds = 0.45f;
    static readonly float[] Widths = [1.6f, 2, 2.4f, 2.8f, 3.2f];
    static readonly float[] WeaponShares = [0.3f, 0.3f, 0.33f, 0.36f, 0.4f];
    static readonly float[] MouthSizes = [1.2f, 1.3f, 1.4f, 1.5f, 1.6f];

    readonly CameraShaking.ShakingData shake = new() { intensity = 0.1f };
    SkillSteps? firing;
    DamageBeam? beam;
    GameObject? charge;

    public override int Id => 11;

    static UniverseXCallSkill.Post? Host => UniverseXEvent.ReadPost<UniverseXCallSkill.Post>();

    protected override void OnLevel()
    {
        firing ??= new SkillSteps();
        firing.Clear();
        firing
            .At(Data.WaitTime, Fire)
            .At(Data.WaitTime + Data.ExistTime, Narrow)
            .At(Data.WaitTime + Data.ExistTime + NarrowSeconds, Finish);
    }

    protected override void Activate()
    {
        Finish();
        Host?.ActivateMainWeapon(this, false);
        beam = Pools.Spawn<DamageBeam>(
            SkillLevel < MAX_LEVEL ? "UniverseX/SuperLaser" : "UniverseX/MasterLaser",
            ShipPosition
        );
        charge = Pools.Spawn("UniverseX/Effects/LaserCharge", ShipPosition);
        charge.Get<MGEffectAttacher>()!.target = beam.Transform;
        firing!.Run();
        Play("charge");
    }

    void Fire()
    {
        beam!.width = Widths[Data.Level] * 0.2f;
        beam.mouth!.Size = MouthSizes[Data.Level];
        float weaponDamage = Host!.Weapon.DPS * WeaponShares[Data.Level] * Data.ExistTime;
        beam.TurnOn(Data.DamagingInterval, (int)((Data.Damage + weaponDamage) * Data.DamagingInterval));
        CameraShaking.Inst?.StartShake(shake);
        Play("laser-heavy");
    }

    bool isNarrowing;

    void Narrow()
    {
        isNarrowing = true;
        beam!.mouth!.Stop();
    }

    protected override void LateUpdate()
    {
        if (beam == null)
            return;
        beam.Transform.Position = ShipPosition + new Vector2(0, 0.7f);
        if (isNarrowing)
            beam.width = Math.Max(0.01f, beam.width * (1 - 7 * Time.Delta));
    }

    void Finish()
    {
        isNarrowing = false;
        if (beam == null)
            return;
        Pools.Despawn(beam.GameObject);
        beam = null;
        CameraShaking.Inst?.StopShake(shake);
        Host?.ActivateMainWeapon(this, true);
    }

    public override void Stop()
    {
        base.Stop();
        firing?.Stop();
        Finish();
    }
}
