using static Vantorix.Game.AOEDamage;

namespace Vantorix.Game;

/// <summary>How the bot chooses among the cards of a roguelite run.</summary>
public static class CardPicker
{
    public enum Taste { Random, Greedy, Wise }

    /// <summary>So many skills a wise player makes strong before he begins another.</summary>
    const int Few = 3;

    /// <summary>What skills and weapons leave on their enemies.</summary>
    static readonly Dictionary<Type, EFFECT> States = new()
    {
        [typeof(FireSpiritSkill)] = EFFECT.BURN,
        [typeof(IceBallProtectionSkill)] = EFFECT.FREEZE,
        [typeof(FrozenGunWeapon)] = EFFECT.FREEZE,
        [typeof(SpreadThunderSkill)] = EFFECT.ZAP,
        [typeof(ElectricStormSkill)] = EFFECT.ZAP,
        [typeof(TaserGunWeapon)] = EFFECT.ZAP,
        [typeof(TwinPiercerSkill)] = EFFECT.WOUND,
        [typeof(BloodCannonWeapon)] = EFFECT.WOUND,
        [typeof(SpaceDaggerSkill)] = EFFECT.POISON,
        [typeof(ToxicCannonWeapon)] = EFFECT.POISON,
        [typeof(SilentShockWaveSkill)] = EFFECT.WIND,
    };

    public static Taste Choice { get; set; } = Taste.Wise;

    static UniverseXCallSkill Host => UniverseXCallSkill.Instance!;
    static ShipStatsManager Ship => ShipStatsManager.Instance;

    public static UniverseXSkill Pick(IReadOnlyList<UniverseXSkill> cards) => Choice switch
    {
        Taste.Random => Rng.Pick(cards),
        Taste.Greedy => cards.MaxBy(Shine)!,
        _ => cards.MaxBy(Worth)!,
    };

    /// <summary>Always something new, and the loudest first.</summary>
    static float Shine(UniverseXSkill card) =>
        (card.SkillType == UniverseXSkill.TYPE.ACTIVE ? 2 : card.SkillType == UniverseXSkill.TYPE.PASSIVE ? 1 : 0) * 10 - card.SkillLevel + Rng.Value;

    /// <summary>What keeps the ship alive when it is hurt, the weapon, and a few skills that fit each other, to their end.</summary>
    static float Worth(UniverseXSkill card) => card switch
    {
        RegenModuleSkill or SpectrePlateSkill or EnergyRecipeSkill => (2 * Ship.hp <= Ship.MaxHp ? 40 : 22) + card.SkillLevel,
        WeaponSkill => 20 + card.SkillLevel,
        ActiveSkill { SkillLevel: > 0 } => 16 + 2 * card.SkillLevel,
        ActiveSkill => (Host.PlayerActiveSkills.Count < Few ? 19 : 10) + 3 * Fit(card),
        PowerfulRecipeSkill or ShipCoreSkill => 15 + card.SkillLevel,
        _ => 8 + card.SkillLevel,
    } + Rng.Value;

    /// <summary>How many of the ship's skills leave states that meet this one's.</summary>
    static int Fit(UniverseXSkill card) =>
        !States.TryGetValue(card.GetType(), out EFFECT state) ? 0
        : Host.PlayerActiveSkills.Append(Host.Weapon).Count(skill => States.TryGetValue(skill.GetType(), out EFFECT other) && EffectCombinations.DoMeet(state, other));
}
