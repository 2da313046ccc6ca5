namespace Vantorix.Game;

// Effects that follow an enemy.
public partial class Enemy
{
    public readonly Dictionary<string, MGEffectAttacher> attachedEffects = [];

    public void AttachEffect(string effectName, float detachDelay)
    {
        if (!attachedEffects.TryGetValue(effectName, out MGEffectAttacher? effect) || !Follows(effect))
        {
            if (!Templates.Exists(effectName))
                return;
            attachedEffects[effectName] = effect = Pools.Spawn<MGEffectAttacher>(effectName, mTransform.Position);
        }
        effect.target = mTransform;
        effect.detachDelay = detachDelay;
    }

    bool Follows(MGEffectAttacher effect) =>
        effect.IsAlive() && effect.GameObject.Active && effect.target == mTransform;

    public void RemoveAttachedEffect(string effectName)
    {
        if (!attachedEffects.TryGetValue(effectName, out MGEffectAttacher? effect) || !Follows(effect))
            return;
        attachedEffects.Remove(effectName);
        effect.Detach();
    }

    public void RemoveAllAttachedEffects()
    {
        foreach (MGEffectAttacher effect in attachedEffects.Values)
        {
            if (Follows(effect))
                effect.Detach();
        }
        attachedEffects.Clear();
    }

    public void ClearElemTrail() => elemTrail?.Clear();
}
