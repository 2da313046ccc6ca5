namespace Vantorix.Game;

// What features report about resources and items.
public partial class UpdateProfileBehaviour
{
    public void OnObtainCrystal(int amount, CollectCrystal source, int totalAmount, string? actionId, string? bindingToken, int prechangeAmount, TransactionSource sourceTransaction) { }
    public void OnSpendCrystal(int amount, SpendCrystal source, int totalAmount, string? actionId, string? bindingToken, int prechangeAmount, TransactionSource sourceTransaction) { }
    public void OnObtainPiece(int amount, PieceSource source, int totalAmount, string? actionId, string? bindingToken, int prechangeAmount, TransactionSource sourceTransaction) { }
    public void OnSpendPiece(int amount, PieceSource source, int totalAmount, string? actionId, string? bindingToken, int prechangeAmount, TransactionSource sourceTransaction) { }
    public void OnObtainChest(TypeChest stoneType, int amount, CollectChest source, int totalAmount, string? bindingToken, TransactionSource sourceTransaction) { }
    public void OnAddEvolveStone(int ship, int amount, string? bindingToken, TransactionSource sourceTransaction) { }
    public void OnAddEventCoin(int value, string? eventName, EventCoinSource source, TransactionSource sourceTransaction, string? bindingToken) { }
    public void OnAddDroneTicket(int value, string? bindingToken, TransactionSource sourceTransaction) { }
    public void OnAddSlotEventProgress(int value, int version, int slotId, TransactionSource sourceTransaction, string? bindingToken) { }
    public void OnClearSlotEventProgress(int version, int slotId, TransactionSource sourceTransaction) { }
    public void OnObtainSpendResource(TypeRewardAll target, int value, int prechangeAmount, string? bindingToken, TransactionSource sourceTrans) { }
    public void OnHextechAddItem(int amount, int totalAmount, TransactionSource source, string? bindingToken, TypeRewardAll item) { }
    public void OnHextechAddKeyPiece(int amount, int totalAmount, TransactionSource source, string? bindingToken) { }
    public void OnHextechAddKey(int amount, int totalAmount, TransactionSource source, string? bindingToken) { }
    public void OnHextechAddChest(int amount, int totalAmount, TransactionSource source, string? bindingToken) { }
    public void OnHextechAddPart(TypeRewardAll part, int amount, int totalAmount, TransactionSource source, string? bindingToken) { }
    public void OnUnlockShip(ShipType shipType, ResourceType rsrcType, string? bindingToken) { }
    public void OnUnlockShipIap(ShipType shipType, string? iapSku, string? bindingToken) { }
    public void OnUpgradeShipPower(ShipType shipType, int power, string? bindingToken) { }
    public void OnUpgradeShipBullet(ShipType shipType, int bullet, string? bindingToken) { }
    public void OnEvolveShip(ShipType shipType, int evolveLevel, string? bindingToken) { }
    public void OnUnlockShipSkin(ShipType shipType, int skinIndex, SkinUnlockType unlockType, string? bindingToken, bool isTodo) { }
    public void OnUpgradeShipSkin(ShipType shipType, int skinIndex, int skinPower, string? bindingToken) { }
    public void OnPromotionShipSkin(int shipType, int skinIndex, string? bindingToken) { }
    public void OnGainShipExp(ShipType shipType, int exp) { }
    public void OnUnlockDrone(int droneIndex, ResourceType resourceType, string? bindingToken) { }
    public void OnUpgradeDrone(int droneIndex, ResourceType resourceType, int power, string? bindingToken) { }
    public void OnUnlockDroneSkin(int droneIndex, int skinIndex, DroneUnlockType unlockType, string? bindingToken) { }
    public void OnUpgradeDroneSkin(int droneIndex, int skinIndex, int power, string? bindingToken) { }
    public void OnPromotionDroneSkin(int droneIndex, int skinIndex, string? bindingToken) { }
    public void OnObtainTalent(TalentID talentId, int level, TalentSource source, string? bindingToken) { }
    public void OnObtainPilot(int pilot, int value, PilotSource source, string? bindingToken) { }
    public void OnObtainExpertItem(ItemExpert item, ItemSource source) { }
    public void OnEquipExpertItem(int expertItemId, int ship, int slot) { }
    public void OnHextechCraftShip(int ship, TypeHextechShip type, string? bindingToken) { }
    public void OnHextechCraftKey(string? bindingToken) { }
    public void OnHextechMergePart(int[] partEnums, string? bindingToken) { }
    public void OnOpenChestSS(TypeChest chestType, TypeOpenChest openType, string? bindingToken) { }
    public void OnFusionStone(int index, string? bindingToken) { }
    public void OnTransferStone(string? bindingToken) { }
}
