/*
 * Shows the golden ship stock on three tabs and turns clicks into calls to HextechWorkshop, which
 * pays and grants at once. Start connects the buttons and creates the part cells, then ShowTab
 * picks the page and Refresh redraws it from the stock. Opening chests and merging play an
 * animation first, and Reveal holds back the reward popup until it ends, blocking other actions
 * through isRevealing. The tab and ship are static, so they outlive the popup object, while the
 * parts chosen for a merge are dropped whenever the tab or ship changes.
 */
namespace Vantorix.Game;

/// <summary>
/// The popup for golden ships: chests with parts, the workshop that builds ships and merges parts, and the history.
/// </summary>
public sealed class UIHextech : SingletonPopup<UIHextech>
{
    const int ChestsTab = 0;
    const int WorkshopTab = 1;
    const int HistoryTab = 2;
    /// <summary>
    /// Slightly longer than the 0.5 second punch of the chest, so that the punch ends before the
    /// reward appears.
    /// </summary>
    const float ChestOpenSeconds = 0.55f;
    /// <summary>
    /// Used for both the flight of the parts and the delay of the reward, so that the reward
    /// appears as they meet.
    /// </summary>
    const float MergeSeconds = 0.7f;
    const float MergeDistance = 150;

    /// <summary>The tab and the ship that the player saw last.</summary>
    static int currentTab;
    static int currentShip;

    /// <summary>
    /// Pages and tabs are matched by index, in the order of the tab constants.
    /// </summary>
    public GameObject[] pages = [];
    public Button[] tabs = [];
    public Text txtChests = null!;
    public Text txtKeys = null!;
    public Text txtPieces = null!;
    public Text txtOpen = null!;
    public Button btnOpen = null!;
    public Button btnKey = null!;
    public Image imgChest = null!;
    public Image imgShip = null!;
    public Image[] stars = [];
    public Text txtName = null!;
    public Text txtParts = null!;
    public Text txtBuild = null!;
    public Text txtHint = null!;
    public Button btnBuild = null!;
    public Button btnMerge = null!;
    public Transform parts = null!;
    public Transform history = null!;
    public GameObject nothingYet = null!;
    public GameObject merging = null!;

    /// <summary>The two parts that fly into each other during a merge, shown instead of all parts.</summary>
    public UIHextechPart[] merged = [];

    /// <summary>
    /// One cell for each part index, enough for the ship with the most parts. ShowShip hides those
    /// that the current ship does not need.
    /// </summary>
    readonly List<UIHextechPart> cells = [];
    /// <summary>
    /// Part indexes of the current ship, at most two. The same index can be in here twice.
    /// </summary>
    readonly List<int> chosen = [];

    /// <summary>
    /// Whether a result is about to be shown. Until then, the popup starts no other action and cannot be closed.
    /// </summary>
    bool isRevealing;

    /// <summary>
    /// Whether the player has browsed to this ship. Otherwise, the workshop shows one that can be built.
    /// </summary>
    bool isShipChosen;

    /// <summary>
    /// Opens the popup for a ship, counted from 0. If it is negative, the popup opens where the player left it.
    /// </summary>
    public void Show(int forceShip)
    {
        if (forceShip >= 0)
        {
            bool canOpenOrMake = HextechWorkshop.OpenableChests > 0 || HextechWorkshop.CraftableKeys > 0;
            // The last ship has no parts to show, so index 13 opens ship 12 instead.
            currentShip = Math.Min(forceShip, LastShip);
            // Chests and keys come first, since opening them can bring the parts that the ship
            // needs.
            currentTab = canOpenOrMake ? ChestsTab : WorkshopTab;
        }
        Show();
    }

    public void ShowChests()
    {
        currentTab = ChestsTab;
        Show();
    }

    static int LastShip => HextechWorkshop.ShipsWithParts - 1;

