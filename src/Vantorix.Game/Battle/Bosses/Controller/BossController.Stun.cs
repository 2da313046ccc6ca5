namespace Vantorix.Game;

// Stuns the boss with all of its parts.
public partial class BossController
{
    public AudioSource? StunSoundLoop;
    const float StunnedGrey = 0.75f;

    public string StunStartSound = "stun";
    public List<ParticleSystem> StunEffects = [];
    public List<ParticleSystem> EffectsStoppedByStun = [];
    public List<GameObject> ShownWhileStunned = [];
    public List<GameObject> HiddenWhileStunned = [];

    /// <summary>State to restore when the stun ends; null while the boss is not stunned.</summary>
    sealed record StateBeforeStun(
        float[] Speeds,
        List<Rotator> Spinners,
        bool WasUsingBeam,
        float TurnSpeed,
        List<ParticleSystem> Living
    );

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
            [.. animators.Select(static a => a.Speed)],
            [.. spinners.Where(static s => s.IsAlive() && s.Enabled)],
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
        stateBeforeStun.Living.ForEach(static effect => effect.Stop());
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
        IsHeldInPlace = previous.WasUsingBeam;
        if (turner != null)
            turner.SpeedFactor = previous.TurnSpeed;
        mover?.ResumeMoving();
        previous.Living.ForEach(static effect => effect.Play());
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
