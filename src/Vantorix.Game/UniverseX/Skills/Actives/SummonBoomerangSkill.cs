/*
 * Runs the skill as a timed cycle. ApplyLevel rebuilds the timeline from the level's data, and
 * Activate places the shots and starts it, so ApplyLevel has to run first. The timeline only sets
 * the ring's target radius, while Update advances the ring and spins the shots frame by frame.
 */
namespace Vantorix.Game;

/// <summary>A ring of spinning boomerangs around the ship. It grows and shrinks again.</summary>
sealed class SummonBoomerangSkill : ActiveSkill
{
    const float CloseRadius = 1;
    const float WideRadius = 3.5f;
    const float ReturnSeconds = 3;
    const float SpinDegreesPerSecond = 720;

    readonly ShipRing ring = new();
    readonly List<SkillShot> boomerangs = [];
    SkillSteps? steps;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        steps
            .AddStep(Data.WaitTime, () => ring.TargetRadius = WideRadius)
            .AddStep(Data.WaitTime + Data.Lifetime, () => ring.TargetRadius = CloseRadius)
            .AddStep(Data.WaitTime + Data.Lifetime + ReturnSeconds, PutAway);
    }

    protected override void Activate()
    {
        // Shots left from an earlier cycle go first, or they would stay in the ring among the new
        // ones.
        PutAway();
        ring.StartGrowing(CloseRadius, Data.Speed);
        // One shot more than the level, so level 3 places 4.
        for (int i = 0; i < SkillLevel + 1; i++)
        {
            SkillShot boomerang = PlaceShot("UniverseX/Shots/Boomerang", ShipPosition);
            boomerangs.Add(boomerang);
            ring.Add(boomerang);
        }
        steps!.Run();
    }

    protected override void Update()
    {
        ring.Advance(Time.Delta);
        foreach (SkillShot boomerang in boomerangs)
            boomerang.Transform.Rotation += SpinDegreesPerSecond * Time.Delta;
    }

    void PutAway()
    {
        ring.RemoveShots();
        boomerangs.Clear();
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target) =>
        Hurt(target, IDamageable.HitImpactType.Laser, 0.1f);

    public override void Stop()
    {
        base.Stop();
        // Without this, a pending step could still change the ring after the skill has stopped.
        steps?.Stop();
        PutAway();
    }
}
