/*
 * Runs a storm cloud on two clocks. ApplyLevel builds the timetable of jumps and the ending, and
 * Activate starts it after placing a cloud, so ApplyLevel has to run first. Meanwhile, Update
 * counts down to the next strike and hits targets around the cloud's current position, but only
 * while the storm field is set. Finish and Stop clear that field, which ends the strikes.
 */
namespace Vantorix.Game;

/// <summary>
/// A cloud that jumps around the screen and strikes enemies near it. At the highest level, it ends in an explosion.
/// </summary>
sealed class ElectricStormSkill : ActiveSkill
{
    const int JumpCount = 5;
    const float JumpSeconds = 0.3f;
    const float LineSeconds = 0.08f;

    readonly List<IDamageable> targets = [];
    SkillSteps? steps;
    SkillShot? storm;
    float secondsUntilStrike;

    public override int Id => 14;

    int MaxTargets => SkillLevel < 4 ? 3 : 6;

    static Vector2 PickPlace() => new(GameRandom.Range(-3, 3), GameRandom.Range(-3, 5.5f));

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        float secondsBetweenJumps = Data.WaitTime;
        steps.AddRepeatedSteps(
            JumpCount,
            first: secondsBetweenJumps,
            interval: secondsBetweenJumps,
            () => storm?.Transform.TweenPosition(PickPlace(), JumpSeconds).Ease(Ease.Linear)
        );
        // Times count from the start of the run. With a wait of 2 seconds, the jumps come at 2, 4,
        // 6, 8 and 10, and the end at 12.
        steps.AddStep(secondsBetweenJumps * (JumpCount + 1), Finish);
    }

    protected override void Activate()
    {
        storm?.End();
        storm = PlaceShot(
            SkillLevel < MaxLevel ? "UniverseX/Shots/Storm" : "UniverseX/Shots/MasterStorm",
            PickPlace(),
            size: 1.2f + 0.1f * SkillLevel
        );
        secondsUntilStrike = Data.HitInterval;
        steps!.Run();
        PlaySound("thunder");
    }

    protected override void Update()
    {
        if (storm == null)
            return;
        SoundManager.Instance.SustainLoop("electric-loop");
        secondsUntilStrike -= Time.Delta;
        if (secondsUntilStrike > 0)
            return;
        // Adding keeps the overshoot: at -0.01 with an interval of 0.2, the next strike is due in
        // 0.19 seconds. The floor of 0.05 keeps a tiny interval from causing a strike in each
        // frame.
        secondsUntilStrike += Math.Max(0.05f, Data.HitInterval);
        TargetDetection.FindInCircle(storm.Transform.Position, Data.EffectRange, targets, MaxTargets);
        foreach (IDamageable target in targets)
        {
            LightningBolt.ShowBetween(storm.Transform, target.Transform, LineSeconds);
            target.PlayHitAnimation(0.2f);
            // The bolt and the hit animation don't depend on this roll, only the Zap does. A
            // chance of 30 percent is passed as 0.3.
            if (UniverseXRandom.RollChance(Data.EffectChancePercent / 100))
                target.ApplyStatusEffect(StatusEffectType.Zap, seconds: 1, Data.Damage);
        }
        if (targets.Count > 0)
            PlaySound("thunder", 0.5f, 1.4f);
    }

    void Finish()
    {
        // Clearing the field stops the strikes and the loop sound while the cloud leaves. The
        // local variable lets the tween's callback end this cloud and not one that a later
        // activation has placed.
        SkillShot oldStorm = storm!;
        storm = null;
        if (SkillLevel == MaxLevel)
        {
            oldStorm.End();
            CauseBlast("UniverseX/Blasts/Storm", oldStorm.Transform.Position, damageFactor: 3);
            return;
        }
        // It leaves at the top of the screen.
        oldStorm.CanLeaveScreen = true;
        oldStorm.Transform.TweenPosition(new Vector2(0, 20), 0.6f).Ease(Ease.InQuad).OnComplete(() => oldStorm.End());
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        storm?.End();
        storm = null;
    }
}
