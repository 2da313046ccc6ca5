using K = Vantorix.Game.ProfileLogParameter;
using M = Vantorix.Game.ProfileLogMessageKind;

namespace Vantorix.Game;

// Messages of the profile log about resources and items.
public partial class ProfileChangeLog
{
    public void LogCrystalsEarned(
        int amount,
        CrystalSource source,
        int totalAmount,
        string? actionId,
        string? bindingToken,
        int prechangeAmount,
        TransactionSource sourceTransaction
    ) =>
        LogChange(
            M.ObtainCrystal,
            (K.am, amount),
            (K.sr, source),
            (K.ta, totalAmount),
            (K.ai, actionId),
            (K.bt, bindingToken),
            (K.pa, prechangeAmount),
            (K.ssr, sourceTransaction)
        );

    public void LogCrystalsSpent(
        int amount,
        CrystalUse source,
        int totalAmount,
        string? actionId,
        string? bindingToken,
        int prechangeAmount,
        TransactionSource sourceTransaction
    ) =>
        LogChange(
            M.SpendCrystal,
            (K.am, amount),
            (K.sr, source),
            (K.ta, totalAmount),
            (K.ai, actionId),
            (K.bt, bindingToken),
            (K.pa, prechangeAmount),
            (K.ssr, sourceTransaction)
        );

    public void LogPiecesEarned(
        int amount,
        PieceSource source,
        int totalAmount,
        string? actionId,
        string? bindingToken,
        int prechangeAmount,
        TransactionSource sourceTransaction
    ) =>
        LogChange(
            M.ObtainPiece,
            (K.am, amount),
            (K.sr, source),
            (K.ta, totalAmount),
            (K.ai, actionId),
            (K.bt, bindingToken),
            (K.pa, prechangeAmount),
            (K.ssr, sourceTransaction)
        );

    public void LogPiecesSpent(
        int amount,
        PieceSource source,
        int totalAmount,
        string? actionId,
        string? bindingToken,
        int prechangeAmount,
        TransactionSource sourceTransaction
    ) =>
        LogChange(
            M.SpendPiece,
            (K.am, amount),
            (K.sr, source),
            (K.ta, totalAmount),
            (K.ai, actionId),
            (K.bt, bindingToken),
            (K.pa, prechangeAmount),
            (K.ssr, sourceTransaction)
        );

    public void LogChestsEarned(
        ChestType stoneType,
        int amount,
        ChestSource source,
        int totalAmount,
        string? bindingToken,
        TransactionSource sourceTransaction
    ) =>
        LogChange(
            M.ObtainChest,
            (K.ct, stoneType),
            (K.am, amount),
            (K.sr, source),
            (K.ta, totalAmount),
            (K.bt, bindingToken),
            (K.ssr, sourceTransaction)
        );

    public void LogEvolveStones(int ship, int amount, string? bindingToken, TransactionSource sourceTransaction) =>
        LogChange(M.AddEvolveStone, (K.st, ship), (K.am, amount), (K.bt, bindingToken), (K.ssr, sourceTransaction));

    public void LogEventCoins(
        int value,
        string? eventName,
        EventCoinSource source,
        TransactionSource sourceTransaction,
        string? bindingToken
    ) =>
        LogChange(
            M.AddEventCoin,
            (K.am, value),
            (K.en, eventName),
            (K.es, source),
            (K.ssr, sourceTransaction),
            (K.bt, bindingToken)
        );

    public void LogDroneTickets(int value, string? bindingToken, TransactionSource sourceTransaction) =>
        LogChange(M.AddDroneTicket, (K.am, value), (K.bt, bindingToken), (K.ssr, sourceTransaction));

    public void LogSlotEventProgress(
        int value,
        int version,
        int slotId,
        TransactionSource sourceTransaction,
        string? bindingToken
    ) =>
        LogChange(
            M.AddSlotEventProgress,
            (K.am, value),
            (K.v, version),
            (K.si, slotId),
            (K.ssr, sourceTransaction),
            (K.bt, bindingToken)
        );

    public void LogSlotEventReset(int version, int slotId, TransactionSource sourceTransaction) =>
        LogChange(M.ClearSlotEventProgress, (K.v, version), (K.si, slotId), (K.ssr, sourceTransaction));

    public void LogResourceChange(
        RewardType target,
        int value,
        int prechangeAmount,
        string? bindingToken,
        TransactionSource sourceTrans
    ) =>
        LogChange(
            M.AddResource,
            (K.tg, target),
            (K.am, value),
            (K.pa, prechangeAmount),
            (K.bt, bindingToken),
            (K.ssr, sourceTrans)
        );

    public void LogGoldenShipItem(
        int amount,
        int totalAmount,
        TransactionSource source,
        string? bindingToken,
        RewardType item
    ) =>
        LogChange(
            M.HextechAddItem,
            (K.am, amount),
            (K.ta, totalAmount),
            (K.ssr, source),
            (K.bt, bindingToken),
            (K.tg, item)
        );

    public void LogGoldenShipKeyPieces(int amount, int totalAmount, TransactionSource source, string? bindingToken) =>
        LogGoldenShipItem(amount, totalAmount, source, bindingToken, RewardType.HEXTECH_KEY_PIECE);

    public void LogGoldenShipKeys(int amount, int totalAmount, TransactionSource source, string? bindingToken) =>
        LogGoldenShipItem(amount, totalAmount, source, bindingToken, RewardType.HEXTECH_KEY);

