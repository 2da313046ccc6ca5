using System.Collections;

namespace Vantorix.Game;

/// <summary>Creates objects before they are needed, a few per frame, to avoid stutter.</summary>
public partial class GameManager
{
    /// <summary>Number of objects to create per frame.</summary>
    const int PoolBudget = 10;

    /// <summary>A queued job: the steps left, and the action to run with each step's index.</summary>
    sealed class ProgPoolPair(int count, Action<int> action)
    {
        public int count = count;
        public readonly Action<int> action = action;
    }

    readonly List<ProgPoolPair> progPool = [];
    int progPool_totalObjs;
    int progPool_loadedObjs;
    int progPool_loadedObjsThisFrame;
    Routine? corProgPool;

    /// <summary>Queues <paramref name="count"/> calls of the action. The index counts down to 0.</summary>
    public void QueueProgPool(int count, Action<int> action)
    {
        progPool_totalObjs += count;
        progPool.Add(new ProgPoolPair(count, action));
        corProgPool ??= StartRoutine(CorProgPool());
    }

    /// <summary>Runs one step of each job in turn, the newest job first.</summary>
    IEnumerator CorProgPool()
    {
        while (true)
        {
            bool wasFull = false;
            for (int i = progPool.Count - 1; i >= 0; i--)
            {
                RunJobStep(i);
                if (progPool_loadedObjsThisFrame < PoolBudget)
                    continue;
                ProgPoolUpdateUI();
                yield return null;
                progPool_loadedObjsThisFrame = 0;
                wasFull = true;
            }
            if (wasFull)
                continue;
            ProgPoolUpdateUI();
            yield return null;
        }
    }

    void RunJobStep(int index)
    {
        ProgPoolPair entry = progPool[index];
        if (entry.count > 0)
        {
            entry.count--;
            entry.action(entry.count);
            progPool_loadedObjs++;
            progPool_loadedObjsThisFrame++;
        }
        if (entry.count <= 0)
            progPool.RemoveAt(index);
    }

    void ProgPoolUpdateUI()
    {
        ProgPoolUI.instance?.SetProg(progPool_loadedObjs, progPool_totalObjs);
        if (progPool_loadedObjs >= progPool_totalObjs)
            progPool_loadedObjs = progPool_totalObjs = 0;
    }
}
