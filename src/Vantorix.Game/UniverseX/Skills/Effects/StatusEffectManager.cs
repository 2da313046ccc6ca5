/*
 * Lends out status effects from a stack and advances the registered targets every frame. A target
 * is dropped once UpdateEffects reports that it has no effects left, so AddTarget is needed again
 * for its next one.
 */
namespace Vantorix.Game;

/// <summary>Updates the status effects of all enemies in a run, and reuses finished ones.</summary>
public sealed class StatusEffectManager : Component
{
    static StatusEffectManager? instance;

    readonly Stack<StatusEffect> idleEffects = [];
    readonly List<UniverseXTarget> affectedTargets = [];

    public static StatusEffectManager? Instance => instance.Exists() ? instance : null;

    protected override void Wake() => instance = this;

    /// <summary>
    /// A reused effect still holds its old type and values, and a new one has no kind yet, so call
    /// Initialize before Begin.
    /// </summary>
    public StatusEffect TakeIdleEffect() => idleEffects.Count > 0 ? idleEffects.Pop() : new StatusEffect();

    public void ReturnEffect(StatusEffect effect) => idleEffects.Push(effect);

    public void AddTarget(UniverseXTarget target)
    {
        if (!affectedTargets.Contains(target))
            affectedTargets.Add(target);
    }

    protected override void Update()
    {
        for (int i = affectedTargets.Count - 1; i >= 0; i--)
        {
            bool hasEffects = affectedTargets[i].UpdateEffects(Time.Delta);
            if (!hasEffects)
                affectedTargets.RemoveAt(i);
        }
    }
}
