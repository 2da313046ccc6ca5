namespace Vantorix.Game;

/// <summary>
/// Missiles that leave sideways, home in on the nearest enemy and explode. The next volley removes those that have not
/// hit anything.
/// </summary>
sealed class TechMissileWeapon : WeaponSkill
{
    const float SteeringDelay = 0.1f;
    static readonly Vector2 DetectSize = new(8, 16);

    /// <param name="SpawnCount">
    /// That of the shot when it was launched. Once the missile has exploded, the same object can be spawned as another
    /// one, with a higher number.
    /// </param>
    sealed record Missile(SkillShot Shot, int SpawnCount)
    {
        public float FlightSeconds { get; set; }
        public bool IsFlying => Shot.GameObject.IsActive && Shot.GameObject.SpawnCount == SpawnCount;
    }

    readonly List<Missile> flying = [];
    readonly List<IDamageable> targets = [];
    SkillSteps? steps;
    int launchCount;

    protected override int[] NominalShotsByLevel => [4, 6, 8, 10, 12];

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        steps.AddRepeatedSteps(NominalShotsByLevel[Data.LevelIndex], 0, Data.HitInterval, Launch);
    }

    protected override void Activate()
    {
        foreach (Missile missile in flying)
        {
            if (missile.IsFlying)
                missile.Shot.End();
        }
        flying.Clear();
        steps!.Run();
    }

    void Launch()
    {
        // Alternate between left (-1) and right (1).
        int side = launchCount % 2 == 0 ? -1 : 1;
        launchCount++;
        SkillShot shot = Shoot(
            "UniverseX/Shots/TechMissile",
            ShipPosition + new Vector2(0.3f * side, 0.5f),
            -60 * side
        );
        shot.Fly(Data.Speed);
        // Fast missiles need the space outside the screen to turn round.
        shot.CanLeaveScreen = true;
        flying.Add(new Missile(shot, shot.GameObject.SpawnCount));
    }

    protected override void PhysicsStep()
    {
        if (flying.Count == 0)
            return;
        TargetDetection.FindInBox(Vector2.Zero, DetectSize, 0, targets);
        for (int i = flying.Count - 1; i >= 0; i--)
        {
            Missile missile = flying[i];
            if (!missile.IsFlying)
            {
                flying.RemoveAt(i);
                continue;
            }
            missile.FlightSeconds += Time.PhysicsDelta;
            if (missile.FlightSeconds > SteeringDelay)
                SteerToNearestTarget(missile.Shot.Transform);
        }
    }

    void SteerToNearestTarget(Transform missile)
    {
        if (TargetDetection.FindNearest(missile.Position, targets) is { } target)
            missile.Rotation = TargetDetection.GetAngle(missile.Position, target.Transform.Position);
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        CauseBlast("UniverseX/Blasts/Missile", shot.Transform.Position);
        shot.End();
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
    }
}
