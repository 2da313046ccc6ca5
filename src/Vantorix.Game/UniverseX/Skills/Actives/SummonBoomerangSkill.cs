namespace Vantorix.Game;

/// <summary>A ring of spinning boomerangs that spreads wide and comes back.</summary>
sealed class SummonBoomerangSkill : ActiveSkill
{
    const float Close = 1;
    const float WideRadius = 3.5f;
    const float ReturnSeconds = 3;
    const float SpinPerSecond = 720;

    readonly ShipRing ring = new();
    readonly List<SkillShot> blades = [];
    SkillSteps? flight;

    protected override void OnLevel()
    {
        flight ??= new SkillSteps();
        flight.Clear();
        flight
            .At(Data.WaitTime, () => ring.Radius = WideRadius)
            .At(Data.WaitTime + Data.ExistTime, () => ring.Radius = Close)
            .At(Data.WaitTime + Data.ExistTime + ReturnSeconds, PutAway);
    }

    protected override void Activate()
    {
        PutAway();
        ring.Begin(Close, Data.Speed);
        for (int i = 0; i < SkillLevel + 1; i++)
        {
            SkillShot blade = Place("UniverseX/Shots/Boomerang", ShipPosition);
            blades.Add(blade);
            ring.Add(blade);
        }
        flight!.Run();
    }

    protected override void Update()
    {
        ring.Step(Time.Delta);
        foreach (SkillShot blade in blades)
            blade.Transform.Rotation += SpinPerSecond * Time.Delta;
    }

    void PutAway()
    {
        ring.End();
        blades.Clear();
    }

    public override void OnHit(SkillShot shot, IDamageable target) =>
        Hurt(target, IDamageable.HitImpactType.Laser, 0.1f);

    public override void Stop()
    {
        base.Stop();
        flight?.Stop();
        PutAway();
    }
}
