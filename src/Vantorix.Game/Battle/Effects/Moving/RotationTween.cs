namespace Vantorix.Game;

/// <summary>
/// Rotates its object from one angle to another when it appears. The pairs of angles are used in random order, each
/// once before any is repeated.
/// </summary>
public class RotationTween : Component
{
    /// <summary>Shared by all objects, because those that appear together should turn in different ways.</summary>
    static readonly HashSet<AnglePair> UsedPairs = [];

    public float Duration = 1;
    public AnglePair[] AnglePairs = [];

    Tween? tween;

    static RotationTween() => World.OnReset(UsedPairs.Clear);

    protected override void OnEnable()
    {
        if (UsedPairs.IsSupersetOf(AnglePairs))
            UsedPairs.ExceptWith(AnglePairs);
        AnglePair pair = GameRandom.Pick([.. AnglePairs.Except(UsedPairs)]);
        UsedPairs.Add(pair);
        GameUtilities.KillTween(tween);
        Transform.LocalRotation = pair.From;
        tween = Transform.TweenLocalRotation(pair.To, Duration, shortest: false);
    }
}

/// <summary>Start and end angle in degrees.</summary>
public record AnglePair
{
    public float From;
    public float To;
}
