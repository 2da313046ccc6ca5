/*
 * Records what the player gains, unlocks, upgrades and spends, as one change per call. The methods
 * alter no balance and take the amounts as given. Crystals and pieces share LogAmountChange; the
 * others pass a kind and short keys straight to LogChange, which drops the change if no save is
 * open, the log is off or the first level is not reached, and otherwise numbers, serialises and
 * queues it. Kinds and keys are what the server receives, so renaming one changes the upload. Keys
 * within one call must differ, because SerializeDetails builds a dictionary from them and a
 * duplicate throws.
 */
namespace Vantorix.Game;

// Changes of resources and items that the player earns, buys and spends.
public partial class ProfileChangeLog
{
    /// <param name="description">Says more about the source, if there is more to say.</param>
    public void LogCrystalsEarned(
        int amount,
        CrystalSource source,
        string description,
        int amountBefore,
        int amountAfter,
        TransactionSource transaction,
        string? bindingToken
    ) =>
        LogAmountChange(
            "ObtainCrystal",
            amount,
            source,
            description,
            amountBefore,
            amountAfter,
            transaction,
            bindingToken
        );

    /// <summary>
    /// The use goes out under "sr", the key that holds the source when crystals are earned, so the
    /// kind must be read first. The empty description still sends "ai", which keeps the same seven
    /// keys for both directions.
    /// </summary>
    public void LogCrystalsSpent(
        int amount,
        CrystalUse use,
        int amountBefore,
        int amountAfter,
        TransactionSource transaction,
        string? bindingToken
    ) => LogAmountChange("SpendCrystal", amount, use, "", amountBefore, amountAfter, transaction, bindingToken);

    /// <summary>
    /// The amounts are not checked against each other. With 40 pieces before, 10 earned and 50
    /// after, the details hold "pa" 40, "am" 10 and "ta" 50.
    /// </summary>
    public void LogPiecesEarned(
        int amount,
        PieceSource source,
        int amountBefore,
        int amountAfter,
        TransactionSource transaction,
        string? bindingToken
    ) => LogAmountChange("ObtainPiece", amount, source, "", amountBefore, amountAfter, transaction, bindingToken);

    /// <summary>
    /// The use is a PieceSource as well, so the same numbers serve both directions. Enums are
    /// stored as numbers, and queued changes survive a restart, so renumbering the members would
    /// alter the meaning of changes still waiting.
    /// </summary>
    public void LogPiecesSpent(
        int amount,
        PieceSource use,
        int amountBefore,
        int amountAfter,
        TransactionSource transaction,
        string? bindingToken
    ) => LogAmountChange("SpendPiece", amount, use, "", amountBefore, amountAfter, transaction, bindingToken);

    /// <summary>Logs that the player has earned or spent crystals or ship pieces.</summary>
    void LogAmountChange(
        string kind,
        int amount,
        Enum sourceOrUse,
        string description,
        int amountBefore,
        int amountAfter,
        TransactionSource transaction,
        string? bindingToken
    ) =>
        LogChange(
            kind,
            ("am", amount),
            ("sr", sourceOrUse),
            ("ta", amountAfter),
            ("ai", description),
            ("bt", bindingToken),
            ("pa", amountBefore),
            ("ssr", transaction)
        );

    /// <summary>
    /// Sends the total after but none before, so unlike crystals and pieces these details have no
    /// "pa".
    /// </summary>
    public void LogChests(
        ChestType chest,
        int amount,
        ChestSource source,
        int amountAfter,
        TransactionSource transaction,
        string? bindingToken
    ) =>
        LogChange(
            "ObtainChest",
            ("ct", chest),
            ("am", amount),
            ("sr", source),
            ("ta", amountAfter),
            ("bt", bindingToken),
            ("ssr", transaction)
        );

    /// <summary>
    /// Here "st" is the stone, while in the ship methods it is the ship. A key has a meaning only
    /// together with its kind.
    /// </summary>
    public void LogEvolveStones(int stone, int amount, TransactionSource transaction, string? bindingToken) =>
        LogChange("AddEvolveStone", ("st", stone), ("am", amount), ("bt", bindingToken), ("ssr", transaction));

    /// <summary>
    /// A null event name does not drop the key: "en" is serialised as null. The same holds for a
    /// null binding token.
    /// </summary>
    public void LogEventCoins(
        int amount,
        string? eventName,
        EventCoinSource source,
        TransactionSource transaction,
        string? bindingToken
    ) =>
        LogChange(
            "AddEventCoin",
            ("am", amount),
            ("en", eventName),
            ("es", source),
            ("ssr", transaction),
            ("bt", bindingToken)
        );

