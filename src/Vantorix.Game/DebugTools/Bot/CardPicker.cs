using static Vantorix.Game.AOEDamage;

namespace Vantorix.Game;

/// <summary>How the bot chooses among the cards of a roguelite run.</summary>
public static class CardPicker
{
    public enum Taste { Random, Greedy, Wise }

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

    /// <summary>Skills that clear whole groups, as somebody knows who has played for a while.</summary>
    static readonly Type[] Sweepers =
        [typeof(TrackingMissileSkill), typeof(EnergyBolaSkill), typeof(TwinPiercerSkill), typeof(SoulReaperSkill), typeof(FireSpiritSkill), typeof(SummonSuicideSquadSkill), typeof(ElectricStormSkill), typeof(SpaceDaggerSkill)];

    public static Taste Choice { get; set; } = Taste.Wise;

    static UniverseXCallSkill Host => UniverseXCallSkill.Instance!;
    static ShipStatsManager Ship => ShipStatsManager.Instance;

    public static UniverseXSkill Pick(IReadOnlyList<UniverseXSkill> cards) => Choice switch
    {
        Taste.Random => Rng.Pick(cards),
        Taste.Greedy => cards.MaxBy(Shine)!,
        _ => cards.MaxBy(Worth)!,
    };

    static bool IsHurt => 2 * Ship.hp <= Ship.MaxHp;

    /// <summary>It gives hit points, or spares them.</summary>
    static bool IsHull(UniverseXSkill card) => card is RegenModuleSkill or SpectrePlateSkill or EnergyRecipeSkill;

    /// <summary>Whatever helps at once: a scratched ship is mended, otherwise a stronger weapon, or something new.</summary>
    static float Shine(UniverseXSkill card) => card.SkillType switch
    {
        _ when IsHull(card) && Ship.hp < Ship.MaxHp => 4,
        UniverseXSkill.TYPE.WEAPON => 3,
        UniverseXSkill.TYPE.ACTIVE => card.SkillLevel == 0 ? 2 : 1,
        _ => 0,
    } + Rng.Value;

    /// <summary>First two skills, then a hull that lasts; skills that sweep and fit each other, and all of them and the weapon to their end.</summary>
    static float Worth(UniverseXSkill card) => card switch
    {
        _ when IsHull(card) => (IsHurt ? 40 : Host.PlayerActiveSkills.Count < 2 ? 16 : 28) + card.SkillLevel,
        WeaponSkill => 20 + card.SkillLevel,
        ActiveSkill { SkillLevel: 0 } => 18 + Fit(card),
        ActiveSkill => 12 + 2 * card.SkillLevel + Fit(card),
        PowerfulRecipeSkill or ShipCoreSkill or NanoMineSkill or RangeRecipeSkill => 17,
        _ => 5,
    } + Rng.Value;

    /// <summary>Each of the ship's skills whose states meet this one's counts.</summary>
    static int Fit(UniverseXSkill card)
    {
        int fit = Sweepers.Contains(card.GetType()) ? 5 : 0;
        if (States.TryGetValue(card.GetType(), out EFFECT state))
            fit += Host.PlayerActiveSkills.Append(Host.Weapon).Count(skill => States.TryGetValue(skill.GetType(), out EFFECT other) && EffectCombinations.DoMeet(state, other));
        return fit;
    }
}
