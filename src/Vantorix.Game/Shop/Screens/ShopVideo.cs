using System.Collections;

namespace Vantorix.Game;

/// <summary>Something free for videos: a place on a shelf without a price.</summary>
public sealed class ShopVideo : Component
{
    public Text txtTitle = null!, txtWait = null!, txtProgress = null!;
    public GoodsView goods = null!;
    public Button btnWatch = null!;
    public GameObject noti = null!;

    ShopGift? gift;

    public void Show(ShopGift gift)
    {
        this.gift = gift;
        txtTitle.Value = Say(gift.Title);
        goods.Show(gift.Goods.Goods);
        btnWatch.OnClick.Set(() => Watch(gift));
        Refresh();
    }

    protected override void Update() => Refresh();

    void Refresh()
    {
        if (gift == null)
            return;
        TimeSpan wait = gift.Wait();
        bool isReady = wait <= TimeSpan.Zero && gift.IsLeft();
        btnWatch.Interactable = isReady;
        noti.SetActive(isReady);
        txtProgress.Value = gift.Progress();
        txtWait.Value = wait > TimeSpan.Zero && gift.IsLeft() ? UIOffer.TimeText(wait) : "";
    }

    static void Watch(ShopGift gift)
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ItemManager.SetCountClickVideoReward();
        if (IronSourceManager.IsRewardVideoAvailable())
            IronSourceManager.ShowVideoAds(Pay(gift), gift.Place);
    }

    static IEnumerator Pay(ShopGift gift)
    {
        ItemManager.SetDailyVideoWatched(1);
        if (!gift.Watched())
            yield break;
        RewardList paid = gift.Goods.Grant(null, TransactionSource.WatchVideoInShop);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnWatchedInShop(gift.Place, paid);
        UIRewardAll.instance.Show(paid);
    }
}
