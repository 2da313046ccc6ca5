using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Cloaks a boss: its sprites fade until only their outlines flicker, and it cannot be hit until it reappears. With a
/// range of times, it does so repeatedly.
/// </summary>
public class MGCloaking : Component
{
    public MGBossController? boss;

    /// <summary>
    /// Sprites that fade. If empty, all of the boss's sprites do, except additive ones, which warn of its shots, and
    /// those of the HUD.
    /// </summary>
    public List<SpriteRenderer> pictures = [];
    public GameObject[] enableOnCloak = [];

    /// <summary>Whether the boss can be hit while it is cloaked.</summary>
    public bool getHitCloaked;
    public float duration = 1;
    public float minAlpha = 0.12f;

    /// <summary>Seconds after which the boss reappears by itself; 0 for never.</summary>
    public float autoDisengage = 5;

    /// <summary>Minimum and maximum seconds until the boss cloaks again; empty to cloak only when called.</summary>
    public float[] randomAutoCloak = [];
    public string sound = "teleport";
    public string soundBack = "teleport-back";

    public bool isCloaked { get; private set; }

    readonly List<MGBaseModule> mods = [];
    float alpha = 1;
    Tween? twn;

    protected override void Wake()
    {
        boss ??= GetInParent<MGBossController>();
        if (pictures.Count == 0)
            pictures = (boss ?? GetInParent<Enemy>())!
                .GetAllInChildren<SpriteRenderer>(inactive: true)
                .FindAll(static picture => picture is { Additive: false, SortingLayer: not "Hud" });
    }

    protected override void OnEnable() => WaitForNext();

    /// <summary>The boss must not stay hidden, whatever deactivates this component.</summary>
    protected override void OnDisable()
    {
        MGUtils.KillTween(twn);
        if (isCloaked)
            EndCloaking();
        SetAlpha(1);
    }

    void WaitForNext()
    {
        if (randomAutoCloak.Length == 2)
            StartRoutine(InvokeAfter(randomAutoCloak.GetRandomWithin(), Engage));
    }

    static IEnumerator InvokeAfter(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    public void Engage()
    {
        if (isCloaked)
            return;
        isCloaked = true;
        Fade(minAlpha);
        SoundManager.Instance.PlaySoundFx(sound);
        Array.ForEach(enableOnCloak, static obj => obj.SetActive(true));
        if (!getHitCloaked && boss != null)
        {
            mods.AddRange(boss.childModules.Where(static part => part.hitBox is { Enabled: true }));
            mods.ForEach(static part => part.ShowHitBox(false));
        }
        if (autoDisengage > 0)
            StartRoutine(InvokeAfter(autoDisengage, Disengage));
    }

    public void Disengage()
    {
        if (!isCloaked)
            return;
        StopAllRoutines();
        EndCloaking();
        Fade(1);
        SoundManager.Instance.PlaySoundFx(soundBack);
        WaitForNext();
    }

    void EndCloaking()
    {
        isCloaked = false;
        mods.ForEach(static part => part.ShowHitBox(true));
        mods.Clear();
        foreach (GameObject obj in enableOnCloak.Where(Alive.IsAlive))
            obj.SetActive(false);
    }

    void Fade(float to)
    {
        MGUtils.KillTween(twn);
        twn = Tween.Value(alpha, to, duration, SetAlpha, this);
    }

    /// <summary>
    /// Fades the sprites by dissolving them. Their transparency cannot be used, because the animation clips control the
    /// colours.
    /// </summary>
    void SetAlpha(float visible)
    {
        alpha = visible;
        foreach (SpriteRenderer picture in pictures.Where(Alive.IsAlive))
            picture.Effects.Dissolve = 1 - visible;
    }
}
