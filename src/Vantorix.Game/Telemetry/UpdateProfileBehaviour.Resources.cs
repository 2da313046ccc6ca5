/*
 * Turns changes to the player's resources, ships, drones, skins and other items into messages of
 * the profile log. The methods keep no state and check no values: they pair keys with values and
 * hand them to Queue, directly or through OnHextechAddItem. Queue drops the message if no save is
 * open, the log is off or the campaign level is below 1; otherwise it numbers it, stores it and
 * schedules an upload. Key names become JSON property names and enum values become integers, so
 * renaming a key or renumbering an enum changes what is sent. A key must not occur twice in one
 * message, because ToDictionary would throw.
 */
using K = Vantorix.Game.UpdateProfileKey;
using M = Vantorix.Game.UpdateProfileMessageId;

namespace Vantorix.Game;

// Messages of the profile log about resources and items.
public partial class UpdateProfileBehaviour
{
    /// <summary>
    /// The two sources go under separate keys: the crystal source under sr, the transaction source
    /// under ssr. A gain of 50 on top of 100 is expected as am 50, pa 100 and ta 150, but nothing
    /// here checks that the three agree. A null action id or token is still written, as a JSON
    /// null.
    /// </summary>
    public void OnObtainCrystal(
        int amount,
        CollectCrystal source,
        int totalAmount,
        string? actionId,
        string? bindingToken,
        int prechangeAmount,
        TransactionSource sourceTransaction
    ) =>
        Queue(
            M.ObtainCrystal,
            (K.am, amount),
            (K.sr, source),
            (K.ta, totalAmount),
            (K.ai, actionId),
            (K.bt, bindingToken),
            (K.pa, prechangeAmount),
            (K.ssr, sourceTransaction)
        );

    /// <summary>
    /// The amount is passed on with its sign unchanged; the message name is what marks it as
    /// spending. The number under sr comes from the SpendCrystal enum here and from CollectCrystal
    /// in OnObtainCrystal, so it can only be read together with the message name.
    /// </summary>
    public void OnSpendCrystal(
        int amount,
        SpendCrystal source,
        int totalAmount,
        string? actionId,
        string? bindingToken,
        int prechangeAmount,
        TransactionSource sourceTransaction
    ) =>
        Queue(
            M.SpendCrystal,
            (K.am, amount),
            (K.sr, source),
            (K.ta, totalAmount),
            (K.ai, actionId),
            (K.bt, bindingToken),
            (K.pa, prechangeAmount),
            (K.ssr, sourceTransaction)
        );

    /// <summary>
    /// Gains and spending of pieces share the PieceSource enum, so here, unlike with crystals, a
    /// number under sr means the same in both messages.
    /// </summary>
    public void OnObtainPiece(
        int amount,
        PieceSource source,
        int totalAmount,
        string? actionId,
        string? bindingToken,
        int prechangeAmount,
        TransactionSource sourceTransaction
    ) =>
        Queue(
            M.ObtainPiece,
            (K.am, amount),
            (K.sr, source),
            (K.ta, totalAmount),
            (K.ai, actionId),
            (K.bt, bindingToken),
            (K.pa, prechangeAmount),
            (K.ssr, sourceTransaction)
        );

    public void OnSpendPiece(
        int amount,
        PieceSource source,
        int totalAmount,
        string? actionId,
        string? bindingToken,
        int prechangeAmount,
        TransactionSource sourceTransaction
    ) =>
        Queue(
            M.SpendPiece,
            (K.am, amount),
            (K.sr, source),
            (K.ta, totalAmount),
            (K.ai, actionId),
            (K.bt, bindingToken),
            (K.pa, prechangeAmount),
            (K.ssr, sourceTransaction)
        );

    /// <summary>
    /// Despite its name, stoneType is a chest type, sent as a number under ct. Unlike the crystal
    /// and piece messages, this one carries neither the amount before the change nor an action id.
    /// </summary>
    public void OnObtainChest(
        TypeChest stoneType,
        int amount,
        CollectChest source,
        int totalAmount,
        string? bindingToken,
        TransactionSource sourceTransaction
    ) =>
        Queue(
            M.ObtainChest,
            (K.ct, stoneType),
            (K.am, amount),
            (K.sr, source),
            (K.ta, totalAmount),
            (K.bt, bindingToken),
            (K.ssr, sourceTransaction)
        );

    /// <summary>
    /// The ship is a plain number here, while the unlock and upgrade messages pass a ShipType. Both
    /// end up as an integer under st.
    /// </summary>
    public void OnAddEvolveStone(int ship, int amount, string? bindingToken, TransactionSource sourceTransaction) =>
        Queue(M.AddEvolveStone, (K.st, ship), (K.am, amount), (K.bt, bindingToken), (K.ssr, sourceTransaction));

