namespace Vantorix.Game;

/// <summary>
/// A cloud that jumps around the screen and strikes enemies near it. At the highest level, it ends in an explosion.
/// </summary>
sealed class ElectricStormSkill : ActiveSkill
{
    const int Jumps = 5;
    const float JumpSeconds = 0.3f;
    const float LineSeconds = 0.08f;

    readonly List<IDamageable> targets = [];
    SkillSteps? schedule;
    SkillShot? storm;
    float untilNext;

    public override int Id => 14;

    int MaxHit => SkillLevel < 4 ? 3 : 6;

    static Vector2 AnyPlace => new(Rng.Range(-3, 3), Rng.Range(-3, 5.5f));

    protected override void OnLevel()
    {
        schedule ??= new SkillSteps();
        schedule.Clear();
        schedule.Repeat(
            Jumps,
            Data.WaitTime,
            Data.WaitTime,
            () => storm?.Transform.TweenPosition(AnyPlace, JumpSeconds).Ease(Ease.Linear)
        );
        schedule.At(Data.WaitTime * (Jumps + 1), Finish);
    }

    protected override void Activate()
    {
        storm?.End();
        storm = Place(
            SkillLevel < MAX_LEVEL ? "UniverseX/Shots/Storm" : "UniverseX/Shots/MasterStorm",
            AnyPlace,
            size: 1.2f + 0.1f * SkillLevel
        );
        untilNext = Data.DamagingInterval;
        schedule!.Run();
        Play("thunder");
    }

    protected override void Update()
    {
        if (storm == null)
            return;
        SoundManager.Instance.Sustain("electric-loop");
        if ((untilNext -= Time.Delta) > 0)
            return;
        untilNext += Math.Max(0.05f, Data.DamagingInterval);
        TargetDetection.InCircle(storm.Transform.Position, Data.AOERange, targets, MaxHit);
        foreach (IDamageable target in targets)
        {
            ThunderLightning.Between(storm.Transform, target.Transform, LineSeconds);
            target.RunTakeDamageAnim(0.2f);
            if (Utilities.PercentRandom(Data.EffectHIT / 100))
                target.StartEffect(AOEDamage.EFFECT.ZAP, 1, Data.Damage);
        }
        if (targets.Count > 0)
            Play("thunder", 0.5f, 1.4f);
    }

    void Finish()
    {
        SkillShot ended = storm!;
        storm = null;
        if (SkillLevel == MAX_LEVEL)
        {
            ended.End();
            Blast("UniverseX/Blasts/Storm", ended.Transform.Position, 3);
            return;
        }
        ended.CanLeaveScreen = true;
        ended.Transform.TweenPosition(new Vector2(0, 20), 0.6f).Ease(Ease.InQuad).OnComplete(() => ended.End());
    }

    public override void Stop()
    {
        base.Stop();
        schedule?.Stop();
        storm?.End();
        storm = null;
    }
}
