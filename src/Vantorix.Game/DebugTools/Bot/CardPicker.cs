namespace Vantorix.Game;

/// <summary>Chooses the bot's cards in a roguelite run.</summary>
public static class CardPicker
{
    public enum Strategy
    {
        Random,
        Greedy,
        Wise,
    }

    public static Strategy ActiveStrategy { get; set; } = Strategy.Wise;

    static UniverseXCallSkill Host => UniverseXCallSkill.Instance!;
    static ShipStatsManager Ship => ShipStatsManager.Instance;

    public static UniverseXSkill Pick(IReadOnlyList<UniverseXSkill> cards) =>
        ActiveStrategy switch
        {
            Strategy.Random => Rng.Pick(cards),
            Strategy.Greedy => cards.MaxBy(ShortTermScore)!,
            _ => cards.MaxBy(LongTermScore)!,
        };

    /// <summary>Number of active skills that a good player upgrades fully before taking more.</summary>
    const int Set = 4;

    static bool IsDamaged => Ship.hp < Ship.MaxHp;
    static bool IsBelowHalfHealth => 2 * Ship.hp <= Ship.MaxHp;

    /// <summary>Whether the card restores or protects hit points.</summary>
    static bool IsHealthCard(UniverseXSkill card) => card is RegenModuleSkill or SpectrePlateSkill or EnergyRecipeSkill;

    /// <summary>
    /// Rates a card by its immediate benefit: repairs if the ship is damaged, then a stronger weapon, then a new skill.
    /// </summary>
    static float ShortTermScore(UniverseXSkill card) =>
        card.SkillType switch
        {
            _ when IsHealthCard(card) && IsDamaged => 4,
            UniverseXSkill.TYPE.WEAPON => 3,
            UniverseXSkill.TYPE.ACTIVE => card.SkillLevel == 0 ? 2 : 1,
            _ => 0,
        } + Rng.Value;

    /// <summary>
    /// Rates a card by its long-term value: first two active skills, then a durable hull, then skills whose states
    /// combine, and upgrades of all skills and the weapon. Coins only count while the ship is undamaged.
    /// </summary>
    static float LongTermScore(UniverseXSkill card) =>
        card switch
        {
            _ when IsHealthCard(card) => HealthScore() + card.SkillLevel,
            WeaponSkill => 21 + card.SkillLevel,
            ActiveSkill { SkillLevel: 0 } => (Host.PlayerActiveSkills.Count < Set ? 16 : 10)
                + 3 * CombinationBonus(card),
            ActiveSkill => 14 + 2 * card.SkillLevel + CombinationBonus(card),
            EffectCoreSkill => 12 + 2 * Host.PlayerActiveSkills.Count(static skill => skill.Data.States.Length > 0),
            PowerfulRecipeSkill or ShipCoreSkill or NanoMineSkill or RangeRecipeSkill => 18 + card.SkillLevel,
            ThrillOfTheHuntSkill => 10 + 3 * (Ship.Level / LevelPathSO.WavesPerBoss),
            BattleFurySkill => 10 + Ship.MaxHp - Ship.hp,
            GoldCollectorSkill when !IsDamaged => 15,
            _ => 5,
        } + Rng.Value;

    static int HealthScore()
    {
        if (IsBelowHalfHealth)
            return 40;
        if (Host.PlayerActiveSkills.Count < 2)
            return 16;
        return IsDamaged ? 28 : 22;
    }

    /// <summary>
    /// Rates how well the card's states combine with those of the ship's other skills. Stronger combinations count
    /// more.
    /// </summary>
    static int CombinationBonus(UniverseXSkill card)
    {
        int bonus = Math.Sign(card.Data.States.Length);
        foreach (UniverseXSkill skill in Host.PlayerActiveSkills.Append(Host.Weapon))
        {
            if (skill == card)
                continue;
            bonus += EffectReaction.Of(skill.Data, card.Data)?.Key switch
            {
                null => 0,
                "unix_meet_overload" => 3,
                "unix_meet_melt" => 2,
                "unix_meet_wound" or "unix_meet_fan" => 0,
                _ => 1,
            };
        }
        return bonus;
    }
}
