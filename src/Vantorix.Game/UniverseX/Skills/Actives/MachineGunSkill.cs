/*
 * Spawns a pair of guns, keeps them beside the ship, and lets each fire a burst on a timeline.
 * ApplyLevel must have built that timeline before Activate fills the gun slots and runs it. The
 * guns call back into Shoot for their bullets, and an empty slot means that no gun is out.
 */
namespace Vantorix.Game;

/// <summary>Two small guns unfold on the ship and fire a long burst at the nearest enemies.</summary>
sealed class MachineGunSkill : ActiveSkill
{
    const float UnfoldSeconds = 1;
    const float SecondsAfterLastShot = 1;
    const float GunOffset = 0.45f;
    const float FoldedAngle = 55;

    /// <summary>By level: number of shots, seconds between them, and spread in degrees.</summary>
    static readonly (int Shots, float Interval, float Spread)[] BurstsByLevel =
    [
        (20, 0.2f, 3.3f),
        (25, 0.16f, 3.6f),
        (30, 0.12f, 4),
        (40, 0.1f, 4.4f),
        (60, 0.08f, 5.7f),
    ];

    readonly TargetingGun?[] guns = new TargetingGun?[2];
    SkillSteps? steps;
    Action<Vector2, float>? shoot;

    public override int Id => 13;

    protected override void ApplyLevel()
    {
        (int shots, float interval, _) = BurstsByLevel[Data.LevelIndex];
        steps ??= new SkillSteps();
        steps.Clear();
        // At the first level, the guns shrink at 1 + 20 * 0.2 + 1 = 6 s and are put away at 7 s.
        float endTime = UnfoldSeconds + shots * interval + SecondsAfterLastShot;
        // The second gun starts half an interval after the first, so that their shots alternate
        // instead of coinciding.
        steps
            .AddStep(UnfoldSeconds, () => Fire(0))
            .AddStep(UnfoldSeconds + interval / 2, () => Fire(1))
            .AddStep(endTime, Shrink)
            .AddStep(endTime + UnfoldSeconds, PutAway);
    }

    protected override void Activate()
    {
        // Returns guns of an earlier run to the pool before their slots are overwritten, which
        // would lose the references to them.
        PutAway();
        for (int i = 0; i < guns.Length; i++)
        {
            TargetingGun gun = Pools.Spawn<TargetingGun>(
                SkillLevel < MaxLevel ? "UniverseX/MachineGun" : "UniverseX/MasterMachineGun",
                ShipPosition,
                FoldedAngle * GetSide(i)
            );
            gun.Transform.LocalScale = Vector2.Zero;
            gun.Transform.TweenScale(1, UnfoldSeconds / 2);
            gun.Transform.TweenRotation(0, UnfoldSeconds).Ease(Ease.InOutSine);
            guns[i] = gun;
        }
        steps!.Run();
    }

    /// <summary>Returns -1 for the left gun, and 1 for the right one.</summary>
    static int GetSide(int gun) => gun == 0 ? -1 : 1;

    void Fire(int gun)
    {
        (int shots, float interval, float spread) = BurstsByLevel[Data.LevelIndex];
        // Each gun gets the full number of shots. Both share one cached delegate, so later bursts
        // don't allocate another.
        guns[gun]!.FireBurst(shots, interval, spread, shoot ??= Shoot);
    }

    void Shoot(Vector2 position, float angle)
    {
        FireBullet(position, angle, PlayerBulletType.MachineGunUniverseBullet);
        PlaySound("shot-needle", 0.35f, GameRandom.Range(0.9f, 1.1f));
    }

    protected override void LateUpdate()
    {
        for (int i = 0; i < guns.Length; i++)
        {
            if (guns[i] != null)
                guns[i]!.Transform.Position = ShipPosition + new Vector2(GunOffset * GetSide(i), 0.15f);
        }
    }

    void Shrink()
    {
        // The guns stay in their slots while they shrink, so LateUpdate still moves them with the
        // ship until PutAway runs.
        foreach (TargetingGun? gun in guns)
            gun?.Transform.TweenScale(0, UnfoldSeconds);
    }

    void PutAway()
    {
        for (int i = 0; i < guns.Length; i++)
        {
            Pools.Despawn(guns[i]?.GameObject);
            guns[i] = null;
        }
    }

    public override void Stop()
    {
        base.Stop();
        // The timeline has to end along with the guns, since a later Fire step would dereference
        // an empty slot.
        steps?.Stop();
        PutAway();
    }
}
