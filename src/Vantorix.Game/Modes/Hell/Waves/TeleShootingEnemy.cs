/*
 * Repeats one attack cycle in a routine that starts on enabling and stops on disabling. Each step
 * waits for the one before, so the shot, the fades and the move never overlap. The collider and
 * the enemy's isTeleporting flag change together, after the fade-in and before the fade-out.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires, fades out, moves to another place while invisible and invulnerable, and reappears there.</summary>
public sealed class TeleShootingEnemy : Component
{
    const float FadeIn = 0.5f;
    const float DelayBeforeShot = 0.5f;
    const float DelayAfterShot = 1.5f;
    const float FadeOut = 1;
    const float MoveSpeed = 6;
    const float Side = 3.2f;
    const float Top = 5.6f;
    const float Bottom = -1;

    public SkarvelBaseShot gunEnemy = null!;
    public Collider collider = null!;
    public SpriteRenderer[] pictures = [];

    Enemy enemy = null!;

    protected override void Wake() => enemy = Get<Enemy>()!;

    protected override void OnEnable() => StartRoutine(RunAttacks());

    protected override void OnDisable() => StopAllRoutines();

    IEnumerator RunAttacks()
    {
        while (true)
        {
            yield return Fade(1, FadeIn);
            collider.Enabled = true;
            enemy.isTeleporting = false;
            yield return Wait.Seconds(DelayBeforeShot);
            gunEnemy.Shot();
            yield return Wait.Seconds(DelayAfterShot);
            // A freeze is checked just here: it keeps the enemy visible and its collider on until
            // it ends.
            yield return Wait.Until(() => !enemy.checkFrozen);
            collider.Enabled = false;
            enemy.isTeleporting = true;
            yield return Fade(0, FadeOut);
            Vector2 place = new(Rng.Range(-Side, Side), Rng.Range(Bottom, Top));
            // Dividing distance by speed keeps the pace constant: 3 units take 0.5 seconds.
            yield return Transform.TweenPosition(place, Vector2.Distance(place, Transform.Position) / MoveSpeed);
        }
    }

    /// <summary>
    /// Starts from the alpha of the first picture, so the array needs at least one entry.
    /// </summary>
    Tween Fade(float to, float seconds) =>
        Tween.Value(
            pictures[0].Color.A,
            to,
            seconds,
            alpha => Array.ForEach(pictures, picture => picture.SetAlpha(alpha)),
            GameObject
        );
}
