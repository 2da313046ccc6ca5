namespace Vantorix.Game;

/// <summary>
/// Maps the source of a transaction to the names that the wallet, the counters and analytics use for it.
/// </summary>
static class RewardSources
{
    public static CollectGold ForGold(this TransactionSource source) =>
        source switch
        {
            TransactionSource.GiftCode => CollectGold.GilfCode,
            TransactionSource.SpinVip => CollectGold.Spin,
            TransactionSource.SpinX2Vip => CollectGold.SpinX2,
            TransactionSource.VideoReward or TransactionSource.MaxVideoToday => CollectGold.WatchVideoBonus,
            _ => Named(source, CollectGold.Event),
        };

    public static CollectCrystal ForCrystals(this TransactionSource source) =>
        source switch
        {
            TransactionSource.Tournament => CollectCrystal.Tourament,
            TransactionSource.SpinVip => CollectCrystal.Spin,
            TransactionSource.SpinX2Vip => CollectCrystal.SpinX2,
            _ => Named(source, CollectCrystal.Event),
        };

    public static CollectChest ForChests(this TransactionSource source) =>
        source switch
        {
            TransactionSource.DailyGiftX2 => CollectChest.DailyGift,
            TransactionSource.VIPdailyReward => CollectChest.DailyVipReward,
            TransactionSource.BossReward or TransactionSource.MiniBossReward => CollectChest.Boss,
            _ => Named(source, CollectChest.Event),
        };

    public static SpendGold ForSpentGold(this TransactionSource source) => Named(source, SpendGold.ItemInGame);

    public static SpendCrystal ForSpentCrystals(this TransactionSource source) =>
        Named(source, SpendCrystal.ExchangeItem);

    public static PieceSource ForPieces(this TransactionSource source) => Named(source, PieceSource.Event);

    public static EventCoinSource ForEventCoins(this TransactionSource source) => Named(source, EventCoinSource.NONE);

    public static CollectEnergy ForEnergy(this TransactionSource source) => Named(source, CollectEnergy.GiftCode);

    public static SkinUnlockType ForSkins(this TransactionSource source) =>
        source switch
        {
            TransactionSource.VIPreward => SkinUnlockType.CollectVip,
            _ => Named(source, SkinUnlockType.Event),
        };

    /// <summary>The starter pack is the only product that contains a drone.</summary>
    public static DroneUnlockType ForDrones(this TransactionSource source) =>
        source switch
        {
            TransactionSource.IAP => DroneUnlockType.StarterPack,
            TransactionSource.MiniEventBoss => DroneUnlockType.BossEvent,
            TransactionSource.MiniEventPvP => DroneUnlockType.Pvp,
            TransactionSource.Event => DroneUnlockType.MiniEvent,
            _ => Named(source, DroneUnlockType.Direct),
        };

    public static PilotSource ForPilots(this TransactionSource source) =>
        source switch
        {
            TransactionSource.MiniEventBoss => PilotSource.Boss,
            TransactionSource.MiniEventPvP => PilotSource.Pvp,
            TransactionSource.MiniEvent or TransactionSource.Event => PilotSource.Mini,
            _ => Named(source, PilotSource.Handle),
        };

    public static CollectTicket? ForTickets(this TransactionSource source) =>
        source switch
        {
            TransactionSource.WeekyQuest or TransactionSource.WeekyQuestX2 => CollectTicket.Quest,
            TransactionSource.IAP => CollectTicket.Inapp,
            TransactionSource.BossReward => CollectTicket.BossMode,
            _ => null,
        };

    /// <summary>Stones without a source of their own count as found in a battle.</summary>
    public static CollectStone? ForStones(this TransactionSource source) =>
        source switch
        {
            TransactionSource.Chest => CollectStone.ChestNormal,
            TransactionSource.DailyChalenge => CollectStone.DailyChallenge,
            TransactionSource.None when GameManager.hasInstance => BattleEvents.StoneSourceOf(
                GameManager.Instance.Mode
            ),
            _ => Named(source, CollectStone.Campaign),
        };

    static T Named<T>(TransactionSource source, T otherwise)
        where T : struct, Enum => Enum.TryParse(source.ToString(), ignoreCase: true, out T same) ? same : otherwise;
}
