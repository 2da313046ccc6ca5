/*
 * Shows and hides one overlay per effect type, creating it from a template on first use and
 * keeping it for later shows. Showing plays the overlay's particles and animation, and a positive
 * duration also starts a routine that stops the particles. Hiding stops the particles and cancels
 * that routine, but keeps the overlay.
 */
using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Full-screen overlays. The battle manager runs their timers, because the ship may be deactivated meanwhile.
/// </summary>
public partial class PlayerController
{
    /// <summary>Duration in seconds at which an overlay's animation plays at normal speed.</summary>
    public static float NormalOverlaySeconds = 9;

    public string ScreenEffectFolder = "Battle/ScreenEffect/";

    readonly Dictionary<ScreenEffect, GameObject> screenEffects = [];
    readonly Dictionary<ScreenEffect, Routine> screenEffectRoutines = [];

    /// <summary>Shows an overlay. With a duration of 0 or less, it stays until it is hidden.</summary>
    public void ShowScreenEffect(ScreenEffect type, float seconds)
    {
        if (OverlayOf(type) is not { } overlay)
            return;
        if (overlay.GetInChildren<ParticleSystem>(true) is { } particles)
        {
            particles.Play();
            // The timer of an earlier show would cut this one short: shown for 5 seconds and again
            // 3 seconds later, the particles would stop after 2.
            StopHideRoutine(type);
            if (seconds > 0)
                screenEffectRoutines[type] = BattleManager.Instance.StartRoutine(StopAfterDelay(particles, seconds));
        }
        if (overlay.GetInChildren<Animator>(true) is { } animation)
        {
            // A shorter duration speeds the animation up: 3 seconds give 9 / 3 = 3 times the
            // normal speed.
            if (seconds > 0)
                animation.Speed = NormalOverlaySeconds / seconds;
            animation.Play("Effect");
        }
    }

    GameObject? OverlayOf(ScreenEffect type)
    {
        // A remembered overlay that no longer exists is created anew, and its entry is replaced.
        if (screenEffects.TryGetValue(type, out GameObject? overlay) && overlay.Exists())
            return overlay;
        string path = ScreenEffectFolder + type;
        if (!Templates.Exists(path))
            return null;
        overlay = Templates.Create(path, parent: Camera.Main.Transform);
        overlay.Transform.LocalPosition = Vector2.Zero;
        screenEffects[type] = overlay;
        return overlay;
    }

    static IEnumerator StopAfterDelay(ParticleSystem particles, float delay)
    {
        yield return Wait.Seconds(delay);
        if (particles.Exists())
            particles.Stop();
    }

    public void HideScreenEffect(ScreenEffect type)
    {
        if (screenEffects.TryGetValue(type, out GameObject? overlay) && overlay.Exists())
            overlay.GetInChildren<ParticleSystem>(true)?.Stop();
        StopHideRoutine(type);
    }

    public void StopAllScreenEffects()
    {
        // Hiding removes entries only from screenEffectRoutines, so the keys enumerated here stay
        // unchanged.
        foreach (ScreenEffect type in screenEffects.Keys)
            HideScreenEffect(type);
    }

    void StopHideRoutine(ScreenEffect type)
    {
        if (screenEffectRoutines.Remove(type, out Routine? hideRoutine))
            hideRoutine.Stop();
    }
}
