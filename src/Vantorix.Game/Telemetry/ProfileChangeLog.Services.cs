/*
 * Turns store purchases, subscription rewards, free gifts, save transfers and corrections into log
 * messages with typed kinds and keys. Most methods only pass their arguments to LogChange. Save
 * transfers first check a setting, and a received save also stores the queue at once. The profile
 * snapshot replaces any snapshot still queued and can ask for an upload right away.
 */
using Key = Vantorix.Game.ProfileLogParameter;
using Kind = Vantorix.Game.ProfileLogMessageKind;

namespace Vantorix.Game;

// Messages of the profile log about purchases, free rewards, saves and the log itself. ProfileLogParameter explains
// their keys. The binding token is the same for all changes caused by one action.
public partial class ProfileChangeLog
{
    /// <summary>
    /// The transaction ID is sent twice, as Key.tr and as the binding token. Changes caused by the
    /// purchase can be matched to it only if they are logged with that same ID as their token.
    /// </summary>
    public void LogProductPurchase(
        StorePurchase product,
        int vipPoints,
        int newVipLevel,
        int pack,
        PurchaseCategory category
    ) =>
        LogChange(
            Kind.IapDone,
            (Key.co, pack),
            (Key.it, category),
            (Key.sk, product.Id),
            (Key.vp, vipPoints),
            (Key.vl, newVipLevel),
            (Key.tr, product.TransactionId),
            (Key.bt, product.TransactionId)
        );

    public void LogPurchaseRestored(StorePurchase product) => LogChange(Kind.IapRestore, (Key.sk, product.Id));

    /// <summary>
    /// The season is read at the time of the call, so log the unlock before the season can change.
    /// </summary>
    public void LogBattlePassUnlocked(string? bindingToken) =>
        LogChange(Kind.UnlockBattlePass, (Key.sn, BattlePassManager.GetSeasonNumber()), (Key.bt, bindingToken));

    public void LogOneTimeSubscriptionReward(string? productId, string? bindingToken) =>
        LogChange(Kind.ClaimOneSubscription, (Key.sk, productId), (Key.bt, bindingToken));

    /// <summary>
    /// The parameter is plain data under Key.ti. The kind of the message is ClaimSubscription
    /// whatever its value.
    /// </summary>
    public void LogDailySubscriptionReward(int kind, string? bindingToken) =>
        LogChange(Kind.ClaimSubscription, (Key.ti, kind), (Key.bt, bindingToken));

    /// <summary>
    /// The pack goes under Key.ti here, but under Key.co for product purchases and Key.pi for shop
    /// gifts.
    /// </summary>
    public void LogZorvaneShopPurchase(int pack, string? bindingToken) =>
        LogChange(Kind.BuyZorvaneShop, (Key.ti, pack), (Key.bt, bindingToken));

    /// <summary>
    /// Key.rt holds a duration in seconds here.
    /// </summary>
    public void LogShipRented(int seconds, string? bindingToken) =>
        LogChange(Kind.RentSpaceShip, (Key.rt, seconds), (Key.bt, bindingToken));

    public void LogMissingResourceGift(int resource, string? bindingToken) =>
        LogChange(Kind.WatchNotEnoughCrystal, (Key.ti, resource), (Key.bt, bindingToken));

    /// <summary>
    /// Sends the rewards themselves as well as the pack, unlike the second and third shop gifts,
    /// which send only a token.
    /// </summary>
    public void LogShopGift(int pack, int[] itemTypes, string? bindingToken, RewardAmounts rewards) =>
        LogChange(
            Kind.WatchVideoInShop,
            (Key.pi, pack),
            (Key.it, itemTypes),
            (Key.bt, bindingToken),
            (Key.rp, rewards.AmountById)
        );

    public void LogSecondShopGift(string? bindingToken) => LogChange(Kind.WatchVideoInShop2, (Key.bt, bindingToken));

    public void LogThirdShopGift(string? bindingToken) => LogChange(Kind.WatchVideoInShop3, (Key.bt, bindingToken));

    public void LogDailyShopGift(int gift, int claims, string? bindingToken, RewardAmounts rewards) =>
        LogChange(
            Kind.VideoRecord,
            (Key.vt, gift),
            (Key.vw, claims),
            (Key.bt, bindingToken),
            (Key.rp, rewards.AmountById)
        );

