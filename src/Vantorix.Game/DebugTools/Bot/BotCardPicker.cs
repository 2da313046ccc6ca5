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

    /// <summary>With fewer active skills, a new one is more important than a card that protects the ship.</summary>
    const int MinSkillCount = 2;

    // What cards are worth in the long run, from the best to the worst. Most get some points in addition, for example
    // for their level.
    const int HealthBelowHalfScore = 40;
    const int HealthWhileDamagedScore = 28;
    const int HealthScore = 22;
    const int WeaponScore = 21;
    const int ShipUpgradeScore = 18;
    const int EarlySkillScore = 16;
    const int HealthWithFewSkillsScore = 16;
    const int CoinScore = 15;
    const int SkillUpgradeScore = 14;
    const int EffectCoreScore = 12;
    const int LateSkillScore = 10;
    const int HuntScore = 10;
    const int FuryScore = 10;
    const int OtherScore = 5;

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

    static int GetLongTermScore(UniverseXSkill card)
    {
        if (IsHealthCard(card))
            return GetHealthScore() + card.SkillLevel;
        return card switch
        {
            WeaponSkill => WeaponScore + card.SkillLevel,
            ActiveSkill { SkillLevel: 0 } => GetNewSkillScore() + 3 * CalculateCombinationBonus(card),
            ActiveSkill => SkillUpgradeScore + 2 * card.SkillLevel + CalculateCombinationBonus(card),
            EffectCoreSkill => EffectCoreScore + 2 * CountSkillsWithEffects(),
            PowerfulRecipeSkill or ShipCoreSkill or NanoMineSkill or RangeRecipeSkill => ShipUpgradeScore
                + card.SkillLevel,
            ThrillOfTheHuntSkill => HuntScore + 3 * (Ship.ReachedWave / UniverseXWaves.WavesPerBoss),
            BattleFurySkill => FuryScore + Ship.MaxHealth - Ship.CurrentHealth,
            GoldCollectorSkill when !IsDamaged => CoinScore,
            _ => OtherScore,
        };
    }

    static int GetHealthScore()
    {
        if (IsBelowHalfHealth)
            return HealthBelowHalfScore;
        if (SkillManager.PlayerActiveSkills.Count < MinSkillCount)
            return HealthWithFewSkillsScore;
        return IsDamaged ? HealthWhileDamagedScore : HealthScore;
    }

    static int GetNewSkillScore() =>
        SkillManager.PlayerActiveSkills.Count < FullSkillCount ? EarlySkillScore : LateSkillScore;

    static int CountSkillsWithEffects() =>
        SkillManager.PlayerActiveSkills.Count(static skill => skill.Data.StatusEffects.Length > 0);

    /// <summary>
    /// Rates how well the card's status effects combine with those of the ship's other skills. Any status effect at all
    /// is worth one point.
    /// </summary>
    static int CalculateCombinationBonus(UniverseXSkill card)
    {
        int bonus = Math.Sign(card.Data.StatusEffects.Length);
        foreach (UniverseXSkill skill in SkillManager.PlayerActiveSkills.Append(SkillManager.Weapon))
        {
            if (skill != card && EffectReaction.Find(skill.Data, card.Data) is { } reaction)
                bonus += GetReactionScore(reaction);
        }
        return bonus;
    }

    /// <summary>Rates a reaction between two status effects by the damage that it does.</summary>
    static int GetReactionScore(EffectReaction reaction) =>
        (reaction.First, reaction.Second) switch
        {
            (StatusEffectType.Burn, StatusEffectType.Zap) => 3,
            (StatusEffectType.Burn, StatusEffectType.Freeze) => 2,
            (StatusEffectType.Wound, StatusEffectType.Zap) => 0,
            (StatusEffectType.Wind, _) => 0,
            _ => 1,
        };
}
