using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The texts that describe an item to the player. There are some for everything that can be granted. Which texts these
/// are depends on the item's id, such as Ship10Skin3 for skin 3 of ship 10.
/// </summary>
/// <param name="Type">Type of the item, such as "Booster".</param>
public sealed record ItemInfo(string Name, string Type, string Description)
{
    /// <summary>Text keys of the names of the wings, wing 1 first.</summary>
    static readonly string[] WingTextKeys =
    [
        "wings_nova",
        "wings_lantern",
        "wings_seraph",
        "wings_hawk",
        "wings_carnival",
        "wings_zorvane",
        "wings_infinity",
        "wings_cypher",
        "wings_crossfire",
        "wings_chrysalis",
        "wings_phantom",
        "wings_shifter",
        "wings_fire_and_ice",
        "wings_bulwark",
        "wings_titan",
        "wings_nightmare",
        "wings_golden",
    ];

    static string GetShipName(int ship) => HangarDetailsPanel.GetShipName(ship, 0);

    /// <summary>Returns the description of any item.</summary>
    public static ItemInfo Of(RewardType id)
    {
        if (ItemKinds.Find(id) is { } kind)
            return AddRequiredLevel(Rewards.GetUnlockLevel(id), FromTextKeys(id.ToString(), kind));
        if (GoldenShipStock.TryFindPart(id, out int ship, out int part))
            return OfGoldenShipPart(ship, part);
        if (Talent.Find(id) is { } talent)
            return OfTalent(talent);
        if (CardRewards.Find(id) is var (cardKey, level))
            return OfTalentCard(TalentLevels.GetCardTalent(cardKey, level).Talent);
        return OfNumberedItem(RewardFamily.Of(id)) ?? OfExpertItem(id);
    }

    /// <summary>Returns null for items without a number.</summary>
    static ItemInfo? OfNumberedItem(RewardFamily family)
    {
        int number = family.Number;
        return family.Name switch
        {
            RewardFamily.EvolveStone => FromTextKeys(
                "stone",
                "material",
                nameValues: [number],
                descriptionValues: [GetShipName(number)]
            ),
            RewardFamily.ExtraShip => new(
                Localize("item_extra_ship", GetShipName(number)),
                Localize("item_kind_booster"),
                Localize("item_extra_ship_about")
            ),
            RewardFamily.Ship => OfShip(number),
            RewardFamily.FestiveCostume => OfCostume(number, costume: 1),
            RewardFamily.SportCostume => OfCostume(number, costume: 2),
            RewardFamily.WinterCostume => OfCostume(number, costume: 3),
            RewardFamily.ShipSkin => OfSkin(number, family.SecondNumber),
            RewardFamily.DroneSkin => OfDrone(number, family.SecondNumber),
            RewardFamily.Wings => OfWing(number),
            RewardFamily.TwinPower => FromTextKeys("twin_power", "booster", nameValues: [GetShipName(number)]),
            RewardFamily.GoldenShip => FromTextKeys("golden_ship", "ship", nameValues: [GetShipName(number)]),
            RewardFamily.Pilot => OfPilot(number),
            _ => null,
        };
    }

    static ItemInfo OfExpertItem(RewardType id)
    {
        if (ExpertItemCatalog.FindInfo(ExpertItemRewards.FindItem(id)) is not { } item)
            return FromTextKeys("expert", "expert");
        string weakest = item.GetDescription((int)ExpertItemRarity.Common);
        string strongest = item.GetDescription((int)ExpertItemRarity.Mythical);
        return new(item.Name, Localize("item_kind_expert"), FormatEffectRange(weakest, strongest));
    }

    /// <param name="name">The middle part of the keys of the item's name and description.</param>
    /// <param name="kind">The end of the key of the item's type.</param>
    /// <param name="nameValues">Values that the name contains, if any.</param>
    /// <param name="descriptionValues">Values that the description contains, if any.</param>
    static ItemInfo FromTextKeys(
        string name,
        string kind,
        object[]? nameValues = null,
        object[]? descriptionValues = null
    ) =>
        new(
            Localize("item_" + name, nameValues ?? []),
            Localize("item_kind_" + kind),
            Localize($"item_{name}_about", descriptionValues ?? [])
        );

    /// <summary>
    /// Adds the required level to the description if the item's feature is still locked. Players can get such items
    /// early.
    /// </summary>
    static ItemInfo AddRequiredLevel(int level, ItemInfo info)
    {
        if (HomeEntries.HighestOpenLevel >= level)
            return info;
        return info with { Description = $"{info.Description}\n{Localize(LocalizationKey.msg_require_level, level)}" };
    }

    /// <summary>Combines the effect of the first level with that of the highest.</summary>
    static string FormatEffectRange(string first, string best) => first + "\n" + Localize("expert_best", best);

