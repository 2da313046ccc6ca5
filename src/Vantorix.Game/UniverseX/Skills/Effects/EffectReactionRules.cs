using static Vantorix.Game.StatusEffectType;

namespace Vantorix.Game;

/// <summary>Reactions between a status effect that an enemy already has and a new one.</summary>
static class EffectReactionRules
{
    const float BreakIceDamageFactor = 1.5f;
    const float MeltDamageFactor = 2;
    const float OverloadRange = 2.4f;
    const float CloudRange = 1.8f;

    /// <summary>
    /// The part of a fire's damage that an explosion passes on. If it were all, a ship whose shots are all lightning
    /// could keep a single fire burning for ever.
    /// </summary>
    const float PassedOnShare = 0.25f;

    /// <summary>Which of the two effects remain after a reaction.</summary>
    [Flags]
    public enum RemainingEffects
    {
        None,
        Existing,
        New,
        Both = Existing | New,
    }

    /// <summary>Reactions by existing and new effect. If a pair is missing, nothing happens, and both remain.</summary>
    static readonly Dictionary<
        (StatusEffectType Existing, StatusEffectType New),
        Func<UniverseXTarget, StatusEffect, StatusEffect, RemainingEffects>
    > Rules = new()
    {
        [(Burn, Zap)] = Overload,
        [(Burn, Freeze)] = static (target, burn, ice) => Melt(target, burn, ice),
        [(Freeze, Burn)] = static (target, ice, burn) => Melt(target, burn, ice),
        [(Burn, Wound)] = CauseBloodLoss,
        [(Wound, Burn)] = CauseBloodLoss,
        [(Burn, Poison)] = CausePoisonCloud,
        [(Poison, Burn)] = CausePoisonCloud,
        [(Burn, Wind)] = AmplifyExisting,
        [(Poison, Wind)] = AmplifyExisting,
        [(Freeze, Wind)] = AmplifyExisting,
        [(Wind, Burn)] = AmplifyNew,
        [(Wind, Freeze)] = AmplifyNew,
        [(Wind, Poison)] = AmplifyNew,
        [(Freeze, Zap)] = BreakIce,
        [(Wound, Zap)] = Shock,
        [(Freeze, Wound)] = static (_, _, _) => RemainingEffects.Existing,
        [(Wound, Freeze)] = static (_, _, _) => RemainingEffects.New,
    };

    /// <summary>
    /// Applies the reaction, and returns which effects remain. If the existing one does not, the caller must end it.
    /// </summary>
    public static RemainingEffects React(UniverseXTarget target, StatusEffect existing, StatusEffect newEffect)
    {
        if (!Rules.TryGetValue((existing.Type, newEffect.Type), out var rule))
            return RemainingEffects.Both;
        Vector2 position = target.Transform.Position;
        RemainingEffects remaining = rule(target, existing, newEffect);
        if (EffectReaction.Find(existing.Type, newEffect.Type) is { } reaction)
        {
            StatusReactionLabel.Show(reaction, position);
            UniverseXTarget.OnEffectsReact?.Invoke(reaction);
        }
        return remaining;
    }

    /// <summary>Returns the damage that the effect does from its beginning to its end.</summary>
    static float GetTotalDamage(StatusEffect effect) => effect.Damage * effect.Seconds;

    static float GetTotalDamageWithoutWind(StatusEffect effect) => effect.DamageWithoutWind * effect.SecondsWithoutWind;

    /// <summary>
    /// The explosion also sets the enemies around on fire, so the next lightning can make them explode.
    /// </summary>
    static RemainingEffects Overload(UniverseXTarget target, StatusEffect burn, StatusEffect zap)
    {
        Explode(
            "UniverseX/Blasts/Overload",
            OverloadRange,
            target,
            GetTotalDamage(burn) + zap.Damage,
            burn.BaseSeconds,
            burn.BaseDamage * PassedOnShare
        );
        return RemainingEffects.None;
    }

    /// <summary>What wind has added to the fire or the ice is lost.</summary>
    static RemainingEffects Melt(UniverseXTarget target, StatusEffect burn, StatusEffect ice)
    {
        target.AttachVisual("UniverseX/Effects/IceMelting", 1);
        target.HurtAndHop((GetTotalDamageWithoutWind(burn) + ice.DamageWithoutWind) * MeltDamageFactor, 0.3f);
        return RemainingEffects.None;
    }

    static RemainingEffects CauseBloodLoss(UniverseXTarget target, StatusEffect existing, StatusEffect newEffect)
    {
        target.AttachVisual("UniverseX/Effects/Bloodloss", 1);
        target.HurtAndHop(GetTotalDamage(existing) + GetTotalDamage(newEffect), 0.3f);
        return RemainingEffects.None;
    }

    /// <summary>What wind has added to the older effect is lost.</summary>
    static RemainingEffects CausePoisonCloud(UniverseXTarget target, StatusEffect existing, StatusEffect newEffect)
    {
        Explode(
            "UniverseX/Blasts/Poison",
            CloudRange,
            target,
            existing.DamageWithoutWind,
            existing.SecondsWithoutWind,
            existing.BaseDamage
        );
        return RemainingEffects.None;
    }

    /// <summary>Wind makes the existing effect stronger and longer, and restarts it.</summary>
    static RemainingEffects AmplifyExisting(UniverseXTarget target, StatusEffect existing, StatusEffect wind)
    {
        existing.Amplify();
        existing.Begin();
        return RemainingEffects.Existing;
    }

    static RemainingEffects AmplifyNew(UniverseXTarget target, StatusEffect wind, StatusEffect newEffect)
    {
        newEffect.Amplify();
        return RemainingEffects.New;
    }

    static RemainingEffects BreakIce(UniverseXTarget target, StatusEffect ice, StatusEffect zap)
    {
        target.AttachVisual("UniverseX/Effects/IceBreaking", 1);
        target.HurtAndHop((zap.Damage + ice.Damage) * BreakIceDamageFactor, 0.2f);
        return RemainingEffects.None;
    }

    /// <summary>The bleeding starts again from the beginning.</summary>
    static RemainingEffects Shock(UniverseXTarget target, StatusEffect wound, StatusEffect zap)
    {
        target.Zap(zap);
        wound.Begin();
        return RemainingEffects.Existing;
    }

    /// <param name="effectSeconds">
    /// Duration of the status effect that the explosion causes, before the factor of its type. A fire of 2 seconds
    /// burns for 3. If these 3 seconds were passed on, the next fire would already burn for 4.5.
    /// </param>
    static void Explode(
        string template,
        float range,
        UniverseXTarget target,
        float damage,
        float effectSeconds,
        float effectDamage
    )
    {
        Blast blast = Pools.Spawn<Blast>(template, target.Transform.Position);
        blast.SetRadius(range);
        blast.Damage = damage;
        blast.EffectSeconds = effectSeconds;
        blast.EffectDamage = effectDamage;
        blast.Trigger();
    }
}
