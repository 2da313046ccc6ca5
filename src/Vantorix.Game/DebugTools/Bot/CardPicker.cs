namespace Vantorix.Game;

/// <summary>How the bot chooses among the cards of a roguelite run.</summary>
public static class CardPicker
{
    public enum Taste { Random, Greedy, Wise }

    public static Taste Choice { get; set; } = Taste.Wise;

    static UniverseXCallSkill Host => UniverseXCallSkill.Instance!;
    static ShipStatsManager Ship => ShipStatsManager.Instance;

    public static UniverseXSkill Pick(IReadOnlyList<UniverseXSkill> cards) => Choice switch
    {
        Taste.Random => Rng.Pick(cards),
        Taste.Greedy => cards.MaxBy(Shine)!,
        _ => cards.MaxBy(Worth)!,
    };

    /// <summary>So many active skills a good player brings to their end before he takes more.</summary>
    const int Set = 4;

    static bool IsScratched => Ship.hp < Ship.MaxHp;
    static bool IsHurt => 2 * Ship.hp <= Ship.MaxHp;

    /// <summary>It gives hit points, or spares them.</summary>
    static bool IsHull(UniverseXSkill card) => card is RegenModuleSkill or SpectrePlateSkill or EnergyRecipeSkill;

    /// <summary>Whatever helps at once: a scratched ship is mended, otherwise a stronger weapon, or something new.</summary>
    static float Shine(UniverseXSkill card) => card.SkillType switch
    {
        _ when IsHull(card) && IsScratched => 4,
        UniverseXSkill.TYPE.WEAPON => 3,
        UniverseXSkill.TYPE.ACTIVE => card.SkillLevel == 0 ? 2 : 1,
        _ => 0,
    } + Rng.Value;

    /// <summary>
    /// First two skills, then a hull that lasts; skills whose states meet, and all of them and the weapon to their end. Coins for the next
    /// talents only with a whole ship.
    /// </summary>
    static float Worth(UniverseXSkill card) => card switch
    {
        _ when IsHull(card) => (IsHurt ? 40 : Host.PlayerActiveSkills.Count < 2 ? 16 : IsScratched ? 28 : 22) + card.SkillLevel,
        WeaponSkill => 21 + card.SkillLevel,
        ActiveSkill { SkillLevel: 0 } => (Host.PlayerActiveSkills.Count < Set ? 16 : 6) + 3 * Fit(card),
        ActiveSkill => 14 + 2 * card.SkillLevel + Fit(card),
        EffectCoreSkill => 12 + 2 * Host.PlayerActiveSkills.Count(static skill => skill.Data.States.Length > 0),
        PowerfulRecipeSkill or ShipCoreSkill or NanoMineSkill or RangeRecipeSkill => 18 + card.SkillLevel,
        ThrillOfTheHuntSkill => 10 + 3 * (Ship.Level / LevelPathSO.BossEvery),
        BattleFurySkill => 10 + Ship.MaxHp - Ship.hp,
        GoldCollectorSkill when !IsScratched => 15,
        _ => 5,
    } + Rng.Value;

    /// <summary>What two of the ship's skills make of each other is worth more to somebody who has seen it strike.</summary>
    static int Fit(UniverseXSkill card) =>
        Math.Sign(card.Data.States.Length) + Host.PlayerActiveSkills.Append(Host.Weapon).Sum(skill => skill == card ? 0 : StateMeeting.Of(skill.Data, card.Data)?.Key switch
        {
            null => 0,
            "unix_meet_melt" or "unix_meet_overload" => 2,
            "unix_meet_wound" or "unix_meet_fan" => 0,
            _ => 1,
        });
}