    /// <summary>
    /// The coin source has its own key, es, instead of the sr that crystals, pieces and chests use.
    /// </summary>
    public void OnAddEventCoin(
        int value,
        string? eventName,
        EventCoinSource source,
        TransactionSource sourceTransaction,
        string? bindingToken
    ) =>
        Queue(
            M.AddEventCoin,
            (K.am, value),
            (K.en, eventName),
            (K.es, source),
            (K.ssr, sourceTransaction),
            (K.bt, bindingToken)
        );

    public void OnAddDroneTicket(int value, string? bindingToken, TransactionSource sourceTransaction) =>
        Queue(M.AddDroneTicket, (K.am, value), (K.bt, bindingToken), (K.ssr, sourceTransaction));

    /// <summary>
    /// Here si holds the slot id; in the skin messages the same key holds the skin index. The
    /// message name decides which one is meant.
    /// </summary>
    public void OnAddSlotEventProgress(
        int value,
        int version,
        int slotId,
        TransactionSource sourceTransaction,
        string? bindingToken
    ) =>
        Queue(
            M.AddSlotEventProgress,
            (K.am, value),
            (K.v, version),
            (K.si, slotId),
            (K.ssr, sourceTransaction),
            (K.bt, bindingToken)
        );

    /// <summary>
    /// Carries no amount and no binding token, so it can be related to earlier progress only by its
    /// version and slot id.
    /// </summary>
    public void OnClearSlotEventProgress(int version, int slotId, TransactionSource sourceTransaction) =>
        Queue(M.ClearSlotEventProgress, (K.v, version), (K.si, slotId), (K.ssr, sourceTransaction));

    /// <summary>
    /// The message is AddResource whether the resource was gained or spent. The value is written as
    /// it comes, so the caller must pass one from which the direction can be told.
    /// </summary>
    public void OnObtainSpendResource(
        TypeRewardAll target,
        int value,
        int prechangeAmount,
        string? bindingToken,
        TransactionSource sourceTrans
    ) =>
        Queue(
            M.AddResource,
            (K.tg, target),
            (K.am, value),
            (K.pa, prechangeAmount),
            (K.bt, bindingToken),
            (K.ssr, sourceTrans)
        );

    /// <summary>
    /// The key piece, key, chest and part methods all end here and log the same message; the reward
    /// type under tg is what tells them apart. The source is a TransactionSource and therefore goes
    /// under ssr, not sr.
    /// </summary>
    public void OnHextechAddItem(
        int amount,
        int totalAmount,
        TransactionSource source,
        string? bindingToken,
        TypeRewardAll item
    ) =>
        Queue(
            M.HextechAddItem,
            (K.am, amount),
            (K.ta, totalAmount),
            (K.ssr, source),
            (K.bt, bindingToken),
            (K.tg, item)
        );

    public void OnHextechAddKeyPiece(int amount, int totalAmount, TransactionSource source, string? bindingToken) =>
        OnHextechAddItem(amount, totalAmount, source, bindingToken, TypeRewardAll.HEXTECH_KEY_PIECE);

    public void OnHextechAddKey(int amount, int totalAmount, TransactionSource source, string? bindingToken) =>
        OnHextechAddItem(amount, totalAmount, source, bindingToken, TypeRewardAll.HEXTECH_KEY);

    public void OnHextechAddChest(int amount, int totalAmount, TransactionSource source, string? bindingToken) =>
        OnHextechAddItem(amount, totalAmount, source, bindingToken, TypeRewardAll.HEXTECH_CHEST);

    /// <summary>
    /// The caller chooses the reward type, and it is not checked to be a part.
    /// </summary>
    public void OnHextechAddPart(
        TypeRewardAll part,
        int amount,
        int totalAmount,
        TransactionSource source,
        string? bindingToken
    ) => OnHextechAddItem(amount, totalAmount, source, bindingToken, part);

    public void OnUnlockShip(ShipType shipType, ResourceType rsrcType, string? bindingToken) =>
        Queue(M.UnlockShip, (K.st, shipType), (K.rt, rsrcType), (K.bt, bindingToken));

    /// <summary>
    /// OnPurchased calls this once for each ship among the goods, after the purchase message. It
    /// passes the transaction as the token, so both messages carry the same bt and can be matched.
    /// </summary>
    public void OnUnlockShipIap(ShipType shipType, string? iapSku, string? bindingToken) =>
        Queue(M.UnlockShipIap, (K.st, shipType), (K.sk, iapSku), (K.bt, bindingToken));

    public void OnUpgradeShipPower(ShipType shipType, int power, string? bindingToken) =>
        Queue(M.UpgradeShipPower, (K.st, shipType), (K.sp, power), (K.bt, bindingToken));

    public void OnUpgradeShipBullet(ShipType shipType, int bullet, string? bindingToken) =>
        Queue(M.UpgradeShipBullet, (K.st, shipType), (K.sb, bullet), (K.bt, bindingToken));

    public void OnEvolveShip(ShipType shipType, int evolveLevel, string? bindingToken) =>
        Queue(M.EvolveShip, (K.st, shipType), (K.se, evolveLevel), (K.bt, bindingToken));

