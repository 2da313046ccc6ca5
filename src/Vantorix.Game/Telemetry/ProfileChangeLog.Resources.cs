using Key = Vantorix.Game.ProfileLogParameter;
using Kind = Vantorix.Game.ProfileLogMessageKind;

namespace Vantorix.Game;

// Messages of the profile log about resources and items. ProfileLogParameter explains their keys.
// The binding token is the same for all changes caused by one action.
public partial class ProfileChangeLog
{
    public void LogCrystalsEarned(
        int amount,
        CrystalSource source,
        int amountAfter,
        string? actionId,
        string? bindingToken,
        int amountBefore,
        TransactionSource transaction
    ) =>
        LogAmountChange(
            Kind.ObtainCrystal,
            amount,
            source,
            amountAfter,
            actionId,
            bindingToken,
            amountBefore,
            transaction
        );

    public void LogCrystalsSpent(
        int amount,
        CrystalUse use,
        int amountAfter,
        string? actionId,
        string? bindingToken,
        int amountBefore,
        TransactionSource transaction
    ) =>
        LogAmountChange(Kind.SpendCrystal, amount, use, amountAfter, actionId, bindingToken, amountBefore, transaction);

    public void LogPiecesEarned(
        int amount,
        PieceSource source,
        int amountAfter,
        string? actionId,
        string? bindingToken,
        int amountBefore,
        TransactionSource transaction
    ) =>
        LogAmountChange(
            Kind.ObtainPiece,
            amount,
            source,
            amountAfter,
            actionId,
            bindingToken,
            amountBefore,
            transaction
        );

    public void LogPiecesSpent(
        int amount,
        PieceSource use,
        int amountAfter,
        string? actionId,
        string? bindingToken,
        int amountBefore,
        TransactionSource transaction
    ) => LogAmountChange(Kind.SpendPiece, amount, use, amountAfter, actionId, bindingToken, amountBefore, transaction);

    /// <summary>Logs that the player has earned or spent crystals or ship pieces.</summary>
    void LogAmountChange(
        Kind kind,
        int amount,
        Enum sourceOrUse,
        int amountAfter,
        string? actionId,
        string? bindingToken,
        int amountBefore,
        TransactionSource transaction
    ) =>
        LogChange(
            kind,
            (Key.am, amount),
            (Key.sr, sourceOrUse),
            (Key.ta, amountAfter),
            (Key.ai, actionId),
            (Key.bt, bindingToken),
            (Key.pa, amountBefore),
            (Key.ssr, transaction)
        );

    public void LogChestsEarned(
        ChestType chest,
        int amount,
        ChestSource source,
        int amountAfter,
        string? bindingToken,
        TransactionSource transaction
    ) =>
        LogChange(
            Kind.ObtainChest,
            (Key.ct, chest),
            (Key.am, amount),
            (Key.sr, source),
            (Key.ta, amountAfter),
            (Key.bt, bindingToken),
            (Key.ssr, transaction)
        );

    public void LogEvolveStones(int stone, int amount, string? bindingToken, TransactionSource transaction) =>
        LogChange(
            Kind.AddEvolveStone,
            (Key.st, stone),
            (Key.am, amount),
            (Key.bt, bindingToken),
            (Key.ssr, transaction)
        );

    public void LogEventCoins(
        int amount,
        string? eventName,
        EventCoinSource source,
        TransactionSource transaction,
        string? bindingToken
    ) =>
        LogChange(
            Kind.AddEventCoin,
            (Key.am, amount),
            (Key.en, eventName),
            (Key.es, source),
            (Key.ssr, transaction),
            (Key.bt, bindingToken)
        );

    public void LogDroneTickets(int amount, string? bindingToken, TransactionSource transaction) =>
        LogChange(Kind.AddDroneTicket, (Key.am, amount), (Key.bt, bindingToken), (Key.ssr, transaction));

    public void LogEventBoardPoints(
        int amount,
        int version,
        int slot,
        TransactionSource transaction,
        string? bindingToken
    ) =>
        LogChange(
            Kind.AddSlotEventProgress,
            (Key.am, amount),
            (Key.v, version),
            (Key.si, slot),
            (Key.ssr, transaction),
            (Key.bt, bindingToken)
        );

    public void LogEventBoardReset(int version, int slot, TransactionSource transaction) =>
        LogChange(Kind.ClearSlotEventProgress, (Key.v, version), (Key.si, slot), (Key.ssr, transaction));

    public void LogResourceChange(
        RewardType resource,
        int amount,
        int amountBefore,
        string? bindingToken,
        TransactionSource transaction
    ) =>
        LogChange(
            Kind.AddResource,
            (Key.tg, resource),
            (Key.am, amount),
            (Key.pa, amountBefore),
            (Key.bt, bindingToken),
            (Key.ssr, transaction)
        );

    public void LogGoldenShipItem(
        int amount,
        int amountAfter,
        TransactionSource transaction,
        string? bindingToken,
        RewardType item
    ) =>
        LogChange(
            Kind.HextechAddItem,
            (Key.am, amount),
            (Key.ta, amountAfter),
            (Key.ssr, transaction),
            (Key.bt, bindingToken),
            (Key.tg, item)
        );

    public void LogGoldenShipKeyPieces(
        int amount,
        int amountAfter,
        TransactionSource transaction,
        string? bindingToken
    ) => LogGoldenShipItem(amount, amountAfter, transaction, bindingToken, RewardType.GoldenKeyPiece);

    public void LogGoldenShipKeys(int amount, int amountAfter, TransactionSource transaction, string? bindingToken) =>
        LogGoldenShipItem(amount, amountAfter, transaction, bindingToken, RewardType.GoldenKey);

