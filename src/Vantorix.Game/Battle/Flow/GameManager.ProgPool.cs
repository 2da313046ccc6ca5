using System.Collections;

namespace Vantorix.Game;

/// <summary>Makes things ahead of their use, a few a frame, so that nothing stutters.</summary>
public partial class GameManager
{
    /// <summary>Objects after which a frame has done enough.</summary>
    const int PoolBudget = 10;

    /// <summary>Steps still to run, and what one of them does with its index.</summary>
    sealed class ProgPoolPair(int count, Action<int> action)
    {
        public int count = count;
        public readonly Action<int> action = action;
    }

    readonly List<ProgPoolPair> progPool = [];
    int progPool_totalObjs, progPool_loadedObjs, progPool_loadedObjsThisFrame;
    Routine? corProgPool;

    /// <summary>The indexes run from the highest down to 0.</summary>
    public void QueueProgPool(int count, Action<int> action)
    {
        progPool_totalObjs += count;
        progPool.Add(new ProgPoolPair(count, action));
        corProgPool ??= StartRoutine(CorProgPool());
    }

    /// <summary>One object of each entry in turn, the newest first.</summary>
    IEnumerator CorProgPool()
    {
        while (true)
        {
            bool wasFull = false;
            for (int i = progPool.Count - 1; i >= 0; i--)
            {
                MakeOne(i);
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

    void MakeOne(int index)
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
