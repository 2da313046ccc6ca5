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
    const float PlainSize = 0.8f;
    const float SwollenSize = 1.8f;

    SkillSteps? steps;
    SkillShot? spirit;

    public override int Id => 3;

    int Explosions => SkillLevel >= 4 ? 3 : 2;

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
        float secondsBetweenDarts = Data.WaitTime + DartSeconds + 0.5f;
        for (int i = 1; i <= Explosions; i++)
        {
            float dartTime = i * secondsBetweenDarts;
            float swellTime = dartTime + Data.WaitTime + DartSeconds;
            steps.AddStep(dartTime, Dart).AddStep(swellTime, Swell).AddStep(swellTime + SwellSeconds, Explode);
        }
        steps.AddStep(
            Explosions * secondsBetweenDarts + Data.WaitTime + DartSeconds + SwellSeconds + VanishSeconds,
            () => spirit?.End()
        );
        steps.Run();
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
            RollEffect(target, Blast.StatusEffectType.Burn, Data.EffectChancePercent / 100);
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        spirit?.End();
    }
}