    public void LogGoldenShipChests(int amount, int amountAfter, TransactionSource transaction, string? bindingToken) =>
        LogGoldenShipItem(amount, amountAfter, transaction, bindingToken, RewardType.GoldenChest);

    public void LogGoldenShipParts(
        RewardType part,
        int amount,
        int amountAfter,
        TransactionSource transaction,
        string? bindingToken
    ) => LogGoldenShipItem(amount, amountAfter, transaction, bindingToken, part);

    public void LogShipUnlocked(int ship, ResourceType paidWith, string? bindingToken) =>
        LogChange(Kind.UnlockShip, (Key.st, ship), (Key.rt, paidWith), (Key.bt, bindingToken));

    public void LogShipPurchase(int ship, string? productId, string? bindingToken) =>
        LogChange(Kind.UnlockShipIap, (Key.st, ship), (Key.sk, productId), (Key.bt, bindingToken));

    public void LogShipPowerUpgrade(int ship, int power, string? bindingToken) =>
        LogChange(Kind.UpgradeShipPower, (Key.st, ship), (Key.sp, power), (Key.bt, bindingToken));

    public void LogShipLimitUpgrade(int ship, int limitLevel, string? bindingToken) =>
        LogChange(Kind.UpgradeShipBullet, (Key.st, ship), (Key.sb, limitLevel), (Key.bt, bindingToken));

    public void LogShipEvolved(int ship, int evolveStage, string? bindingToken) =>
        LogChange(Kind.EvolveShip, (Key.st, ship), (Key.se, evolveStage), (Key.bt, bindingToken));

    public void LogShipSkinUnlocked(
        int ship,
        int skin,
        SkinUnlockType unlockType,
        string? bindingToken,
        bool hasNoToken
    ) =>
        LogChange(
            Kind.UnlockShipSkin,
            (Key.st, ship),
            (Key.si, skin),
            (Key.ut, unlockType),
            (Key.bt, bindingToken),
            (Key.td, hasNoToken)
        );

    public void LogShipSkinUpgrade(int ship, int skin, int power, string? bindingToken) =>
        LogChange(Kind.UpgradeShipSkin, (Key.st, ship), (Key.si, skin), (Key.ss, power), (Key.bt, bindingToken));

    public void LogShipSkinPromotion(int ship, int skin, string? bindingToken) =>
        LogChange(Kind.PromotionShipSkin, (Key.st, ship), (Key.si, skin), (Key.bt, bindingToken));

    public void LogDroneUnlocked(int drone, ResourceType paidWith, string? bindingToken) =>
        LogChange(Kind.UnlockDrone, (Key.di, drone), (Key.rt, paidWith), (Key.bt, bindingToken));

    public void LogDroneUpgrade(int drone, ResourceType paidWith, int power, string? bindingToken) =>
        LogChange(Kind.UpgradeDrone, (Key.di, drone), (Key.rt, paidWith), (Key.sp, power), (Key.bt, bindingToken));

    public void LogDroneSkinUnlocked(int drone, int skin, DroneUnlockType unlockType, string? bindingToken) =>
        LogChange(Kind.UnlockDroneSkin, (Key.di, drone), (Key.si, skin), (Key.du, unlockType), (Key.bt, bindingToken));

    public void LogDroneSkinUpgrade(int drone, int skin, int power, string? bindingToken) =>
        LogChange(Kind.UpgradeDroneSkin, (Key.di, drone), (Key.si, skin), (Key.ds, power), (Key.bt, bindingToken));

    public void LogDroneSkinPromotion(int drone, int skin, string? bindingToken) =>
        LogChange(Kind.PromotionDroneSkin, (Key.di, drone), (Key.si, skin), (Key.bt, bindingToken));

    public void LogTalentEarned(TalentId talent, int level, TalentSource source, string? bindingToken) =>
        LogChange(Kind.ObtainTalent, (Key.ti, talent), (Key.lv, level), (Key.sr, source), (Key.bt, bindingToken));

    public void LogPilotEarned(int pilot, int ownedState, PilotSource source, string? bindingToken) =>
        LogChange(Kind.ObtainPilot, (Key.pi, pilot), (Key.lv, ownedState), (Key.sr, source), (Key.bt, bindingToken));

    public void LogExpertItemEarned(OwnedExpertItem item, ItemSource source) =>
        LogChange(Kind.ObtainExpertItem, (Key.ei, item.Id), (Key.lv, item.Rarity), (Key.sr, source));

    /// <summary>Unlike in the other messages, the ship is logged as an index from 0.</summary>
    public void LogGoldenShipCrafted(int ship, string? bindingToken) =>
        LogChange(Kind.HextechCraftShip, (Key.st, ship - 1), (Key.ht, 0), (Key.bt, bindingToken));

    public void LogGoldenShipKeyCrafted(string? bindingToken) =>
        LogChange(Kind.HextechCraftKey, (Key.bt, bindingToken));

    public void LogGoldenShipPartsMerged(int[] parts, string? bindingToken) =>
        LogChange(Kind.HextechMergePart, (Key.pt, parts), (Key.bt, bindingToken));

    public void LogGoldenChestOpened(ChestType chest, ChestOpening opening, string? bindingToken) =>
        LogChange(Kind.OpenChestSS, (Key.ct, chest), (Key.sr, opening), (Key.bt, bindingToken));

    public void LogStoneFusion(int stone, string? bindingToken) =>
        LogChange(Kind.FusionStone, (Key.id, stone), (Key.bt, bindingToken));

    public void LogStoneTransfer(string? bindingToken) => LogChange(Kind.TransferStone, (Key.bt, bindingToken));
}
