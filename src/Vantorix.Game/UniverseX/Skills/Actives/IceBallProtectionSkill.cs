/*
 * Places a ring of balls around the ship and empties it again through timed launches. ApplyLevel
 * schedules one launch per ball, and Activate refills the ring and starts the schedule. Update
 * moves only the balls still in the ring, while a launched one is carried by its tween, which ends
 * it and sets off the blast.
 */
namespace Vantorix.Game;

/// <summary>
/// Ice balls that circle the ship and freeze the enemies they touch. One after another, they fly up and explode.
/// </summary>
sealed class IceBallProtectionSkill : ActiveSkill
{
    const float RingRadius = 2;
    const float FlySeconds = 0.5f;
    const float FlyDistance = 6;

    readonly ShipRing ring = new();
    SkillSteps? steps;

    public override int Id => 7;

    int BallCount => SkillLevel + 1;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        // Uses the same count as Activate: level 3 gives 4 balls, launched after 1, 2, 3 and 4
        // waits.
        steps.AddRepeatedSteps(BallCount, Data.WaitTime, Data.WaitTime, Launch);
    }

    protected override void Activate()
    {
        ring.RemoveShots();
        ring.StartGrowing(RingRadius, Data.Speed);
        for (int i = 0; i < BallCount; i++)
            ring.Add(PlaceShot("UniverseX/Shots/IceBall", ShipPosition, size: 0.9f + 0.1f * SkillLevel));
        steps!.Run();
    }

    void Launch()
    {
        if (ring.Count == 0)
            return;
        SkillShot ball = ring.First;
        // Has to leave the ring before the tween starts, or the ring would go on placing it around
        // the ship.
        ring.Remove(ball);
        PlaySound("frost", 0.6f);
        ball.CanLeaveScreen = true;
        // Between 6 and 7.8 units up. The blast reuses this point, so it doesn't need the ball
        // after its end.
        Vector2 target = ball.Transform.Position + new Vector2(0, FlyDistance * GameRandom.Range(1, 1.3f));
        ball.Transform.TweenPosition(target, FlySeconds)
            .Ease(Ease.Linear)
            .OnComplete(() =>
            {
                ball.End();
                CauseBlast("UniverseX/Blasts/Ice", target);
                PlaySound("frost");
            });
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target) =>
        RollEffect(target, StatusEffectType.Freeze, Data.EffectChancePercent / 100);

    protected override void Update() => ring.Advance(Time.Delta);

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        ring.RemoveShots();
    }
}
