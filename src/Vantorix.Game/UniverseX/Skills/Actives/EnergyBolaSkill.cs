/*
 * Launches a series of bolas per activation and moves them by hand in Update, first straight up,
 * then towards the ship's current position until they are caught. Timed steps do the launching and
 * finally put away those still in flight. Separately, OnTargetHit keeps a list of marked enemies
 * with expiry times, which decides whether a touch sets a mark or causes a blast. Marks outlast a
 * new activation, but not Stop.
 */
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

    /// <summary>
    /// Indexed by Data.LevelIndex, so each level needs an entry here.
    /// </summary>
    static readonly int[] BolasByLevel = [2, 3, 3, 4, 5];

    sealed record Bola(SkillShot Shot)
    {
        /// <summary>Whether it is on its way back to the ship.</summary>
        public bool IsReturning { get; set; }
    }

    readonly List<Bola> bolas = [];
    readonly List<(RememberedTarget Enemy, double Until)> marks = [];
    SkillSteps? steps;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        // The time limit counts from the start of the run, not from each launch. With 3 bolas and
        // an interval of 0.4, they start at 0.4, 0.8 and 1.2 seconds, and the last has 3.3 seconds
        // left.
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
        SkillShot shot = PlaceShot(
            SkillLevel < MaxLevel ? "UniverseX/Shots/Bola" : "UniverseX/Shots/MasterBola",
            ShipPosition
        );
        shot.CanLeaveScreen = true;
        bolas.Add(new Bola(shot));
        PlaySound("shot-wave", 0.6f);
    }

    protected override void Update()
    {
        // Goes backwards because RemoveAt shifts the later entries down.
        for (int i = bolas.Count - 1; i >= 0; i--)
        {
            Bola bola = bolas[i];
            Transform transform = bola.Shot.Transform;
            transform.Rotation += SpinDegreesPerSecond * Time.Delta;
            // Once set, this stays set. Otherwise a bola would turn up again as soon as it had
            // sunk below the turning height.
            bola.IsReturning |= transform.Position.Y > TurnBackY;
            // The tiny offset gives the bola a direction even if it is exactly at the ship.
            Vector2 direction = bola.IsReturning
                ? Vector2.Normalize(ShipPosition - transform.Position + new Vector2(0, 1e-3f))
                : Vector2.UnitY;
            transform.Position += direction * (Data.Speed * Time.Delta);
            if (bola.IsReturning && Vector2.Distance(transform.Position, ShipPosition) <= CatchDistance)
            {
                bola.Shot.End();
                bolas.RemoveAt(i);
            }
        }
    }

    public override void OnTargetHit(SkillShot shot, IDamageable target)
    {
        target.SpawnHitImpact(IDamageable.HitImpactType.Penetrate);
        // Expired marks go first, so that a late touch sets a new mark instead of causing a blast.
        marks.RemoveAll(static mark => mark.Until <= Time.Now);
        RememberedTarget enemy = new(target);
        int index = marks.FindIndex(mark => mark.Enemy == enemy);
        if (index >= 0)
        {
            // The blast uses up the mark, so an enemy's first touch marks, the second explodes and
            // the third marks again.
            marks.RemoveAt(index);
            CauseBlast("UniverseX/Blasts/Bola", target.Transform.Position);
            return;
        }
        marks.Add((enemy, Time.Now + Data.Lifetime));
        FollowingEffect marker = Pools.Spawn<FollowingEffect>("UniverseX/Effects/Mark", target.Transform.Position);
        marker.Target = target.Transform;
        marker.DetachAfter(Data.Lifetime);
    }

    void PutAway()
    {
        // Each shot is ended before the list is cleared, since Update would no longer move it or
        // catch it.
        bolas.ForEach(static bola => bola.Shot.End());
        bolas.Clear();
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        PutAway();
        marks.Clear();
    }
}
