using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Hides a boss: his pictures fade until only their outline flickers, and nothing can hit him, until he shows himself again.
/// With a range of times he does so again and again.
/// </summary>
public class MGCloaking : Component
{
    public MGBossController? boss;

    /// <summary>What fades; all of him when empty, but for the light that warns of his shots, and for what tells how the battle stands.</summary>
    public List<SpriteRenderer> pictures = [];
    public GameObject[] enableOnCloak = [];

    /// <summary>He can be hit all the same.</summary>
    public bool getHitCloaked;
    public float duration = 1, minAlpha = 0.12f;

    /// <summary>Seconds after which he shows himself; 0 is never.</summary>
    public float autoDisengage = 5;

    /// <summary>Seconds between two times; empty waits for a call.</summary>
    public float[] randomAutoCloak = [];
    public string sound = "teleport", soundBack = "teleport-back";

    public bool isCloaked { get; private set; }

    readonly List<MGBaseModule> mods = [];
    float alpha = 1;
    Tween? twn;

    protected override void Wake()
    {
        boss ??= GetInParent<MGBossController>();
        if (pictures.Count == 0)
            pictures = (boss ?? GetInParent<Enemy>())!.GetAllInChildren<SpriteRenderer>(inactive: true).FindAll(static picture => picture is { Additive: false, SortingLayer: not "Hud" });
    }

    protected override void OnEnable() => WaitForNext();

    /// <summary>Whatever ends it, nobody stays hidden.</summary>
    protected override void OnDisable()
    {
        MGUtils.KillTween(twn);
        if (isCloaked)
            BecomeSolid();
        SetAlpha(1);
    }

    void WaitForNext()
    {
        if (randomAutoCloak.Length == 2)
            StartRoutine(After(randomAutoCloak.GetRandomWithin(), Engage));
    }

    static IEnumerator After(float seconds, Action what)
    {
        yield return Wait.Seconds(seconds);
        what();
    }

    public void Engage()
    {
        if (isCloaked)
            return;
        isCloaked = true;
        Fade(minAlpha);
        SoundManager.Instance.PlaySoundFx(sound);
        Array.ForEach(enableOnCloak, static thing => thing.SetActive(true));
        if (!getHitCloaked && boss != null)
        {
            mods.AddRange(boss.childModules.Where(static part => part.hitBox is { Enabled: true }));
            mods.ForEach(static part => part.ShowHitBox(false));
        }
        if (autoDisengage > 0)
            StartRoutine(After(autoDisengage, Disengage));
    }

    public void Disengage()
    {
        if (!isCloaked)
            return;
        StopAllRoutines();
        BecomeSolid();
        Fade(1);
        SoundManager.Instance.PlaySoundFx(soundBack);
        WaitForNext();
    }

    void BecomeSolid()
    {
        isCloaked = false;
        mods.ForEach(static part => part.ShowHitBox(true));
        mods.Clear();
        foreach (GameObject thing in enableOnCloak.Where(Alive.IsAlive))
            thing.SetActive(false);
    }

    void Fade(float to)
    {
        MGUtils.KillTween(twn);
        twn = Tween.Value(alpha, to, duration, SetAlpha, this);
    }

    /// <summary>Burnt away rather than thinned out: colours belong to the clips.</summary>
    void SetAlpha(float visible)
    {
        alpha = visible;
        foreach (SpriteRenderer picture in pictures.Where(Alive.IsAlive))
            picture.Effects.Dissolve = 1 - visible;
    }
}
