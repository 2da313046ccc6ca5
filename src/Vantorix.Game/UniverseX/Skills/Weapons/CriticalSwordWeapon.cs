namespace Vantorix.Game;

/// <summary>
/// A combo of blades that are thrust from the ship. They also destroy bullets near it. At the highest level, every
/// third combo ends in a ring of light.
/// </summary>
sealed class CriticalSwordWeapon : WeaponSkill
{
    const float ThrustDistance = 9.5f;
    const float ThrustSeconds = 0.42f;
    const float GuardSeconds = 0.08f;
    const int CombosPerRing = 3;

    /// <summary>The thrusts of a combo: the level from which they belong to it, their time, and their angle.</summary>
    static readonly (int FromLevel, float Time, float Angle)[] Thrusts =
    [
        (1, 0.01f, -14),
        (1, 0.2f, 14),
        (2, 0.4f, 0),
        (3, 0.65f, -7),
        (3, 0.65f, 7),
    ];

    /// <summary>When the last and largest blade follows, at the highest level.</summary>
    const float FinishTime = 0.9f;

    SkillSteps? steps;
    int combosSinceRing;

    protected override int[] NominalShotsByLevel => [4, 7, 10, 10, 15];

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        foreach ((int fromLevel, float time, float angle) in Thrusts)
        {
            if (SkillLevel >= fromLevel)
                steps.AddStep(time, () => Thrust(angle));
        }
        if (SkillLevel == MaxLevel)
            steps.AddStep(FinishTime, FinishCombo);
    }

    protected override void Activate() => steps!.Run();

    void Thrust(float angle) => Thrust(angle, size: 1, ThrustDistance, ThrustSeconds);

    void Thrust(float angle, float size, float distance, float seconds)
    {
        SkillShot blade = PlaceShot("UniverseX/Shots/Sword", ShipPosition, angle);
        bool isMirrored = angle > 0;
        blade.Transform.LocalScale = new Vector2(isMirrored ? -size : size, size);
        blade.CanLeaveScreen = true;
        blade.Fly(distance / seconds);
        Pools.Despawn(blade.GameObject, seconds);
        SoundManager.Instance.PlayEffect("blade", volume: 0.7f, minGap: 0.05f);
        // The guard destroys the bullets around the ship.
        SkillShot guard = PlaceShot("UniverseX/Shots/SwordGuard", ShipPosition);
        guard.Transform.LocalScale = new Vector2(size);
        Pools.Despawn(guard.GameObject, GuardSeconds);
    }

    void FinishCombo()
    {
        combosSinceRing++;
        if (combosSinceRing == CombosPerRing)
        {
            combosSinceRing = 0;
            CauseBlast("UniverseX/Blasts/SwordRing", ShipPosition);
            SoundManager.Instance.PlayEffect("laser-heavy", 0.8f);
        }
        Thrust(angle: 0, size: 1.8f, distance: 11, seconds: 0.33f);
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target) =>
        Hurt(target, IDamageable.HitImpactType.Penetrate);

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        combosSinceRing = 0;
    }
}
