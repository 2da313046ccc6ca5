using System.Collections;

namespace Vantorix.Game;

/// <summary>Shows a few of its warning marks, and then fires the rocket that belongs to each.</summary>
public sealed class RocketTraps : Component
{
    /// <summary>One for each of the <see cref="Rockets"/>, in the same order.</summary>
    public GameObject[] WarningMarks = [];

    /// <summary>Each has its own shot pattern.</summary>
    public GameObject[] Rockets = [];

    public float FirstDelay;
    public float RocketInterval;
    public float WarningSeconds;

    /// <summary>Number of rockets at a time.</summary>
    public int RocketCount;

    /// <summary>Whether <see cref="RocketCount"/> is drawn from <see cref="RocketCountRange"/> each time.</summary>
    public bool HasRandomRocketCount;

    /// <summary>The smallest random number of rockets, and one more than the largest.</summary>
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
