namespace Vantorix.Game;

// Special states of a boss: a larva, shielded or fleeing. Also its recoil when it fires.
public partial class BossController
{
    const float RecoilDistance = 0.07f;
    const float RecoilSeconds = 0.22f;

    /// <summary>Size of the light behind the boss at the moment when it fires, relative to the normal size.</summary>
    const float FlareScale = 1.07f;

    /// <summary>
    /// Fraction of the flight after which the eclipse that the boss leaves behind has shrunk to nothing.
    /// </summary>
    const float EclipseShrinkFraction = 0.7f;
    public float LarvaSeconds = 5;

    /// <summary>Factor by which damage to the parts counts against the boss's own health while it is a larva.</summary>
    public float LarvaDamageFactor = 10;
    public bool IsLarva;

    /// <summary>The shield is created when it is first raised, below <see cref="ShieldContainer"/>.</summary>
    public string ShieldTemplate = "";
    public Transform? ShieldContainer;
    public GameObject? BossShield;

    /// <summary>
    /// Whether the boss can flee. It does so at the end of the phases marked in <see cref="FleesAfterPhase"/>, instead
    /// of entering the next one.
    /// </summary>
    public bool CanFlee = true;
    public bool[] FleesAfterPhase = [];
    public BossEscape? Escape;

    /// <summary>What moves back a little when the boss fires.</summary>
    public Transform? RecoilingBody;

    Tween? recoilTween;
    Transform? eclipse;

    /// <summary>The light behind some bosses.</summary>
    Transform? Eclipse => eclipse ??= Transform.Find("Eclipse/Light");

    public void BecomeLarva()
    {
        IsLarva = true;
        BodyAnimator?.Play("LarvaIntro");
        CallLater(nameof(BecomeAdult), LarvaSeconds);
    }

    public void BecomeAdult()
    {
        IsLarva = false;
        if (Health > 0 && Health < MaxHealth)
            TrackedHealth = MaxHealth;
        BodyAnimator?.Play("Intro");
    }

    public override void ApplyChildHealthChange(float delta) => Health += IsLarva ? delta * LarvaDamageFactor : delta;

    public void SetShieldActive(bool isOn)
    {
        if (BossShield == null && isOn && ShieldTemplate != "" && ShieldContainer != null)
            BossShield = Templates.Create(ShieldTemplate, parent: ShieldContainer);
        BossShield?.SetActive(isOn);
        BodyAnimator?.SetBool("isShielded", isOn);
    }

    void LoseShield()
    {
        if (BossShield is { IsActiveItself: true })
            ShieldDestroyed.Raise();
        SetShieldActive(false);
    }

    /// <summary>
    /// Makes the boss flee if the current phase ends that way. Returns true if it does, in which case the phase must
    /// not change.
    /// </summary>
    public bool TryFlee()
    {
        bool fleesAfterThisPhase = CurrentPhase < FleesAfterPhase.Length && FleesAfterPhase[CurrentPhase];
        if (!CanFlee || !fleesAfterThisPhase || Escape == null || BodyAnimator == null)
            return false;
        FlyOutOfBattle(Escape, BodyAnimator);
        return true;
    }

    void FlyOutOfBattle(BossEscape escape, Animator body)
    {
        List<Enemy> parts = GetAllInChildren<Enemy>(inactive: true);
        GameObject fleeingBody = new("Flies away");
        fleeingBody.Transform.Position = body.Transform.Parent?.Position ?? body.Transform.Position;
        escape.Begin(fleeingBody);
        StopFiring();
        ObjectsByPhase[CurrentPhase].ForEach(static gameObject => gameObject.SetActive(false));
        mover?.StopMoving(shouldMoveOn: true);
        body.Transform.SetParent(fleeingBody.Transform);
        string flightState = $"P{CurrentPhase}_FlyAway";
        float flightSeconds = body.SecondsOf(flightState);
        body.Play(flightState);
        if (Eclipse is { } light)
        {
            Tweens.StopAll(light.GameObject);
            light.TweenScale(0, flightSeconds * EclipseShrinkFraction).Ease(Ease.InQuad);
        }
        // The boss counts as beaten, so it must not take the ship with it.
        TheShip.Player?.Protection.ExtendInvulnerability(flightSeconds + ExtraInvulnerableSeconds);
        BulletSweep.StartAt(Transform.Position);
        parts.ForEach(static part => part.Enabled = false);
    }

    /// <summary>Shows the recoil of a volley: pushes the boss back a little and flares the light behind it.</summary>
    internal void ShowRecoil()
    {
        if (stateBeforeStun != null || IsPlayingDeathAnimation)
            return;
        // Do not interrupt a stronger kick.
        if (RecoilingBody != null && MathF.Abs(RecoilingBody.LocalPosition.Y) < RecoilDistance / 2)
            Kick(from: RecoilDistance, to: 0, RecoilSeconds);
        if (Eclipse is not { } light)
            return;
        Tweens.StopAll(light.GameObject);
        light.LocalScale = new Vector2(FlareScale);
        light.TweenScale(1, RecoilSeconds * 2).Ease(Ease.OutQuad);
    }

    /// <summary>Moves the body to one vertical offset and eases it to another, like a kick.</summary>
    public void Kick(float from, float to, float seconds)
    {
        if (RecoilingBody == null)
            return;
        recoilTween?.Stop();
        RecoilingBody.LocalPosition = RecoilingBody.LocalPosition with { Y = from };
        recoilTween = RecoilingBody.TweenLocalY(to, seconds);
    }
}
