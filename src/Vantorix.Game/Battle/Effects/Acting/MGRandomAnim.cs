namespace Vantorix.Game;

/// <summary>Plays variants of an animation at random, none twice before all had their turn. Each tells at its end that the next may come.</summary>
public class MGRandomAnim : Component
{
    public Animator? anim;

    /// <summary>Their states are called by it and a number from 0.</summary>
    public string prefix = "", finishState = "";
    public int variants = 1;

    /// <summary>How often each comes in a round; empty is once.</summary>
    public int[] varMults = [];

    /// <summary>Variants of a play; -1 for ever.</summary>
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
            availVars.AddRange(Enumerable.Range(0, variants).SelectMany(variant => Enumerable.Repeat(variant, varMults.Length == variants ? varMults[variant] : 1)));
        int drawn = Rng.Pick(availVars);
        availVars.Remove(drawn);
        anim!.Play(prefix + drawn);
    }

    public void StopPlaying() => curLoops = 0;
}
