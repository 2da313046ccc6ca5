namespace Vantorix.Game;

/// <summary>The effects that follow an enemy and show its state.</summary>
public sealed class AttachedEffects(Enemy enemy)
{
    readonly Dictionary<string, FollowingEffect> effects = [];

    /// <summary>Attaches an effect. If the enemy already has it, only its duration changes.</summary>
    /// <param name="seconds">Duration of the effect; -1 until <see cref="Detach"/> is called.</param>
    public void Attach(string template, float seconds = -1)
    {
        if (!effects.TryGetValue(template, out FollowingEffect? effect) || !IsAttached(effect))
        {
            if (!Templates.Exists(template))
                return;
            effects[template] = effect = Pools.Spawn<FollowingEffect>(template, enemy.Transform.Position);
        }
        effect.Target = enemy.Transform;
        effect.DetachAfter(seconds);
    }

    /// <summary>
    /// Whether the effect still follows this enemy. Effects are pooled, so it may belong to another one.
    /// </summary>
    bool IsAttached(FollowingEffect effect) =>
        effect.Exists() && effect.GameObject.IsActive && effect.Target == enemy.Transform;

    public void Detach(string template)
    {
        if (!effects.TryGetValue(template, out FollowingEffect? effect) || !IsAttached(effect))
            return;
        effects.Remove(template);
        effect.Detach();
    }

    internal void DetachAll()
    {
        foreach (FollowingEffect effect in effects.Values)
        {
            if (IsAttached(effect))
                effect.Detach();
        }
        effects.Clear();
    }
}
