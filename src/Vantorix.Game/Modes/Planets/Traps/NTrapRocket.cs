using System.Collections;

namespace Vantorix.Game;

/// <summary>Shows a few of its warning marks, and then fires the rocket that belongs to each.</summary>
public sealed class NTrapRocket : Component
{
    /// <summary>Warning marks and their rockets, in the same order. Each rocket has its own shot pattern.</summary>
    public GameObject[] listDanger = [];
    public GameObject[] listRocket = [];
    public float timeStart;
    public float timeBetweenTwoList;
    public float timeNoticeDanger;

    /// <summary>
    /// Number of rockets at a time. If it is random, it comes from <see cref="rangeNumRocket"/>, whose upper end is
    /// exclusive.
    /// </summary>
    public int numRocket;
    public bool isRandomNumRocket;
    public int[] rangeNumRocket = [0, 0];

    protected override void Start() => StartRoutine(Run());

    IEnumerator Run()
    {
        Mark([]);
        yield return Wait.Seconds(timeStart);
        while (true)
        {
            yield return Wait.Seconds(timeBetweenTwoList);
            if (NTrapController.IsPaused || TrapManager.CheckTrapAvoid())
                continue;
            if (isRandomNumRocket)
                numRocket = Rng.Range(rangeNumRocket[0], rangeNumRocket[1]);
            int[] chosen = [.. Enumerable.Range(0, listDanger.Length).OrderBy(static _ => Rng.Value).Take(numRocket)];
            Mark(chosen);
            yield return Wait.Seconds(timeNoticeDanger);
            Mark([]);
            foreach (int rocket in chosen)
                listRocket[rocket].Get<SkarvelBaseShot>()!.Shot();
        }
    }

    void Mark(int[] chosen)
    {
        for (int i = 0; i < listDanger.Length; i++)
            listDanger[i].SetActive(chosen.Contains(i));
    }
}
