/*
 * Runs one volley of laser drones as a timed sequence. ApplyLevel builds the steps from the
 * level's data, so it has to come before Activate, which clears leftover drones and starts the
 * sequence. The steps share the drones list, whose order matches DroneRoutes, while LateUpdate
 * steers the escort frame by frame.
 */
namespace Vantorix.Game;

/// <summary>
/// Laser drones that fly in from the sides, aim, and hurt all enemies in their beams. At the highest level, a fifth
/// drone escorts the ship.
/// </summary>
sealed class LaserCorpSkill : ActiveSkill
{
    const float FlightSeconds = 1.5f;
    const float TurnSeconds = 0.5f;
    const float EscortOffset = 0.8f;
    const float EscortSpeed = 4;

    /// <summary>
    /// Where each drone enters, where it stops, and to which side it aims. The last one escorts the ship instead.
    /// </summary>
    static readonly (Vector2 Entry, Vector2 Post, int Side)[] DroneRoutes =
    [
        (new(-5, -2), new(-2.6f, -3), -1),
        (new(5, -2), new(2.6f, -3), 1),
        (new(-5, -5), new(-2.6f, -5), -1),
        (new(5, -5), new(2.6f, -5), 1),
        (new(-5, 0), default, 0),
    ];

    readonly List<DamageBeam> drones = [];
    SkillSteps? steps;
    DamageBeam? escortDrone;

    public override int Id => 5;

    protected override void ApplyLevel()
    {
        steps ??= new SkillSteps();
        steps.Clear();
        // The beams start at 1.5 + 0.5 = 2 s. With a lifetime of 3 s, the drones would fly off at
        // 5 s and be removed at 6.5 s.
        float fireTime = FlightSeconds + TurnSeconds;
        steps
            .AddStep(0, SpawnDrones)
            .AddStep(FlightSeconds, Turn)
            .AddStep(fireTime, Fire)
            .AddStep(fireTime + Data.Lifetime, FlyOff)
            .AddStep(fireTime + Data.Lifetime + FlightSeconds, RemoveDrones);
    }

    protected override void Activate()
    {
        RemoveDrones();
        steps!.Run();
    }

    void SpawnDrones()
    {
        // Uses one route per level, so the level must not exceed the number of routes. Level 5
        // reaches the route with side 0, the escort.
        for (int i = 0; i < SkillLevel; i++)
        {
            (Vector2 entry, Vector2 post, int side) = DroneRoutes[i];
            DamageBeam drone = Pools.Spawn<DamageBeam>("UniverseX/LaserDrone", entry, 110 * side);
            drones.Add(drone);
            bool isEscort = side == 0;
            if (isEscort)
                escortDrone = drone;
            else
                drone.Transform.TweenPosition(post, FlightSeconds).Ease(Ease.InOutSine);
        }
    }

    void Turn()
    {
        for (int i = 0; i < drones.Count; i++)
        {
            // The escort keeps its angle of 110 * 0 = 0, while the others swing from 110 degrees
            // to at most 44 on their side.
            if (drones[i] != escortDrone)
                drones[i].Transform.TweenRotation(GameRandom.Range(0f, 44f) * DroneRoutes[i].Side, TurnSeconds);
        }
    }

    void Fire()
    {
        PlaySound("laser-heavy");
        foreach (DamageBeam drone in drones)
            drone.TurnOn(Data.HitInterval, (int)Data.Damage);
    }

    void FlyOff()
    {
        // Releases the escort first, because LateUpdate would otherwise keep pulling it to the
        // ship against the tween to its entry point.
        escortDrone = null;
        for (int i = 0; i < drones.Count; i++)
        {
            drones[i].TurnOff();
            drones[i].Transform.TweenPosition(DroneRoutes[i].Entry, FlightSeconds).Ease(Ease.InOutSine);
        }
    }

    void RemoveDrones()
    {
        escortDrone = null;
        drones.ForEach(static drone => Pools.Despawn(drone.GameObject));
        drones.Clear();
    }

    protected override void LateUpdate()
    {
        // Closes a share of the gap per frame, about 0.07 at 60 frames per second. The cap of 1
        // prevents overshooting in frames longer than 0.25 s.
        if (escortDrone != null)
            escortDrone.Transform.Position = Vector2.Lerp(
                escortDrone.Transform.Position,
                ShipPosition + new Vector2(EscortOffset, 0),
                Math.Min(1, EscortSpeed * Time.Delta)
            );
    }

    public override void Stop()
    {
        base.Stop();
        steps?.Stop();
        RemoveDrones();
    }
}