    public void LogBonusFreeReward(string? bindingToken) => LogChange(Kind.ClaimVideoBonus, (Key.bt, bindingToken));

    public void LogDailyFreeReward(int index, string? bindingToken) =>
        LogChange(Kind.ClaimDailyVideoReward, (Key.id, index), (Key.bt, bindingToken));

    public void LogRandomItemGift(string? bindingToken) => LogChange(Kind.WatchAdsRandomItem, (Key.bt, bindingToken));

    public void LogSaveSent(int level, int combatPower, int crystals, SaveUploadReason reason) =>
        LogSaveTransfer(Settings.ShouldLogSentSaves, Kind.SendSaveData, level, combatPower, crystals, reason);

    /// <summary>
    /// The message must be added before SaveQueue runs, or it would be missing from the stored
    /// queue. SaveQueue also runs when the setting is off, because other changes may still be
    /// unsaved.
    /// </summary>
    public void LogSaveReceived(int level, int combatPower, int crystals, SaveReplacementReason reason)
    {
        LogSaveTransfer(Settings.ShouldLogReceivedSaves, Kind.GetSaveData, level, combatPower, crystals, reason);
        // The game restarts with the downloaded save.
        SaveQueue();
    }

    /// <summary>
    /// Taking the reason as Enum lets sent and received saves share this method, although their
    /// reasons have different types.
    /// </summary>
    void LogSaveTransfer(bool isLogged, Kind kind, int level, int combatPower, int crystals, Enum reason)
    {
        if (isLogged)
            LogChange(kind, (Key.lv, level), (Key.cp, combatPower), (Key.cr, crystals), (Key.sr, reason));
    }

    /// <summary>
    /// Logs a snapshot of everything the player owns, for support. It contains no password or other credentials.
    /// </summary>
    public void LogProfileSnapshot(PlayerProfile profile, bool tryUpload)
    {
        // A new snapshot covers everything again, so older ones still waiting are removed first.
        // Queued messages hold their kind as text, hence nameof.
        QueuedMessages.RemoveAll(static message => message.Kind == nameof(Kind.SyncProfile));
        (Key, object?)[] details =
        [
            (Key.ud, TrustedTime.UtcOffsetSeconds),
            (Key.co, profile.CountryCode),
            (Key.av, AppVersion.Text),
            (Key.si, PlayerAccount.AccountId),
            (Key.b, profile.EndlessPoints),
            (Key.en, EventRuns.BigEventName),
            (Key.rs, ProfileTable.GetResourceTotals()),
            (Key.ct, new Dictionary<string, int[]> { ["c"] = LevelTries.LoadAllTries() }),
        ];
        // The table also has values that can only be corrected. They have no key.
        IEnumerable<(Key, object?)> owned = ProfileTable
            .CreateSnapshot()
            .Where(static entry => Enum.TryParse<Key>(entry.Name, out _))
            .Select(static entry => (Enum.Parse<Key>(entry.Name), (object?)entry.Value));
        // The names are filtered only now, while the spread reads them. Where lets through just
        // the names that Enum.Parse can convert, so the order of the two steps matters. Matching
        // is case-sensitive.
        LogChange(Kind.SyncProfile, [.. details, .. owned]);
        // This skips the usual delay, but TryUpload still does nothing if an upload is running,
        // disabled or able to wait, and postpones it during a battle.
        if (tryUpload)
            TryUpload();
    }

    /// <summary>Logs a correction that the server has made to the progress.</summary>
    public void LogCorrection(string json)
    {
        // Counted in characters. The text may be cut in the middle, so the logged part need not be
        // valid JSON.
        const int MaxLoggedLength = 200;
        // Math.Min keeps the range inside the text, since a longer one would throw: 450 characters
        // give 200, 80 give 80 and none give an empty text.
        LogChange(Kind.Dif, (Key.dt, json[..Math.Min(MaxLoggedLength, json.Length)]));
    }

    public void LogClockCorrection(float seconds) => LogChange(Kind.SetUtcDif, (Key.d, seconds));
}
