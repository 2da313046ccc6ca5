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
    public string FinishState = "";
    public int VariantCount = 1;

    /// <summary>How often each variant is played per round; empty for once.</summary>
    public int[] PlaysPerVariant = [];

    /// <summary>Number of variants to play; -1 for no limit.</summary>
    public int MaxPlays = -1;
    public bool ShouldPlayOnEnable = true;

    readonly List<int> unplayedVariants = [];
    int playsLeft;

    protected override void Wake() => Animator ??= Get<Animator>();

    protected override void OnEnable()
    {
        if (ShouldPlayOnEnable)
            StartPlaying();
    }

    public void StartPlaying()
    {
        playsLeft = MaxPlays;
        PlayNext();
    }

    public void PlayNext()
    {
        if (playsLeft == 0)
        {
            if (FinishState != "")
                Animator!.Play(FinishState);
            return;
        }
        playsLeft--;
        if (unplayedVariants.Count == 0)
            RefillVariants();
        int variant = GameRandom.Pick(unplayedVariants);
        unplayedVariants.Remove(variant);
        Animator!.Play(StatePrefix + variant);
    }

    void RefillVariants()
    {
        for (int variant = 0; variant < VariantCount; variant++)
        {
            int count = PlaysPerVariant.Length == VariantCount ? PlaysPerVariant[variant] : 1;
            for (int i = 0; i < count; i++)
                unplayedVariants.Add(variant);
        }
    }

    public void StopPlaying() => playsLeft = 0;
}
