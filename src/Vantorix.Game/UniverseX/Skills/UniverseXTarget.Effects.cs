namespace Vantorix.Game;

// The status effects of an enemy, and what they do to it.
public sealed partial class UniverseXTarget
{
    /// <summary>
    /// Whether a reaction is in progress. Its explosion can cause new effects. They only reach the other enemies
    /// around, because reactions would otherwise never end.
    /// </summary>
    bool isReacting;

    /// <summary>The enemy that has the effects. Rocks never have any.</summary>
    Enemy Bearer => enemy!;

    public void ApplyStatusEffect(StatusEffectType type, float seconds, float damage)
    {
        if (isReacting || seconds <= 0 || type == StatusEffectType.Weaken)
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
        int next = 0;
        while (next < effects.Count)
        {
            StatusEffect existing = effects[next];
            EffectReactionRules.RemainingEffects remaining = EffectReactionRules.React(this, existing, newEffect);
            if (remaining.HasFlag(EffectReactionRules.RemainingEffects.Existing))
                next++;
            else
                EndEffect(existing);
            if (!remaining.HasFlag(EffectReactionRules.RemainingEffects.New))
                return false;
        }
        return Bearer.Health > 0;
    }

    /// <summary>
    /// Starts an effect. Returns false if it does not last: lightning strikes only once, and some enemies cannot be
    /// frozen.
    /// </summary>
    bool TryAddEffect(StatusEffect effect)
    {
        if (effect.Type == StatusEffectType.Zap)
        {
            Zap(effect);
            return false;
        }
        if (effect.Type == StatusEffectType.Freeze && !TryFreeze())
            return false;
        if (effect.Type == StatusEffectType.Wind)
            SetHeldByWind(true);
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
        ShowEffectIcon(StatusEffectType.Zap);
        SpawnHitImpact(IDamageable.HitImpactType.Laser);
    }

    /// <summary>Returns false when no effect is left.</summary>
    internal bool UpdateEffects(float delta)
    {
        int next = effects.Count - 1;
        while (next >= 0)
        {
            StatusEffect effect = effects[next];
            bool isOver = effect.Advance(delta);
            if (isOver)
                EndEffect(effect);
            // If the effect has killed the enemy, the others have ended, too.
            next = Math.Min(next, effects.Count) - 1;
        }
        return effects.Count > 0;
    }

    /// <summary>Wind keeps all guns of an enemy from firing.</summary>
    void SetHeldByWind(bool isHeld)
    {
        Bearer.Guns.IsHeldByWind = isHeld;
        Bearer.Guns.RefreshPause();
    }

    /// <summary>Ends an effect, unless the enemy has died and thereby ended it already.</summary>
    void EndEffect(StatusEffect effect)
    {
        if (!effects.Remove(effect))
            return;
        effect.End();
        if (effect.Type == StatusEffectType.Wind)
            SetHeldByWind(false);
        else if (effect.Type == StatusEffectType.Freeze)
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
