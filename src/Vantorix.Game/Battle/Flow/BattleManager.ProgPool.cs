using System.Collections;

namespace Vantorix.Game;

/// <summary>Creates objects before they are needed, a few per frame, to avoid stutter.</summary>
public partial class BattleManager
{
    /// <summary>Number of objects to create per frame.</summary>
    const int PreloadsPerFrame = 10;

    /// <summary>A queued job: the steps left, and the action to run with each step's index.</summary>
    sealed class PreloadJob(int count, Action<int> action)
    {
        public int StepsLeft = count;
        public readonly Action<int> Step = action;
    }

    readonly List<PreloadJob> preloadJobs = [];
    int preloadTotal;
    int preloadedCount;
    int preloadedThisFrame;
    Routine? preloadRoutine;

    /// <summary>Queues <paramref name="count"/> calls of the action. The index counts down to 0.</summary>
    public void QueuePreload(int count, Action<int> action)
    {
        preloadTotal += count;
        preloadJobs.Add(new PreloadJob(count, action));
        preloadRoutine ??= StartRoutine(RunPreloadJobs());
    }

    /// <summary>Runs one step of each job in turn, the newest job first.</summary>
    IEnumerator RunPreloadJobs()
    {
        while (true)
        {
            bool wasFull = false;
            for (int i = preloadJobs.Count - 1; i >= 0; i--)
            {
                RunJobStep(i);
                if (preloadedThisFrame < PreloadsPerFrame)
                    continue;
                ShowPreloadProgress();
                yield return null;
                preloadedThisFrame = 0;
                wasFull = true;
            }
            if (wasFull)
                continue;
            ShowPreloadProgress();
            yield return null;
        }
    }

    void RunJobStep(int index)
    {
        PreloadJob entry = preloadJobs[index];
        if (entry.StepsLeft > 0)
        {
            entry.StepsLeft--;
            entry.Step(entry.StepsLeft);
            preloadedCount++;
            preloadedThisFrame++;
        }
        if (entry.StepsLeft <= 0)
            preloadJobs.RemoveAt(index);
    }

    void ShowPreloadProgress()
    {
        PoolProgressBar.Instance?.ShowProgress(preloadedCount, preloadTotal);
        if (preloadedCount >= preloadTotal)
            preloadedCount = preloadTotal = 0;
    }
}
