using System.Collections;

namespace Vantorix.Game;

/// <summary>Creates objects before they are needed, a few per frame, to avoid stutter.</summary>
public partial class BattleManager
{
    const int PreloadsPerFrame = 10;

    sealed class PreloadJob(int count, Action<int> action)
    {
        public int StepsLeft = count;

        /// <summary>Creates one object. Receives the number of steps that are left after this one.</summary>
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
            bool hasWaited = false;
            for (int i = preloadJobs.Count - 1; i >= 0; i--)
            {
                RunJobStep(i);
                if (preloadedThisFrame < PreloadsPerFrame)
                    continue;
                ShowPreloadProgress();
                yield return null;
                preloadedThisFrame = 0;
                hasWaited = true;
            }
            // Each round takes at least one frame.
            if (!hasWaited)
            {
                ShowPreloadProgress();
                yield return null;
            }
        }
    }

    void RunJobStep(int index)
    {
        PreloadJob job = preloadJobs[index];
        if (job.StepsLeft > 0)
        {
            job.StepsLeft--;
            job.Step(job.StepsLeft);
            preloadedCount++;
            preloadedThisFrame++;
        }
        if (job.StepsLeft <= 0)
            preloadJobs.RemoveAt(index);
    }

    void ShowPreloadProgress()
    {
        PoolProgressBar.Instance?.ShowProgress(preloadedCount, preloadTotal);
        if (preloadedCount >= preloadTotal)
            preloadedCount = preloadTotal = 0;
    }
}
