namespace Vantorix.Game;

/// <summary>
/// Lets a boss flee at the end of one of its phases: it says a line and flies out of the battle. It then counts as
/// beaten, with all rewards.
/// </summary>
public sealed class BossEscape : Component
{
    /// <summary>Fraction of the flight after which the light that the boss leaves behind has disappeared.</summary>
    const float LightShrinkFraction = 0.7f;

    /// <summary>The phase at whose end the boss flees.</summary>
    public int LastPhase;

    BossController boss = null!;

    /// <summary>The boss's body, which is detached from the boss during the flight.</summary>
    GameObject? fleeingBody;

    public bool HasBegun => fleeingBody != null;

    /// <param name="lastPhase">The phase at whose end the boss flees.</param>
    public static void AddTo(BossController boss, int lastPhase)
    {
        BossEscape escape = boss.BodyAnimator!.GetOrAdd<BossEscape>();
        escape.boss = boss;
        escape.LastPhase = lastPhase;
        boss.Escape = escape;
    }

    /// <summary>
    /// Makes the boss flee if the current phase ends that way. Returns true if it does, in which case the phase must
    /// not change.
    /// </summary>
    public bool TryBegin()
    {
        boss ??= GetInParent<BossController>()!;
        if (boss.PhaseIndex != LastPhase)
            return false;
        Begin();
        return true;
    }

    void Begin()
    {
        List<Enemy> parts = boss.GetAllInChildren<Enemy>(inactive: true);
        fleeingBody = new GameObject("Flies away");
        fleeingBody.Transform.Position = Transform.Parent?.Position ?? Transform.Position;
        SayFarewell();
        boss.StopFiring();
        boss.CurrentPhase.Objects.ForEach(static gameObject => gameObject.SetActive(false));
        boss.Mover?.StopMoving(shouldMoveOn: true);
        Transform.SetParent(fleeingBody.Transform);
        float flightSeconds = PlayFlight();
        boss.Recoil?.ShrinkLight(flightSeconds * LightShrinkFraction);
        // The boss counts as beaten, so it must not take the ship with it.
        BossController.ProtectShip(flightSeconds);
        BulletSweep.StartAt(boss.Transform.Position);
        parts.ForEach(static part => part.Enabled = false);
    }

    void SayFarewell()
    {
        if (Get<BossSpeech>() is not { } speech)
            return;
        speech.TextKey = "boss_flees";
        speech.Show();
    }

    /// <summary>Plays the animation of the flight and returns its length in seconds.</summary>
    float PlayFlight()
    {
        Animator animator = boss.BodyAnimator!;
        string state = $"P{boss.PhaseIndex}_FlyAway";
        float seconds = animator.GetDuration(state);
        animator.Play(state);
        return seconds;
    }

    /// <summary>Called by the flight animation at its end.</summary>
    public void OnFinish()
    {
        boss.Get<BossDebris>()?.Remove();
        boss.ChildParts.Clear();
        boss.KillWithoutAnimation();
        fleeingBody?.Destroy();
    }
}
