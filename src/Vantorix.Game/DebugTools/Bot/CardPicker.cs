namespace Vantorix.Game;

/// <summary>How the bot chooses among the cards of a roguelite run.</summary>
public static class CardPicker
{
    public enum Taste { Random, Greedy, Wise }

    public static Taste Choice { get; set; } = Taste.Wise;

    public static UniverseXSkill Pick(IReadOnlyList<UniverseXSkill> cards) => Choice switch
    {
        Taste.Random => Rng.Pick(cards),
        Taste.Greedy => cards.MaxBy(Shine)!,
        _ => cards.MaxBy(Worth)!,
    };

    /// <summary>Always something new, and the loudest first.</summary>
    static float Shine(UniverseXSkill card) =>
        (card.SkillType == UniverseXSkill.TYPE.ACTIVE ? 2 : card.SkillType == UniverseXSkill.TYPE.PASSIVE ? 1 : 0) * 10 - card.SkillLevel + Rng.Value;

    /// <summary>A strong weapon first, then few skills to their ends, and enough hit points to see them.</summary>
    static float Worth(UniverseXSkill card) => card switch
    {
        WeaponSkill => 20 + card.SkillLevel,
        EnergyRecipeSkill => 14 + card.SkillLevel,
        ActiveSkill { SkillLevel: > 0 } => 12 + 2 * card.SkillLevel,
        PowerfulRecipeSkill or ShipCoreSkill or RegenModuleSkill => 11 + card.SkillLevel,
        ActiveSkill => 10,
        _ => 5 + card.SkillLevel,
    } + Rng.Value;
}
