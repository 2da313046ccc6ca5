namespace Vantorix.Game;

// Effects that follow an enemy.
public partial class Enemy
{
    public readonly Dictionary<string, FollowingEffect> AttachedEffects = [];

    /// <summary>Attaches an effect. If the enemy already has it, only its duration changes.</summary>
    /// <param name="seconds">Duration of the effect; -1 until <see cref="DetachEffect"/> is called.</param>
    public void AttachEffect(string effectName, float seconds = -1)
    {
        if (!AttachedEffects.TryGetValue(effectName, out FollowingEffect? effect) || !IsAttached(effect))
        {
            if (!Templates.Exists(effectName))
                return;
            AttachedEffects[effectName] = effect = Pools.Spawn<FollowingEffect>(effectName, Transform.Position);
        }
        effect.Target = Transform;
        effect.DetachDelay = seconds;
    }

    /// <summary>
    /// Whether the effect still follows this enemy. Effects are pooled, so it may belong to another one.
    /// </summary>
    bool IsAttached(FollowingEffect effect) =>
        effect.Exists() && effect.GameObject.IsActive && effect.Target == Transform;

    public void DetachEffect(string effectName)
    {
        if (!AttachedEffects.TryGetValue(effectName, out FollowingEffect? effect) || !IsAttached(effect))
            return;
        AttachedEffects.Remove(effectName);
        effect.Detach();
    }

    public void DetachAllEffects()
    {
        foreach (FollowingEffect effect in AttachedEffects.Values)
        {
            if (IsAttached(effect))
                effect.Detach();
        }
        AttachedEffects.Clear();
    }

    public void ClearElementalTrail() => ElementalTrail?.Clear();
}
