namespace Vantorix.Game;

/// <summary>Chooses the bot's cards in a roguelite run.</summary>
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

    /// <summary>Number of active skills that a good player upgrades fully before taking more.</summary>
    const int Set = 4;

    static bool IsScratched => Ship.hp < Ship.MaxHp;
    static bool IsHurt => 2 * Ship.hp <= Ship.MaxHp;

    /// <summary>Whether the card restores or protects hit points.</summary>
    static bool IsHull(UniverseXSkill card) => card is RegenModuleSkill or SpectrePlateSkill or EnergyRecipeSkill;

    /// <summary>Rates a card by its immediate benefit: repairs if the ship is damaged, then a stronger weapon, then a new skill.</summary>
    static float Shine(UniverseXSkill card) => card.SkillType switch
    {
        _ when IsHull(card) && IsScratched => 4,
        UniverseXSkill.TYPE.WEAPON => 3,
        UniverseXSkill.TYPE.ACTIVE => card.SkillLevel == 0 ? 2 : 1,
        _ => 0,
    } + Rng.Value;

    /// <summary>
    /// Rates a card by its long-term value: first two active skills, then a durable hull, then skills whose states combine, and upgrades of all
    /// skills and the weapon. Coins only count while the ship is undamaged.
    /// </summary>
    static float Worth(UniverseXSkill card) => card switch
    {
        _ when IsHull(card) => (IsHurt ? 40 : Host.PlayerActiveSkills.Count < 2 ? 16 : IsScratched ? 28 : 22) + card.SkillLevel,
        WeaponSkill => 21 + card.SkillLevel,
        ActiveSkill { SkillLevel: 0 } => (Host.PlayerActiveSkills.Count < Set ? 16 : 10) + 3 * Fit(card),
        ActiveSkill => 14 + 2 * card.SkillLevel + Fit(card),
        EffectCoreSkill => 12 + 2 * Host.PlayerActiveSkills.Count(static skill => skill.Data.States.Length > 0),
        PowerfulRecipeSkill or ShipCoreSkill or NanoMineSkill or RangeRecipeSkill => 18 + card.SkillLevel,
        ThrillOfTheHuntSkill => 10 + 3 * (Ship.Level / LevelPathSO.BossEvery),
        BattleFurySkill => 10 + Ship.MaxHp - Ship.hp,
        GoldCollectorSkill when !IsScratched => 15,
        _ => 5,
    } + Rng.Value;

    /// <summary>Rates how well the card's states combine with those of the ship's other skills. Stronger combinations count more.</summary>
    static int Fit(UniverseXSkill card) =>
        Math.Sign(card.Data.States.Length) + Host.PlayerActiveSkills.Append(Host.Weapon).Sum(skill => skill == card ? 0 : StateMeeting.Of(skill.Data, card.Data)?.Key switch
        {
            null => 0,
            "unix_meet_overload" => 3,
            "unix_meet_melt" => 2,
            "unix_meet_wound" or "unix_meet_fan" => 0,
            _ => 1,
        });
}
