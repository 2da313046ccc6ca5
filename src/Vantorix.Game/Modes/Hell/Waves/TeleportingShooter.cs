/*
 * Runs an endless cycle of appearing, firing, vanishing and moving, one step after the other.
 * TeleportArrival can hold this component disabled until the enemy has arrived, and enabling it
 * then starts the cycle. Disabling stops the cycle at any step, and the next enabling begins again
 * with the fade-in.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Fires, fades out, moves to another place while invisible and invulnerable, and reappears there.</summary>
public sealed class TeleportingShooter : Component
{
    const float FadeInSeconds = 0.5f;
    const float DelayBeforeShot = 0.5f;
    const float DelayAfterShot = 1.5f;
    const float FadeOutSeconds = 1;
    const float MoveSpeed = 6;
    const float MaxX = 3.2f;
    const float MaxY = 5.6f;
    const float MinY = -1;

    public BaseShot ShotPattern = null!;
    public Collider Collider = null!;
    public SpriteRenderer[] Pictures = [];

    Enemy enemy = null!;

    protected override void Wake() => enemy = Get<Enemy>()!;

    protected override void OnEnable() => StartRoutine(RunAttacks());

    protected override void OnDisable() => StopAllRoutines();

    IEnumerator RunAttacks()
    {
        while (true)
        {
            // Continues from the current alpha, but lasts 0.5 seconds even if the pictures are
            // already opaque, so the first shot comes about a second after enabling.
            yield return Fade(1, FadeInSeconds);
            Collider.Enabled = true;
            enemy.IsTeleporting = false;
            yield return Wait.Seconds(DelayBeforeShot);
            ShotPattern.FireShot();
            yield return Wait.Seconds(DelayAfterShot);
            yield return Wait.Until(() => !enemy.Status.IsFrozen);
            // Goes off before the fade, so the enemy is already untouchable while still partly
            // visible.
            Collider.Enabled = false;
            enemy.IsTeleporting = true;
            yield return Fade(0, FadeOutSeconds);
            Vector2 place = new(GameRandom.Range(-MaxX, MaxX), GameRandom.Range(MinY, MaxY));
            yield return Transform.TweenPosition(place, Vector2.Distance(place, Transform.Position) / MoveSpeed);
        }
    }

    /// <summary>
    /// All pictures get the same alpha, whatever each had before.
    /// </summary>
    Tween Fade(float to, float seconds) =>
        Tween.Value(
            Pictures[0].Color.A,
            to,
            seconds,
            alpha => Array.ForEach(Pictures, picture => picture.SetAlpha(alpha)),
            GameObject
        );
}
