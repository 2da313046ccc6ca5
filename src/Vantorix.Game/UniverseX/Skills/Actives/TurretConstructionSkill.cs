namespace Vantorix.Game;

/// <summary>
/// A turret that flies to a place in the lower half of the screen, fires several bursts, and returns. At the highest
/// level, it also causes explosions around itself.
/// </summary>
sealed class TurretConstructionSkill : ActiveSkill
{
    const float ShotInterval = 0.1f;
    const float LingerSeconds = 2;
    const float BlastDelay = 1.5f;
    const float BlastDamageFactor = 4;

    /// <summary>By level: number of bursts, shots per burst, seconds between bursts, and spread in degrees.</summary>
    static readonly (int Bursts, int Shots, float Interval, float Spread)[] BurstsByLevel =
    [
        (3, 4, 3, 10),
        (3, 6, 3, 6.7f),
        (3, 8, 4, 5),
        (4, 10, 4, 4),
        (5, 6, 4, 4),
    ];

    SkillSteps? steps;
    TargetingGun? turret;
    Action<Vector2, float>? shoot;

    /// <summary>How long the turret takes to fly to its place and grow, and later to return and shrink.</summary>
    float FlightSeconds => Data.WaitTime;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        (int bursts, _, float interval, _) = BurstsByLevel[Data.LevelIndex];
        bool isMaster = SkillLevel == MaxLevel;
        for (int i = 0; i < bursts; i++)
        {
            // Only the turret of the highest level fires as soon as it has arrived.
            float fireTime = FlightSeconds + interval * (isMaster ? i : i + 1);
            steps.AddStep(fireTime, Fire);
            if (isMaster)
                steps.AddStep(
                    fireTime + BlastDelay,
                    () => CauseBlast("UniverseX/Blasts/Turret", turret!.Transform.Position, BlastDamageFactor)
                );
        }
        float endTime = FlightSeconds + interval * bursts + LingerSeconds;
        steps.AddStep(endTime, Return).AddStep(endTime + FlightSeconds, PutAway);
    }

    protected override void Activate()
    {
        PutAway();
        turret = Pools.Spawn<TargetingGun>(
            SkillLevel < MaxLevel ? "UniverseX/Turret" : "UniverseX/MasterTurret",
            ShipPosition
        );
        turret.Transform.LocalScale = Vector2.Zero;
        turret
            .Transform.TweenPosition(UniverseXRandom.PickPosition(-2.6f, 2.6f, -4.25f, -2), FlightSeconds)
            .Ease(Ease.Linear);
        turret.Transform.TweenScale(1, FlightSeconds).Ease(Ease.Linear);
        steps!.Run();
    }

    void Fire()
    {
        (_, int shots, _, float spread) = BurstsByLevel[Data.LevelIndex];
        turret!.FireBurst(shots, ShotInterval, spread, shoot ??= Shoot);
    }

    void Shoot(Vector2 position, float angle)
    {
        FireBullet(position, angle, PlayerBulletType.MachineGunUniverseBullet);
        PlaySound("shot-heavy", 0.5f);
    }

    void Return()
    {
        turret!.Transform.TweenPosition(ShipPosition, FlightSeconds).Ease(Ease.Linear);
        turret.Transform.TweenScale(0, FlightSeconds).Ease(Ease.Linear);
    }

    void PutAway()
    {
        Pools.Despawn(turret?.GameObject);
        turret = null;
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        PutAway();
    }
}
