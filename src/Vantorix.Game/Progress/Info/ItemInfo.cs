using System.Globalization;

namespace Vantorix.Game;

/// <summary>Name, type and description of an item. Everything that can be granted has one.</summary>
public sealed record ItemInfo(string Name, string Kind, string About)
{
    static readonly string[] Wings =
    [
        "txt_super_wing",
        "txt_wing_halloween",
        "txt_wing_angle",
        "txt_wing_hawk",
        "txt_wing_carnival",
        "txt_zorvane_wing",
        "txt_infinity_wing",
        "txt_cypher_wing",
        "txt_xfire_wing",
        "txt_evolve_wing",
        "txt_phantom_wing",
        "txt_transform_wing",
        "txt_fireice_wing",
        "txt_shield_wing",
        "txt_mega_wing",
        "txt_evil_wing",
        "txt_golden_wing",
    ];

    /// <summary>Words in the ids of old cards, and the talent that each card raises. The first match counts.</summary>
    static readonly (string Word, TalentID Talent)[] Cards =
    [
        ("BOMB", TalentID.BOMB_DAMAGE),
        ("DRONE_TIME", TalentID.DRONE_TIME),
        ("DRONE_DAMAGE", TalentID.DRONE_DAMAGE),
        ("ENEMY", TalentID.SLOW_ENEMY),
        ("BULLET", TalentID.SLOW_BULLET),
        ("QUEST", TalentID.QUEST_ITEM),
        ("LUCKY", TalentID.LUCKY_SHIP),
        ("EVOLVE", TalentID.EVOLVE_TIME),
        ("POWER", TalentID.POWER_UP),
        ("SHIELD", TalentID.SHIELD_TIME),
        ("SUPER", TalentID.SUPER_TIME),
        ("DAMAGE", TalentID.DAMAGE),
    ];

    /// <summary>Id prefixes of numbered items.</summary>
    static readonly (string Prefix, Func<int, ItemInfo> Create)[] Families =
    [
        ("EVOLVE_STONE_", static ship => FromTextKeys("stone", "material", [ship], [UIUpgradeShip.NameOf(ship, 0)])),
        (
            "NUM_SPACE",
            static ship =>
                new(
                    Localize("item_extra_ship", UIUpgradeShip.NameOf(ship, 0)),
                    Localize("item_kind_booster"),
                    Localize("item_extra_ship_about")
                )
        ),
        ("UNLOCK_SPACE", Ship),
        ("SHIP_COSTUME_WORLDCUP_", static ship => Costume(ship, 2)),
        ("SHIP_COSTUME_CHRISTMAS_", static ship => Costume(ship, 3)),
        ("SHIP_COSTUME_", static ship => Costume(ship, 1)),
        ("SHIP_", Ship),
        ("SKIN_SHIP_", static number => Skin(number / 10, number % 10)),
        ("SUPER_WING_", Wing),
        ("TWIN_POWER_", static ship => FromTextKeys("twin_power", "booster", [UIUpgradeShip.NameOf(ship, 0)], [])),
        ("GOLDEN_SHIP", static ship => FromTextKeys("golden_ship", "ship", [UIUpgradeShip.NameOf(ship, 0)], [])),
        ("PILOT", Pilot),
    ];

    static ItemInfo FromTextKeys(string name, string kind, object[] nameValues, object[] aboutValues) =>
        new(
            Localize("item_" + name, nameValues),
            Localize("item_kind_" + kind),
            Localize($"item_{name}_about", aboutValues)
        );

    public static ItemInfo Of(TypeRewardAll id)
    {
        string name = id.ToString();
        if (ItemKinds.Of(id) is { } kind)
            return WithRequiredLevel(Rewards.UnlockLevelOf(id), FromTextKeys(name, kind, [], []));
        if (HextechManager.GetShipPartIndex(id, TypeHextechShip.GOLDEN, out int ship, out int part))
            return FromTextKeys(
                "golden_part",
                "material",
                [ItemRewardAll.Numerals[part], UIUpgradeShip.NameOf(ship + 1, 0)],
                []
            );
        if (
            id is >= TypeRewardAll.TALENT_SUPER and <= TypeRewardAll.TALENT_POWER_UP
            && Talent.Of(id - TypeRewardAll.TALENT_SUPER) is var talent
        )
            return new(
                Localize(talent.NameKey),
                Localize("txt_type_talent"),
                EffectRange(talent.Detail(1), talent.Detail(talent.TopLevel))
            );
        if (name.StartsWith("CARD_", StringComparison.Ordinal))
        {
            TalentID raised = Array.Find(Cards, card => name.Contains(card.Word, StringComparison.Ordinal)).Talent;
            return Card(Talent.Of((int)raised));
        }
        if (name.StartsWith("DRONE", StringComparison.Ordinal))
            return Drone(name["DRONE".Length..].Split("_SKIN"));
        foreach ((string prefix, Func<int, ItemInfo> create) in Families)
        {
            if (
                name.StartsWith(prefix, StringComparison.Ordinal) && int.TryParse(name[prefix.Length..], out int number)
            )
                return create(number);
        }
        if (MGExpertItemManager.InfoOf(ItemManager.ExpertItemOf(id)) is not { } expert)
            return FromTextKeys("expert", "expert", [], []);
        string weakest = expert.GetDescription((int)ExpertItemRarity.Common);
        string strongest = expert.GetDescription((int)ExpertItemRarity.Mythical);
        return new(expert.Name, Localize("item_kind_expert"), EffectRange(weakest, strongest));
    }

