namespace Vantorix.Game;

/// <summary>
/// Plays variants of an animation in random order. None is repeated before all have been played. Each variant has to
/// call PlayNext at its end.
/// </summary>
public class RandomAnimation : Component
{
    public Animator? Animator;

    /// <summary>The states of the variants have names that begin with this and end with a number from 0.</summary>
    public string StatePrefix = "";
    public int VariantCount = 1;

    readonly List<int> unplayedVariants = [];

    protected override void Wake() => Animator ??= Get<Animator>();

    protected override void OnEnable() => PlayNext();

    public void PlayNext()
    {
        if (unplayedVariants.Count == 0)
            unplayedVariants.AddRange(Enumerable.Range(0, VariantCount));
        int variant = GameRandom.Pick(unplayedVariants);
        unplayedVariants.Remove(variant);
        Animator!.Play(StatePrefix + variant);
    }
}
