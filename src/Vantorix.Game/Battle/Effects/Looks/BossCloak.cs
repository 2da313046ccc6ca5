using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Cloaks a boss: its sprites fade until only their outlines flicker, and it cannot be hit until it reappears. With a
/// range of times, it does so repeatedly.
/// </summary>
public class BossCloak : Component
{
    public BossController? Boss;

    /// <summary>
    /// Sprites that fade. If empty, all of the boss's sprites do, except additive ones, which warn of its shots, and
    /// those of the HUD.
    /// </summary>
    public List<SpriteRenderer> FadingSprites = [];
    public GameObject[] ShownWhileCloaked = [];

    /// <summary>Whether the boss can be hit while it is cloaked.</summary>
    public bool CanBeHitWhileCloaked;
    public float FadeSeconds = 1;
    public float CloakedVisibility = 0.12f;

    /// <summary>Seconds after which the boss reappears by itself; 0 for never.</summary>
    public float MaxCloakSeconds = 5;

    /// <summary>Minimum and maximum seconds until the boss cloaks again; empty to cloak only when called.</summary>
    public float[] CloakIntervalRange = [];
    public string CloakSound = "teleport";
    public string ReappearSound = "teleport-back";

    public bool IsCloaked { get; private set; }

    readonly List<BossPart> protectedParts = [];
    float visibility = 1;
    Tween? fadeTween;

    protected override void Wake()
    {
        Boss ??= GetInParent<BossController>();
        if (FadingSprites.Count == 0)
            FadingSprites = (Boss ?? GetInParent<Enemy>())!
                .GetAllInChildren<SpriteRenderer>(inactive: true)
                .FindAll(static sprite => sprite is { Additive: false, SortingLayer: not "Hud" });
    }

    protected override void OnEnable() => ScheduleNextCloak();

    /// <summary>The boss must not stay hidden, whatever deactivates this component.</summary>
    protected override void OnDisable()
    {
        GameUtilities.KillTween(fadeTween);
        if (IsCloaked)
            EndCloak();
        SetVisibility(1);
    }

    void ScheduleNextCloak()
    {
        if (CloakIntervalRange.Length == 2)
            StartRoutine(CallAfter(CloakIntervalRange.GetRandomFloatWithin(), Cloak));
    }

    static IEnumerator CallAfter(float seconds, Action action)
    {
        yield return Wait.Seconds(seconds);
        action();
    }

    public void Cloak()
    {
        if (IsCloaked)
            return;
        IsCloaked = true;
        Fade(CloakedVisibility);
        SoundManager.Instance.PlayEffect(CloakSound);
        Array.ForEach(ShownWhileCloaked, static shown => shown.SetActive(true));
        if (!CanBeHitWhileCloaked && Boss != null)
        {
            protectedParts.AddRange(Boss.ChildParts.Where(static part => part.HitBox is { Enabled: true }));
            protectedParts.ForEach(static part => part.SetHittable(false));
        }
        if (MaxCloakSeconds > 0)
            StartRoutine(CallAfter(MaxCloakSeconds, Reappear));
    }

    public void Reappear()
    {
        if (!IsCloaked)
            return;
        StopAllRoutines();
        EndCloak();
        Fade(1);
        SoundManager.Instance.PlayEffect(ReappearSound);
        ScheduleNextCloak();
    }

    /// <summary>Reverts everything but the visibility of the sprites.</summary>
    void EndCloak()
    {
        IsCloaked = false;
        protectedParts.ForEach(static part => part.SetHittable(true));
        protectedParts.Clear();
        foreach (GameObject shown in ShownWhileCloaked.Where(Alive.Exists))
            shown.SetActive(false);
    }

    void Fade(float to)
    {
        GameUtilities.KillTween(fadeTween);
        fadeTween = Tween.Value(visibility, to, FadeSeconds, SetVisibility, this);
    }

    /// <summary>
    /// Fades the sprites by dissolving them. Their transparency cannot be used, because the animation clips control the
    /// colours.
    /// </summary>
    void SetVisibility(float value)
    {
        visibility = value;
        foreach (SpriteRenderer sprite in FadingSprites.Where(Alive.Exists))
            sprite.Effects.Dissolve = 1 - value;
    }
}
