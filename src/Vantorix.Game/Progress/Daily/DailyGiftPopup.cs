namespace Vantorix.Game;

/// <summary>
/// Calendar of the 28 daily gifts. It only informs the player, because the gifts are paid without it.
/// </summary>
public class DailyGiftPopup : SingletonPopup<DailyGiftPopup>
{
    public const int DayCount = 28;

    const float HeightWithVip = 1170;
    const float HeightWithoutVip = 1074;
    const int VipBadgeCount = 12;

    public List<DailyGiftCell> DayCells = [];
    public GameObject VipSection = null!;
    public Image VipBadge = null!;
    public UIRect Frame = null!;

    // Additional daily gifts. Each is shown once the player has the VIP level in its name.
    public GameObject GoldFromVip1 = null!;
    public GameObject CrystalsFromVip3 = null!;
    public GameObject ChestsFromVip5 = null!;
    public GameObject DroneTicketsFromVip7 = null!;
    public GameObject EpicChestsFromVip8 = null!;

    int shownVip;

    protected override void Start() => SoundManager.Instance.PlayInterfaceSound(Sounds.RewardPopup);

    protected override void Update()
    {
        if (VipStatus.Level != shownVip)
            ShowVipGifts();
    }

    void ShowVipGifts()
    {
        shownVip = VipStatus.Level;
        bool isVip = shownVip >= 1;
        VipSection.SetActive(isVip);
        Frame.SizeDelta = Frame.SizeDelta with { Y = isVip ? HeightWithVip : HeightWithoutVip };
        if (isVip)
            VipBadge.Sprite = Sprite.Load($"icons/vip-{Math.Min(shownVip, VipBadgeCount)}");
        ShowVipGift(GoldFromVip1, 1);
        ShowVipGift(CrystalsFromVip3, 3);
        ShowVipGift(ChestsFromVip5, 5);
        ShowVipGift(DroneTicketsFromVip7, 7);
        ShowVipGift(EpicChestsFromVip8, 8);
        foreach (DailyGiftCell cell in DayCells)
            cell.DoubledMark.SetActive(shownVip >= DailyGifts.MinVipForDoubledGifts);
    }

    void ShowVipGift(GameObject gift, int minVip)
    {
        gift.SetActive(shownVip >= minVip);
        gift.GetInChildren<Text>(inactive: true)!.Value = FormatNumber(DailyGifts.GetVipGiftAmount(minVip));
    }

    /// <summary>
    /// Opens the calendar. Today's gift is already marked as received, because it is paid without a click.
    /// </summary>
    /// <param name="today">The day of the latest gift, from 1.</param>
    public void Show(int today)
    {
        for (int i = 0; i < DayCells.Count; i++)
        {
            DayCells[i].ShowDay(i);
            if (i < today)
                DayCells[i].MarkReceived();
        }
        ShowVipGifts();
        ShowOnTop();
    }
}
