using System.Collections;

namespace Vantorix.Game;

/// <summary>Shows a few of its warning marks, and then fires the rocket that belongs to each.</summary>
public sealed class RocketTraps : Component
{
    /// <summary>Warning marks and their rockets, in the same order. Each rocket has its own shot pattern.</summary>
    public GameObject[] WarningMarks = [];
    public GameObject[] Rockets = [];
    public float FirstDelay;
    public float RocketInterval;
    public float WarningSeconds;

    /// <summary>
    /// Number of rockets at a time. If it is random, it comes from <see cref="RocketCountRange"/>, whose upper end is
    /// exclusive.
    /// </summary>
    public int RocketCount;
    public bool HasRandomRocketCount;
    public int[] RocketCountRange = [0, 0];

    protected override void Start() => StartRoutine(FireRockets());

    IEnumerator FireRockets()
    {
        ShowWarningMarks([]);
        yield return Wait.Seconds(FirstDelay);
        while (true)
        {
            yield return Wait.Seconds(RocketInterval);
            if (PlanetGroundTraps.IsPaused || TrapManager.TryAvoidTrap())
                continue;
            if (HasRandomRocketCount)
                RocketCount = GameRandom.Range(RocketCountRange[0], RocketCountRange[1]);
            int[] chosen =
            [
                .. Enumerable.Range(0, WarningMarks.Length).OrderBy(static _ => GameRandom.Fraction).Take(RocketCount),
            ];
            ShowWarningMarks(chosen);
            yield return Wait.Seconds(WarningSeconds);
            ShowWarningMarks([]);
            foreach (int rocket in chosen)
                Rockets[rocket].Get<BaseShot>()!.FireShot();
        }
    }

    void ShowWarningMarks(int[] chosen)
    {
        for (int i = 0; i < WarningMarks.Length; i++)
            WarningMarks[i].SetActive(chosen.Contains(i));
    }
}
