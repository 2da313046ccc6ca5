namespace Vantorix.Game;

/// <summary>
/// Two missiles that home in on the nearest enemy and explode. At the highest level, there is another explosion at each
/// enemy that was hit.
/// </summary>
sealed class TrackingMissileSkill : ActiveSkill
{
    const float DetectRadius = 20;
    const float TurnPerUpdate = 15;
    const float SecondExplosionDelay = 0.4f;

    /// <summary>From this level on, the explosion looks bigger.</summary>
    const int FirstStrongLevel = 3;

    readonly List<IDamageable> targets = [];

    /// <summary>The explosions that are still to come, each at an enemy that was hit.</summary>
    readonly List<(double Time, RememberedTarget Enemy, Vector2 Position)> pendingExplosions = [];

    public override int Id => 2;

    protected override void Activate()
    {
        Launch(-1);
        Launch(1);
    }

    /// <summary>Launches a missile to one side. It only turns and speeds up if there is an enemy.</summary>
    void Launch(float side)
    {
        SkillShot missile = Shoot("UniverseX/Shots/Tracking", ShipPosition + new Vector2(side, -0.5f), -60 * side);
        TargetDetection.FindInCircle(missile.Transform.Position, DetectRadius, targets);
        if (TargetDetection.FindNearest(missile.Transform.Position, targets) is not { } target)
            return;
        missile.AimTarget = target.Transform;
        missile.MaxTurnDegrees = TurnPerUpdate;
        missile.Fly(Data.Speed);
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        shot.End();
        Blast blast = Explode(shot.Transform.Position);
        if (SkillLevel < MaxLevel)
            return;
        foreach (IDamageable enemy in blast.Targets)
            pendingExplosions.Add(
                (Time.Now + SecondExplosionDelay, new RememberedTarget(enemy), enemy.Transform.Position)
            );
    }

    Blast Explode(Vector2 position)
    {
        PlaySound("explosion-small");
        return CauseBlast(
            SkillLevel < FirstStrongLevel ? "UniverseX/Blasts/Missile" : "UniverseX/Blasts/MissileStrong",
            position
        );
    }

    protected override void Update()
    {
        for (int i = pendingExplosions.Count - 1; i >= 0; i--)
        {
            (double time, RememberedTarget enemy, Vector2 position) = pendingExplosions[i];
            if (time > Time.Now)
                continue;
            pendingExplosions.RemoveAt(i);
            // If the enemy has survived, it may have moved.
            Explode(enemy.IsAlive ? enemy.Target.Transform.Position : position);
        }
    }

    public override void Stop()
    {
        base.Stop();
        pendingExplosions.Clear();
    }
}
