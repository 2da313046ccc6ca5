namespace Vantorix.Game;

/// <summary>
/// Calendar of the 28 daily gifts. It only informs the player, because the gifts are paid without it.
/// </summary>
public class DailyGiftPopup : SingletonPopup<DailyGiftPopup>
{
    public const int DayCount = 28;

    const float HeightWithVip = 1170;
    const float HeightWithoutVip = 1074;

    public List<DailyGiftCell> DayCells = [];
    public GameObject VipSection = null!;
    public Image VipBadge = null!;
    public UIRect Frame = null!;

    /// <summary>Additional daily gifts, each shown from its VIP level on.</summary>
    public GameObject GoldFromVip1 = null!;
    public GameObject CrystalsFromVip3 = null!;
    public GameObject ChestsFromVip5 = null!;
    public GameObject DroneTicketsFromVip7 = null!;
    public GameObject EpicChestsFromVip8 = null!;

    int shownVip;

    protected override void Start() => SoundManager.SharedInstance.PlayInterfaceSound(Sounds.RewardPopup);

    protected override void Update()
    {
        if (PlayerState.VipLevel != shownVip)
            ShowVipGifts();
    }

    void ShowVipGifts()
    {
        shownVip = PlayerState.VipLevel;
        VipSection.SetActive(shownVip >= 1);
        Frame.SizeDelta = Frame.SizeDelta with { Y = shownVip >= 1 ? HeightWithVip : HeightWithoutVip };
        if (shownVip >= 1)
            VipBadge.Sprite = Sprite.Load($"icons/vip-{Math.Min(shownVip, 12)}");
        foreach (
            (GameObject mark, int from) in new[]
            {
                (GoldFromVip1, 1),
                (CrystalsFromVip3, 3),
                (ChestsFromVip5, 5),
                (DroneTicketsFromVip7, 7),
                (EpicChestsFromVip8, 8),
            }
        )
        {
            mark.SetActive(shownVip >= from);
            mark.GetInChildren<Text>(inactive: true)!.Value = Number(DailyGifts.VipGiftAmount(from));
        }
        foreach (DailyGiftCell cell in DayCells)
            cell.DoubledMark.SetActive(shownVip >= DailyGifts.MinVipForDoubledGifts);
    }

    /// <summary>Marks the gifts up to today as received, because today's has already been paid.</summary>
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
