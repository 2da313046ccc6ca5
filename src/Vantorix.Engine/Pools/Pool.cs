namespace Vantorix.Engine;

/// <summary>The objects of one template, in use or waiting.</summary>
sealed class Pool(string template)
{
    readonly List<GameObject> waiting = [];

    public int Live { get; private set; }

    /// <summary>One that is switched off: a waiting one that still exists, else a new one.</summary>
    public GameObject Take()
    {
        Live++;
        while (waiting.Count > 0)
        {
            GameObject used = waiting[^1];
            waiting.RemoveAt(waiting.Count - 1);
            if (!used.IsAlive())
                continue;
            used.SetActive(false);
            return used;
        }
        return Make();
    }

    public void Return(GameObject thing)
    {
        Live--;
        waiting.Add(thing);
    }

    /// <summary>A member went with its parent or its scene.</summary>
    public void Lose() => Live--;

    /// <summary>Makes one more unless enough exist.</summary>
    public bool Grow(int count)
    {
        waiting.RemoveAll(static thing => !thing.IsAlive());
        if (Live + waiting.Count >= count)
            return false;
        waiting.Add(Make());
        return true;
    }

    GameObject Make()
    {
        GameObject made = Templates.Create(template, active: false);
        made.Pool = this;
        return made;
    }
}
