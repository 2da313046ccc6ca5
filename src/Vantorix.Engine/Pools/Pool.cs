namespace Vantorix.Engine;

/// <summary>The objects of one template, in use or waiting.</summary>
sealed class Pool(string template)
{
    readonly Stack<GameObject> waiting = new();

    public int Live { get; private set; }

    /// <summary>One that is switched off: a waiting one that still exists, else a new one.</summary>
    public GameObject Take()
    {
        Live++;
        while (waiting.TryPop(out GameObject? used))
        {
            if (used.IsAlive())
                return used;
        }
        return Make();
    }

    public void Return(GameObject thing)
    {
        Live--;
        waiting.Push(thing);
    }

    /// <summary>A member went with its parent or its scene.</summary>
    public void Lose() => Live--;

    public void Preload(int count)
    {
        while (waiting.Count < count)
            waiting.Push(Make());
    }

    GameObject Make()
    {
        GameObject made = Templates.Create(template, active: false);
        made.Pool = this;
        return made;
    }
}
