namespace Vantorix.Game;

/// <summary>
/// Translates the source of a transaction. The wallet, the counters and analytics each have an enum of their own for it.
/// Most of its values have the same name there. The methods list the others.
/// </summary>
static class RewardSources
{
    public static GoldSource ForGold(this TransactionSource source) =>
        source switch
        {
            TransactionSource.GiftCode => GoldSource.GilfCode,
            TransactionSource.SpinVip => GoldSource.Spin,
            TransactionSource.SpinX2Vip => GoldSource.SpinX2,
            TransactionSource.VideoReward or TransactionSource.MaxVideoToday => GoldSource.WatchVideoBonus,
            _ => ValueWithSameName(source, GoldSource.Event),
        };

    public static CrystalSource ForCrystals(this TransactionSource source) =>
        source switch
        {
            TransactionSource.Tournament => CrystalSource.Tourament,
            TransactionSource.SpinVip => CrystalSource.Spin,
            TransactionSource.SpinX2Vip => CrystalSource.SpinX2,
            _ => ValueWithSameName(source, CrystalSource.Event),
        };

    public static ChestSource ForChests(this TransactionSource source) =>
        source switch
        {
            TransactionSource.DailyGiftX2 => ChestSource.DailyGift,
            TransactionSource.VIPdailyReward => ChestSource.DailyVipReward,
            TransactionSource.BossReward or TransactionSource.MiniBossReward => ChestSource.Boss,
            _ => ValueWithSameName(source, ChestSource.Event),
        };

    public static GoldUse ForSpentGold(this TransactionSource source) => ValueWithSameName(source, GoldUse.ItemInGame);

    public static CrystalUse ForSpentCrystals(this TransactionSource source) =>
        ValueWithSameName(source, CrystalUse.ExchangeItem);

    public static PieceSource ForPieces(this TransactionSource source) => ValueWithSameName(source, PieceSource.Event);

    public static EventCoinSource ForEventCoins(this TransactionSource source) =>
        ValueWithSameName(source, EventCoinSource.None);

    public static EnergySource ForEnergy(this TransactionSource source) =>
        ValueWithSameName(source, EnergySource.GiftCode);

    public static SkinUnlockType ForSkins(this TransactionSource source) =>
        source switch
        {
            TransactionSource.VIPreward => SkinUnlockType.CollectVip,
            _ => ValueWithSameName(source, SkinUnlockType.Event),
        };

    /// <summary>The starter pack is the only product that contains a drone.</summary>
    public static DroneUnlockType ForDrones(this TransactionSource source) =>
        source switch
        {
            TransactionSource.IAP => DroneUnlockType.StarterPack,
            TransactionSource.MiniEventBoss => DroneUnlockType.BossEvent,
            TransactionSource.MiniEventPvP => DroneUnlockType.Pvp,
            TransactionSource.Event => DroneUnlockType.MiniEvent,
            _ => ValueWithSameName(source, DroneUnlockType.Direct),
        };

    public static PilotSource ForPilots(this TransactionSource source) =>
        source switch
        {
            TransactionSource.MiniEventBoss => PilotSource.Boss,
            TransactionSource.MiniEventPvP => PilotSource.Pvp,
            TransactionSource.MiniEvent or TransactionSource.Event => PilotSource.Mini,
            _ => ValueWithSameName(source, PilotSource.Handle),
        };

    public static DroneTicketSource? ForTickets(this TransactionSource source) =>
        source switch
        {
            TransactionSource.WeekyQuest or TransactionSource.WeekyQuestX2 => DroneTicketSource.Quest,
            TransactionSource.IAP => DroneTicketSource.Inapp,
            TransactionSource.BossReward => DroneTicketSource.BossMode,
            _ => null,
        };

    /// <summary>Stones without a source of their own count as found in a battle.</summary>
    public static EvolveStoneSource? ForStones(this TransactionSource source) =>
        source switch
        {
            TransactionSource.Chest => EvolveStoneSource.ChestNormal,
            TransactionSource.DailyChalenge => EvolveStoneSource.DailyChallenge,
            TransactionSource.None when BattleManager.HasInstance => BattleReports.StoneSourceOf(
                BattleManager.Instance.Mode
            ),
            _ => ValueWithSameName(source, EvolveStoneSource.Campaign),
        };

    /// <summary>Returns the value with the same name as the source, if there is one.</summary>
    static T ValueWithSameName<T>(TransactionSource source, T defaultValue)
        where T : struct, Enum => Enum.TryParse(source.ToString(), ignoreCase: true, out T same) ? same : defaultValue;
}
