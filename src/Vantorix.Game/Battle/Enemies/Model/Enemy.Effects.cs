namespace Vantorix.Game;

// Effects that follow an enemy.
public partial class Enemy
{
    public readonly Dictionary<string, FollowingEffect> AttachedEffects = [];

    public void AttachEffect(string effectName, float detachDelay)
    {
        if (!AttachedEffects.TryGetValue(effectName, out FollowingEffect? effect) || !IsAttached(effect))
        {
            if (!Templates.Exists(effectName))
                return;
            AttachedEffects[effectName] = effect = Pools.Spawn<FollowingEffect>(effectName, OwnTransform.Position);
        }
        effect.Target = OwnTransform;
        effect.DetachDelay = detachDelay;
    }

    bool IsAttached(FollowingEffect effect) =>
        effect.IsAlive() && effect.GameObject.Active && effect.Target == OwnTransform;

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
