namespace Vantorix.Game;

/// <summary>
/// Plays variants of an animation in random order. None is repeated before all have been played. Each variant has to
/// call PlayNext at its end.
/// </summary>
public class MGRandomAnim : Component
{
    public Animator? anim;

    /// <summary>The states of the variants are named prefix plus a number from 0.</summary>
    public string prefix = "";
    public string finishState = "";
    public int variants = 1;

    /// <summary>How often each variant is played per round; empty for once.</summary>
    public int[] varMults = [];

    /// <summary>Number of variants to play; -1 for no limit.</summary>
    public int loops = -1;
    public bool playOnEnable = true;

    readonly List<int> availVars = [];
    int curLoops;

    protected override void Wake() => anim ??= Get<Animator>();

    protected override void OnEnable()
    {
        if (playOnEnable)
            StartPlaying();
    }

    public void StartPlaying()
    {
        curLoops = loops;
        PlayNext();
    }

    public void PlayNext()
    {
        if (curLoops == 0)
        {
            if (finishState != "")
                anim!.Play(finishState);
            return;
        }
        curLoops--;
        if (availVars.Count == 0)
            RefillVariants();
        int variant = Rng.Pick(availVars);
        availVars.Remove(variant);
        anim!.Play(prefix + variant);
    }

    void RefillVariants()
    {
        for (int variant = 0; variant < variants; variant++)
        {
            int count = varMults.Length == variants ? varMults[variant] : 1;
            for (int i = 0; i < count; i++)
                availVars.Add(variant);
        }
    }

    public void StopPlaying() => curLoops = 0;
}
