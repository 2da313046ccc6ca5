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

    /// <summary>The highest number of rockets at a time. The lowest one is 1.</summary>
    public int MaxRockets = 1;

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
            int rocketCount = GameRandom.Range(1, MaxRockets + 1);
            int[] chosen =
            [
                .. Enumerable.Range(0, WarningMarks.Length).OrderBy(static _ => GameRandom.Fraction).Take(rocketCount),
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
