using System.Collections;

namespace Vantorix.Game;

/// <summary>A mother ship that roams between points and launches escorts, which are small enemies.</summary>
public partial class MotherShip : Component
{
    const string EscortTemplate = "Enemies/MotherShipFighter";

    /// <summary>
    /// Maximum number of escorts at a time. More of them would catch all the shots of a weak ship.
    /// </summary>
    const int MaxEscorts = 4;

    /// <summary>The escorts look like the first enemies of the game, up to this <see cref="Enemy.Kind"/>.</summary>
    const int LastEscortKind = 4;
    const float DefaultHealth = 400;

    public Transform LaunchPoint = null!;
    public Transform[] RoamPoints = [];
    public float SecondsBeforeRoaming;
    public float PauseSeconds;
    public float MoveSeconds;

    public int MaxLaunches;
    public int EscortsPerLaunch;
    public int LaunchesDone;

    /// <summary>Health of each escort, as a fraction of the mother ship's.</summary>
    public float EscortHealthShare = 0.05f;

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
            int escorts = Battlefield.Enemies.Count(static enemy => enemy.IsEscort);
            if (LaunchesDone >= MaxLaunches || escorts >= MaxEscorts)
                continue;
            LaunchEscorts();
            LaunchesDone++;
        }
    }

    void LaunchEscorts()
    {
        int sharedKind = PickKind();
        bool haveSameKind = GameRandom.Range(0, 2) == 1;
        FlyAttackPlanner.Instance?.PrepareGroup(EscortsPerLaunch);
        for (int i = 0; i < EscortsPerLaunch; i++)
        {
            Enemy escort = Pools.Spawn<Enemy>(EscortTemplate, LaunchPoint.Position);
            escort.SetFullHealth(EscortHealthShare * (Get<Enemy>()?.MaxHealth ?? DefaultHealth));
            WaveTracker.Enter(escort);
            escort.FormationAttacks!.SlotMarker?.SetParent(LaunchPoint);
            // Removes the path of an earlier life. The planner sets the new one.
            escort.FormationAttacks.Fly.Path = new Vector2[5];
            escort.Kind = haveSameKind ? sharedKind : PickKind();
            // The enemy is drawn once before BeginLife sets its look.
            escort.Look?.Show(escort.Kind);
        }
    }

    static int PickKind() => GameRandom.Range(0, LastEscortKind + 1);
}
