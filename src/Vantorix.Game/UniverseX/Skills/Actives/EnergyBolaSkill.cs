namespace Vantorix.Game;

/// <summary>
/// Bolas that fly up and return to the ship. They mark the enemies that they touch. If they touch a marked enemy, they
/// cause an explosion.
/// </summary>
sealed class EnergyBolaSkill : ActiveSkill
{
    const float TurnBackY = 6.8f;
    const float CatchDistance = 0.3f;
    const float MaxFlightSeconds = 4.5f;
    const float SpinDegreesPerSecond = 500;

    /// <summary>Kind of a bola on its way back to the ship.</summary>
    const int Returning = 1;

    static readonly int[] BolasByLevel = [2, 3, 3, 4, 5];

    readonly List<SkillShot> bolas = [];
    readonly List<(IDamageable Enemy, int Generation, double Until)> marked = [];
    SkillSteps? steps;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        steps
            .AddRepeatedSteps(BolasByLevel[Data.LevelIndex], Data.HitInterval, Data.HitInterval, Launch)
            .AddStep(MaxFlightSeconds, PutAway);
    }

    protected override void Activate()
    {
        PutAway();
        steps!.Run();
    }

    void Launch()
    {
        SkillShot bola = PlaceShot(
            SkillLevel < MaxLevel ? "UniverseX/Shots/Bola" : "UniverseX/Shots/MasterBola",
            ShipPosition
        );
        bola.CanLeaveScreen = true;
        bolas.Add(bola);
        PlaySound("shot-wave", 0.6f);
    }

    protected override void Update()
    {
        for (int i = bolas.Count - 1; i >= 0; i--)
        {
            SkillShot bola = bolas[i];
            Transform transform = bola.Transform;
            transform.Rotation += SpinDegreesPerSecond * Time.Delta;
            if (transform.Position.Y > TurnBackY)
                bola.Kind = Returning;
            bool isReturning = bola.Kind == Returning;
            // The tiny offset gives the bola a direction even if it is exactly at the ship.
            Vector2 direction = isReturning
                ? Vector2.Normalize(ShipPosition - transform.Position + new Vector2(0, 1e-3f))
                : Vector2.UnitY;
            transform.Position += direction * (Data.Speed * Time.Delta);
            if (isReturning && Vector2.Distance(transform.Position, ShipPosition) <= CatchDistance)
            {
                bola.End();
                bolas.RemoveAt(i);
            }
        }
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        target.SpawnHitImpact(IDamageable.HitImpactType.Penetrate);
        marked.RemoveAll(static mark => mark.Until <= Time.Now);
        int index = marked.FindIndex(mark => mark.Enemy == target && mark.Generation == target.GameObject.SpawnCount);
        if (index >= 0)
        {
            marked.RemoveAt(index);
            CauseBlast("UniverseX/Blasts/Bola", target.Transform.Position);
            return;
        }
        marked.Add((target, target.GameObject.SpawnCount, Time.Now + Data.Lifetime));
        FollowingEffect marker = Pools.Spawn<FollowingEffect>(
            "UniverseX/Effects/MarkEffect",
            target.Transform.Position
        );
        marker.Target = target.Transform;
        marker.DetachDelay = Data.Lifetime;
    }

    void PutAway()
    {
        bolas.ForEach(static bola => bola.End());
        bolas.Clear();
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        PutAway();
        marked.Clear();
    }
}