    protected override void Start()
    {
        for (int i = 0; i < tabs.Length; i++)
        {
            // The lambda needs its own copy, because all lambdas would otherwise share the loop
            // variable and see its final value.
            int tab = i;
            tabs[i].OnClick.Set(() => ClickTab(tab));
        }
        btnOpen.OnClick.Set(ClickOpenChest);
        btnKey.OnClick.Set(ClickCraftKey);
        btnBuild.OnClick.Set(ClickCraft);
        btnMerge.OnClick.Set(ClickMerge);
        for (int i = 0; i < HextechManager.totalPart.Max(); i++)
        {
            int part = i;
            UIHextechPart cell = Templates.Create("UI/GoldenPart", parent: parts).Get<UIHextechPart>()!;
            cell.button.OnClick.Set(() => ClickPart(part));
            cells.Add(cell);
        }
        ShowTab(currentTab);
    }

    static void Refuse(string key)
    {
        SoundManager.PlayClick();
        ToastManager.instance.Show(Localize(key));
    }

    void ClickTab(int tab)
    {
        SoundManager.PlayClick();
        ShowTab(tab);
    }

    void ShowTab(int tab)
    {
        currentTab = tab;
        // The ship stays if it can be built or if no other can. Opening chests clears
        // isShipChosen, so the next change of tab searches again.
        if (tab == WorkshopTab && !isShipChosen)
            currentShip = HextechWorkshop.FindBuildable(currentShip);
        // The indexes only make sense for the ship they were chosen on, which may just have
        // changed.
        chosen.Clear();
        for (int i = 0; i < pages.Length; i++)
        {
            pages[i].SetActive(i == tab);
            tabs[i].GameObject.Get<Image>()!.SetTabSprite(i == tab);
        }
        Refresh();
    }

    void Refresh()
    {
        txtChests.Value = "x" + HextechManager.GetHextechChest(TypeHextechShip.GOLDEN);
        txtKeys.Value = "x" + HextechManager.GetHextechKey();
        txtPieces.Value = $"{HextechManager.GetHextechKeyPiece()}/{HextechWorkshop.PiecesPerKey}";
        // With 25 chests and 7 keys this offers 7. With nothing to open it still says 1, on a
        // dimmed button.
        txtOpen.Value = Localize("golden_open", Math.Max(1, HextechWorkshop.OpenableChests));
        btnOpen.Dim(HextechWorkshop.OpenableChests == 0);
        btnKey.Dim(HextechWorkshop.CraftableKeys == 0);
        ShowShip();
        // The history is rebuilt from its stored text each time, so this is done only while its
        // tab is visible.
        if (currentTab == HistoryTab)
            ShowHistory();
    }