    /// <summary>
    /// The player may get an item before its feature is unlocked. In that case, the description also names the required
    /// level.
    /// </summary>
    static ItemInfo WithRequiredLevel(int level, ItemInfo info) =>
        HomeEntries.Level >= level
            ? info
            : info with
            {
                About = $"{info.About}\n{Localize(LocalizationKey.msg_require_level, level)}",
            };

    /// <summary>Combines the effect of the first level with that of the highest.</summary>
    static string EffectRange(string first, string best) => first + "\n" + Localize("expert_best", best);

    /// <summary>
    /// Returns the description of a piece of an item. An id that cannot be owned stands for a random piece.
    /// </summary>
    public static ItemInfo OfPiece(TypeRewardAll id)
    {
        if (MatrixItem.Find(id) is { } item)
            return OfPiece(item);
        if (Rewards.IsUnlock(id))
            return Of(id) with { Kind = Localize("txt_piece") };
        return new(Localize("matrix_offer"), "", Localize("matrix_offer_random"));
    }

    /// <summary>
    /// Returns the item's description with the number of missing pieces, and the bonus that each piece gives before the
    /// item is complete.
    /// </summary>
    public static ItemInfo OfPiece(MatrixItem item)
    {
        ItemInfo whole = Of(item.Reward);
        if (item.IsOwned)
            return whole;
        return whole with
        {
            Kind = Localize("matrix_offer_more", item.Needed - item.Collected),
            About = string.Join('\n', whole.About, PieceBonusText(item)).TrimEnd(),
        };
    }

    /// <summary>Returns the bonus that each piece gives to its ship at once; empty for most items.</summary>
    public static string PieceBonusText(MatrixItem item) =>
        Inventory.PercentOfNextPiece(item) is > 0 and var percent ? PieceBonusText(item.Ship, percent) : "";

    /// <summary>Only the ship's basic look and its first skin get the bonus.</summary>
    public static string PieceBonusText(int ship, float percent) =>
        Localize(
            "piece_gain",
            $"+{Number(percent, "0.##")}%",
            UIUpgradeShip.NameOf(ship, 0),
            UIUpgradeShip.NameOf(ship, 1)
        );

    public static ItemInfo Wing(int wing) =>
        new(Localize(Wings[wing - 1]), Localize("txt_type_wing"), Skills.OfWing(wing));

    public static ItemInfo Ship(int ship) =>
        new(UIUpgradeShip.NameOf(ship, 0), Localize("item_kind_ship"), Localize("item_ship_about"));

    static ItemInfo Costume(int ship, int costume) =>
        FromTextKeys("costume", "costume", [Localize("costume_" + costume)], [UIUpgradeShip.NameOf(ship, 0)]);

    static ItemInfo Skin(int ship, int skin)
    {
        string bonus = Bonus(Skins.DamageBonus(ship, skin, GameNumbers.SKIN_POWER));
        string about = $"{bonus}\n{Skills.OfSkin(ship, skin)}".TrimEnd();
        return new(UIUpgradeShip.NameOf(ship, skin), Localize("txt_type_skin"), about);
    }

    static ItemInfo Drone(string[] numbers) =>
        Drone(int.Parse(numbers[0], CultureInfo.InvariantCulture), int.Parse(numbers[1], CultureInfo.InvariantCulture));

    public static ItemInfo Drone(int drone, int skin)
    {
        string about = Skills.OfDrone(drone, skin);
        if (skin != 0)
        {
            int percent = (int)MathF.Round(Drones.DamageBonus(drone, skin, GameNumbers.SKIN_POWER));
            about = $"{Localize("item_drone_skin_about", percent)}\n{about}";
        }
        return new(Drones.NameOf(drone, skin), Localize("txt_type_drone"), about.TrimEnd());
    }

    static string Bonus(float share) =>
        Localize("item_skin_about", MathF.Round(100 * share).ToString(CultureInfo.InvariantCulture));

    static ItemInfo Card(Talent talent) =>
        FromTextKeys("card", "card", [Localize(talent.NameKey)], [Localize(talent.NameKey)]);

    static ItemInfo Pilot(int pilot)
    {
        IEnumerable<string> skills = PilotBook
            .Of(pilot)
            .Skills.Select(static s =>
                Localize($"pilot_skill_{(int)s.Skill + 1}", Number(PilotBook.SkillBonus(s.Skill, s.Rank, 1), "0.#"))
            );
        return new(PilotBook.Of(pilot).Name, Localize("item_kind_pilot"), string.Join("\n", skills));
    }

    /// <summary>Returns the missing texts for the data check.</summary>
    public static IEnumerable<string> FindErrors() =>
        from id in Enum.GetValues<TypeRewardAll>()
        where id != TypeRewardAll.NONE
        let info = Of(id)
        where
            new[] { info.Name, info.Kind, info.About }.Any(static text =>
                text.Contains(LocalizationManager.missingTextString, StringComparison.Ordinal)
            )
        select $"{id}: the text of its name, kind or description is missing";
}
