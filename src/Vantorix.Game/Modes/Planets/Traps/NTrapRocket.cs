using System.Collections;

namespace Vantorix.Game;

/// <summary>Lights a few of its marks, and then fires the rocket that belongs to each.</summary>
public sealed class NTrapRocket : Component
{
    /// <summary>Marks and rockets belong together by their order. A rocket carries the pattern that it fires.</summary>
    public GameObject[] listDanger = [], listRocket = [];
    public float timeStart, timeBetweenTwoList, timeNoticeDanger;

    /// <summary>So many at a time, or any number from the first up to below the second.</summary>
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
            if (NTrapController.IsQuiet || TrapManager.CheckTrapAvoid())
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
