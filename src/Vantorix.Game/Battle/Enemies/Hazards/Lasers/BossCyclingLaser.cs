using System.Collections;
using System.Text.Json.Serialization;

namespace Vantorix.Game;

/// <summary>
/// A laser that repeats a cycle of warning, firing and pausing. The cycle waits while the enemy that carries it cannot
/// fire.
/// </summary>
public partial class BossCyclingLaser : Component
{
    const float WarningSeconds = 2;

    public GameObject WarningLine = null!;
    public GameObject Beam = null!;
    public float StartDelay;
    public float PauseSeconds;
    public float FiringSeconds;

    protected override void Start() => StartRoutine(FireRepeatedly());

    IEnumerator FireRepeatedly()
    {
        yield return Wait.Seconds(StartDelay);
        while (true)
        {
            yield return Wait.Until(() => Get<Enemy>() is not { Guns.IsFireHeld: true });
            WarningLine.SetActive(true);
            yield return Wait.Seconds(WarningSeconds);
            WarningLine.SetActive(false);
            Beam.SetActive(true);
            yield return Wait.Seconds(FiringSeconds);
            Beam.SetActive(false);
            yield return Wait.Seconds(PauseSeconds);
        }
    }
}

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

/// <summary>Where and when one laser bomb of a wave strikes.</summary>
public class LaserBombData(float positionX, float startDelay)
{
    [JsonPropertyName("positionX")]
    public float PositionX { get; } = positionX;

    [JsonPropertyName("timeDelayStart")]
    public float StartDelay { get; } = startDelay;
}
