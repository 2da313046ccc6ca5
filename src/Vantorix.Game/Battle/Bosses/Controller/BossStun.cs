namespace Vantorix.Game;

/// <summary>Stops the animations and moves of a stunned boss, and resumes them afterwards.</summary>
public sealed class BossStun(BossController boss)
{
    /// <summary>How much colour the parts lose.</summary>
    const float Grey = 0.75f;

    public string StartSound = "stun";

    /// <summary>Seconds until the stun ends; null without one.</summary>
    internal float? SecondsLeft;

    Animator[] animators = [];
    Rotator[] spinners = [];

    /// <summary>What to restore when the stun ends.</summary>
    /// <param name="Speeds">Speed of each animator.</param>
    /// <param name="Spinners">The spinners that were turning.</param>
    sealed record PreviousState(float[] Speeds, List<Rotator> Spinners, bool WasHeldInPlace);

    /// <summary>Null while the boss is not stunned.</summary>
    PreviousState? previousState;

    public bool IsActive => previousState != null;

    public void FindComponents()
    {
        animators = [.. boss.GetAllInChildren<Animator>(inactive: true)];
        spinners = [.. boss.GetAllInChildren<Rotator>(inactive: true)];
    }

    /// <summary>
    /// Sets the speed of all animators. During a stun, the speed is stored and applied when the stun ends.
    /// </summary>
    public void SetAnimatorSpeeds(float speed)
    {
        if (previousState != null)
            Array.Fill(previousState.Speeds, speed);
        else
            Array.ForEach(animators, animator => animator.Speed = speed);
    }

    /// <summary>Stuns the boss unless it is dying. If it is stunned already, the longer duration counts.</summary>
    public void Apply(float duration)
    {
        bool isDying = boss.IsPlayingDeathAnimation || boss.Health <= 0;
        if (!IsActive && isDying)
            return;
        SecondsLeft = Math.Max(SecondsLeft ?? 0, duration);
        if (!IsActive)
            Begin();
    }

    internal void Update()
    {
        if (!EnemyStatus.TickDown(ref SecondsLeft))
            return;
        SecondsLeft = null;
        End();
    }

    void Begin()
    {
        previousState = new PreviousState(
            [.. animators.Select(static animator => animator.Speed)],
            [.. spinners.Where(static spinner => spinner.Exists() && spinner.Enabled)],
            boss.IsHeldInPlace
        );
        foreach (Animator animator in animators)
            animator.Speed = 0;
        foreach (Rotator spinner in previousState.Spinners)
        {
            spinner.ShouldResetOnEnable = spinner.ShouldResetOnDisable = false;
            spinner.Enabled = false;
        }
        boss.Turner?.IsStunned = true;
        boss.Mover?.StopMoving();
        boss.IsHeldInPlace = true;
        ShowStunned(true);
        SoundManager.Instance.PlayEffect(StartSound);
    }

    void End()
    {
        if (previousState is not { } previous)
            return;
        previousState = null;
        for (int i = 0; i < animators.Length; i++)
            animators[i].Speed = previous.Speeds[i];
        previous.Spinners.ForEach(static spinner => spinner.Enabled = true);
        boss.IsHeldInPlace = previous.WasHeldInPlace;
        boss.Turner?.IsStunned = false;
        boss.Mover?.ResumeMoving();
        ShowStunned(false);
    }

    /// <summary>Greys out the boss's parts and shows the sparks of the stun, or reverts both.</summary>
    void ShowStunned(bool isStunned)
    {
        foreach (BossPart part in boss.ChildParts)
        {
            if (part.Exists() && part is { IsDead: false, FlashingSprite: { } renderer })
                renderer.Effects.Grey = isStunned ? Grey : 0;
        }
        boss.ShownWhileStunned.ForEach(gameObject => gameObject.SetActive(isStunned));
    }
}
