namespace Vantorix.Engine;

/// <summary>The pool of objects created from one template.</summary>
sealed class Pool(string template)
{
    readonly List<GameObject> unused = [];

    public int LiveCount { get; private set; }

    /// <summary>Returns an inactive object: a free one if there is any, otherwise a new one.</summary>
    public GameObject Take()
    {
        LiveCount++;
        while (unused.Count > 0)
        {
            GameObject used = unused[^1];
            unused.RemoveAt(unused.Count - 1);
            if (!used.IsAlive())
                continue;
            used.SetActive(false);
            return used;
        }
        return Make();
    }

    public void Return(GameObject thing)
    {
        LiveCount--;
        unused.Add(thing);
    }

    /// <summary>Called when an object in use has been destroyed, for instance with its parent or its scene.</summary>
    public void Lose() => LiveCount--;

    /// <summary>Creates one more object. Returns false if the pool has that many already.</summary>
    public bool Grow(int count)
    {
        unused.RemoveAll(static thing => !thing.IsAlive());
        if (LiveCount + unused.Count >= count)
            return false;
        unused.Add(Make());
        return true;
    }

    GameObject Make()
    {
        GameObject made = Templates.Create(template, active: false);
        made.Pool = this;
        return made;
    }
}
