using System.Collections;
using System.Globalization;

namespace Vantorix.Game;

/// <summary>Something free for videos: a place on a shelf without a price.</summary>
public sealed class ShopVideo : Component
{
    sealed record Gift(string Title, TypeRewardAll What, Func<int> Amount, Func<TimeSpan> Wait, Func<string> Progress, Func<bool> IsLeft, Func<bool> Watched, PlacementName Place);

    const string CrystalCooldown = "SVCC";
    const int GoldWait = 30, CrystalWait = 60, CrystalsADay = 2;

    /// <summary>How many videos each of the three crystal packs takes a day; they give 1, 2 and 3 crystals.</summary>
    static readonly int[] VideosForPack = [1, 3, 5];

    static readonly Gift
        Gold = new("shop_free_gold", TypeRewardAll.GOLD, static () => UIDialogBuyItem.GoldForVideo, static () => Until(GAMESTATE.SHOP_VIDEO_GOLD_CD), static () => "", static () => true, static () =>
        {
            Start(GAMESTATE.SHOP_VIDEO_GOLD_CD, GoldWait);
            return true;
        }, PlacementName.FreeGold),
        Crystal = new("shop_free_crystal", TypeRewardAll.CRYSTAL, static () => 1, static () => Until(CrystalCooldown), static () => $"{CrystalsLeft}/{CrystalsADay}", static () => CrystalsLeft > 0, static () =>
        {
            ItemManager.SetVideoRemainToday(0, 1);
            Start(CrystalCooldown, CrystalWait);
            return true;
        }, PlacementName.FreeCrystal);

    public Text txtTitle = null!, txtAmount = null!, txtWait = null!, txtProgress = null!;
    public Image picture = null!;
    public Button btnWatch = null!;
    public GameObject noti = null!;

    Gift gift = Gold;

    static int CrystalsLeft => CrystalsADay - ItemManager.GetVideoRemainToday(0);

    static TimeSpan Until(string key)
    {
        DateTime now = TimeFromToGoogle.Instance.Now;
        return ItemManager.ReadTimestamp(key, now) - now;
    }

    static void Start(string key, int minutes) => ItemManager.WriteTimestamp(key, TimeFromToGoogle.Instance.Now.AddMinutes(minutes));

    public static bool IsGoldReady => Until(GAMESTATE.SHOP_VIDEO_GOLD_CD) <= TimeSpan.Zero;

    public void ShowGold() => Show(Gold);

    public void ShowCrystal() => Show(Crystal);

    public void ShowPack(int pack) => Show(new Gift("shop_crystals_for_videos", TypeRewardAll.CRYSTAL, () => pack + 1, static () => TimeSpan.Zero,
        () => $"{ItemManager.GetCrystalVideo(pack)}/{VideosForPack[pack]}", () => ItemManager.GetCrystalVideo(pack) < VideosForPack[pack], () =>
        {
            ItemManager.SetCrystalVideo(pack, 1);
            return ItemManager.GetCrystalVideo(pack) == VideosForPack[pack];
        }, PlacementName.FreeCrystal));

    void Show(Gift gift)
    {
        this.gift = gift;
        txtTitle.Value = LocalizationManager.Instance.GetLocalizedValue(gift.Title);
        txtAmount.Value = Rewards.AmountText(gift.What, gift.Amount(), "");
        picture.Sprite = Sprite.Load(gift.What == TypeRewardAll.GOLD ? "icons/gold-bag" : "icons/crystal-pile");
        btnWatch.OnClick.Set(Watch);
        Refresh();
    }

    protected override void Update() => Refresh();

    void Refresh()
    {
        TimeSpan wait = gift.Wait();
        bool isReady = wait <= TimeSpan.Zero && gift.IsLeft();
        btnWatch.Interactable = isReady;
        noti.SetActive(isReady);
        txtProgress.Value = gift.Progress();
        txtWait.Value = wait > TimeSpan.Zero && gift.IsLeft() ? wait.ToString(@"hh\:mm\:ss", CultureInfo.InvariantCulture) : "";
    }

    void Watch()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ItemManager.SetCountClickVideoReward();
        AnalysticManager.Instance.VideoPopupClick(gift.Place);
        if (IronSourceManager.IsRewardVideoAvailable())
            IronSourceManager.ShowVideoAds(Pay(gift), gift.Place);
    }

    static IEnumerator Pay(Gift gift)
    {
        ItemManager.SetDailyVideoWatched(1);
        AnalysticManager.Instance.VideoWatched(gift.Place);
        if (gift.Watched())
            UIRewardAll.instance.Show(new RewardList().Grant(gift.What, gift.Amount(), TransactionSource.WatchVideoInShop));
        yield break;
    }
}
