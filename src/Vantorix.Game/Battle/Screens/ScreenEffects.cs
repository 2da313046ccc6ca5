using System.Collections;
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Effects that cover the whole screen. Each value is the name of a template.</summary>
public enum ScreenEffect
{
    Blind = 0,
    Frozen = 1,
    Slowed = 2,
    Super = 3,
    Corroded = 4,
    Disrupted = 5,
}

/// <summary>
/// Shows effects that cover the whole screen. They belong to the camera, and are created when needed.
/// </summary>
public sealed class ScreenEffects : Component
{
    const string TemplateFolder = "Battle/ScreenEffects/";

    /// <summary>Length of the animations. They are played faster or slower, so that they end with the effect.</summary>
    const float AnimationSeconds = 9;

    static ScreenEffects? foundInstance;

    readonly Dictionary<ScreenEffect, GameObject> effects = [];
    readonly Dictionary<ScreenEffect, Routine> stopRoutines = [];

    static ScreenEffects Instance =>
        foundInstance.Exists() ? foundInstance : foundInstance = Camera.Main.GameObject.Add<ScreenEffects>();

    /// <summary>Shows an effect. With a duration of 0 or less, it stays until it is hidden.</summary>
    public static void Show(ScreenEffect type, float seconds) => Instance.ShowEffect(type, seconds);

    public static void Hide(ScreenEffect type) => Instance.HideEffect(type);

    public static void HideAll()
    {
        foreach (ScreenEffect type in Instance.effects.Keys)
            Hide(type);
    }

    void ShowEffect(ScreenEffect type, float seconds)
    {
        if (FindOrCreate(type) is not { } effect)
            return;
        if (effect.GetInChildren<ParticleSystem>(true) is { } particles)
        {
            particles.Play();
            CancelStop(type);
            if (seconds > 0)
                stopRoutines[type] = StartRoutine(StopAfterDelay(particles, seconds));
        }
        if (effect.GetInChildren<Animator>(true) is { } animation)
        {
            if (seconds > 0)
                animation.Speed = AnimationSeconds / seconds;
            animation.Play("Effect");
        }
    }

    GameObject? FindOrCreate(ScreenEffect type)
    {
        if (effects.TryGetValue(type, out GameObject? effect) && effect.Exists())
            return effect;
        string path = TemplateFolder + type;
        if (!Templates.Exists(path))
            return null;
        effect = Templates.Create(path, parent: Transform);
        effect.Transform.LocalPosition = Vector2.Zero;
        effects[type] = effect;
        return effect;
    }

    static IEnumerator StopAfterDelay(ParticleSystem particles, float delay)
    {
        yield return Wait.Seconds(delay);
        if (particles.Exists())
            particles.Stop();
    }

    /// <summary>Stops the particles. An animation goes on to its end.</summary>
    void HideEffect(ScreenEffect type)
    {
        if (effects.TryGetValue(type, out GameObject? effect) && effect.Exists())
            effect.GetInChildren<ParticleSystem>(true)?.Stop();
        CancelStop(type);
    }

    void CancelStop(ScreenEffect type)
    {
        if (stopRoutines.Remove(type, out Routine? routine))
            routine.Stop();
    }
}
