namespace Vantorix.Game;

/// <summary>Chooses the bot's cards in Universe X.</summary>
public static class BotCardPicker
{
    public enum Strategy
    {
        Random,
        Greedy,
        Wise,
    }

    public static Strategy ActiveStrategy { get; set; } = Strategy.Wise;

    static UniverseXSkillManager SkillManager => UniverseXSkillManager.Instance!;
    static UniverseXShipStats Ship => UniverseXShipStats.Instance;

    /// <summary>Takes the card with the highest score. The random fraction decides between equal ones.</summary>
    public static UniverseXSkill Pick(IReadOnlyList<UniverseXSkill> cards) =>
        ActiveStrategy switch
        {
            Strategy.Random => GameRandom.Pick(cards),
            Strategy.Greedy => cards.MaxBy(static card => GetShortTermScore(card) + GameRandom.Fraction)!,
            _ => cards.MaxBy(static card => GetLongTermScore(card) + GameRandom.Fraction)!,
        };

    /// <summary>Number of active skills that a good player upgrades fully before taking more.</summary>
    const int FullSkillCount = 4;

    static bool IsDamaged => Ship.CurrentHealth < Ship.MaxHealth;
    static bool IsBelowHalfHealth => 2 * Ship.CurrentHealth <= Ship.MaxHealth;

    /// <summary>Whether the card restores or protects hit points.</summary>
    static bool IsHealthCard(UniverseXSkill card) => card is RegenModuleSkill or SpectrePlateSkill or EnergyRecipeSkill;

    /// <summary>
    /// Rates a card by its immediate benefit: repairs if the ship is damaged, then a stronger weapon, then a new skill.
    /// </summary>
    static int GetShortTermScore(UniverseXSkill card)
    {
        if (IsHealthCard(card) && IsDamaged)
            return 4;
        return card.Category switch
        {
            UniverseXSkill.SkillCategory.Weapon => 3,
            UniverseXSkill.SkillCategory.Active => card.SkillLevel == 0 ? 2 : 1,
            _ => 0,
        };
    }

    /// <summary>
    /// Rates a card by its long-term value: first two active skills, then a durable hull, then skills whose states
    /// combine, and upgrades of all skills and the weapon. Coins only count while the ship is undamaged.
    /// </summary>
    static int GetLongTermScore(UniverseXSkill card)
    {
        if (IsHealthCard(card))
            return GetHealthScore() + card.SkillLevel;
        return card switch
        {
            WeaponSkill => 21 + card.SkillLevel,
            ActiveSkill { SkillLevel: 0 } => GetNewSkillScore() + 3 * CalculateCombinationBonus(card),
            ActiveSkill => 14 + 2 * card.SkillLevel + CalculateCombinationBonus(card),
            EffectCoreSkill => 12 + 2 * CountSkillsWithEffects(),
            PowerfulRecipeSkill or ShipCoreSkill or NanoMineSkill or RangeRecipeSkill => 18 + card.SkillLevel,
            ThrillOfTheHuntSkill => 10 + 3 * (Ship.ReachedWave / UniverseXWaves.WavesPerBoss),
            BattleFurySkill => 10 + Ship.MaxHealth - Ship.CurrentHealth,
            GoldCollectorSkill when !IsDamaged => 15,
            _ => 5,
        };
    }

    static int GetNewSkillScore() => SkillManager.PlayerActiveSkills.Count < FullSkillCount ? 16 : 10;

    static int CountSkillsWithEffects() =>
        SkillManager.PlayerActiveSkills.Count(static skill => skill.Data.StatusEffects.Length > 0);

    static int GetHealthScore()
    {
        if (IsBelowHalfHealth)
            return 40;
        if (SkillManager.PlayerActiveSkills.Count < 2)
            return 16;
        return IsDamaged ? 28 : 22;
    }

    /// <summary>
    /// Rates how well the card's states combine with those of the ship's other skills. The stronger the reaction
    /// between two states, the more it counts. See <see cref="EffectReaction"/> for the keys.
    /// </summary>
    static int CalculateCombinationBonus(UniverseXSkill card)
    {
        int bonus = Math.Sign(card.Data.StatusEffects.Length);
        foreach (UniverseXSkill skill in SkillManager.PlayerActiveSkills.Append(SkillManager.Weapon))
        {
            if (skill == card)
                continue;
            bonus += EffectReaction.Find(skill.Data, card.Data)?.TextKey switch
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
