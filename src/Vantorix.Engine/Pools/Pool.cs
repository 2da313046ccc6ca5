namespace Vantorix.Engine;

/// <summary>The pool of objects created from one template.</summary>
sealed class Pool(string template)
{
    readonly List<GameObject> unused = [];

    /// <summary>Number of its objects that are in use.</summary>
    public int LiveCount { get; private set; }

    /// <summary>Returns an inactive object: an unused one if there is any, otherwise a new one.</summary>
    public GameObject Take()
    {
        LiveCount++;
        while (unused.Count > 0)
        {
            GameObject reused = unused[^1];
            unused.RemoveAt(unused.Count - 1);
            if (reused.Exists())
            {
                reused.SetActive(false);
                reused.InitialPose!.Restore();
                return reused;
            }
        }
        return Create();
    }

    public void Return(GameObject returned)
    {
        LiveCount--;
        if (Pools.IsReuseEnabled)
            unused.Add(returned);
    }

    /// <summary>Called when an object in use has been destroyed, for instance with its parent or its scene.</summary>
    public void ForgetDestroyed() => LiveCount--;

    /// <summary>
    /// Creates one more object, unless the pool already has <paramref name="maxCount"/> of them. Returns whether it
    /// did.
    /// </summary>
    public bool TryGrow(int maxCount)
    {
        unused.RemoveAll(static pooled => !pooled.Exists());
        if (LiveCount + unused.Count >= maxCount)
            return false;
        unused.Add(Create());
        return true;
    }

    GameObject Create()
    {
        GameObject created = Templates.Create(template, active: false);
        created.Pool = this;
        created.InitialPose = new InitialPose(created.Transform);
        return created;
    }
}
