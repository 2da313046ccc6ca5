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

    /// <summary>Hit points first, then whatever hurts many, to its end.</summary>
    static float Worth(UniverseXSkill card) => card switch
    {
        EnergyRecipeSkill or RegenModuleSkill or SpectrePlateSkill => 30 + card.SkillLevel,
        ActiveSkill { SkillLevel: > 0 } => 16 + card.SkillLevel,
        ActiveSkill => 15,
        WeaponSkill => 14 + card.SkillLevel,
        PowerfulRecipeSkill or ShipCoreSkill => 13 + card.SkillLevel,
        _ => 5 + card.SkillLevel,
    } + Rng.Value;
}
