using EffectType = Vantorix.Game.Blast.StatusEffectType;

namespace Vantorix.Game;

// The status effects of an enemy, and what they do to it.
public sealed partial class UniverseXTarget
{
    /// <summary>
    /// Whether a reaction is in progress. Its explosion can cause new effects. They only reach the other enemies
    /// around, because reactions would otherwise never end.
    /// </summary>
    bool isReacting;

    public void ApplyStatusEffect(EffectType type, float seconds, float damage)
    {
        if (isReacting || seconds <= 0 || type == EffectType.Weaken)
            return;
        if (enemy == null || enemy.Health <= 0 || StatusEffectManager.Instance is not { } manager)
            return;
        StatusEffect newEffect = manager.TakeIdleEffect();
        newEffect.Initialize(this, type, seconds, damage);
        isReacting = true;
        bool canStay = !HasEffect(type) && ReactWithExisting(newEffect);
        isReacting = false;
        if (!canStay || !TryAddEffect(newEffect))
            manager.ReturnEffect(newEffect);
    }

    /// <summary>
    /// Lets the new effect react with the existing ones, the oldest first. Returns whether the new one remains.
    /// </summary>
    bool ReactWithExisting(StatusEffect newEffect)
    {
        for (int i = 0; i < effects.Count; i++)
        {
            StatusEffect existing = effects[i];
            EffectReactionRules.RemainingEffects remaining = EffectReactionRules.React(this, existing, newEffect);
            // If the reaction has killed the enemy, all its effects have already ended.
            if (!remaining.HasFlag(EffectReactionRules.RemainingEffects.Existing) && effects.Contains(existing))
            {
                EndEffect(existing);
                i--;
            }
            if (!remaining.HasFlag(EffectReactionRules.RemainingEffects.New))
                return false;
        }
        return enemy!.Health > 0;
    }

    /// <summary>
    /// Starts an effect. Returns false if it does not last: lightning strikes only once, and some enemies cannot be
    /// frozen.
    /// </summary>
    bool TryAddEffect(StatusEffect effect)
    {
        if (effect.Type == EffectType.Zap)
        {
            Zap(effect);
            return false;
        }
        if (effect.Type == EffectType.Freeze && !TryFreeze())
            return false;
        if (effect.Type == EffectType.Wind)
            SetSilenced(true);
        effects.Add(effect);
        effect.Begin();
        StatusEffectManager.Instance!.AddTarget(this);
        return true;
    }

    internal void Zap(StatusEffect zap)
    {
        if (TakeDamage((int)zap.Damage) <= 0)
            return;
        PlayHitAnimation(0.3f);
        ShowEffectIcon(EffectType.Zap);
        SpawnHitImpact(IDamageable.HitImpactType.Laser);
    }

    /// <summary>Returns false when no effect is left.</summary>
    internal bool UpdateEffects(float delta)
    {
        for (int i = effects.Count - 1; i >= 0; i--)
        {
            // An effect can kill the enemy. All its effects have ended then.
            if (i >= effects.Count)
                continue;
            StatusEffect effect = effects[i];
            bool isOver = !effect.Advance(delta);
            if (isOver && effects.Contains(effect))
                EndEffect(effect);
        }
        return effects.Count > 0;
    }

    void SetSilenced(bool isSilenced)
    {
        enemy!.Guns.IsHeldByWind = isSilenced;
        enemy.Guns.RefreshPause();
    }

    void EndEffect(StatusEffect effect)
    {
        effects.Remove(effect);
        effect.End();
        if (effect.Type == EffectType.Wind)
            SetSilenced(false);
        else if (effect.Type == EffectType.Freeze)
            Thaw();
        StatusEffectManager.Instance?.ReturnEffect(effect);
    }

    protected override void OnDisable()
    {
        while (effects.Count > 0)
            EndEffect(effects[^1]);
        EndHop();
    }
}
