namespace Vantorix.Game;

/// <summary>
/// Rotates its object from one angle to another. Several pairs of angles are used in random order, each once before any
/// is repeated.
/// </summary>
public class MGTweenRotation : Component
{
    public float from;
    public float to;
    public float duration = 1;
    public MGRotationPair[] randomPairs = [];
    public bool playOnEnable = true;
    public bool fromStart = true;

    /// <summary>The rotation speeds up and slows down with this animator.</summary>
    public Animator? relativeAnimSpeed;

    readonly List<MGRotationPair> currentPairs = [];
    Tween? twn;

    protected override void OnEnable()
    {
        if (playOnEnable)
            Play();
    }

    public void Play()
    {
        float speed = relativeAnimSpeed?.Speed ?? 1;
        if (speed == 0)
            return;
        Randomize();
        MGUtils.KillTween(twn);
        if (fromStart)
            Transform.LocalRotation = from;
        twn = Transform.TweenLocalRotation(to, duration / speed, shortest: false);
    }

    void Randomize()
    {
        if (randomPairs.Length == 0)
            return;
        if (currentPairs.Count == 0)
            currentPairs.AddRange(randomPairs);
        MGRotationPair pair = Rng.Pick(currentPairs);
        currentPairs.Remove(pair);
        from = pair.from;
        to = pair.to;
    }
}

/// <summary>Start and end angle in degrees.</summary>
public class MGRotationPair
{
    public float from;
    public float to;
}
