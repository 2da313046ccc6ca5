namespace Vantorix.Game;

/// <summary>
/// A fire spirit that darts across the screen and explodes several times. At the highest level, it is blue and burns
/// the enemies it touches.
/// </summary>
sealed class FireSpiritSkill : ActiveSkill
{
    const float DartSeconds = 0.6f;
    const float SwellSeconds = 0.2f;
    const float VanishSeconds = 0.5f;

    /// <summary>From the moment when the spirit begins to swell until it darts on.</summary>
    const float SecondsFromSwellToDart = 0.5f;
    const float PlainSize = 0.8f;
    const float SwollenSize = 1.8f;

    static readonly int[] ExplosionsByLevel = [2, 2, 2, 3, 3];

    SkillSteps? steps;
    SkillShot? spirit;

    public override int Id => 3;

    protected override void Activate()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        spirit?.End();
        spirit = PlaceShot(
            SkillLevel < MaxLevel ? "UniverseX/Shots/FireSpirit" : "UniverseX/Shots/BlueSpirit",
            UniverseXRandom.PickPosition(-3, 3, -5.5f, 0)
        );
        spirit.Transform.LocalScale = new Vector2(PlainSize);
        ScheduleExplosions(steps);
        steps.Run();
    }

    /// <summary>
    /// Each round consists of a dart, a short wait, and an explosion. Before the first round, the spirit stays where it
    /// has appeared for as long as a round takes.
    /// </summary>
    void ScheduleExplosions(SkillSteps steps)
    {
        float roundSeconds = Data.WaitTime + DartSeconds + SecondsFromSwellToDart;
        float explosionTime = 0;
        for (int round = 1; round <= ExplosionsByLevel[Data.LevelIndex]; round++)
        {
            float dartTime = round * roundSeconds;
            float swellTime = dartTime + Data.WaitTime + DartSeconds;
            explosionTime = swellTime + SwellSeconds;
            steps.AddStep(dartTime, Dart).AddStep(swellTime, Swell).AddStep(explosionTime, Explode);
        }
        steps.AddStep(explosionTime + VanishSeconds, () => spirit?.End());
    }

    void Dart()
    {
        spirit!.Transform.TweenPosition(UniverseXRandom.PickPosition(-3, 3, -1, 5.5f), DartSeconds).Ease(Ease.Linear);
        PlaySound("fire", 0.6f);
    }

    void Swell() => spirit!.Transform.TweenScale(SwollenSize, SwellSeconds);

    void Explode()
    {
        PlaySound("explosion-small");
        CauseBlast(
            SkillLevel < MaxLevel ? "UniverseX/Blasts/Fire" : "UniverseX/Blasts/BlueFire",
            spirit!.Transform.Position
        );
        spirit.Transform.TweenScale(PlainSize, SwellSeconds);
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        if (SkillLevel == MaxLevel)
            RollEffect(target, StatusEffectType.Burn, Data.EffectChancePercent / 100);
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        spirit?.End();
    }
}
