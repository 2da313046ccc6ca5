using System.Collections;

namespace Vantorix.Game;

/// <summary>Switches lasers on at intervals: the first one always, the others at random.</summary>
public sealed class LaserTrapSwitch : Component
{
    const float MinExtraWait = 2;
    const float MaxExtraWait = 4;

    public GameObject[] Lasers = [];
    public float FirstDelay = 5;

    /// <summary>The time between two uses, without the random extra wait.</summary>
    public float BaseInterval = 5;

    /// <summary>Number of lasers in use.</summary>
    public int LaserCount = 3;

    protected override void Start() => StartRoutine(SwitchLasersOnPeriodically());

    IEnumerator SwitchLasersOnPeriodically()
    {
        yield return Wait.Seconds(FirstDelay);
        while (true)
        {
            yield return Wait.Seconds(BaseInterval + GameRandom.Range(MinExtraWait, MaxExtraWait));
            if (PlanetGroundTraps.IsPaused || TrapManager.TryAvoidTrap())
                continue;
            for (int i = 0; i < Math.Min(LaserCount, Lasers.Length); i++)
            {
                bool isUsed = i == 0 || GameRandom.Range(0, 3) <= 1;
                if (isUsed)
                    Lasers[i].SetActive(true);
            }
        }
    }
}

/// <summary>
/// A laser trap. Two markers fly to where the ends of the laser will be, the ends follow, and the beam burns between
/// them for a moment.
/// </summary>
public sealed class LaserTrap : Component
{
    const float FlightSeconds = 1;
    const float BeamSeconds = 1.5f;

    /// <summary>Distance of each end from the centre.</summary>
    const float HalfLength = 2;

    public Transform FirstMarker = null!;
    public Transform SecondMarker = null!;
    public Transform FirstEnd = null!;
    public Transform SecondEnd = null!;

    public GameObject Beam = null!;
    public bool IsVertical;
    public float WarningSeconds = 1.5f;

    Vector2 firstEndStart;
    Vector2 secondEndStart;

    protected override void Wake()
    {
        firstEndStart = FirstEnd.LocalPosition;
        secondEndStart = SecondEnd.LocalPosition;
    }

    protected override void OnEnable()
    {
        Beam.SetActive(false);
        FirstEnd.GameObject.SetActive(false);
        SecondEnd.GameObject.SetActive(false);
        StartRoutine(WarnAndBurn());
    }

    protected override void OnDisable()
    {
        FirstMarker.LocalPosition = firstEndStart;
        FirstEnd.LocalPosition = firstEndStart;
        SecondMarker.LocalPosition = secondEndStart;
        SecondEnd.LocalPosition = secondEndStart;
    }

    IEnumerator WarnAndBurn()
    {
        Vector2 centre = new(IsVertical ? 0 : GameRandom.Range(-2f, 2f), GameRandom.Range(-5f, -1f));
        Vector2 toEnd = IsVertical ? new Vector2(0, HalfLength) : new Vector2(HalfLength, 0);
        Send(FirstMarker, SecondMarker);
        yield return Wait.Seconds(WarningSeconds);
        Send(FirstEnd, SecondEnd);
        yield return Wait.Seconds(FlightSeconds);
        FirstMarker.GameObject.SetActive(false);
        SecondMarker.GameObject.SetActive(false);
        Beam.SetActive(true);
        yield return Wait.Seconds(BeamSeconds);
        GameObject.SetActive(false);

        void Send(Transform first, Transform second)
        {
            first.GameObject.SetActive(true);
            second.GameObject.SetActive(true);
            first.TweenPosition(centre - toEnd, FlightSeconds);
            second.TweenPosition(centre + toEnd, FlightSeconds);
        }
    }
}