    /// <summary>
    /// Returns the description of a piece of an item. An id that cannot be owned stands for a random piece.
    /// </summary>
    public static ItemInfo OfPiece(RewardType id)
    {
        if (MatrixItem.Find(id) is { } item)
            return OfIncompleteItem(item);
        if (Rewards.IsUnlockable(id))
            return Of(id) with { Type = Localize("item_piece") };
        return new(Localize("matrix_offer"), "", Localize("matrix_offer_random"));
    }

    /// <summary>
    /// Returns the item's description with the number of missing pieces, and the bonus that each piece gives before the
    /// item is complete.
    /// </summary>
    public static ItemInfo OfIncompleteItem(MatrixItem item)
    {
        ItemInfo whole = Of(item.Reward);
        if (item.IsFullyUnlocked)
            return whole;
        return whole with
        {
            Type = Localize("matrix_offer_more", item.PiecesForNextUnlock - item.CollectedPieces),
            Description = string.Join('\n', whole.Description, FormatPieceBonus(item)).TrimEnd(),
        };
    }

    /// <summary>Returns the bonus that each piece gives to its ship at once; empty for most items.</summary>
    public static string FormatPieceBonus(MatrixItem item) =>
        Inventory.GetNextPieceDamagePercent(item) is > 0 and var percent
            ? FormatDamageBonus(item.SkinShip, percent)
            : "";

    /// <summary>
    /// Formats the damage bonus that a piece gives. Only the ship's basic look and its first skin get it, so the text
    /// names them.
    /// </summary>
    public static string FormatDamageBonus(int ship, float percent) =>
        Localize(
            "item_piece_bonus",
            $"+{FormatNumber(percent, "0.##")}%",
            HangarDetailsPanel.GetShipName(ship, 0),
            HangarDetailsPanel.GetShipName(ship, 1)
        );

    public static ItemInfo OfWing(int wing) =>
        new(Localize(WingTextKeys[wing - 1]), Localize("item_type_wings"), SkillTexts.DescribeWing(wing));

    public static ItemInfo OfShip(int ship) =>
        new(GetShipName(ship), Localize("item_kind_ship"), Localize("item_ship_about"));

    static ItemInfo OfGoldenShipPart(int ship, int part) =>
        FromTextKeys("golden_part", "material", nameValues: [part.ToRoman(), GetShipName(ship)]);

    static ItemInfo OfCostume(int ship, int costume) =>
        FromTextKeys(
            "costume",
            "costume",
            nameValues: [Localize("costume_" + costume)],
            descriptionValues: [GetShipName(ship)]
        );

    static ItemInfo OfSkin(int ship, int skin)
    {
        string bonus = FormatBonus(Skins.GetDamageBonus(ship, skin, GameNumbers.MaxSkinLevel));
        string description = $"{bonus}\n{SkillTexts.DescribeSkin(ship, skin)}".TrimEnd();
        return new(HangarDetailsPanel.GetShipName(ship, skin), Localize("item_type_skin"), description);
    }

    public static ItemInfo OfDrone(int drone, int skin)
    {
        string description = SkillTexts.DescribeDrone(drone, skin);
        if (skin != 0)
        {
            int percent = (int)MathF.Round(Drones.GetDamageBonusPercent(drone, skin, GameNumbers.MaxSkinLevel));
            description = $"{Localize("item_drone_skin_about", percent)}\n{description}";
        }
        return new(Drones.GetName(drone, skin), Localize("item_type_drone"), description.TrimEnd());
    }

    static string FormatBonus(float share) =>
        Localize("item_skin_about", MathF.Round(100 * share).ToString(CultureInfo.InvariantCulture));

    static ItemInfo OfTalent(Talent talent) =>
        new(
            Localize(talent.NameKey),
            Localize("item_type_talent"),
            FormatEffectRange(talent.DescribeEffect(1), talent.DescribeEffect(talent.MaxLevel))
        );

    static ItemInfo OfTalentCard(TalentId talent)
    {
        string talentName = Localize(Talent.Of(talent).NameKey);
        return FromTextKeys("card", "card", nameValues: [talentName], descriptionValues: [talentName]);
    }

    static ItemInfo OfPilot(int pilot)
    {
        IEnumerable<string> skills = PilotBook
            .GetPilot(pilot)
            .Skills.Select(static row =>
                Localize(
                    PilotBook.GetTextKey(row.Skill),
                    FormatNumber(PilotBook.GetSkillBonus(row.Skill, row.Rank, 1), "0.#")
                )
            );
        return new(PilotBook.GetPilot(pilot).Name, Localize("item_kind_pilot"), string.Join("\n", skills));
    }

    /// <summary>Returns the missing texts for the data check.</summary>
    public static IEnumerable<string> FindErrors() =>
        from id in Enum.GetValues<RewardType>()
        where id != RewardType.None
        let info = Of(id)
        where
            new[] { info.Name, info.Type, info.Description }.Any(static text =>
                text.Contains(LocalizationManager.MissingText, StringComparison.Ordinal)
            )
        select $"{StoredNames.Get(id)}: the text of its name, kind or description is missing";
}
