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

    /// <summary>
    /// Carries the boss's body out of the battle, while the boss itself stays. Null before the flight.
    /// </summary>
    GameObject? carrier;

    public bool HasBegun => carrier != null;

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
        if (boss.PhaseIndex != LastPhase)
            return false;
        Begin();
        return true;
    }

    void Begin()
    {
        // Found before the flight, which takes most of them away from the boss.
        List<Enemy> parts = boss.GetAllInChildren<Enemy>(inactive: true);
        carrier = new GameObject("Flies away");
        carrier.Transform.Position = Transform.Parent?.Position ?? Transform.Position;
        SayFarewell();
        StopFighting();
        FlyAway(carrier.Transform);
        parts.ForEach(static part => part.Enabled = false);
    }

    void StopFighting()
    {
        boss.StopFiring();
        boss.CurrentPhase.Objects.ForEach(static gameObject => gameObject.SetActive(false));
        boss.Mover?.SkipMove();
    }

    void FlyAway(Transform carrier)
    {
        Transform.SetParent(carrier);
        float flightSeconds = PlayFlight();
        boss.Recoil?.ShrinkLight(flightSeconds * LightShrinkFraction);
        // The player has won, so nothing that is left on the field may destroy the ship any more.
        BossController.ProtectShip(flightSeconds);
        BulletSweep.StartAt(boss.Transform.Position);
    }

    void SayFarewell()
    {
        if (Get<BossSpeech>() is not { } speech)
            return;
        speech.TextKey = "boss_speech_escape";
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
        carrier?.Destroy();
    }
}
