namespace Vantorix.Game;

/// <summary>
/// Translates the source of a transaction for the wallet, the counters and analytics, each of which has an enum of its
/// own for it. Most sources have the same name there. Each method lists only the exceptions, and the value for sources
/// that are missing there. The names stay as they are, even misspelt ones, because logs contain them.
/// </summary>
static class RewardSources
{
    public static GoldSource ToGoldSource(this TransactionSource source) =>
        source switch
        {
            TransactionSource.GiftCode => GoldSource.GilfCode,
            TransactionSource.SpinVip => GoldSource.Spin,
            TransactionSource.SpinX2Vip => GoldSource.SpinX2,
            TransactionSource.VideoReward or TransactionSource.MaxVideoToday => GoldSource.WatchVideoBonus,
            _ => ConvertByName(source, GoldSource.Event),
        };

    public static CrystalSource ToCrystalSource(this TransactionSource source) =>
        source switch
        {
            TransactionSource.Tournament => CrystalSource.Tourament,
            TransactionSource.SpinVip => CrystalSource.Spin,
            TransactionSource.SpinX2Vip => CrystalSource.SpinX2,
            _ => ConvertByName(source, CrystalSource.Event),
        };

    public static ChestSource ToChestSource(this TransactionSource source) =>
        source switch
        {
            TransactionSource.DailyGiftX2 => ChestSource.DailyGift,
            TransactionSource.VIPdailyReward => ChestSource.DailyVipReward,
            TransactionSource.BossReward or TransactionSource.MiniBossReward => ChestSource.Boss,
            _ => ConvertByName(source, ChestSource.Event),
        };

    public static GoldUse ToGoldUse(this TransactionSource source) => ConvertByName(source, GoldUse.ItemInGame);

    public static CrystalUse ToCrystalUse(this TransactionSource source) =>
        ConvertByName(source, CrystalUse.ExchangeItem);

    public static PieceSource ToPieceSource(this TransactionSource source) =>
        source == TransactionSource.DailyChalenge
            ? PieceSource.DailyChallenge
            : ConvertByName(source, PieceSource.Event);

    public static EventCoinSource ToEventCoinSource(this TransactionSource source) =>
        ConvertByName(source, EventCoinSource.None);

    public static EnergySource ToEnergySource(this TransactionSource source) =>
        ConvertByName(source, EnergySource.GiftCode);

    public static SkinUnlockType ToSkinUnlockType(this TransactionSource source) =>
        source switch
        {
            TransactionSource.VIPreward => SkinUnlockType.CollectVip,
            _ => ConvertByName(source, SkinUnlockType.Event),
        };

    /// <summary>The starter pack is the only product that contains a drone.</summary>
    public static DroneUnlockType ToDroneUnlockType(this TransactionSource source) =>
        source switch
        {
            TransactionSource.IAP => DroneUnlockType.StarterPack,
            TransactionSource.MiniEventBoss => DroneUnlockType.BossEvent,
            TransactionSource.MiniEventPvP => DroneUnlockType.Pvp,
            TransactionSource.Event => DroneUnlockType.MiniEvent,
            _ => ConvertByName(source, DroneUnlockType.Direct),
        };

    public static PilotSource ToPilotSource(this TransactionSource source) =>
        source switch
        {
            TransactionSource.MiniEventBoss => PilotSource.Boss,
            TransactionSource.MiniEventPvP => PilotSource.Pvp,
            TransactionSource.MiniEvent or TransactionSource.Event => PilotSource.Mini,
            _ => ConvertByName(source, PilotSource.Handle),
        };

    public static DroneTicketSource? ToDroneTicketSource(this TransactionSource source) =>
        source switch
        {
            TransactionSource.WeekyQuest or TransactionSource.WeekyQuestX2 => DroneTicketSource.Quest,
            TransactionSource.IAP => DroneTicketSource.Purchase,
            TransactionSource.BossReward => DroneTicketSource.BossReward,
            _ => null,
        };

    /// <summary>Stones without a source of their own count as found in a battle.</summary>
    public static EvolveStoneSource? ToEvolveStoneSource(this TransactionSource source) =>
        source switch
        {
            TransactionSource.Chest => EvolveStoneSource.ChestNormal,
            TransactionSource.DailyChalenge => EvolveStoneSource.DailyChallenge,
            TransactionSource.None when BattleManager.HasInstance => BattleReports.FindStoneSource(
                BattleManager.Instance.Mode
            ),
            _ => ConvertByName(source, EvolveStoneSource.Campaign),
        };

    /// <summary>Returns the value with the same name as the source, if there is one.</summary>
    static T ConvertByName<T>(TransactionSource source, T defaultValue)
        where T : struct, Enum => Enum.TryParse(source.ToString(), ignoreCase: true, out T same) ? same : defaultValue;
}
