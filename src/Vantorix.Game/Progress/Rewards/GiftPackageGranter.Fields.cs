namespace Vantorix.Game;

// The items of a package are a JSON object, such as {"gold": 500, "Drone3": 1}. This is the table of all its fields,
// with what each of them grants. The fields keep their misspelt names, because stored packages contain them.
public static partial class GiftPackageGranter
{
    /// <summary>Grants what a field stands for. Not called if its value is 0.</summary>
    /// <param name="items">All fields of the package, for those that need a second one.</param>
    /// <param name="rewards">What the player will see. Not every field adds something to it.</param>
    delegate void FieldGranter(GiftPackageItems items, int value, RewardList rewards);

    /// <summary>Grants what a field with a number in its name stands for, such as "Drone3".</summary>
    delegate void NumberedFieldGranter(int number, int value, RewardList rewards);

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
        .. CreateNumberedFields("Sung", first: 4, last: 14, static (ship, _, _) => Ships.Unlock(ship)),
        CreateCountedField("piece", RewardType.ShipPiece),
        CreateCountedField("normalChest", RewardType.NormalChest),
        CreateCountedField("epicChest", RewardType.EpicChest),
        CreateCountedField("mythicalChest", RewardType.MythicalChest),
        CreateCountedField("ticket", RewardType.DroneTicket),
        .. Enumerable
            .Range(1, 10)
            .Select(static kind => CreateCountedField("Stone" + kind, StoneStock.GetReward(kind))),
        ("level", static (_, level, _) => SetLevel(level)),
        ("VipPoint", static (items, points, _) => SetVip(level: items["Vip"], points)),
        .. CreateNumberedFields(
            "Drone",
            first: 1,
            last: 10,
            static (drone, _, rewards) =>
            {
                PlayerHangar.SetDroneOwned(drone);
                rewards.AddGranted(NumberedRewards.FindDroneSkin(drone, 1), 1);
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
            static (drone, skin, rewards) =>
            {
                PlayerHangar.UnlockDroneSkin(drone, skin, DroneUnlockType.GiftCode, rewards.BindingToken);
                rewards.AddGranted(NumberedRewards.FindDroneSkin(drone, 2), 1);
            }
        ),
        .. CreateNumberedFields(
            "LevelShip",
            first: 1,
            last: GameNumbers.ShipCount,
            static (ship, experience, _) => ProtectedData.Set(SaveKeys.ShipExpertExperience + ship, experience)
        ),
        .. CreateNumberedFields(
            "TwinPower",
            first: 1,
            last: GameNumbers.ShipCount,
            static (ship, isOwned, _) => PlayerHangar.SetTwinPowerOwned(ship, isOwned == 1)
        ),
        CreateCountedField("energyPilotPack", RewardType.PilotRecharge),
        (
            "pilot",
            static (_, pilot, rewards) => PilotManager.SetOwned(pilot, true, PilotSource.Handle, rewards.BindingToken)
        ),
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
            (_, amount, rewards) =>
            {
                Rewards.AddOrRemove(id, amount, TransactionSource.GiftCode, rewards.BindingToken);
                rewards.AddGranted(id, amount);
            }
        );

    /// <summary>A field for an item that can be owned only once. Any value unlocks it.</summary>
    static (string, FieldGranter) CreateUnlockField(string field, RewardType id) =>
        (
            field,
            (_, _, rewards) =>
            {
                Rewards.Grant(id, 1, TransactionSource.GiftCode, rewards.BindingToken);
                rewards.AddGranted(id, 0);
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
            yield return (field + number, (_, value, rewards) => grant(number, value, rewards));
    }

    /// <summary>
    /// A field for a ship's costume. Its value is the number of the ship. Only some costumes have a reward id, and thus
    /// an icon to show.
    /// </summary>
    static (string, FieldGranter) CreateCostumeField(string field, int costume, string occasion) =>
        (
            field,
            (_, ship, rewards) =>
            {
                PlayerHangar.SetCostumeOwned(ship, costume, true);
                if (NumberedRewards.FindCostume(ship, occasion) is var reward and not RewardType.None)
                    rewards.AddGranted(reward, 0);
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
