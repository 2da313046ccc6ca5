namespace Vantorix.Game;

/// <summary>
/// The popup for golden ships: chests with parts, the workshop that builds ships and merges parts, and the history.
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
    const float MergeSeconds = 0.7f;
    const float MergeDistance = 150;

    static readonly Color UnbuiltColor = Color.FromHex("#28305A");

    /// <summary>The open tab, kept while the popup is closed.</summary>
    static Tab currentTab;

    /// <summary>The ship in the workshop, kept while the popup is closed.</summary>
    static int currentShip = 1;

    public GameObject[] Pages = [];
    public Button[] Tabs = [];
    public Text ChestCountText = null!;
    public Text KeyCountText = null!;
    public Text KeyPieceCountText = null!;
    public Text OpenChestsText = null!;
    public Button OpenChestsButton = null!;
    public Button CraftKeysButton = null!;
    public Image ChestImage = null!;
    public Image ShipImage = null!;
    public Image[] Stars = [];
    public Text ShipNameText = null!;
    public Text PartCountText = null!;
    public Text BuildText = null!;
    public Text HintText = null!;
    public Button BuildButton = null!;
    public Button MergeButton = null!;
    public Transform PartParent = null!;
    public Transform HistoryParent = null!;
    public GameObject EmptyHistoryNotice = null!;
    public GameObject MergePanel = null!;

    /// <summary>The two parts that fly into each other during a merge, shown instead of all parts.</summary>
    public GoldenShipPartCell[] MergingParts = [];

    readonly List<GoldenShipPartCell> partCells = [];

    /// <summary>Up to two parts to merge. A part that is owned twice can be in here twice.</summary>
    readonly List<int> chosenParts = [];

    /// <summary>
    /// Whether a chest or a merge is being animated before its reward is shown. Meanwhile, the popup starts no other
    /// action and cannot be closed.
    /// </summary>
    bool isRevealing;

    /// <summary>
    /// Whether the player has browsed to this ship. Otherwise, the workshop shows one that can be built.
    /// </summary>
    bool isShipChosen;

    /// <summary>Opens the workshop with a ship, or the chests first if some can be opened.</summary>
    public void Show(int ship)
    {
        currentShip = Math.Min(ship, GoldenShipWorkshop.ShipsWithParts);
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
        BuildButton.Clicked.SetOnlyListener(ClickBuild);
        MergeButton.Clicked.SetOnlyListener(ClickMerge);
        for (int i = 1; i <= GoldenShipStock.PartsPerShip.Max(); i++)
        {
            int part = i;
            GoldenShipPartCell cell = Templates
                .Create("UI/GoldenShipPartCell", parent: PartParent)
                .Get<GoldenShipPartCell>()!;
            cell.Button.Clicked.SetOnlyListener(() => ClickPart(part));
            partCells.Add(cell);
        }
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
        if (tab == Tab.Workshop && !isShipChosen)
            currentShip = GoldenShipWorkshop.FindBuildable(currentShip);
        chosenParts.Clear();
        for (int i = 0; i < Pages.Length; i++)
        {
            bool isOpen = i == (int)tab;
            Pages[i].SetActive(isOpen);
            Tabs[i].GameObject.Get<Image>()!.SetTabSprite(isOpen);
        }
        Refresh();
    }

    void Refresh()
    {
        ChestCountText.Value = "x" + GoldenShipStock.GetChestCount();
        KeyCountText.Value = "x" + GoldenShipStock.GetKeyCount();
        KeyPieceCountText.Value = $"{GoldenShipStock.GetKeyPieceCount()}/{GoldenShipWorkshop.PiecesPerKey}";
        OpenChestsText.Value = Localize("golden_open", Math.Max(1, GoldenShipWorkshop.OpenableChests));
        OpenChestsButton.Dim(GoldenShipWorkshop.OpenableChests == 0);
        CraftKeysButton.Dim(GoldenShipWorkshop.CraftableKeys == 0);
        ShowShip();
        if (currentTab == Tab.History)
            ShowHistory();
    }

    void ShowShip()
    {
        int level = GoldenShipWorkshop.GetLevel(currentShip);
        LocalizationManager texts = LocalizationManager.Instance;
        ShipNameText.Value = HangarDetailsPanel.GetShipName(currentShip, 0);
        ShipImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(currentShip), "golden");
        ShipImage.Color = level > 0 ? Color.White : UnbuiltColor;
        for (int i = 0; i < Stars.Length; i++)
            Stars[i].Sprite = Sprite.Load(i < level ? "ui/star-on" : "ui/star-off");
        ShowParts();
        bool isMaxLevel = level >= GameNumbers.MaxGoldenShipLevel;
        string buildKey = level > 0 ? "golden_raise" : "golden_build";
        BuildText.Value = texts.GetText(isMaxLevel ? "title_max" : buildKey, level + 1);
        BuildButton.Dim(!GoldenShipWorkshop.CanBuild(currentShip));
        BuildButton.GameObject.SetActive(chosenParts.Count == 0);
        MergeButton.GameObject.SetActive(chosenParts.Count > 0);
        MergeButton.Dim(chosenParts.Count < 2);
        HintText.Value = texts.GetText(chosenParts.Count > 0 ? "golden_merge_hint" : "golden_hint");
    }

    void ShowParts()
    {
        int partCount = GoldenShipStock.PartsPerShip[currentShip];
        PartCountText.Value = $"{GoldenShipWorkshop.CountDifferentParts(currentShip)}/{partCount}";
        for (int part = 1; part <= partCells.Count; part++)
        {
            GoldenShipPartCell cell = partCells[part - 1];
            cell.GameObject.SetActive(part <= partCount);
            if (part > partCount)
                continue;
            int owned = GoldenShipStock.GetOwnedPartCount(currentShip, part);
            cell.Show(part, owned, isSelected: chosenParts.Contains(part));
        }
    }

    public void ClickPreviousShip() => ChangeShip(-1);

    public void ClickNextShip() => ChangeShip(1);

    void ChangeShip(int step)
    {
        SoundManager.PlayClick();
        int shipCount = GoldenShipWorkshop.ShipsWithParts;
        currentShip = (currentShip - 1 + step + shipCount) % shipCount + 1;
        isShipChosen = true;
        chosenParts.Clear();
        ShowShip();
        // The new ship slides in from the side.
        float y = ShipImage.Rect.AnchoredPosition.Y;
        ShipImage.Rect.AnchoredPosition = new Vector2(step * 300, y);
        ShipImage.Rect.TweenAnchoredPosition(new Vector2(0, y), 0.3f).Ease(Ease.OutCubic).RunWhilePaused();
    }

    /// <summary>
    /// Selects a part for a merge, or deselects it if no more can be selected. A part that cannot be merged shows its
    /// description instead: the player lacks it, or should keep the complete set for building the ship.
    /// </summary>
    void ClickPart(int part)
    {
        int owned = GoldenShipStock.GetOwnedPartCount(currentShip, part);
        if (owned == 0 || GoldenShipWorkshop.HasAllParts(currentShip))
        {
            ItemInfoPopup.Show(NumberedRewards.FindGoldenShipPart(currentShip, part));
            return;
        }
        SoundManager.PlayClick();
        int timesChosen = chosenParts.Count(chosen => chosen == part);
        if (timesChosen < owned && chosenParts.Count < 2)
            chosenParts.Add(part);
        else
            chosenParts.RemoveAll(chosen => chosen == part);
        ShowShip();
    }

    void ClickOpenChest()
    {
        if (isRevealing)
            return;
        if (GoldenShipWorkshop.OpenChests() is not { } reward)
        {
            ShowRefusal(GoldenShipStock.GetChestCount() == 0 ? "golden_no_chest" : "golden_no_key");
            return;
        }
        // The new parts may have completed another ship.
        isShipChosen = false;
        SoundManager.Instance.PlayInterfaceSound(Sounds.ChestOpen);
        ChestImage.Sprite = Sprite.Load("icons/chest-hextech-open");
        ChestImage.Transform.LocalScale = Vector2.One;
        ChestImage.Transform.BounceScale(new Vector2(0.25f), 0.5f, 4).RunWhilePaused();
        Refresh();
        ShowRewardsLater(reward, ChestOpenSeconds, () => ChestImage.Sprite = Sprite.Load("icons/chest-hextech"));
    }

    void ClickCraftKeys()
    {
        if (isRevealing)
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

    void ClickBuild()
    {
        if (isRevealing)
            return;
        if (!GoldenShipWorkshop.TryBuild(currentShip))
        {
            bool lacksParts = GoldenShipWorkshop.GetLevel(currentShip) < GameNumbers.MaxGoldenShipLevel;
            if (lacksParts)
                ShowRefusal("golden_hint");
            return;
        }
        SoundManager.Instance.PlayInterfaceSound(Sounds.Upgrade);
        Refresh();
        ShipImage.Transform.LocalScale = Vector2.One;
        ShipImage.Transform.BounceScale(new Vector2(0.4f), 0.8f, 3).RunWhilePaused();
        RewardType builtShip = NumberedRewards.FindGoldenShip(currentShip);
        int level = GoldenShipWorkshop.GetLevel(currentShip);
        if (level == 1)
            RewardPopup.Instance.Show(new RewardList().AddGranted(builtShip, 0));
        else
            ToastManager.Instance.Show($"{ItemInfo.Of(builtShip).Name}\n{Localize("level_number", level)}");
    }

    void ClickMerge()
    {
        if (isRevealing)
            return;
        if (
            chosenParts.Count != 2
            || GoldenShipWorkshop.MergeParts(currentShip, chosenParts[0], chosenParts[1]) is not { } reward
        )
        {
            ShowRefusal("golden_merge_hint");
            return;
        }
        SoundManager.Instance.PlayInterfaceSound(Sounds.Ship10Transform);
        AnimateMerge();
        chosenParts.Clear();
        Refresh();
        ShowRewardsLater(reward, MergeSeconds, () => ShowMerging(false));
    }

    void AnimateMerge()
    {
        ShowMerging(true);
        for (int i = 0; i < MergingParts.Length; i++)
        {
            MergingParts[i].Show(chosenParts[i], quantity: 1, isSelected: false);
            UIRect part = MergingParts[i].Get<UIRect>()!;
            part.AnchoredPosition = new Vector2(i == 0 ? -MergeDistance : MergeDistance, 0);
            part.TweenAnchoredPosition(Vector2.Zero, MergeSeconds).Ease(Ease.InBack).RunWhilePaused();
        }
    }

    void ShowMerging(bool isOn)
    {
        MergePanel.SetActive(isOn);
        PartParent.GameObject.SetActive(!isOn);
    }

    /// <summary>Shows the reward when the animation has ended.</summary>
    void ShowRewardsLater(RewardList rewards, float delay, Action endAnimation)
    {
        isRevealing = true;
        CallLater(
            () =>
            {
                isRevealing = false;
                endAnimation();
                RewardPopup.Instance.Show(rewards);
            },
            delay,
            unscaled: true
        );
    }

    static void ShowRefusal(string textKey)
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
        if (isRevealing)
            return;
        base.Hide();
        // Update the hangar behind this popup: its ship and its red dots may have changed.
        HangarScreen.Instance?.Refresh();
    }
}
