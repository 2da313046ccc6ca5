namespace Vantorix.Game;

// What features report about purchases, adverts, saves and the log itself.
public partial class UpdateProfileBehaviour
{
    public void OnFulfillIap(string? sku, int vipPoints, int newVipLevel, string? transId) { }
    public void OnIapDone(string? sku, string? transId) { }
    public void OnIapDone(StoreProduct product, int vipPoints, int newVipLevel, int coin, IapStatus iapStatus) { }
    public void OnIapRestore(StoreProduct product) { }
    public void OnUnlockBattlePass(string? bindingToken) { }
    public void OnClaimOneTimeSubscription(string? sku, string? bindingToken) { }
    public void OnClaimDailySubscription(int type, string? bindingToken) { }
    public void OnBuyZorvaneShop(int packId, string? bindingToken) { }
    public void OnRentSpaceShip(int time, string? bindingToken) { }
    public void OnNotEnoughResource(int type, string? bindingToken) { }
    public void OnWatchVideoInShop(int packId, int[] itemTypes, string? bindingToken, UPB_ResourcePack res) { }
    public void OnWatchVideoInShop2(string? bindingToken) { }
    public void OnWatchVideoInShop3(string? bindingToken) { }
    public void OnVideoRecord(int typeVideo, int videosWatched, string? bindingToken, UPB_ResourcePack res) { }
    public void OnClaimBonusVideo(string? bindingToken) { }
    public void OnClaimDailyVideoReward(int index, string? bindingToken) { }
    public void OnWatchAdsRandomItem(string? bindingToken) { }
    public void OnSendSaveData(int level, int cp, int crystal, string? data, SendSaveReason reason) { }
    public void OnGetSaveData(int level, int cp, int crystal, string? data, GetSaveReason reason) { }
    public void OnSyncProfile(UserScore us, bool tryUpload) { }
    public void OnErrorMessage(string? errorMessage) { }
    public void OnSetUtcDif(float utcDif) { }
    public void OnTestRandom(ulong seed, int index, int value) { }
    public void OnSetPW(string? oldPw, string? newPw) { }
    public void OnSceneLoaded(string scene, string mode) { }
    public void OnError(string? error) { }
}
