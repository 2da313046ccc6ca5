namespace Vantorix.Game;

/// <summary>
/// Two missiles that home in on the nearest enemy and explode. At the highest level, there is another explosion at each
/// enemy that was hit.
/// </summary>
sealed class TrackingMissileSkill : ActiveSkill
{
    const float DetectRadius = 20;
    const float TurnPerUpdate = 15;
    const float ChainDelay = 0.4f;

    /// <summary>From this level on, the explosion looks bigger.</summary>
    const int FirstStrongLevel = 3;

    readonly List<IDamageable> targets = [];

    /// <summary>Enemies at which there will be another explosion.</summary>
    readonly List<(double Time, IDamageable Enemy, int Generation, Vector2 Position)> chain = [];

    public override int Id => 2;

    protected override void Activate()
    {
        Launch(-1);
        Launch(1);
    }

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
            chain.Add((Time.Now + ChainDelay, enemy, enemy.GameObject.SpawnCount, enemy.Transform.Position));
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
        for (int i = chain.Count - 1; i >= 0; i--)
        {
            (double time, IDamageable enemy, int generation, Vector2 position) = chain[i];
            if (time > Time.Now)
                continue;
            chain.RemoveAt(i);
            // If the enemy has survived, it may have moved.
            Explode(TargetDetection.IsStillAlive(enemy, generation) ? enemy.Transform.Position : position);
        }
    }

    public override void Stop()
    {
        base.Stop();
        chain.Clear();
    }
}
