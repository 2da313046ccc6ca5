namespace Vantorix.Game;

/// <summary>A ball that flies up, stops, and bursts into a ring of bullets.</summary>
sealed class EnergyBallSkill : ActiveSkill
{
    const float BallSpeed = 14;
    const float StopSeconds = 0.45f;
    const float BurstSeconds = 1;

    UniverseXSkillSO burst = null!;
    SkillSteps? flight;
    SkillShot? ball;

    public override void Initialize()
    {
        burst = SkillBook.Of("EnergyBallBurst");
        flight = new SkillSteps().At(StopSeconds, () => ball?.Fly(0)).At(BurstSeconds, Burst);
        base.Initialize();
    }

    protected override void OnLevel() => burst.Level = Data.Level;

    protected override void Activate()
    {
        ball = Place("UniverseX/Shots/EnergyBall", ShipPosition + Vector2.UnitY);
        ball.Transform.LocalScale = new Vector2(0.8f + 0.1f * SkillLevel);
        ball.Fly(BallSpeed);
        flight!.Run();
    }

    void Burst()
    {
        Vector2 at = ball!.Transform.Position;
        ball.End();
        bool isMaster = SkillLevel == MAX_LEVEL;
        int count = isMaster ? 15 : 12;
        for (int i = 0; i < count; i++)
            Bullet(
                at,
                360f / count * i - 180,
                isMaster ? BulletController.UNIVERSEX_PENETRATE : BulletController.BULLET_DEFAULT,
                burst
            );
        BulletController.SpawnImpact("ExplosionSpecial", at, 0, ImpactType.BulletImpact, true, 1.5f);
        Play("shot-spread");
    }

    public override void Stop()
    {
        base.Stop();
        flight?.Stop();
        ball?.End();
    }
}
