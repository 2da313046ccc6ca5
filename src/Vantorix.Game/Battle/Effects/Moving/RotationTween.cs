namespace Vantorix.Game;

/// <summary>
/// Rotates its object from one angle to another when it appears. The pairs of angles are used in random order, each
/// once before any is repeated.
/// </summary>
public class RotationTween : Component
{
    public float Duration = 1;
    public AnglePair[] AnglePairs = [];

    readonly List<AnglePair> unusedPairs = [];
    Tween? tween;

    protected override void OnSpawned() => unusedPairs.Clear();

    protected override void OnEnable()
    {
        if (unusedPairs.Count == 0)
            unusedPairs.AddRange(AnglePairs);
        AnglePair pair = GameRandom.Pick(unusedPairs);
        unusedPairs.Remove(pair);
        GameUtilities.KillTween(tween);
        Transform.LocalRotation = pair.From;
        tween = Transform.TweenLocalRotation(pair.To, Duration, shortest: false);
    }
}

/// <summary>Start and end angle in degrees.</summary>
public class AnglePair
{
    public float From;
    public float To;
}
