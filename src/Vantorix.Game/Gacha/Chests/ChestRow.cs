namespace Vantorix.Game;

/// <summary>
/// One kind of chest: how many the player owns, its level, and buttons to open one, buy one, or get one for free.
/// </summary>
public sealed class ChestRow : Component
{
    public static readonly string[] Pictures = ["icons/chest-silver", "icons/chest-royal", "icons/chest-mythical"];
    public static readonly string[] Titles = ["txt_normal_chest", "txt_epic_chest", "chest_mythical"];

    public Image imgChest = null!;
    public Image imgExp = null!;
    public Text txtName = null!;
    public Text txtNumber = null!;
    public Text txtLevel = null!;
    public Text txtExp = null!;
    public Text txtPrice = null!;
    public Text txtTime = null!;
    public Button btnOpen = null!;
    public Button btnBuy = null!;
    public Button btnVideo = null!;
    public Button btnAbout = null!;
    public GameObject noti = null!;

    TypeChest kind;

    public void Bind(TypeChest kind, UIChestController page)
    {
        this.kind = kind;
        imgChest.Sprite = Sprite.Load(Pictures[(int)kind]);
        txtName.Value = Localize(Titles[(int)kind]);
        PlainPrice.Show(txtPrice, TypeRewardAll.CRYSTAL, Chests.PriceOf(kind));
        btnOpen.OnClick.Set(() => Click(() => page.Open(kind, this)));
        btnBuy.OnClick.Set(() => Click(() => Chests.Buy(kind)));
        btnVideo.OnClick.Set(() => Click(() => page.Watch(kind, this)));
        btnAbout.OnClick.Set(() => Click(() => page.pages.Show(kind)));
        Refresh();
    }

    static void Click(Action action)
    {
        SoundManager.PlayClick();
        action();
    }

    protected override void Update() => Refresh();

    void Refresh()
    {
        int owned = ItemManager.GetChest(kind);
        int level = Chests.LevelOf(kind);
        int experience = ItemManager.GetEXPChestUI((int)kind);
        bool isMaxLevel = level >= ChestOdds.MaxLevel;
        int needed = isMaxLevel ? 1 : ItemManager.expChestLv[level];
        txtNumber.Value = "x" + owned;
        txtLevel.Value = Localize("hangar_lv", level);
        txtExp.Value = isMaxLevel ? Localize("title_max") : $"{experience}/{needed}";
        imgExp.Fill = isMaxLevel ? 1 : (float)experience / needed;
        btnOpen.GameObject.SetActive(owned > 0);
        btnBuy.GameObject.SetActive(owned == 0);
        TimeSpan wait = Chests.TimeUntilVideo(kind);
        bool isReady = wait <= TimeSpan.Zero;
        btnVideo.Interactable = isReady;
        noti.SetActive(isReady);
        txtTime.Value = isReady ? "" : TimeText(wait);
    }

    static string TimeText(TimeSpan wait) =>
        wait.Days > 0 ? Localize("chest_days", wait.Days, wait.ToString(@"hh\:mm")) : wait.ToString(@"hh\:mm\:ss");
}
