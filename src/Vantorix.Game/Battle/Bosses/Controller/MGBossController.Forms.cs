namespace Vantorix.Game;

// Special states of a boss: larva, shielded, or fleeing.
public partial class MGBossController
{
    public float larvaGrowTime = 5;

    /// <summary>Factor by which damage to the parts counts against the boss's own health while it is a larva.</summary>
    public float larvaDmgTakenMult = 10;
    public bool isLarva;

    public string shieldTemplate = "";
    public Transform? shieldContainer;
    public GameObject? shield;

    /// <summary>
    /// Whether the boss can flee, which it does at the end of the phases marked in <see cref="flyAwayPhases"/> instead
    /// of entering the next one.
    /// </summary>
    public bool flyAwayEnabled = true;
    public bool[] flyAwayPhases = [];
    public MGBossFlyAway? objFlyAway;
    public Transform? shakeOnceTarget;

    Tween? shakeTween;

    public void SetLarva()
    {
        isLarva = true;
        anim?.Play("LarvaIntro");
        Invoke(nameof(SetAdult), larvaGrowTime);
    }

    public void SetAdult()
    {
        isLarva = false;
        if (hp > 0 && hp < maxHp)
            health = maxHp;
        anim?.Play("Intro");
    }

    public override void ChangeHpByChild(float delta) => hp += isLarva ? delta * larvaDmgTakenMult : delta;

    public void EngageShield(bool engaged)
    {
        if (shield == null && engaged && shieldTemplate != "" && shieldContainer != null)
            shield = Templates.Create(shieldTemplate, parent: shieldContainer);
        shield?.SetActive(engaged);
        anim?.SetBool("isShielded", engaged);
    }

    void LoseShield()
    {
        if (shield is { ActiveSelf: true })
            onShieldDown.Raise();
        EngageShield(false);
    }

    /// <summary>
    /// Makes the boss flee if the current phase ends that way. Returns true if it does, in which case the phase must
    /// not change.
    /// </summary>
    public bool FlyAway()
    {
        if (
            !flyAwayEnabled
            || objFlyAway == null
            || anim == null
            || currentPhase >= flyAwayPhases.Length
            || !flyAwayPhases[currentPhase]
        )
            return false;
        List<Enemy> parts = GetAllInChildren<Enemy>(inactive: true);
        GameObject fleeingBody = new("Flies away");
        fleeingBody.Transform.Position = anim.Transform.Parent?.Position ?? anim.Transform.Position;
        objFlyAway.Begin(fleeingBody);
        StopShots();
        phaseOnlyObjects[currentPhase].ForEach(static gameObject => gameObject.SetActive(false));
        mover?.StopMoving(true);
        anim.Transform.SetParent(fleeingBody.Transform);
        string flightState = $"P{currentPhase}_FlyAway";
        float flightSeconds = anim.Length(flightState);
        anim.Play(flightState);
        if (Eclipse is { } light)
        {
            Tweens.KillAll(light.GameObject);
            light.TweenScale(0, flightSeconds * EclipseShrinkFraction).Ease(Ease.InQuad);
        }
        // The boss counts as beaten, so it must not take the ship with it.
        TheShip.Player?.SetInvul(flightSeconds + ExtraInvulSeconds);
        BulletSweep.StartAt(Transform.Position);
        parts.ForEach(static part => part.Enabled = false);
        return true;
    }

    const float Recoil = 0.07f;
    const float RecoilSeconds = 0.22f;
    const float FlareScale = 1.07f;

    /// <summary>
    /// Fraction of the flight after which the eclipse that the boss leaves behind has shrunk to nothing.
    /// </summary>
    const float EclipseShrinkFraction = 0.7f;

    Transform? eclipse;

    Transform? Eclipse => eclipse ??= Transform.Find("Eclipse/Light");

    /// <summary>Shows the recoil of a volley: pushes the boss back a little and flares the light behind it.</summary>
    internal void ShowRecoil()
    {
        if (stateBeforeStun != null || isPlayingDieAnim)
            return;
        if (shakeOnceTarget != null && MathF.Abs(shakeOnceTarget.LocalPosition.Y) < Recoil / 2)
            ShakeOnce(Recoil, 0, RecoilSeconds);
        if (Eclipse is not { } light)
            return;
        Tweens.KillAll(light.GameObject);
        light.LocalScale = new Vector2(FlareScale);
        light.TweenScale(1, RecoilSeconds * 2).Ease(Ease.OutQuad);
    }

    /// <summary>Moves the body to one vertical offset and eases it to another, like a kick.</summary>
    public void ShakeOnce(float from, float to, float dur)
    {
        if (shakeOnceTarget == null)
            return;
        shakeTween?.Kill();
        shakeOnceTarget.LocalPosition = shakeOnceTarget.LocalPosition with { Y = from };
        shakeTween = shakeOnceTarget.TweenLocalY(to, dur);
    }
}
