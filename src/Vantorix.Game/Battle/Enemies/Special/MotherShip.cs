using System.Collections;

namespace Vantorix.Game;

/// <summary>A mother ship that roams between points and sends out small enemies.</summary>
public partial class MotherShip : Component
{
    /// <summary>
    /// Maximum number of small enemies at a time. More of them would catch all the shots of a weak ship.
    /// </summary>
    const int MaxFighters = 4;
    const int FighterTypes = 5;
    const float DefaultHealth = 400;

    public Transform LaunchPoint = null!;
    public Transform[] RoamPoints = [];
    public float SecondsBeforeRoaming;
    public float PauseSeconds;
    public float MoveSeconds;

    public int MaxLaunches;
    public int FightersPerLaunch;
    public int LaunchesDone;

    /// <summary>Health of each small enemy, as a fraction of the mother ship's.</summary>
    public float FighterHealthShare = 0.05f;

    Vector2[] roamPositions = [];

    protected override void OnEnable()
    {
        LaunchesDone = 0;
        StartRoutine(Roam());
    }

    protected override void OnDisable() => Tweens.StopAll(Transform);

    IEnumerator Roam()
    {
        yield return Wait.Seconds(SecondsBeforeRoaming);
        // The points move with the ship, so they are only read once it has arrived.
        roamPositions = [.. RoamPoints.Select(static point => point.Position)];
        while (roamPositions.Length > 0)
        {
            Transform.TweenPosition(roamPositions.GetRandomElement(), MoveSeconds);
            yield return Wait.Seconds(MoveSeconds + PauseSeconds);
            int fighters = Battlefield.Enemies.Count(static enemy => enemy.IsEscort);
            if (LaunchesDone >= MaxLaunches || fighters >= MaxFighters)
                continue;
            LaunchFighters();
            LaunchesDone++;
        }
    }

    void LaunchFighters()
    {
        int sharedType = GameRandom.Range(0, FighterTypes);
        bool haveSameType = GameRandom.Range(0, 2) == 1;
        FlyAttackPlanner.Instance?.PrepareGroup(FightersPerLaunch);
        for (int i = 0; i < FightersPerLaunch; i++)
        {
            Enemy fighter = Pools.Spawn<Enemy>("Enemies/MiniEnemy", LaunchPoint.Position);
            fighter.SetFullHealth(FighterHealthShare * (Get<Enemy>()?.MaxHealth ?? DefaultHealth));
            WaveTracker.Enter(fighter);
            fighter.FormationAttacks!.SlotMarker?.SetParent(LaunchPoint);
            fighter.FormationAttacks.Fly.Path = new Vector2[5];
            fighter.Kind = haveSameType ? sharedType : GameRandom.Range(0, FighterTypes);
            // The enemy is drawn once before BeginLife sets its look.
            fighter.Look?.Show(fighter.Kind);
        }
    }
}