    public void LogGoldenShipChests(int amount, int totalAmount, TransactionSource source, string? bindingToken) =>
        LogGoldenShipItem(amount, totalAmount, source, bindingToken, RewardType.HEXTECH_CHEST);

    public void LogGoldenShipParts(
        RewardType part,
        int amount,
        int totalAmount,
        TransactionSource source,
        string? bindingToken
    ) => LogGoldenShipItem(amount, totalAmount, source, bindingToken, part);

    public void LogShipUnlocked(ShipNumber shipType, ResourceType rsrcType, string? bindingToken) =>
        LogChange(M.UnlockShip, (K.st, shipType), (K.rt, rsrcType), (K.bt, bindingToken));

    public void LogShipPurchase(ShipNumber shipType, string? iapSku, string? bindingToken) =>
        LogChange(M.UnlockShipIap, (K.st, shipType), (K.sk, iapSku), (K.bt, bindingToken));

    public void LogShipPowerUpgrade(ShipNumber shipType, int power, string? bindingToken) =>
        LogChange(M.UpgradeShipPower, (K.st, shipType), (K.sp, power), (K.bt, bindingToken));

    public void LogShipBulletUpgrade(ShipNumber shipType, int bullet, string? bindingToken) =>
        LogChange(M.UpgradeShipBullet, (K.st, shipType), (K.sb, bullet), (K.bt, bindingToken));

    public void LogShipEvolved(ShipNumber shipType, int evolveLevel, string? bindingToken) =>
        LogChange(M.EvolveShip, (K.st, shipType), (K.se, evolveLevel), (K.bt, bindingToken));

    public void LogShipSkinUnlocked(
        ShipNumber shipType,
        int skinIndex,
        SkinUnlockType unlockType,
        string? bindingToken,
        bool isTodo
    ) =>
        LogChange(
            M.UnlockShipSkin,
            (K.st, shipType),
            (K.si, skinIndex),
            (K.ut, unlockType),
            (K.bt, bindingToken),
            (K.td, isTodo)
        );

    public void LogShipSkinUpgrade(ShipNumber shipType, int skinIndex, int skinPower, string? bindingToken) =>
        LogChange(M.UpgradeShipSkin, (K.st, shipType), (K.si, skinIndex), (K.ss, skinPower), (K.bt, bindingToken));

    public void LogShipSkinPromotion(int shipType, int skinIndex, string? bindingToken) =>
        LogChange(M.PromotionShipSkin, (K.st, shipType), (K.si, skinIndex), (K.bt, bindingToken));

    public void LogDroneUnlocked(int droneIndex, ResourceType resourceType, string? bindingToken) =>
        LogChange(M.UnlockDrone, (K.di, droneIndex), (K.rt, resourceType), (K.bt, bindingToken));

    public void LogDroneUpgrade(int droneIndex, ResourceType resourceType, int power, string? bindingToken) =>
        LogChange(M.UpgradeDrone, (K.di, droneIndex), (K.rt, resourceType), (K.sp, power), (K.bt, bindingToken));

    public void LogDroneSkinUnlocked(int droneIndex, int skinIndex, DroneUnlockType unlockType, string? bindingToken) =>
        LogChange(M.UnlockDroneSkin, (K.di, droneIndex), (K.si, skinIndex), (K.du, unlockType), (K.bt, bindingToken));

    public void LogDroneSkinUpgrade(int droneIndex, int skinIndex, int power, string? bindingToken) =>
        LogChange(M.UpgradeDroneSkin, (K.di, droneIndex), (K.si, skinIndex), (K.ds, power), (K.bt, bindingToken));

    public void LogDroneSkinPromotion(int droneIndex, int skinIndex, string? bindingToken) =>
        LogChange(M.PromotionDroneSkin, (K.di, droneIndex), (K.si, skinIndex), (K.bt, bindingToken));

    public void LogTalentEarned(TalentId talentId, int level, TalentSource source, string? bindingToken) =>
        LogChange(M.ObtainTalent, (K.ti, talentId), (K.lv, level), (K.sr, source), (K.bt, bindingToken));

    public void LogPilotEarned(int pilot, int value, PilotSource source, string? bindingToken) =>
        LogChange(M.ObtainPilot, (K.pi, pilot), (K.lv, value), (K.sr, source), (K.bt, bindingToken));

    public void LogExpertItemEarned(OwnedExpertItem item, ItemSource source) =>
        LogChange(M.ObtainExpertItem, (K.ei, item.Id), (K.lv, item.Rarity), (K.sr, source));

    public void LogGoldenShipCrafted(int ship, GoldenShipKind type, string? bindingToken) =>
        LogChange(M.HextechCraftShip, (K.st, ship), (K.ht, type), (K.bt, bindingToken));

    public void LogGoldenShipKeyCrafted(string? bindingToken) => LogChange(M.HextechCraftKey, (K.bt, bindingToken));

    public void LogGoldenShipPartsMerged(int[] partEnums, string? bindingToken) =>
        LogChange(M.HextechMergePart, (K.pt, partEnums), (K.bt, bindingToken));

    public void LogGoldenChestOpened(ChestType chestType, ChestOpening openType, string? bindingToken) =>
        LogChange(M.OpenChestSS, (K.ct, chestType), (K.sr, openType), (K.bt, bindingToken));

    public void LogStoneFusion(int index, string? bindingToken) =>
        LogChange(M.FusionStone, (K.id, index), (K.bt, bindingToken));

    public void LogStoneTransfer(string? bindingToken) => LogChange(M.TransferStone, (K.bt, bindingToken));
}
