namespace Vantorix.Game;

/// <summary>
/// Rotates its object from one angle to another. Several pairs of angles are used in random order, each once before any
/// is repeated.
/// </summary>
public class RotationTween : Component
{
    public float From;
    public float To;
    public float Duration = 1;
    public AnglePair[] AnglePairs = [];
    public bool ShouldPlayOnEnable = true;
    public bool ShouldResetFirst = true;

    /// <summary>The rotation speeds up and slows down with this animator.</summary>
    public Animator? SpeedSource;

    readonly List<AnglePair> unusedPairs = [];
    Tween? tween;

    protected override void OnEnable()
    {
        if (ShouldPlayOnEnable)
            Play();
    }

    public void Play()
    {
        float speed = SpeedSource?.Speed ?? 1;
        if (speed == 0)
            return;
        PickAnglePair();
        GameUtilities.KillTween(tween);
        if (ShouldResetFirst)
            Transform.LocalRotation = From;
        tween = Transform.TweenLocalRotation(To, Duration / speed, shortest: false);
    }

    void PickAnglePair()
    {
        if (AnglePairs.Length == 0)
            return;
        if (unusedPairs.Count == 0)
            unusedPairs.AddRange(AnglePairs);
        AnglePair pair = GameRandom.Pick(unusedPairs);
        unusedPairs.Remove(pair);
        From = pair.From;
        To = pair.To;
    }
}

/// <summary>Start and end angle in degrees.</summary>
public class AnglePair
{
    public float From;
    public float To;
}
