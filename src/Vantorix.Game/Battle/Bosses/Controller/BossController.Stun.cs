namespace Vantorix.Game;

// Stuns the boss with all of its parts.
public partial class BossController
{
    /// <summary>How much colour the parts lose.</summary>
    const float StunnedGrey = 0.75f;

    public string StunStartSound = "stun";

    /// <summary>Sound that goes on as long as the boss is stunned.</summary>
    public AudioSource? StunSoundLoop;

    /// <summary>Effects that play as long as the boss is stunned.</summary>
    public List<ParticleSystem> StunEffects = [];

    /// <summary>Effects that pause meanwhile.</summary>
    public List<ParticleSystem> EffectsStoppedByStun = [];
    public List<GameObject> ShownWhileStunned = [];
    public List<GameObject> HiddenWhileStunned = [];

    /// <summary>What to restore when the stun ends.</summary>
    /// <param name="Speeds">Speed of each animator.</param>
    /// <param name="Spinners">The spinners that were turning.</param>
    sealed record StateBeforeStun(
        float[] Speeds,
        List<Rotator> Spinners,
        bool WasHeldInPlace,
        float TurnSpeed,
        List<ParticleSystem> PlayingEffects
    );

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
        if (stateBeforeStun != null || IsPlayingDeathAnimation || Hp <= 0)
            return;
        stateBeforeStun = new StateBeforeStun(
            [.. animators.Select(static animator => animator.Speed)],
            [.. spinners.Where(static spinner => spinner.IsAlive() && spinner.Enabled)],
            IsHeldInPlace,
            turner?.SpeedFactor ?? 1,
            EffectsStoppedByStun.FindAll(static effect => effect.IsEmitting)
        );
        foreach (Animator animator in animators)
            animator.Speed = 0;
        foreach (Rotator spinner in stateBeforeStun.Spinners)
        {
            spinner.ShouldResetOnEnable = false;
            spinner.ShouldResetOnDisable = false;
            spinner.Enabled = false;
        }
        mover?.StopMoving(false);
        IsHeldInPlace = true;
        stateBeforeStun.PlayingEffects.ForEach(static effect => effect.Stop());
        StunEffects.ForEach(static effect => effect.Play());
        ShowStunned(true);
        SoundManager.Instance.PlayEffect(StunStartSound);
        if (StunSoundLoop is not { IsActiveAndEnabled: true } loop)
            return;
        Tweens.StopAll(loop);
        loop.Volume = 0.5f;
        loop.Play();
    }

    public override void RemoveStun()
    {
        base.RemoveStun();
        if (stateBeforeStun == null)
            return;
        StateBeforeStun previous = stateBeforeStun;
        stateBeforeStun = null;
        StunEffects.ForEach(static effect => effect.Stop());
        for (int i = 0; i < animators.Length; i++)
            animators[i].Speed = previous.Speeds[i];
        previous.Spinners.ForEach(static spinner => spinner.Enabled = true);
        IsHeldInPlace = previous.WasHeldInPlace;
        if (turner != null)
            turner.SpeedFactor = previous.TurnSpeed;
        mover?.ResumeMoving();
        previous.PlayingEffects.ForEach(static effect => effect.Play());
        ShowStunned(false);
        if (StunSoundLoop is { IsActiveAndEnabled: true } loop)
            Tween.Value(loop.Volume, 0, 0.3f, volume => loop.Volume = volume, loop).OnComplete(loop.Stop);
    }

    /// <summary>Greys out the boss's parts and shows the stun effects, or reverts both.</summary>
    void ShowStunned(bool isStunned)
    {
        foreach (BossPart part in ChildParts)
        {
            if (part.IsAlive() && part is { IsDead: false, FlashingSprite: { } renderer })
                renderer.Effects.Grey = isStunned ? StunnedGrey : 0;
        }
        ShownWhileStunned.ForEach(gameObject => gameObject.SetActive(isStunned));
        HiddenWhileStunned.ForEach(gameObject => gameObject.SetActive(!isStunned));
    }
}
