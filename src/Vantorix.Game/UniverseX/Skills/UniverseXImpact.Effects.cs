using static Vantorix.Game.AOEDamage.EFFECT;

namespace Vantorix.Game;

// Which states it holds, and what they do to the enemy.
public sealed partial class UniverseXImpact
{
    /// <summary>What two states set off reaches the others around, not the enemy that holds them: it would never end.</summary>
    bool isMeeting;

    public void StartEffect(AOEDamage.EFFECT type, float time, float damage)
    {
        if (isMeeting || time <= 0 || type == WEAKEN || enemy == null || enemy.hp <= 0 || EffectManager.Inst is not { } pool)
            return;
        StatusEffect asked = pool.PopEffect();
        asked.Ask(this, type, time, damage);
        isMeeting = true;
        bool stays = !IsHolding(type) && Meet(asked);
        isMeeting = false;
        if (stays && Take(asked))
            return;
        pool.PushEffect(asked);
    }

    /// <summary>The held states have their say, the oldest first. False when nothing is left of the new one.</summary>
    bool Meet(StatusEffect arriving)
    {
        for (int i = 0; i < effects.Count; i++)
        {
            StatusEffect held = effects[i];
            EffectCombinations.Left left = EffectCombinations.Combine(this, held, arriving);
            // What the two set off may have killed the enemy, and with it all its states.
            if (!left.HasFlag(EffectCombinations.Left.Held) && effects.Contains(held))
            {
                End(held);
                i--;
            }
            if (!left.HasFlag(EffectCombinations.Left.Arriving))
                return false;
        }
        return enemy!.hp > 0;
    }

    /// <summary>False for one that does not stay: a zap strikes at once, and not everybody can be frozen.</summary>
    bool Take(StatusEffect effect)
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
        EffectManager.Inst!.Join(this);
        return true;
    }

    internal void Zap(StatusEffect zap)
    {
        if (TakeDamage((int)zap.Damage) <= 0)
            return;
        RunTakeDamageAnim(0.3f);
        Announce(ZAP);
        SpawnHitImpact(IDamageable.HitImpactType.Laser, 1);
    }

    /// <summary>False when none is left.</summary>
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
        enemy.HoldGuns();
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
