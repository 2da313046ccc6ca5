using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A laser bomb: a thin line down the whole field warns the player, and then a beam strikes there. The animation
/// switches the beam on and off.
/// </summary>
public partial class LaserBomb : Component
{
    public const string Template = "LaserBomb";

    const float DefaultDelay = 1;

    public Animator? Animator;

    /// <summary>The warning line.</summary>
    public GameObject? WarningLine;

    /// <summary>
    /// Seconds until the animation starts. A wave uses different delays to fire several lasers in turn.
    /// </summary>
    public float StartDelay = DefaultDelay;

    protected override void OnEnable()
    {
        StartDelay = DefaultDelay;
        if (Animator.Exists())
            Animator.Enabled = false;
        WarningLine?.SetActive(true);
    }

    public void StartCountdown() => StartRoutine(FireAfterDelay());

    IEnumerator FireAfterDelay()
    {
        yield return Wait.Seconds(StartDelay);
        if (!Animator.Exists())
            yield break;
        Animator.Enabled = true;
        Animator.Play(Animator.Data?.InitialState ?? "");
    }

    /// <summary>Called by the animation at its end.</summary>
    public void EndAttack()
    {
        if (Animator.Exists())
            Animator.Enabled = false;
        WarningLine?.SetActive(false);
        BattlePool.Despawn(Transform);
    }
}
