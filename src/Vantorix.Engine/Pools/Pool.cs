namespace Vantorix.Engine;

/// <summary>The pool of objects created from one template.</summary>
sealed class Pool(string template)
{
    readonly List<GameObject> waiting = [];

    public int Live { get; private set; }

    /// <summary>Returns an inactive object: a free one if there is any, otherwise a new one.</summary>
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

    /// <summary>Called when an object in use has been destroyed, for instance with its parent or its scene.</summary>
    public void Lose() => Live--;

    /// <summary>Creates one more object. Returns false if the pool has that many already.</summary>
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
