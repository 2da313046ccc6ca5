namespace Vantorix.Game;

/// <summary>
/// Describes what skins, drones, wings and expert items can do: their "extras", which help in every battle, and their
/// attacks on opponents in matches. The texts of the attacks come from the attacks themselves.
/// </summary>
public static class SkillTexts
{
    const int LastShipWithExtras = 10;

    /// <summary>The only look that wards off attacks in matches.</summary>
    static readonly (int Ship, int Skin) GuardedLook = (10, 5);

    /// <summary>What each wing does in every battle, from wing 1. Null if it helps only in matches.</summary>
    static readonly string?[] WingExtraKeys =
    [
        "wings_skill_plain",
        "wings_skill_damage",
        "wings_skill_time",
        "wings_skill_shield_first",
        "wings_skill_power",
        null,
        "wings_skill_freeze",
        null,
        "wings_skill_fire",
        "wings_skill_evolve",
        "wings_skill_phantom",
        "wings_skill_ship",
        "wings_skill_fire_ice",
        "wings_skill_shield",
        "wings_skill_evolve",
        null,
        "wings_skill_golden",
    ];

    public static string DescribeSkin(int ship, int skin) =>
        JoinLines([
            .. GetSkinExtraKeys(ship, skin).Select(static key => Localize(key)),
            DescribeAttack(MatchAttack.Find(ship, skin)),
            (ship, skin) == GuardedLook ? Localize("skin_skill_guard") : "",
        ]);

    public static string DescribeDrone(int drone, int skin) =>
        DescribeAttack(OpponentDroneAttack.FindForDrone(drone, skin));

    public static string DescribeWing(int wing) =>
        JoinLines(
            GetWingExtraKey(wing) is { } key ? Localize(key) : "",
            DescribeAttack(EnemyBoostAttack.FindByWing(wing))
        );

    /// <summary>
    /// Describes an expert item on a ship. Two of the items also lend it the attack of one of its skins in matches,
    /// with a certain chance.
    /// </summary>
    public static string DescribeExpertItem(ExpertItemInfo item, int rarity, int ship)
    {
        int lentSkill = MatchSkill.FindLentSkill(ship, lender => lender == item.Id);
        string attack = DescribeAttack(MatchAttack.Find(ship, lentSkill));
        return JoinLines(
            item.GetDescriptionWithCooldowns(rarity),
            item.IsUsefulFor(ship) ? "" : Localize("skin_skill_no_weapon"),
            attack == "" ? "" : $"{attack} ({item.ChancePercents.GetForRarity(rarity)}%)"
        );
    }

    public static string? GetWingExtraKey(int wing) => WingExtraKeys[wing - 1];

    /// <summary>Returns the text keys of what the skin does in every battle.</summary>
    public static IEnumerable<string> GetSkinExtraKeys(int ship, int skin)
    {
        if (SkinKind.Find(skin) is not { HasSpecialAbility: true } || ship > LastShipWithExtras)
            return [];
        // Most ships have the same extra in all these skins, but ship 8 has two different ones.
        return (ship, skin) switch
        {
            (8, 4) => ["skin_extra_8_shield"],
            (8, 5) => ["skin_extra_8_shots"],
            (8, Skins.MergedSkin) => ["skin_extra_8_shield", "skin_extra_8_shots"],
            _ => ["skin_extra_" + ship],
        };
    }

    /// <summary>Returns what the attack does to opponents in matches, or "" if there is none.</summary>
    static string DescribeAttack(MatchAttack? attack)
    {
        if (attack == null)
            return "";
        string description = "";
        foreach (string key in attack.DescriptionKeys)
            description = description == "" ? Localize(key) : Localize("skin_skill_two", description, Localize(key));
        return description == "" ? "" : Localize("skin_skill_in_matches", description);
    }

    static string JoinLines(params string[] lines) => string.Join('\n', lines.Where(static line => line != ""));
}