    /// <summary>
    /// The flag under td is no enum, so it is written as JSON true or false and not as 0 or 1.
    /// </summary>
    public void OnUnlockShipSkin(
        ShipType shipType,
        int skinIndex,
        SkinUnlockType unlockType,
        string? bindingToken,
        bool isTodo
    ) =>
        Queue(
            M.UnlockShipSkin,
            (K.st, shipType),
            (K.si, skinIndex),
            (K.ut, unlockType),
            (K.bt, bindingToken),
            (K.td, isTodo)
        );

    /// <summary>
    /// The power of a ship skin goes under ss, that of a drone skin under ds, and that of a ship or
    /// drone itself under sp.
    /// </summary>
    public void OnUpgradeShipSkin(ShipType shipType, int skinIndex, int skinPower, string? bindingToken) =>
        Queue(M.UpgradeShipSkin, (K.st, shipType), (K.si, skinIndex), (K.ss, skinPower), (K.bt, bindingToken));

    public void OnPromotionShipSkin(int shipType, int skinIndex, string? bindingToken) =>
        Queue(M.PromotionShipSkin, (K.st, shipType), (K.si, skinIndex), (K.bt, bindingToken));

    public void OnUnlockDrone(int droneIndex, ResourceType resourceType, string? bindingToken) =>
        Queue(M.UnlockDrone, (K.di, droneIndex), (K.rt, resourceType), (K.bt, bindingToken));

    public void OnUpgradeDrone(int droneIndex, ResourceType resourceType, int power, string? bindingToken) =>
        Queue(M.UpgradeDrone, (K.di, droneIndex), (K.rt, resourceType), (K.sp, power), (K.bt, bindingToken));

    public void OnUnlockDroneSkin(int droneIndex, int skinIndex, DroneUnlockType unlockType, string? bindingToken) =>
        Queue(M.UnlockDroneSkin, (K.di, droneIndex), (K.si, skinIndex), (K.du, unlockType), (K.bt, bindingToken));

    public void OnUpgradeDroneSkin(int droneIndex, int skinIndex, int power, string? bindingToken) =>
        Queue(M.UpgradeDroneSkin, (K.di, droneIndex), (K.si, skinIndex), (K.ds, power), (K.bt, bindingToken));

    public void OnPromotionDroneSkin(int droneIndex, int skinIndex, string? bindingToken) =>
        Queue(M.PromotionDroneSkin, (K.di, droneIndex), (K.si, skinIndex), (K.bt, bindingToken));

    public void OnObtainTalent(TalentID talentId, int level, TalentSource source, string? bindingToken) =>
        Queue(M.ObtainTalent, (K.ti, talentId), (K.lv, level), (K.sr, source), (K.bt, bindingToken));

    /// <summary>
    /// The value goes under lv, the key that holds the level in OnObtainTalent.
    /// </summary>
    public void OnObtainPilot(int pilot, int value, PilotSource source, string? bindingToken) =>
        Queue(M.ObtainPilot, (K.pi, pilot), (K.lv, value), (K.sr, source), (K.bt, bindingToken));

    /// <summary>
    /// The item must not be null, even while the log is off: its id and type are read before Queue
    /// can drop the message. The type goes under lv, which holds a level in other messages.
    /// </summary>
    public void OnObtainExpertItem(ItemExpert item, ItemSource source) =>
        Queue(M.ObtainExpertItem, (K.ei, item.id), (K.lv, item.type), (K.sr, source));

    public void OnHextechCraftShip(int ship, TypeHextechShip type, string? bindingToken) =>
        Queue(M.HextechCraftShip, (K.st, ship), (K.ht, type), (K.bt, bindingToken));

    public void OnHextechCraftKey(string? bindingToken) => Queue(M.HextechCraftKey, (K.bt, bindingToken));

    /// <summary>
    /// The parts are written as a JSON array, such as [3,5], and an empty array as []. Queue
    /// serialises them before it returns, so the caller may change the array afterwards.
    /// </summary>
    public void OnHextechMergePart(int[] partEnums, string? bindingToken) =>
        Queue(M.HextechMergePart, (K.pt, partEnums), (K.bt, bindingToken));

    /// <summary>
    /// How the chest was opened goes under sr, the key that holds the origin of the goods in the
    /// messages about gains.
    /// </summary>
    public void OnOpenChestSS(TypeChest chestType, TypeOpenChest openType, string? bindingToken) =>
        Queue(M.OpenChestSS, (K.ct, chestType), (K.sr, openType), (K.bt, bindingToken));

    public void OnFusionStone(int index, string? bindingToken) =>
        Queue(M.FusionStone, (K.id, index), (K.bt, bindingToken));

    /// <summary>
    /// The token is the whole content; with a null token the message is still logged, as
    /// {"bt":null}.
    /// </summary>
    public void OnTransferStone(string? bindingToken) => Queue(M.TransferStone, (K.bt, bindingToken));
}