    /// <summary>
    /// No total is sent, before or after, so the tickets owned can't be read from this change
    /// alone.
    /// </summary>
    public void LogDroneTickets(int amount, TransactionSource transaction, string? bindingToken) =>
        LogChange("AddDroneTicket", ("am", amount), ("bt", bindingToken), ("ssr", transaction));

    /// <param name="eventVersion">See <see cref="EventRuns.BigEventVersion"/>.</param>
    public void LogEventBoardPoints(
        int amount,
        int eventVersion,
        int slot,
        TransactionSource transaction,
        string? bindingToken
    ) =>
        LogChange(
            "AddSlotEventProgress",
            ("am", amount),
            ("v", eventVersion),
            ("si", slot),
            ("ssr", transaction),
            ("bt", bindingToken)
        );

    /// <inheritdoc cref="LogEventBoardPoints"/>
    public void LogEventBoardReset(int eventVersion, int slot, TransactionSource transaction) =>
        LogChange("ClearSlotEventProgress", ("v", eventVersion), ("si", slot), ("ssr", transaction));

    /// <summary>
    /// The reverse of LogChests: the amount before is sent, but not the amount after.
    /// </summary>
    public void LogResourceChange(
        RewardType resource,
        int amount,
        int amountBefore,
        TransactionSource transaction,
        string? bindingToken
    ) =>
        LogChange(
            "AddResource",
            ("tg", resource),
            ("am", amount),
            ("pa", amountBefore),
            ("bt", bindingToken),
            ("ssr", transaction)
        );

    /// <summary>
    /// Names the resource paid with under "rt". Ships bought as a store product have their own
    /// kind, in LogShipPurchase.
    /// </summary>
    public void LogShipUnlocked(int ship, ResourceType paidWith, string? bindingToken) =>
        LogChange("UnlockShip", ("st", ship), ("rt", paidWith), ("bt", bindingToken));

    /// <summary>
    /// The product ID under "sk" takes the place of "rt" in LogShipUnlocked.
    /// </summary>
    public void LogShipPurchase(int ship, string? productId, string? bindingToken) =>
        LogChange("UnlockShipIap", ("st", ship), ("sk", productId), ("bt", bindingToken));

    /// <summary>
    /// The power is sent as passed, without the old value, so the size of a step shows only by
    /// comparison with an earlier change.
    /// </summary>
    public void LogShipPowerUpgrade(int ship, int power, string? bindingToken) =>
        LogChange("UpgradeShipPower", ("st", ship), ("sp", power), ("bt", bindingToken));

    /// <summary>
    /// The kind and "sb" differ from the C# names. Keep the strings when renaming the method or its
    /// parameter.
    /// </summary>
    public void LogShipLimitUpgrade(int ship, int limitLevel, string? bindingToken) =>
        LogChange("UpgradeShipBullet", ("st", ship), ("sb", limitLevel), ("bt", bindingToken));

    public void LogShipEvolved(int ship, int evolveStage, string? bindingToken) =>
        LogChange("EvolveShip", ("st", ship), ("se", evolveStage), ("bt", bindingToken));

    /// <param name="hasNoToken">
    /// Whether the caller had no binding token, so that this one was only created for the log.
    /// </param>
    public void LogShipSkinUnlocked(
        int ship,
        int skin,
        SkinUnlockType unlockType,
        string? bindingToken,
        bool hasNoToken
    ) =>
        LogChange(
            "UnlockShipSkin",
            ("st", ship),
            ("si", skin),
            ("ut", unlockType),
            ("bt", bindingToken),
            ("td", hasNoToken)
        );

    /// <summary>
    /// The power of a skin goes under "ss", not under "sp" as for the ship itself.
    /// </summary>
    public void LogShipSkinUpgrade(int ship, int skin, int power, string? bindingToken) =>
        LogChange("UpgradeShipSkin", ("st", ship), ("si", skin), ("ss", power), ("bt", bindingToken));

    /// <summary>
    /// Carries no level, so two promotions of one skin differ only in token, sequence number and
    /// the other general fields.
    /// </summary>
    public void LogShipSkinPromotion(int ship, int skin, string? bindingToken) =>
        LogChange("PromotionShipSkin", ("st", ship), ("si", skin), ("bt", bindingToken));

