namespace Vantorix.Game;

/// <summary>
/// Calendar of the 28 daily gifts. It only informs the player, because the gifts are paid without it.
/// </summary>
public class UIDailyGiftNew : SingletonPopup<UIDailyGiftNew>
{
    public const int Days = 28;

    const float HeightWithVip = 1170;
    const float HeightWithoutVip = 1074;

    public List<DailyGiftCell> cells = [];
    public GameObject vipObj = null!;
    public Image showVip = null!;
    public UIRect frame = null!;

    /// <summary>Additional daily gifts, each shown from its VIP level on.</summary>
    public GameObject contentV1 = null!;
    public GameObject contentV3 = null!;
    public GameObject contentV5 = null!;
    public GameObject contentV7 = null!;
    public GameObject contentV8 = null!;

    int shownVip;

    protected override void Start() => SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILY_START);

    protected override void Update()
    {
        if (ItemManager.vip != shownVip)
            ShowVip();
    }

    void ShowVip()
    {
        shownVip = ItemManager.vip;
        vipObj.SetActive(shownVip >= 1);
        frame.SizeDelta = frame.SizeDelta with { Y = shownVip >= 1 ? HeightWithVip : HeightWithoutVip };
        if (shownVip >= 1)
            showVip.Sprite = Sprite.Load($"icons/vip-{Math.Min(shownVip, 12)}");
        foreach (
            (GameObject mark, int from) in new[]
            {
                (contentV1, 1),
                (contentV3, 3),
                (contentV5, 5),
                (contentV7, 7),
                (contentV8, 8),
            }
        )
        {
            mark.SetActive(shownVip >= from);
            mark.GetInChildren<Text>(inactive: true)!.Value = Number(DailyGifts.AmountOfVip(from));
        }
        foreach (DailyGiftCell cell in cells)
            cell.doubled.SetActive(shownVip >= DailyGifts.VipOfDoubledGifts);
    }

    /// <summary>Marks the gifts up to today as received, because today's has already been paid.</summary>
    public void Show(int today)
    {
        for (int i = 0; i < cells.Count; i++)
        {
            cells[i].Fill(i);
            if (i < today)
                cells[i].MarkReceived();
        }
        ShowVip();
        ShowOnTop();
    }
}
