namespace Vantorix.Game;

/// <summary>
/// Describes what skins, drones, wings and expert items can do. Their attacks on opponents are read from the attacks
/// themselves.
/// </summary>
public static class SkillTexts
{
    const int TwoSkillShip = 8;
    const int LastShipWithExtras = 10;
    const int ShieldSkin = 4;
    const int GuardSkin = 5;

    /// <summary>What each wing does in every battle, from wing 1. Null if it helps only in matches.</summary>
    static readonly string?[] WingExtraKeys =
    [
        "wing_plain",
        "wing_damage",
        "wing_time",
        "wing_shield_first",
        "wing_power",
        null,
        "wing_freeze",
        null,
        "wing_fire",
        "wing_evolve",
        "wing_phantom",
        "wing_ship",
        "wing_fire_ice",
        "wing_shield",
        "wing_evolve",
        null,
        "wing_golden",
    ];

    public static string OfSkin(int ship, int skin) =>
        JoinLines([
            .. SkinExtraKeys(ship, skin).Select(static key => Localize(key)),
            DescribeAttack(MatchAttack.Of(ship, skin)),
            (ship, skin) == (LastShipWithExtras, GuardSkin) ? Localize("skill_guard") : "",
        ]);

    public static string OfDrone(int drone, int skin) =>
        DescribeAttack(OpponentDroneAttack.Decode(OpponentDroneAttack.Encode(drone, skin)));

    public static string OfWing(int wing) =>
        JoinLines(WingExtraKey(wing) is { } key ? Localize(key) : "", DescribeAttack(EnemyBoostAttack.OfWing(wing)));

    /// <summary>
    /// Describes an expert item on a ship. Two of the items also attack opponents in matches, with a certain chance.
    /// </summary>
    public static string OfExpert(ExpertItemInfo item, int rarity, int ship)
    {
        int skinWithSameAttack = item.Id switch
        {
            ExpertItemId.ZorvaneCore when ship > 1 => 3,
            ExpertItemId.PredatorCore => 5,
            _ => 0,
        };
        string attack = DescribeAttack(MatchAttack.Of(ship, skinWithSameAttack));
        return JoinLines(
            item.GetDescriptionWithCooldowns(rarity),
            item.IsUsefulFor(ship) ? "" : Localize("expert_no_weapon"),
            attack == "" ? "" : $"{attack} ({item.BattleRuleValues.At(rarity)}%)"
        );
    }

    public static string? WingExtraKey(int wing) => WingExtraKeys[wing - 1];

    /// <summary>Returns the text keys of what the skin does in every battle.</summary>
    public static IEnumerable<string> SkinExtraKeys(int ship, int skin)
    {
        if (!Skins.HasSpecialAbility(skin) || ship > LastShipWithExtras)
            return [];
        if (ship != TwoSkillShip)
            return ["skin_extra_" + ship];
        return skin switch
        {
            ShieldSkin => ["skin_extra_8_shield"],
            GuardSkin => ["skin_extra_8_shots"],
            // The merged skin does both.
            _ => ["skin_extra_8_shield", "skin_extra_8_shots"],
        };
    }

    /// <summary>Returns what the attack does to opponents in matches, or "" if there is none.</summary>
    static string DescribeAttack(MatchAttack? attack)
    {
        if (attack == null)
            return "";
        string description = "";
        foreach (string key in attack.DescriptionKeys)
            description = description == "" ? Localize(key) : Localize("skill_two", description, Localize(key));
        return description == "" ? "" : Localize("skill_in_matches", description);
    }

    static string JoinLines(params string[] lines) => string.Join('\n', lines.Where(static line => line != ""));
}