    /// <summary>
    /// Redraws only the workshop, which is enough after browsing or selecting a part. The ship is
    /// counted from 0 here, but its name and sprite are looked up from 1.
    /// </summary>
    void ShowShip()
    {
        int ship = currentShip;
        int level = HextechWorkshop.Level(ship);
        int total = HextechManager.totalPart[ship];
        LocalizationManager texts = LocalizationManager.Instance;
        txtName.Value = UIUpgradeShip.NameOf(ship + 1, 0);
        imgShip.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship + 1), "golden");
        imgShip.Color = level > 0 ? Color.White : Color.Hex("#28305A");
        for (int i = 0; i < stars.Length; i++)
            stars[i].Sprite = Sprite.Load(i < level ? "ui/star-on" : "ui/star-off");
        for (int part = 0; part < cells.Count; part++)
        {
            cells[part].GameObject.SetActive(part < total);
            if (part < total)
                cells[part]
                    .Show(
                        ship,
                        part,
                        HextechManager.GetHextechPart(ship, part, TypeHextechShip.GOLDEN),
                        chosen.Contains(part)
                    );
        }
        bool isMaxLevel = level >= GameNumbers.MAX_GOLDEN_SHIP_LV;
        txtParts.Value = $"{HextechWorkshop.PartsOwned(ship)}/{total}";
        string buildKey = level > 0 ? "golden_raise" : "golden_build";
        // The number is the level that the next build would reach: a ship at level 2 offers 3.
        txtBuild.Value = texts.GetLocalizedValue(isMaxLevel ? "title_max" : buildKey, level + 1);
        btnBuild.Dim(!HextechWorkshop.CanBuild(ship));
        // Build and merge take turns: choosing the first part swaps the buttons, and dropping the
        // last one swaps them back.
        btnBuild.GameObject.SetActive(chosen.Count == 0);
        btnMerge.GameObject.SetActive(chosen.Count > 0);
        btnMerge.Dim(chosen.Count < 2);
        txtHint.Value = texts.GetLocalizedValue(chosen.Count > 0 ? "golden_merge_hint" : "golden_hint");
    }

    public void ClickBackShip() => ChangeShip(-1);

    public void ClickNextShip() => ChangeShip(1);

    void ChangeShip(int step)
    {
        SoundManager.PlayClick();
        int ships = LastShip + 1;
        // Adding the ship count keeps the remainder from going negative. With 13 ships, a step
        // back from 0 gives 12, and a step on from 12 gives 0.
        currentShip = (currentShip + step + ships) % ships;
        isShipChosen = true;
        chosen.Clear();
        ShowShip();
        // The next ship enters from the right and the previous one from the left.
        imgShip.Rect.AnchoredPosition = new Vector2(step * 300, imgShip.Rect.AnchoredPosition.Y);
        imgShip
            .Rect.TweenAnchored(new Vector2(0, imgShip.Rect.AnchoredPosition.Y), 0.3f)
            .Ease(Ease.OutCubic)
            .Unscaled();
    }

    /// <summary>
    /// Selects up to two parts for a merge. A part that is owned twice can be selected twice. Parts of a complete set
    /// are kept for building.
    /// </summary>
    void ClickPart(int part)
    {
        int owned = HextechManager.GetHextechPart(currentShip, part, TypeHextechShip.GOLDEN);
        int selectedCount = chosen.Count(p => p == part);
        // A complete set cannot be merged, so its parts show their description, as do parts that
        // the player lacks.
        if (owned == 0 || HextechWorkshop.IsComplete(currentShip))
        {
            UIItemInfo.Show(HextechManager.GetShipPartEnum(currentShip + 1, part + 1, TypeHextechShip.GOLDEN));
            return;
        }
        SoundManager.PlayClick();
        // With two copies owned and nothing else chosen, the first two clicks add the part and the
        // third removes both. With one copy, the second click removes it. If two other parts are
        // already chosen, a click changes nothing.
        if (selectedCount > 0 && (selectedCount >= owned || chosen.Count == 2))
            chosen.RemoveAll(p => p == part);
        else if (owned > selectedCount && chosen.Count < 2)
            chosen.Add(part);
        ShowShip();
    }

    /// <summary>
    /// The rewards are already granted; only their display waits. The flag is cleared before the
    /// callback restores the normal picture and the reward popup opens.
    /// </summary>
    void Reveal(RewardList rewards, float delay, Action onShown)
    {
        isRevealing = true;
        Invoke(
            () =>
            {
                isRevealing = false;
                onShown();
                UIRewardAll.instance.Show(rewards);
            },
            delay,
            unscaled: true
        );
    }

    void ClickOpenChest()
    {
        if (isRevealing)
            return;
        if (HextechWorkshop.OpenChests() is not { } reward)
        {
            // Opening fails if either chests or keys are at 0. Missing chests are named first,
            // even if keys are missing too.
            Refuse(HextechManager.GetHextechChest(TypeHextechShip.GOLDEN) == 0 ? "golden_no_chest" : "golden_no_key");
            return;
        }
        // The new parts may have completed another ship.
        isShipChosen = false;
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_OPEN_CHEST);
        imgChest.Sprite = Sprite.Load("icons/chest-hextech-open");
        imgChest.Transform.LocalScale = Vector2.One;
        imgChest.Transform.PunchScale(new Vector2(0.25f), 0.5f, 4).Unscaled();
        Refresh();
        Reveal(reward, ChestOpenSeconds, () => imgChest.Sprite = Sprite.Load("icons/chest-hextech"));
    }

    void ClickCraftKey()
    {
        if (isRevealing)
            return;
        // Turns all full sets of pieces into keys at once: 37 pieces give 3 keys and leave 7.
        // There is no animation to wait for, so the reward is shown directly.
        if (HextechWorkshop.MakeKeys() is not { } reward)
        {
            Refuse("golden_no_key");
            return;
        }
        SoundManager.PlayClick();
        Refresh();
        UIRewardAll.instance.Show(reward);
    }

    void ClickCraft()
    {
        if (isRevealing)
            return;
        if (!HextechWorkshop.TryBuild(currentShip))
        {
            // At the last level nothing more can be built, so the click is ignored without a hint.
            if (HextechWorkshop.Level(currentShip) < GameNumbers.MAX_GOLDEN_SHIP_LV)
                Refuse("golden_hint");
            return;
        }
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UPGRADE);
        Refresh();
        imgShip.Transform.LocalScale = Vector2.One;
        imgShip.Transform.PunchScale(new Vector2(0.4f), 0.8f, 3).Unscaled();
        // Relies on the ids of the golden ships following each other in ship order.
        TypeRewardAll built = TypeRewardAll.GOLDEN_SHIP1 + currentShip;
        // TryBuild has already raised the level, so 1 means a newly built ship, which gets the
        // reward popup. Higher levels only get a toast.
        if (HextechWorkshop.Level(currentShip) is > 1 and var level)
            ToastManager.instance.Show($"{ItemInfo.Of(built).Name}\n{Localize("grade_with_value", level)}");
        else
            UIRewardAll.instance.Show(new RewardList().Show(built, 0));
    }

    void ClickMerge()
    {
        if (isRevealing)
            return;
        // The count is tested first, so that both indexes exist when they are read. Merge returns
        // null if a part is missing from the stock or the set is complete.
        if (chosen.Count != 2 || HextechWorkshop.Merge(currentShip, chosen[0], chosen[1]) is not { } reward)
        {
            Refuse("golden_merge_hint");
            return;
        }
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_TRANSFORM10);
        // Must run before the choice is cleared, because it reads the chosen parts. Clearing
        // before the refresh then removes their marks and brings back the build button.
        FlyTogether();
        chosen.Clear();
        Refresh();
        Reveal(reward, MergeSeconds, () => ShowMerging(false));
    }

    void ShowMerging(bool isOn)
    {
        merging.SetActive(isOn);
        parts.GameObject.SetActive(!isOn);
    }

    /// <summary>
    /// Needs a chosen part for each entry of merged. The first starts 150 to the left and the other
    /// 150 to the right, and both end in the middle.
    /// </summary>
    void FlyTogether()
    {
        ShowMerging(true);
        for (int i = 0; i < merged.Length; i++)
        {
            merged[i].Show(currentShip, chosen[i], 1, false);
            UIRect part = merged[i].Get<UIRect>()!;
            part.AnchoredPosition = new Vector2(i == 0 ? -MergeDistance : MergeDistance, 0);
            part.TweenAnchored(Vector2.Zero, MergeSeconds).Ease(Ease.InBack).Unscaled();
        }
    }

    void ShowHistory()
    {
        // The cells must be destroyed at once, because the loop waits for the child count to drop.
        while (history.ChildCount > 0)
            history.Child(0).GameObject.DestroyNow();
        List<HextechHistory.Entry> entries = HextechHistory.Entries;
        nothingYet.SetActive(entries.Count == 0);
        // Entries are stored newest first, so the cells are created in that order.
        foreach (HextechHistory.Entry entry in entries)
            Templates.Create("UI/GoldenHistory", parent: history).Get<UIHextechHistoryCell>()!.Show(entry);
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }

    public override void Hide()
    {
        // Staying open lets a pending reward appear and the normal picture return.
        if (isRevealing)
            return;
        base.Hide();
        // Update the hangar behind this popup: its ship and its red dots may have changed.
        HangarScreen.instance?.Refresh();
    }
}
