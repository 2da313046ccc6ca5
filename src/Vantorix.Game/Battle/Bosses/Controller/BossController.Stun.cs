namespace Vantorix.Game;

// Stuns the boss with all of its parts.
public partial class BossController
{
    /// <summary>How much colour the parts lose.</summary>
    const float StunnedGrey = 0.75f;

    public string StunStartSound = "stun";
    public List<GameObject> ShownWhileStunned = [];

    /// <summary>What to restore when the stun ends.</summary>
    /// <param name="Speeds">Speed of each animator.</param>
    /// <param name="Spinners">The spinners that were turning.</param>
    sealed record StateBeforeStun(float[] Speeds, List<Rotator> Spinners, bool WasHeldInPlace, float TurnSpeed);

    /// <summary>Null while the boss is not stunned.</summary>
    StateBeforeStun? stateBeforeStun;

    /// <summary>
    /// Sets an animator's speed. During a stun, the new speed is stored and applied when the stun ends.
    /// </summary>
    void SetAnimatorSpeed(int animator, float speed)
    {
        if (stateBeforeStun != null)
            stateBeforeStun.Speeds[animator] = speed;
        else
            animators[animator].Speed = speed;
    }

    public override void ApplyStun(float duration)
    {
        base.ApplyStun(duration);
        if (stateBeforeStun != null || IsPlayingDeathAnimation || Health <= 0)
            return;
        stateBeforeStun = new StateBeforeStun(
            [.. animators.Select(static animator => animator.Speed)],
            [.. spinners.Where(static spinner => spinner.Exists() && spinner.Enabled)],
            IsHeldInPlace,
            turner?.SpeedFactor ?? 1
        );
        foreach (Animator animator in animators)
            animator.Speed = 0;
        foreach (Rotator spinner in stateBeforeStun.Spinners)
        {
            spinner.ShouldResetOnEnable = false;
            spinner.ShouldResetOnDisable = false;
            spinner.Enabled = false;
        }
        mover?.StopMoving(shouldMoveOn: false);
        IsHeldInPlace = true;
        ShowStunned(true);
        SoundManager.Instance.PlayEffect(StunStartSound);
    }

    public override void RemoveStun()
    {
        base.RemoveStun();
        if (stateBeforeStun == null)
            return;
        StateBeforeStun previous = stateBeforeStun;
        stateBeforeStun = null;
        for (int i = 0; i < animators.Length; i++)
            animators[i].Speed = previous.Speeds[i];
        previous.Spinners.ForEach(static spinner => spinner.Enabled = true);
        IsHeldInPlace = previous.WasHeldInPlace;
        if (turner != null)
            turner.SpeedFactor = previous.TurnSpeed;
        mover?.ResumeMoving();
        ShowStunned(false);
    }

    /// <summary>Greys out the boss's parts and shows the sparks of the stun, or reverts both.</summary>
    void ShowStunned(bool isStunned)
    {
        foreach (BossPart part in ChildParts)
        {
            if (part.Exists() && part is { IsDead: false, FlashingSprite: { } renderer })
                renderer.Effects.Grey = isStunned ? StunnedGrey : 0;
        }
        ShownWhileStunned.ForEach(gameObject => gameObject.SetActive(isStunned));
    }
}
