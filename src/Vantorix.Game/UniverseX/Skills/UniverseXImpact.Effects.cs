using static Vantorix.Game.AOEDamage.EFFECT;

namespace Vantorix.Game;

// The status effects of an enemy, and what they do to it.
public sealed partial class UniverseXImpact
{
    /// <summary>
    /// Whether a reaction is in progress. Meanwhile, new effects only reach the other enemies around, because reactions
    /// would otherwise never end.
    /// </summary>
    bool isReacting;

    public void StartEffect(AOEDamage.EFFECT type, float time, float damage)
    {
        if (
            isReacting
            || time <= 0
            || type == WEAKEN
            || enemy == null
            || enemy.hp <= 0
            || EffectManager.Inst is not { } pool
        )
            return;
        StatusEffect arriving = pool.PopEffect();
        arriving.Initialize(this, type, time, damage);
        isReacting = true;
        bool stays = !HasEffect(type) && ReactWithExisting(arriving);
        isReacting = false;
        if (stays && TryAddEffect(arriving))
            return;
        pool.PushEffect(arriving);
    }

    /// <summary>
    /// Lets the new effect react with the existing ones, the oldest first. Returns false if the new one does not
    /// remain.
    /// </summary>
    bool ReactWithExisting(StatusEffect arriving)
    {
        for (int i = 0; i < effects.Count; i++)
        {
            StatusEffect held = effects[i];
            EffectCombinations.RemainingEffects remaining = EffectCombinations.Combine(this, held, arriving);
            // The reaction may have killed the enemy, which ends all its effects.
            if (!remaining.HasFlag(EffectCombinations.RemainingEffects.Held) && effects.Contains(held))
            {
                End(held);
                i--;
            }
            if (!remaining.HasFlag(EffectCombinations.RemainingEffects.Arriving))
                return false;
        }
        return enemy!.hp > 0;
    }

    /// <summary>
    /// Starts an effect. Returns false if it does not last: lightning strikes only once, and some enemies cannot be
    /// frozen.
    /// </summary>
    bool TryAddEffect(StatusEffect effect)
    {
        if (effect.Type == ZAP)
        {
            Zap(effect);
            return false;
        }
        if (effect.Type == FREEZE && !Freeze())
            return false;
        if (effect.Type == WIND)
            Silence(true);
        effects.Add(effect);
        effect.Begin();
        EffectManager.Inst!.AddTarget(this);
        return true;
    }

    internal void Zap(StatusEffect zap)
    {
        if (TakeDamage((int)zap.Damage) <= 0)
            return;
        RunTakeDamageAnim(0.3f);
        ShowIndicator(ZAP);
        SpawnHitImpact(IDamageable.HitImpactType.Laser, 1);
    }

    /// <summary>Returns false when no effect is left.</summary>
    internal bool StepEffects(float delta)
    {
        for (int i = effects.Count - 1; i >= 0; i--)
        {
            if (i < effects.Count && effects[i] is var effect && !effect.Step(delta) && effects.Contains(effect))
                End(effect);
        }
        return effects.Count > 0;
    }

    void Silence(bool on)
    {
        enemy!.isStopFire = on;
        enemy.RefreshGunPause();
    }

    void End(StatusEffect effect)
    {
        effects.Remove(effect);
        effect.End();
        if (effect.Type == WIND)
            Silence(false);
        else if (effect.Type == FREEZE)
            Thaw();
        EffectManager.Inst?.PushEffect(effect);
    }

    protected override void OnDisable()
    {
        while (effects.Count > 0)
            End(effects[^1]);
        EndHop();
    }
}
