/*
 * Shows the state of one chest kind and passes clicks on to the page or to Chests. ShowKind sets
 * what stays the same for a kind and connects the buttons. Refresh reads the rest from the stock
 * and the clock in every Update, so buying or opening a chest needs no call back to the row.
 */
namespace Vantorix.Game;

/// <summary>
/// One kind of chest: how many the player owns, its level, and buttons to open one, buy one, or get one for free.
/// </summary>
public sealed class ChestRow : Component
{
    public Image ChestImage = null!;
    public Image ExperienceBar = null!;
    public Text NameText = null!;
    public Text OwnedCountText = null!;
    public Text LevelText = null!;
    public Text ExperienceText = null!;
    public Text PriceText = null!;
    public Text FreeChestCountdownText = null!;
    public Button OpenButton = null!;
    public Button BuyButton = null!;
    public Button FreeChestButton = null!;
    public Button OddsButton = null!;
    public GameObject RedDot = null!;

    ChestType kind;

    public void ShowKind(ChestType kind, ChestPage page)
    {
        this.kind = kind;
        ChestImage.Sprite = Sprite.Load(Chests.GetPicture(kind));
        NameText.Value = Localize(Chests.GetTitleKey(kind));
        PlainPrice.Show(PriceText, RewardType.Crystal, Chests.GetPrice(kind));
        // The page calls ShowKind each time it is enabled, so listeners have to be replaced, not
        // added, or one click would act several times.
        OpenButton.Clicked.SetOnlyListener(() => PlayClickThen(() => page.OpenOwnedChest(kind, this)));
        BuyButton.Clicked.SetOnlyListener(() => PlayClickThen(() => Chests.Buy(kind)));
        FreeChestButton.Clicked.SetOnlyListener(() => PlayClickThen(() => page.OpenFreeChest(kind, this)));
        OddsButton.Clicked.SetOnlyListener(() => PlayClickThen(() => page.OddsView.Show(kind)));
        Refresh();
    }

    static void PlayClickThen(Action action)
    {
        SoundManager.PlayClick();
        action();
    }

    protected override void Update() => Refresh();

    void Refresh()
    {
        int ownedCount = ItemStock.GetChests(kind);
        int level = Chests.GetLevel(kind);
        int experience = ItemStock.GetExperienceInChestLevel(kind);
        bool isMaxLevel = level >= ChestOdds.MaxLevel;
        OwnedCountText.Value = "x" + ownedCount;
        LevelText.Value = Localize("level_number_short", level);
        // At the highest level there is no next one to count towards, so the table of needed
        // experience isn't read.
        if (isMaxLevel)
        {
            ExperienceText.Value = Localize("title_max");
            ExperienceBar.Fill = 1;
        }
        else
        {
            // The entry at the current level is the experience needed to leave it.
            int neededExperience = ItemStock.ExperienceByChestLevel[level];
            ExperienceText.Value = $"{FormatNumber(experience)}/{FormatNumber(neededExperience)}";
            // Without the cast, integer division would keep the bar at 0 until the level is full.
            // 30 of 40 gives 0.75.
            ExperienceBar.Fill = (float)experience / neededExperience;
        }
        // Only one of the two buttons is visible. A purchase just adds to the stock, and the next
        // refresh then offers to open the chest.
        OpenButton.GameObject.SetActive(ownedCount > 0);
        BuyButton.GameObject.SetActive(ownedCount == 0);
        TimeSpan wait = Chests.GetTimeUntilFreeChest(kind);
        // The wait is zero or negative once the stored time has been reached.
        bool isReady = wait <= TimeSpan.Zero;
        FreeChestButton.Interactable = isReady;
        RedDot.SetActive(isReady);
        FreeChestCountdownText.Value = isReady ? "" : FormatCountdown(wait);
    }

    /// <summary>
    /// The hh format holds only the hours left over after whole days, so days are passed
    /// separately: 30 hours become 1 day and 06:00. Seconds appear only below one day.
    /// </summary>
    static string FormatCountdown(TimeSpan wait) =>
        wait.Days > 0 ? Localize("chest_days", wait.Days, wait.ToString(@"hh\:mm")) : wait.ToString(@"hh\:mm\:ss");
}
