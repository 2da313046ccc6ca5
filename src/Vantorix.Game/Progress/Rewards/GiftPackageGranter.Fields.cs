namespace Vantorix.Game;

// The items of an award are a JSON object, such as {"gold": 500, "Drone3": 1}. This is the table of all its fields,
// with what each of them grants. The fields keep their misspelt names, because stored awards contain them.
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
        CreateCountedField("gold", RewardType.Gold),
        CreateCountedField("cryral", RewardType.Crystal),
        .. CreateNumberedFields("Sung", first: 4, last: 14, static (_, ship, _, _) => Ships.Unlock(ship)),
        CreateCountedField("piece", RewardType.ShipPiece),
        CreateCountedField("normalChest", RewardType.NormalChest),
        CreateCountedField("epicChest", RewardType.EpicChest),
        CreateCountedField("mythicalChest", RewardType.MythicalChest),
        CreateCountedField("ticket", RewardType.DroneTicket),
        .. Enumerable
            .Range(1, 10)
            .Select(static kind => CreateCountedField("Stone" + kind, StoneStock.GetReward(kind))),
        ("level", static (_, level, _) => SetLevel(level)),
        ("VipPoint", static (_, points, _) => SetVip(Items["Vip"], points)),
        .. CreateNumberedFields(
            "Drone",
            first: 1,
            last: 10,
            static (granter, drone, _, _) =>
            {
                PlayerHangar.SetDroneOwned(drone);
                granter.AddShownReward(NumberedRewards.FindDroneSkin(drone, 1), 1);
            }
        ),
        CreateCountedField("eventCoin", RewardType.EventCoin),
        CreateUnlockField("ShieldFrozen", RewardType.IceShield),
        CreateUnlockField("ShieldFire", RewardType.FireShield),
        CreateUnlockField("BombPlus", RewardType.ThunderBomb),
        .. WingFields.Select(static (field, i) => CreateUnlockField(field, NumberedRewards.FindWings(i + 2))),
        .. CreateNumberedFields(
            "SkinDrone",
            first: 1,
            last: 10,
            static (granter, drone, skin, token) =>
            {
                PlayerHangar.SetDroneSkinOwned(drone, skin, 1, DroneUnlockType.GiftCode, token);
                granter.AddShownReward(NumberedRewards.FindDroneSkin(drone, 2), 1);
            }
        ),
        .. CreateNumberedFields(
            "LevelShip",
            first: 1,
            last: GameNumbers.ShipCount,
            static (_, ship, value, _) => ProtectedData.Set(SaveKeys.ShipExpertExperience + ship, value)
        ),
        .. CreateNumberedFields(
            "TwinPower",
            first: 1,
            last: GameNumbers.ShipCount,
            static (_, ship, value, _) => PlayerHangar.SetTwinPowerOwned(ship, value == 1)
        ),
        CreateCountedField("energyPilotPack", RewardType.PilotRecharge),
        ("pilot", static (_, pilot, token) => PilotManager.SetOwnedState(pilot, 1, PilotSource.Handle, token)),
        CreateCountedField("energy", RewardType.Energy),
        CreateCostumeField("cosHalloween", costume: 1, "Festive"),
        CreateCostumeField("cosWorldCup", costume: 2, "Sport"),
        CreateCostumeField("cosChristmas", costume: 3, "Winter"),
        CreateCountedField("hextechKeyPiece", RewardType.GoldenKeyPiece),
        CreateCountedField("hextechKey", RewardType.GoldenKey),
        CreateCountedField("hextechChest", RewardType.GoldenChest),
    ];

    /// <summary>A field with an amount. A negative amount takes the item away.</summary>
    static (string, FieldGranter) CreateCountedField(string field, RewardType id) =>
        (
            field,
            (granter, value, token) =>
            {
                Rewards.AddOrRemove(id, value, TransactionSource.GiftCode, token);
                granter.AddShownReward(id, value);
            }
        );

    /// <summary>A field for an item that can be owned only once. Any value unlocks it.</summary>
    static (string, FieldGranter) CreateUnlockField(string field, RewardType id) =>
        (
            field,
            (granter, _, token) =>
            {
                Rewards.Grant(id, 1, TransactionSource.GiftCode, token);
                granter.AddShownReward(id, 0);
            }
        );

    /// <summary>Several fields that differ only in the number at the end of their names.</summary>
    static IEnumerable<(string, FieldGranter)> CreateNumberedFields(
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
    static (string, FieldGranter) CreateCostumeField(string field, int costume, string occasion) =>
        (
            field,
            (granter, ship, _) =>
            {
                PlayerHangar.SetCostumeOwned(ship, costume, true);
                if (NumberedRewards.FindCostume(ship, occasion) is var reward and not RewardType.None)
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
