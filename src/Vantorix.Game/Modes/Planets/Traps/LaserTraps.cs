using System.Collections;

namespace Vantorix.Game;

/// <summary>Switches lasers on at intervals: the first one always, the others at random.</summary>
public sealed class NTrapLaserController : Component
{
    const float MinWait = 2;
    const float MaxWait = 4;

    public GameObject[] laser = [];
    public float timeStartDisplay = 5;
    public float timeBetweenTwoPhase = 5;

    /// <summary>Number of lasers in use.</summary>
    public int maxLaser = 3;

    protected override void Start() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return Wait.Seconds(timeStartDisplay);
        while (true)
        {
            yield return Wait.Seconds(timeBetweenTwoPhase + Rng.Range(MinWait, MaxWait));
            if (NTrapController.IsPaused || TrapManager.CheckTrapAvoid())
                continue;
            for (int i = 0; i < Math.Min(maxLaser, laser.Length); i++)
            {
                if (i == 0 || Rng.Range(0, 3) <= 1)
                    laser[i].SetActive(true);
            }
        }
    }
}

/// <summary>
/// A laser trap. Two markers fly to where the ends of the laser will be, the ends follow, and the beam burns between
/// them for a moment.
/// </summary>
public sealed class TrapLaserItem : Component
{
    const float FlightSeconds = 1;
    const float BeamSeconds = 1.5f;

    /// <summary>
    /// Distance of the ends from the centre, for types 1 to 3, which are horizontal. Type 4 is vertical.
    /// </summary>
    static readonly float[] HalfLengths = [1.5f, 2, 6];

    public Transform noti1 = null!;
    public Transform noti2 = null!;
    public Transform laser1 = null!;
    public Transform laser2 = null!;

    public GameObject beam = null!;

    /// <summary>From 1 to 4: three horizontal lengths, and vertical.</summary>
    public int typeLaser = 1;
    public float waitNoti = 1.5f;

    Vector2 savePos1;
    Vector2 savePos2;

    protected override void Wake()
    {
        savePos1 = laser1.LocalPosition;
        savePos2 = laser2.LocalPosition;
    }

    protected override void OnEnable()
    {
        beam.SetActive(false);
        laser1.GameObject.SetActive(false);
        laser2.GameObject.SetActive(false);
        StartRoutine(Run());
    }

    protected override void OnDisable()
    {
        noti1.LocalPosition = laser1.LocalPosition = savePos1;
        noti2.LocalPosition = laser2.LocalPosition = savePos2;
    }

    IEnumerator Run()
    {
        bool isVertical = typeLaser > HalfLengths.Length;
        Vector2 centre = new(isVertical ? 0 : Rng.Range(-2f, 2f), Rng.Range(-5f, -1f));
        Vector2 toEnd = isVertical ? new Vector2(0, 2) : new Vector2(HalfLengths[typeLaser - 1], 0);
        Send(noti1, noti2);
        yield return Wait.Seconds(waitNoti);
        Send(laser1, laser2);
        yield return Wait.Seconds(FlightSeconds);
        noti1.GameObject.SetActive(false);
        noti2.GameObject.SetActive(false);
        beam.SetActive(true);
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
