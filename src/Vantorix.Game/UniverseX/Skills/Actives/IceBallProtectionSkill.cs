namespace Vantorix.Game;

/// <summary>
/// Ice balls that circle the ship and freeze the enemies they touch. One after another, they shoot up and explode.
/// </summary>
sealed class IceBallProtectionSkill : ActiveSkill
{
    const float RingRadius = 2;
    const float FlySeconds = 0.5f;
    const float FlyDistance = 6;

    readonly ShipRing ring = new();
    SkillSteps? launches;

    public override int Id => 7;

    protected override void OnLevel()
    {
        launches ??= new SkillSteps();
        launches.Clear();
        launches.Repeat(SkillLevel + 1, Data.WaitTime, Data.WaitTime, Launch);
    }

    protected override void Activate()
    {
        ring.End();
        ring.Begin(RingRadius, Data.Speed);
        for (int i = 0; i < SkillLevel + 1; i++)
            ring.Add(Place("UniverseX/Shots/IceBall", ShipPosition, size: 0.9f + 0.1f * SkillLevel));
        launches!.Run();
    }

    void Launch()
    {
        if (ring.Count == 0)
            return;
        SkillShot ball = ring.First;
        ring.Remove(ball);
        Play("frost", 0.6f);
        ball.CanLeaveScreen = true;
        Vector2 to = ball.Transform.Position + new Vector2(0, FlyDistance * Rng.Range(1, 1.3f));
        ball.Transform.TweenPosition(to, FlySeconds)
            .Ease(Ease.Linear)
            .OnComplete(() =>
            {
                ball.End();
                Blast("UniverseX/Blasts/Ice", to);
                Play("frost");
            });
    }

    public override void OnHit(SkillShot shot, IDamageable target) =>
        TryApplyEffect(target, AOEDamage.EFFECT.FREEZE, Data.EffectHIT / 100);

    protected override void Update() => ring.Step(Time.Delta);

    public override void Stop()
    {
        base.Stop();
        launches?.Stop();
        ring.End();
    }
}
