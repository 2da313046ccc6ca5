/*
 * Freezes the boss for the length of a stun and later puts it back as it was. ApplyStun records
 * the running state in stateBeforeStun before it halts animators, spinners, movement and effects,
 * and RemoveStun restores from that record. The record doubles as the stunned flag, which SetSpeed
 * reads to decide whether a new speed goes to the animator or waits. Speeds are matched to
 * animators by index, so that array must keep its order during a stun.
 */
namespace Vantorix.Game;

// Stuns the boss with all of its parts.
public partial class MGBossController
{
    public AudioSource? asStunned;
    const float StunnedGrey = 0.75f;

    public string acStunStart = "stun";
    public List<ParticleSystem> psStunned = [];
    public List<ParticleSystem> psLife = [];
    public List<GameObject> activateOnStunned = [];
    public List<GameObject> deactivateOnStunned = [];

    /// <summary>State to restore when the stun ends; null while the boss is not stunned.</summary>
    sealed record StateBeforeStun(
        float[] Speeds,
        List<MGSpin> Spinners,
        bool WasUsingBeam,
        float TurnSpeed,
        List<ParticleSystem> Living
    );

    StateBeforeStun? stateBeforeStun;

    /// <summary>
    /// Sets an animator's speed. During a stun, the new speed is stored and applied when the stun ends.
    /// </summary>
    void SetSpeed(int animator, float speed)
    {
        // If a speed of 1.5 is set during a stun, the animator stays at 0 and RemoveStun applies
        // the 1.5.
        if (stateBeforeStun != null)
            stateBeforeStun.Speeds[animator] = speed;
        else
            animators[animator].Speed = speed;
    }

    public override void ApplyStun(float duration)
    {
        base.ApplyStun(duration);
        // A second stun must not take a new snapshot: it would record the zeroed speeds, and the
        // boss would stay frozen after RemoveStun.
        if (stateBeforeStun != null || isPlayingDieAnim || hp <= 0)
            return;
        stateBeforeStun = new StateBeforeStun(
            [.. animators.Select(static a => a.Speed)],
            [.. spinners.Where(static s => s.IsAlive() && s.Enabled)],
            isUsingBeam,
            miniMove?.speedMult ?? 1,
            psLife.FindAll(static effect => effect.IsPlaying)
        );
        foreach (Animator animator in animators)
            animator.Speed = 0;
        foreach (MGSpin spinner in stateBeforeStun.Spinners)
        {
            // Both flags are cleared before Enabled changes, so that they are already off for this
            // disabling and for the enabling in RemoveStun.
            spinner.zeroOnEnable = false;
            spinner.zeroOnDisable = false;
            spinner.Enabled = false;
        }
        mover?.StopMoving(false);
        isUsingBeam = true;
        stateBeforeStun.Living.ForEach(static effect => effect.Stop());
        psStunned.ForEach(static effect => effect.Play());
        ShowStunned(true);
        SoundManager.Instance.PlaySoundFx(acStunStart);
        if (asStunned is not { IsActiveAndEnabled: true } loop)
            return;
        // The fade from an earlier RemoveStun may still be running; it would go on lowering the
        // volume and then stop the restarted loop.
        Tweens.KillAll(loop);
        loop.Volume = 0.5f;
        loop.Play();
    }

    public override void RemoveStun()
    {
        base.RemoveStun();
        if (stateBeforeStun == null)
            return;
        StateBeforeStun previous = stateBeforeStun;
        // Cleared before the restore, so that SetSpeed writes to the animators again.
        stateBeforeStun = null;
        psStunned.ForEach(static effect => effect.Stop());
        for (int i = 0; i < animators.Length; i++)
            animators[i].Speed = previous.Speeds[i];
        previous.Spinners.ForEach(static spinner => spinner.Enabled = true);
        isUsingBeam = previous.WasUsingBeam;
        if (miniMove != null)
            miniMove.speedMult = previous.TurnSpeed;
        mover?.ResumeMoving();
        previous.Living.ForEach(static effect => effect.Play());
        ShowStunned(false);
        // Fades from the current volume within 0.3 seconds and stops the loop when the fade is
        // complete.
        if (asStunned is { IsActiveAndEnabled: true } loop)
            Tween.Value(loop.Volume, 0, 0.3f, volume => loop.Volume = volume, loop).OnComplete(loop.Stop);
    }

    /// <summary>Greys out the boss's parts and shows the stun effects, or reverts both.</summary>
    void ShowStunned(bool isStunned)
    {
        foreach (MGBaseModule part in childModules)
        {
            if (part.IsAlive() && part is { isDead: false, hitFlash: { } renderer })
                renderer.Effects.Grey = isStunned ? StunnedGrey : 0;
        }
        activateOnStunned.ForEach(gameObject => gameObject.SetActive(isStunned));
        deactivateOnStunned.ForEach(gameObject => gameObject.SetActive(!isStunned));
    }
}
