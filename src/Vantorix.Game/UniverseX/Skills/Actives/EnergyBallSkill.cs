/*
 * Fires one ball per activation and drives it with two timed steps, one that halts it and one that
 * replaces it with a ring of bullets. The steps are built once in Initialize, because their times
 * don't depend on the level. The bullets take their stats from a second data entry, which
 * ApplyLevel keeps at the same level as the skill's own.
 */
namespace Vantorix.Game;

/// <summary>A ball that flies up, stops, and bursts into a ring of bullets.</summary>
sealed class EnergyBallSkill : ActiveSkill
{
    const float BallSpeed = 14;
    const float StopSeconds = 0.45f;
    const float BurstSeconds = 1;

    /// <summary>Stats of the bullets into which the ball bursts.</summary>
    UniverseXSkillData burst = null!;
    SkillSteps? steps;
    SkillShot? ball;

    public override void Initialize()
    {
        // ApplyLevel writes to this entry, so it has to be found before a level is applied.
        burst = SkillBook.Find("EnergyBallBurst");
        steps = new SkillSteps().AddStep(StopSeconds, () => ball?.Fly(0)).AddStep(BurstSeconds, Burst);
        base.Initialize();
    }

    protected override void ApplyLevel() => burst.LevelIndex = Data.LevelIndex;

    protected override void Activate()
    {
        ball = PlaceShot("UniverseX/Shots/EnergyBall", ShipPosition + Vector2.UnitY);
        ball.Transform.LocalScale = new Vector2(0.8f + 0.1f * SkillLevel);
        ball.Fly(BallSpeed);
        steps!.Run();
    }

    void Burst()
    {
        Vector2 position = ball!.Transform.Position;
        ball.End();
        bool isMaster = SkillLevel == MaxLevel;
        int count = isMaster ? 15 : 12;
        int bulletType = isMaster ? PlayerBulletType.PiercingUniverseBullet : PlayerBulletType.OrdinaryBullet;
        // Spreads the bullets evenly over the circle: 12 of them go at -180, -150 and so on up to
        // 150 degrees.
        for (int i = 0; i < count; i++)
            FireBullet(position, 360f / count * i - 180, bulletType, burst);
        ImpactEffects.Spawn("OrangeBurst", position, scale: 1.5f);
        PlaySound("shot-spread");
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        ball?.End();
    }
}
