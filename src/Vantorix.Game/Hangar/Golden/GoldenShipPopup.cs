namespace Vantorix.Game;

/// <summary>
/// The popup for golden ships: chests with parts, the workshop (<see cref="GoldenWorkshopPage"/>), and the history.
/// </summary>
public sealed class GoldenShipPopup : SingletonPopup<GoldenShipPopup>
{
    /// <summary>The pages, in the order of their buttons.</summary>
    enum Tab
    {
        Chests,
        Workshop,
        History,
    }

    const float ChestOpenSeconds = 0.55f;

    /// <summary>The open tab, kept while the popup is closed.</summary>
    static Tab currentTab;

    public GameObject[] Pages = [];
    public Button[] Tabs = [];
    public Text ChestCountText = null!;
    public Text KeyCountText = null!;
    public Text KeyPieceCountText = null!;
    public Text OpenChestsText = null!;
    public Button OpenChestsButton = null!;
    public Button CraftKeysButton = null!;
    public Image ChestImage = null!;
    public GoldenWorkshopPage WorkshopPage = null!;
    public Transform HistoryParent = null!;
    public GameObject EmptyHistoryNotice = null!;

    /// <summary>
    /// Whether a chest or a merge is being animated before its reward is shown. Meanwhile, the popup starts no other
    /// action and cannot be closed.
    /// </summary>
    public bool IsRevealing { get; private set; }

    /// <summary>Opens the workshop with a ship, or the chests first if some can be opened.</summary>
    public void Show(int ship)
    {
        GoldenWorkshopPage.SetShip(ship);
        bool hasChestsToOpen = GoldenShipWorkshop.OpenableChests > 0 || GoldenShipWorkshop.CraftableKeys > 0;
        currentTab = hasChestsToOpen ? Tab.Chests : Tab.Workshop;
        Show();
    }

    public void ShowChests()
    {
        currentTab = Tab.Chests;
        Show();
    }

    protected override void Start()
    {
        for (int i = 0; i < Tabs.Length; i++)
        {
            Tab tab = (Tab)i;
            Tabs[i].Clicked.SetOnlyListener(() => ClickTab(tab));
        }
        OpenChestsButton.Clicked.SetOnlyListener(ClickOpenChest);
        CraftKeysButton.Clicked.SetOnlyListener(ClickCraftKeys);
        WorkshopPage.Build(this);
        ShowTab(currentTab);
    }

    void ClickTab(Tab tab)
    {
        SoundManager.PlayClick();
        ShowTab(tab);
    }

    void ShowTab(Tab tab)
    {
        currentTab = tab;
        if (tab == Tab.Workshop)
            WorkshopPage.Open();
        for (int i = 0; i < Pages.Length; i++)
        {
            bool isOpen = i == (int)tab;
            Pages[i].SetActive(isOpen);
            Tabs[i].GameObject.Get<Image>()!.SetTabSprite(isOpen);
        }
        Refresh();
    }

    public void Refresh()
    {
        ChestCountText.Value = "x" + GoldenShipStock.GetChestCount();
        KeyCountText.Value = "x" + GoldenShipStock.GetKeyCount();
        KeyPieceCountText.Value = $"{GoldenShipStock.GetKeyPieceCount()}/{GoldenShipWorkshop.PiecesPerKey}";
        OpenChestsText.Value = Localize("golden_open", Math.Max(1, GoldenShipWorkshop.OpenableChests));
        OpenChestsButton.Dim(GoldenShipWorkshop.OpenableChests == 0);
        CraftKeysButton.Dim(GoldenShipWorkshop.CraftableKeys == 0);
        WorkshopPage.Refresh();
        if (currentTab == Tab.History)
            ShowHistory();
    }

    void ClickOpenChest()
    {
        if (IsRevealing)
            return;
        if (GoldenShipWorkshop.OpenChests() is not { } reward)
        {
            ShowRefusal(GoldenShipStock.GetChestCount() == 0 ? "golden_no_chest" : "golden_no_key");
            return;
        }
        // The new parts may have completed another ship.
        WorkshopPage.IsShipChosen = false;
        SoundManager.Instance.PlayInterfaceSound(Sounds.ChestOpen);
        ChestImage.Sprite = Sprite.Load("icons/chest-hextech-open");
        ChestImage.Transform.LocalScale = Vector2.One;
        ChestImage.Transform.BounceScale(new Vector2(0.25f), 0.5f, 4).RunWhilePaused();
        Refresh();
        ShowRewardsLater(reward, ChestOpenSeconds, () => ChestImage.Sprite = Sprite.Load("icons/chest-hextech"));
    }

    void ClickCraftKeys()
    {
        if (IsRevealing)
            return;
        if (GoldenShipWorkshop.CraftKeys() is not { } reward)
        {
            ShowRefusal("golden_no_key");
            return;
        }
        SoundManager.PlayClick();
        Refresh();
        RewardPopup.Instance.Show(reward);
    }

    /// <summary>Shows the reward when the animation has ended.</summary>
    public void ShowRewardsLater(RewardList rewards, float delay, Action endAnimation)
    {
        IsRevealing = true;
        CallLater(
            () =>
            {
                IsRevealing = false;
                endAnimation();
                RewardPopup.Instance.Show(rewards);
            },
            delay,
            unscaled: true
        );
    }

    public static void ShowRefusal(string textKey)
    {
        SoundManager.PlayClick();
        ToastManager.Instance.Show(Localize(textKey));
    }

    void ShowHistory()
    {
        HistoryParent.DestroyChildren();
        List<GoldenShipHistory.Entry> entries = GoldenShipHistory.Entries;
        EmptyHistoryNotice.SetActive(entries.Count == 0);
        foreach (GoldenShipHistory.Entry entry in entries)
            Templates.Create("UI/GoldenShipHistoryRow", parent: HistoryParent).Get<GoldenShipHistoryRow>()!.Show(entry);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    public override void Hide()
    {
        if (IsRevealing)
            return;
        base.Hide();
        // Update the hangar behind this popup: its ship and its red dots may have changed.
        HangarScreen.Instance?.Refresh();
    }
}
