namespace Vantorix.Game;

/// <summary>
/// The workshop of <see cref="GoldenShipPopup"/>. It builds a ship from a complete set of parts, and merges spare parts
/// into missing ones.
/// </summary>
public sealed class GoldenWorkshopPage : Component
{
    const float MergeSeconds = 0.7f;
    const float MergeDistance = 150;

    static readonly Color UnbuiltColor = Color.FromHex("#28305A");

    /// <summary>The ship on display, kept while the popup is closed.</summary>
    static int currentShip = 1;

    public Image ShipImage = null!;
    public Image[] Stars = [];
    public Text ShipNameText = null!;
    public Text PartCountText = null!;
    public Text BuildText = null!;
    public Text HintText = null!;
    public Button BuildButton = null!;
    public Button MergeButton = null!;
    public Transform PartParent = null!;
    public GameObject MergePanel = null!;

    /// <summary>The two parts that fly into each other during a merge, shown instead of all parts.</summary>
    public GoldenShipPartCell[] MergingParts = [];

    readonly List<GoldenShipPartCell> partCells = [];

    /// <summary>Up to two parts to merge. A part that is owned twice can be in here twice.</summary>
    readonly List<int> chosenParts = [];

    GoldenShipPopup popup = null!;

    /// <summary>
    /// Whether the player has browsed to this ship. Otherwise, the page opens at one that can be built.
    /// </summary>
    public bool IsShipChosen { get; set; }

    /// <summary>Adds the parts, and connects the buttons.</summary>
    public void Build(GoldenShipPopup popup)
    {
        this.popup = popup;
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
    }

    public static void SetShip(int ship) => currentShip = Math.Min(ship, GoldenShipWorkshop.ShipsWithParts);

    /// <summary>Prepares the page for being shown.</summary>
    public void Open()
    {
        if (!IsShipChosen)
            currentShip = GoldenShipWorkshop.FindBuildable(currentShip);
        chosenParts.Clear();
    }

    /// <summary>Shows the current ship and its parts.</summary>
    public void Refresh()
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
        IsShipChosen = true;
        chosenParts.Clear();
        Refresh();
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
        Refresh();
    }

    void ClickBuild()
    {
        if (popup.IsRevealing)
            return;
        if (!GoldenShipWorkshop.TryBuild(currentShip))
        {
            bool lacksParts = GoldenShipWorkshop.GetLevel(currentShip) < GameNumbers.MaxGoldenShipLevel;
            if (lacksParts)
                GoldenShipPopup.ShowRefusal("golden_hint");
            return;
        }
        SoundManager.Instance.PlayInterfaceSound(Sounds.Upgrade);
        popup.Refresh();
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
        if (popup.IsRevealing)
            return;
        if (
            chosenParts.Count != 2
            || GoldenShipWorkshop.MergeParts(currentShip, chosenParts[0], chosenParts[1]) is not { } reward
        )
        {
            GoldenShipPopup.ShowRefusal("golden_merge_hint");
            return;
        }
        SoundManager.Instance.PlayInterfaceSound(Sounds.Ship10Transform);
        AnimateMerge();
        chosenParts.Clear();
        popup.Refresh();
        popup.ShowRewardsLater(reward, MergeSeconds, () => ShowMerging(false));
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
}