    public void LogDroneUnlocked(int drone, ResourceType paidWith, string? bindingToken) =>
        LogChange("UnlockDrone", ("di", drone), ("rt", paidWith), ("bt", bindingToken));

    /// <summary>
    /// Unlike a ship upgrade, this also sends the resource paid with. The drone goes under "di",
    /// but "sp" is shared with ships.
    /// </summary>
    public void LogDroneUpgrade(int drone, ResourceType paidWith, int power, string? bindingToken) =>
        LogChange("UpgradeDrone", ("di", drone), ("rt", paidWith), ("sp", power), ("bt", bindingToken));

    /// <summary>
    /// The unlock type goes under "du", where ship skins use "ut".
    /// </summary>
    public void LogDroneSkinUnlocked(int drone, int skin, DroneUnlockType unlockType, string? bindingToken) =>
        LogChange("UnlockDroneSkin", ("di", drone), ("si", skin), ("du", unlockType), ("bt", bindingToken));

    /// <summary>
    /// The third key for a power: "ds" here, "ss" for ship skins, "sp" for ships and drones.
    /// </summary>
    public void LogDroneSkinUpgrade(int drone, int skin, int power, string? bindingToken) =>
        LogChange("UpgradeDroneSkin", ("di", drone), ("si", skin), ("ds", power), ("bt", bindingToken));

    public void LogDroneSkinPromotion(int drone, int skin, string? bindingToken) =>
        LogChange("PromotionDroneSkin", ("di", drone), ("si", skin), ("bt", bindingToken));

    /// <summary>
    /// Talents and pilots both send level and source as "lv" and "sr"; only the first key differs,
    /// "ti" here and "pi" there.
    /// </summary>
    public void LogTalentEarned(TalentId talent, int level, TalentSource source, string? bindingToken) =>
        LogChange("ObtainTalent", ("ti", talent), ("lv", level), ("sr", source), ("bt", bindingToken));

    public void LogPilotEarned(int pilot, int level, PilotSource source, string? bindingToken) =>
        LogChange("ObtainPilot", ("pi", pilot), ("lv", level), ("sr", source), ("bt", bindingToken));

    /// <summary>
    /// Takes no binding token, so "bt" is absent rather than null. The rarity goes under "lv",
    /// which holds the level for talents and pilots.
    /// </summary>
    public void LogExpertItemEarned(OwnedExpertItem item, ItemSource source) =>
        LogChange("ObtainExpertItem", ("ei", item.Id), ("lv", item.Rarity), ("sr", source));

    public void LogStoneFusion(int stone, string? bindingToken) =>
        LogChange("FusionStone", ("id", stone), ("bt", bindingToken));

    /// <summary>
    /// Says only that a transfer took place. The stones involved are not part of the details.
    /// </summary>
    public void LogStoneTransfer(string? bindingToken) => LogChange("TransferStone", ("bt", bindingToken));

    // Golden ships, which the server knows as "Hextech".

    /// <summary>Logs a change of the items from which golden ships are built, or of overload orbs.</summary>
    public void LogGoldenShipItem(
        RewardType item,
        int amount,
        int amountAfter,
        TransactionSource transaction,
        string? bindingToken
    ) =>
        LogChange(
            "HextechAddItem",
            ("am", amount),
            ("ta", amountAfter),
            ("ssr", transaction),
            ("bt", bindingToken),
            ("tg", item)
        );

    /// <summary>The log counts these ships from 0, unlike all others.</summary>
    public void LogGoldenShipCrafted(int ship, string? bindingToken) =>
        LogChange("HextechCraftShip", ("st", ship - 1), ("ht", 0), ("bt", bindingToken));

    public void LogGoldenShipKeyCrafted(string? bindingToken) => LogChange("HextechCraftKey", ("bt", bindingToken));

    /// <summary>
    /// The array is serialised before LogChange returns, so the caller may reuse it afterwards.
    /// Parts 3 and 7 become "pt":[3,7].
    /// </summary>
    public void LogGoldenShipPartsMerged(int[] parts, string? bindingToken) =>
        LogChange("HextechMergePart", ("pt", parts), ("bt", bindingToken));

    /// <summary>
    /// How the chest was opened goes under "sr", where LogChests puts the source of a chest.
    /// </summary>
    public void LogGoldenChestOpened(ChestType chest, ChestOpening opening, string? bindingToken) =>
        LogChange("OpenChestSS", ("ct", chest), ("sr", opening), ("bt", bindingToken));
}
