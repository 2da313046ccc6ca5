using K = Vantorix.Game.ProfileLogParameter;
using M = Vantorix.Game.ProfileLogMessageKind;

namespace Vantorix.Game;

// Messages of the profile log about purchases, adverts, saves and the log itself.
public partial class ProfileChangeLog
{
    public void LogProductPurchase(string? sku, string? transId) =>
        LogChange(M.IapDone, (K.sk, sku), (K.tr, transId), (K.bt, transId));

    public void LogProductPurchase(
        StorePurchase product,
        int vipPoints,
        int newVipLevel,
        int coin,
        PurchaseCategory iapStatus
    ) =>
        LogChange(
            M.IapDone,
            (K.co, coin),
            (K.it, iapStatus),
            (K.sk, product.Id),
            (K.vp, vipPoints),
            (K.vl, newVipLevel),
            (K.tr, product.TransactionId),
            (K.bt, product.TransactionId)
        );

    public void LogPurchaseRestored(StorePurchase product) => LogChange(M.IapRestore, (K.sk, product.Id));

    public void LogBattlePassUnlocked(string? bindingToken) =>
        LogChange(M.UnlockBattlePass, (K.sn, BattlePassManager.GetSeasonNumber()), (K.bt, bindingToken));

    public void LogOneTimeSubscriptionReward(string? sku, string? bindingToken) =>
        LogChange(M.ClaimOneSubscription, (K.sk, sku), (K.bt, bindingToken));

    public void LogDailySubscriptionReward(int type, string? bindingToken) =>
        LogChange(M.ClaimSubscription, (K.ti, type), (K.bt, bindingToken));

    public void LogZorvaneShopPurchase(int packId, string? bindingToken) =>
        LogChange(M.BuyZorvaneShop, (K.ti, packId), (K.bt, bindingToken));

    public void LogShipRented(int time, string? bindingToken) =>
        LogChange(M.RentSpaceShip, (K.rt, time), (K.bt, bindingToken));

    public void LogMissingResourceGift(int type, string? bindingToken) =>
        LogChange(M.WatchNotEnoughCrystal, (K.ti, type), (K.bt, bindingToken));

    public void LogShopGift(int packId, int[] itemTypes, string? bindingToken, RewardAmounts res) =>
        LogChange(M.WatchVideoInShop, (K.pi, packId), (K.it, itemTypes), (K.bt, bindingToken), (K.rp, res.AmountById));

    public void LogSecondShopGift(string? bindingToken) => LogChange(M.WatchVideoInShop2, (K.bt, bindingToken));

    public void LogThirdShopGift(string? bindingToken) => LogChange(M.WatchVideoInShop3, (K.bt, bindingToken));

    public void LogDailyShopGift(int typeVideo, int videosWatched, string? bindingToken, RewardAmounts res) =>
        LogChange(
            M.VideoRecord,
            (K.vt, typeVideo),
            (K.vw, videosWatched),
            (K.bt, bindingToken),
            (K.rp, res.AmountById)
        );

    public void LogBonusFreeReward(string? bindingToken) => LogChange(M.ClaimVideoBonus, (K.bt, bindingToken));

    public void LogDailyFreeReward(int index, string? bindingToken) =>
        LogChange(M.ClaimDailyVideoReward, (K.id, index), (K.bt, bindingToken));

    public void LogRandomItemGift(string? bindingToken) => LogChange(M.WatchAdsRandomItem, (K.bt, bindingToken));

    public void LogSaveSent(int level, int cp, int crystal, string? data, SaveUploadReason reason) =>
        LogSaveTransfer(Settings.ShouldLogSentSaves, M.SendSaveData, level, cp, crystal, reason);

    /// <summary>Stored at once, because the game restarts with the downloaded save.</summary>
    public void LogSaveReceived(int level, int cp, int crystal, string? data, SaveReplacementReason reason)
    {
        LogSaveTransfer(Settings.ShouldLogReceivedSaves, M.GetSaveData, level, cp, crystal, reason);
        SaveQueue();
    }

    void LogSaveTransfer(bool isLogged, M kind, int level, int cp, int crystal, Enum reason)
    {
        if (isLogged)
            LogChange(kind, (K.lv, level), (K.cp, cp), (K.cr, crystal), (K.sr, reason));
    }

    /// <summary>
    /// Logs a snapshot of everything the player owns, for support. It contains no password or other credentials.
    /// </summary>
    public void LogProfileSnapshot(PlayerProfile us, bool tryUpload)
    {
        QueuedMessages.RemoveAll(static message => message.Kind == nameof(M.SyncProfile));
        (K, object?)[] details =
        [
            (K.ud, TrustedTime.UtcOffsetSeconds),
            (K.co, us.CountryCode),
            (K.av, AppVersion.Text),
            (K.si, PlayerAccount.AccountId),
            (K.b, us.EndlessPoints),
            (K.en, GameState.BigEventName),
            (K.rs, ProfileTable.ResourceTotals()),
            (K.ct, new Dictionary<string, int[]> { ["c"] = LevelTries.TriesOfAllLevels() }),
        ];
        IEnumerable<(K, object?)> owned = ProfileTable
            .CreateSnapshot()
            .Where(static entry => Enum.TryParse<K>(entry.Name, out _))
            .Select(static entry => (Enum.Parse<K>(entry.Name), (object?)entry.Value));
        LogChange(M.SyncProfile, [.. details, .. owned]);
        if (tryUpload)
            TryUpload();
    }

    public void LogClockCorrection(float utcDif) => LogChange(M.SetUtcDif, (K.d, utcDif));
}
