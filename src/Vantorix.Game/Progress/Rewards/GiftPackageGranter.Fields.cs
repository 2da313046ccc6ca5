namespace Vantorix.Game;

// The items of an award are a JSON object, such as {"gold": 500, "Drone3": 1}. This is the table of all its fields, with
// what each of them grants. The fields keep their misspelt names, because stored awards contain them.
public partial class GiftPackageGranter
{
    /// <summary>Grants what a field stands for. Not called if its value is 0.</summary>
    delegate void FieldGranter(GiftPackageGranter granter, int value, string bindingToken);

    /// <summary>Grants what a field with a number in its name stands for, such as "Drone3".</summary>
    delegate void NumberedFieldGranter(GiftPackageGranter granter, int number, int value, string bindingToken);

    /// <summary>Fields of the wings from 2 on. Every player has the first pair.</summary>
    static readonly string[] WingFields =
    [
        "HalloWing",
        "AngleWing",
        "HawkWing",
        "CanivalWing",
        "PvPWing",
        "InfinityWing",
        "CypherWing",
        "InfernoWing",
        "EvolveWing",
        "PhantomWing",
        "TransformWing",
        "FireIceWing",
        "ShieldWing",
        "MegaWing",
        "EvilWing",
        "GoldenWing",
    ];

    /// <summary>All fields, in the order in which they are granted.</summary>
    static readonly (string Field, FieldGranter Grant)[] GrantersByField =
    [
        CountedField("gold", RewardType.Gold),
        CountedField("cryral", RewardType.Crystal),
        .. NumberedFields("Sung", first: 4, last: 14, static (_, ship, _, _) => Ships.Unlock(ship)),
        CountedField("piece", RewardType.ShipPiece),
        CountedField("normalChest", RewardType.NormalChest),
        CountedField("epicChest", RewardType.EpicChest),
        CountedField("mythicalChest", RewardType.MythicalChest),
        CountedField("ticket", RewardType.DroneTicket),
        .. Enumerable
            .Range(1, 10)
            .Select(static kind => CountedField("Stone" + kind, RewardType.EvolveStone1 + kind - 1)),
        ("level", static (_, level, _) => SetLevel(level)),
        ("VipPoint", static (_, points, _) => SetVip(Items["Vip"], points)),
        .. NumberedFields(
            "Drone",
            first: 1,
            last: 10,
            static (granter, drone, _, _) =>
            {
                PlayerHangar.SetDroneOwned(drone);
                granter.AddShownReward(NumberedRewards.DroneSkin(drone, 1), 1);
            }
        ),
        CountedField("eventCoin", RewardType.EventCoin),
        UnlockField("ShieldFrozen", RewardType.IceShield),
        UnlockField("ShieldFire", RewardType.FireShield),
        UnlockField("BombPlus", RewardType.ThunderBomb),
        .. WingFields.Select(static (field, i) => UnlockField(field, NumberedRewards.Wings(i + 2))),
        .. NumberedFields(
            "SkinDrone",
            first: 1,
            last: 10,
            static (granter, drone, skin, token) =>
            {
                PlayerHangar.SetDroneSkinOwned(drone, skin, 1, DroneUnlockType.GiftCode, token);
                granter.AddShownReward(NumberedRewards.DroneSkin(drone, 2), 1);
            }
        ),
        .. NumberedFields(
            "LevelShip",
            first: 1,
            last: GameNumbers.ShipCount,
            static (_, ship, value, _) => ProtectedData.Set(SaveKeys.ShipExpertExperience + ship, value)
        ),
        .. NumberedFields(
            "TwinPower",
            first: 1,
            last: GameNumbers.ShipCount,
            static (_, ship, value, _) => PlayerHangar.SetTwinPowerOwned(ship, value == 1)
        ),
        CountedField("energyPilotPack", RewardType.PilotRecharge),
        ("pilot", static (_, pilot, token) => PilotManager.SetOwnedState(pilot, 1, PilotSource.Handle, token)),
        CountedField("energy", RewardType.Energy),
        CostumeField("cosHalloween", costume: 1, "Festive"),
        CostumeField("cosWorldCup", costume: 2, "Sport"),
        CostumeField("cosChristmas", costume: 3, "Winter"),
        CountedField("hextechKeyPiece", RewardType.GoldenKeyPiece),
        CountedField("hextechKey", RewardType.GoldenKey),
        CountedField("hextechChest", RewardType.GoldenChest),
    ];

    /// <summary>A field with an amount. A negative amount takes the item away.</summary>
    static (string, FieldGranter) CountedField(string field, RewardType id) =>
        (
            field,
            (granter, value, token) =>
            {
                Rewards.AddOrRemove(id, value, TransactionSource.GiftCode, token);
                granter.AddShownReward(id, value);
            }
        );

    /// <summary>A field for an item that can be owned only once. Any value unlocks it.</summary>
    static (string, FieldGranter) UnlockField(string field, RewardType id) =>
        (
            field,
            (granter, _, token) =>
            {
                Rewards.Grant(id, 1, TransactionSource.GiftCode, token);
                granter.AddShownReward(id, 0);
            }
        );

    /// <summary>Several fields that differ only in the number at the end of their names.</summary>
    static IEnumerable<(string, FieldGranter)> NumberedFields(
        string field,
        int first,
        int last,
        NumberedFieldGranter grant
    )
    {
        foreach (int number in Enumerable.Range(first, last - first + 1))
            yield return (field + number, (granter, value, token) => grant(granter, number, value, token));
    }

    /// <summary>
    /// A field for a ship's costume. Its value is the number of the ship. Only some costumes have a reward id, and thus
    /// an icon to show.
    /// </summary>
    static (string, FieldGranter) CostumeField(string field, int costume, string occasion) =>
        (
            field,
            (granter, ship, _) =>
            {
                PlayerHangar.SetCostumeOwned(ship, costume, true);
                if (NumberedRewards.Costume(ship, occasion) is var reward and not RewardType.None)
                    granter.AddShownReward(reward, 0);
            }
        );

    /// <summary>Gives the player all levels up to this one, with three stars each.</summary>
    static void SetLevel(int level)
    {
        level = Math.Clamp(level, 0, GameNumbers.CampaignLevelCount);
        SaveData.SetInt(SaveKeys.CampaignLevelCopy, level);
        ProtectedData.Set(SaveKeys.CampaignLevel, level);
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, level);
        for (int passed = 1; passed <= level; passed++)
            ProtectedData.Set(SaveKeys.LevelStars + passed, 3);
    }

    static void SetVip(int level, int points)
    {
        SaveData.SetInt("PointVip", points);
        ProtectedData.Set(SaveKeys.VipPoints, points);
        VipStatus.SetLevel(level);
    }
}
