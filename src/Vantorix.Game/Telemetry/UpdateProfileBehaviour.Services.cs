/*
 * Logs purchases, subscriptions, watched videos, transfers of the save and snapshots of the whole
 * profile through Queue, which may drop them. Most methods only pair keys with values, but
 * OnGetSaveData also stores the queue at once, and OnSyncProfile replaces waiting snapshots and
 * can start an upload. OnPurchased and OnWatchedInShop call several of these methods for one event
 * in the shop.
 */
using K = Vantorix.Game.UpdateProfileKey;
using M = Vantorix.Game.UpdateProfileMessageId;

namespace Vantorix.Game;

// Messages of the profile log about purchases, adverts, saves and the log itself.
public partial class UpdateProfileBehaviour
{
    /// <summary>
    /// The transaction id also serves as the binding token, so messages about the purchased goods
    /// can be matched with it. WarnIfUnstable looks for the name IapDone, so a purchase logged by
    /// either overload can bring up its dialog.
    /// </summary>
    public void OnIapDone(string? sku, string? transId) =>
        Queue(M.IapDone, (K.sk, sku), (K.tr, transId), (K.bt, transId));

    public void OnIapDone(StoreProduct product, int vipPoints, int newVipLevel, int coin, IapStatus iapStatus) =>
        Queue(
            M.IapDone,
            (K.co, coin),
            (K.it, iapStatus),
            (K.sk, product.Id),
            (K.vp, vipPoints),
            (K.vl, newVipLevel),
            (K.tr, product.TransactionId),
            (K.bt, product.TransactionId)
        );

    public void OnIapRestore(StoreProduct product) => Queue(M.IapRestore, (K.sk, product.Id));

    /// <summary>
    /// The season is the one at the time of the call, not of the upload.
    /// </summary>
    public void OnUnlockBattlePass(string? bindingToken) =>
        Queue(M.UnlockBattlePass, (K.sn, BattlePassManager.GetSeasonNumber()), (K.bt, bindingToken));

    public void OnClaimOneTimeSubscription(string? sku, string? bindingToken) =>
        Queue(M.ClaimOneSubscription, (K.sk, sku), (K.bt, bindingToken));

    public void OnClaimDailySubscription(int type, string? bindingToken) =>
        Queue(M.ClaimSubscription, (K.ti, type), (K.bt, bindingToken));

    public void OnBuyZorvaneShop(int packId, string? bindingToken) =>
        Queue(M.BuyZorvaneShop, (K.ti, packId), (K.bt, bindingToken));

    public void OnRentSpaceShip(int time, string? bindingToken) =>
        Queue(M.RentSpaceShip, (K.rt, time), (K.bt, bindingToken));

    /// <summary>
    /// The message name is the same for all resource types; the number under ti tells them apart.
    /// </summary>
    public void OnNotEnoughResource(int type, string? bindingToken) =>
        Queue(M.WatchNotEnoughCrystal, (K.ti, type), (K.bt, bindingToken));

    public void OnWatchVideoInShop(int packId, int[] itemTypes, string? bindingToken, UPB_ResourcePack res) =>
        Queue(M.WatchVideoInShop, (K.pi, packId), (K.it, itemTypes), (K.bt, bindingToken), (K.rp, res.pack));

    public void OnWatchVideoInShop2(string? bindingToken) => Queue(M.WatchVideoInShop2, (K.bt, bindingToken));

    public void OnWatchVideoInShop3(string? bindingToken) => Queue(M.WatchVideoInShop3, (K.bt, bindingToken));

    /// <summary>
    /// OnWatchedInShop counts typeVideo from DailyGoldCrystal, which gives 0, and passes 1 as the
    /// number of videos.
    /// </summary>
    public void OnVideoRecord(int typeVideo, int videosWatched, string? bindingToken, UPB_ResourcePack res) =>
        Queue(M.VideoRecord, (K.vt, typeVideo), (K.vw, videosWatched), (K.bt, bindingToken), (K.rp, res.pack));

    public void OnClaimBonusVideo(string? bindingToken) => Queue(M.ClaimVideoBonus, (K.bt, bindingToken));

    public void OnClaimDailyVideoReward(int index, string? bindingToken) =>
        Queue(M.ClaimDailyVideoReward, (K.id, index), (K.bt, bindingToken));

    public void OnWatchAdsRandomItem(string? bindingToken) => Queue(M.WatchAdsRandomItem, (K.bt, bindingToken));

    public void OnSendSaveData(int level, int cp, int crystal, string? data, SendSaveReason reason) =>
        OnSave(config.logSSave, M.SendSaveData, level, cp, crystal, reason);

    /// <summary>Stored at once, because the game restarts with the downloaded save.</summary>
    public void OnGetSaveData(int level, int cp, int crystal, string? data, GetSaveReason reason)
    {
        OnSave(config.logGSave, M.GetSaveData, level, cp, crystal, reason);
        // LateUpdate would store the queue too late, and not at all during a battle. This also
        // runs when logGSave is off, so changes logged earlier survive the restart.
        SaveQueue();
    }

    /// <summary>
    /// The reason is a plain Enum so that reasons for sending and for getting both fit; Queue turns
    /// it into a number.
    /// </summary>
    void OnSave(bool isLogged, M kind, int level, int cp, int crystal, Enum reason)
    {
        if (isLogged)
            Queue(kind, (K.lv, level), (K.cp, cp), (K.cr, crystal), (K.sr, reason));
    }

    /// <summary>
    /// Logs a snapshot of everything the player owns, for support. It contains no password or other credentials.
    /// </summary>
    public void OnSyncProfile(User us, bool tryUpload)
    {
        // A new snapshot replaces those still waiting, which keeps the queue short. Recent still
        // shows the old ones.
        Queued.RemoveAll(static message => message.m == nameof(M.SyncProfile));
        (K, object?)[] details =
        [
            (K.ud, TrustedTime.utcDif),
            (K.co, us.idCountry),
            (K.av, AppVersion.Text),
            (K.si, MGMonoAccount.socialId),
            (K.b, us.b),
            (K.en, GAMESTATE.nameEvent),
            (K.rs, ProfileTable.Totals()),
            (K.ct, new Dictionary<string, int[]> { ["c"] = LevelTries.Read() }),
        ];
        // Entries whose name is no UpdateProfileKey are left out silently, so a new entry needs a
        // key of the same name. It must differ from the keys in details, or serialising throws.
        IEnumerable<(K, object?)> owned = ProfileTable
            .Snapshot()
            .Where(static entry => Enum.TryParse<K>(entry.Name, out _))
            .Select(static entry => (Enum.Parse<K>(entry.Name), (object?)entry.Value));
        Queue(M.SyncProfile, [.. details, .. owned]);
        // Skips the usual delay of 5 seconds, but TryUpload can still put the upload off, for
        // example during a battle.
        if (tryUpload)
            TryUpload();
    }

    public void OnSetUtcDif(float utcDif) => Queue(M.SetUtcDif, (K.d, utcDif));
}
