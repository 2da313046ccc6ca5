namespace Vantorix.Game;

/// <summary>
/// The lower half of the loadout, where the player selects boosters and the starting ship. A booster that is clicked is
/// taken from stock at once, and goes back there if the player deselects it or leaves.
/// </summary>
public sealed class BoosterSelection : Component
{
    /// <summary>The frame around the loadout. Its height depends on the number of boosters.</summary>
    public UIRect Frame = null!;

    /// <summary>The text above the buttons.</summary>
    public Text Caption = null!;
    public GameObject ButtonArea = null!;
    public BoosterButton[] BoosterButtons = [];
    public BoosterVariantPanel VariantPanel = null!;
    public Button AllBoostersButton = null!;
    public GameObject WeeklyQuestMark = null!;

    public Button StartingShipButton = null!;
    public Text StartingShipText = null!;
    public Image StartingShipImage = null!;
    public Image StartingShipPlate = null!;

    internal readonly LoadoutRecommendation Recommendation;

    BattleLoadout battle = null!;
    float frameHeightWithTwoRows;
    float usualFrameY;

    public BoosterSelection() => Recommendation = new LoadoutRecommendation(this);

    static BoosterSelection? Current => LoadoutPopup.HasInstance ? LoadoutPopup.Instance.Boosters : null;

    /// <summary>The help that is highlighted here, and in the lists that open from here.</summary>
    internal static RetryHelp? HighlightedHelp => Current?.Recommendation.Help;

    /// <summary>Whether the booster is allowed in the battle for which the loadout is open.</summary>
    internal static bool IsAllowed(LoadoutBooster booster) => Current?.battle.AllowsBooster(booster) != false;

    public void Show(BattleLoadout battle)
    {
        this.battle = battle;
        frameHeightWithTwoRows = Frame.SizeDelta.Y;
        usualFrameY = Frame.AnchoredPosition.Y;
        ButtonArea.SetActive(battle.AllowsBoosters);
        VariantPanel.GameObject.SetActive(false);
        VariantPanel.Chosen = TakeOrOffer;
        for (int i = 0; i < BoosterButtons.Length; i++)
        {
            BoosterButtons[i].Initialize(LoadoutBoosters.All[i], ClickBooster);
            BoosterButtons[i].Button.Interactable = !battle.ContinuesRun || !CampaignRecords.IsEndlessBoosterUsed(i);
        }
        AllBoostersButton.Clicked.SetOnlyListener(ClickAllBoosters);
        StartingShipButton.Clicked.SetOnlyListener(ClickStartingShip);
        ShowAvailableButtons();
        StartingShipButton.Interactable = !battle.ContinuesRun;
        ShowStartingShip();
        // Do not recommend anything if the player has already won a ship for the next try.
        if (battle.RecommendsHelp && RetryGift.Ship == 0)
            Recommendation.Begin();
    }

    /// <summary>Lets the player use all boosters, and start with any ship.</summary>
    public void UnlockAll()
    {
        foreach (BoosterButton booster in BoosterButtons)
            booster.Button.Interactable = true;
        StartingShipButton.Interactable = true;
    }

    /// <summary>Updates the buttons after a change of the stock.</summary>
    public void Refresh()
    {
        foreach (BoosterButton button in BoosterButtons)
            button.Refresh(VariantPanel.OpenBooster is { } open && button.IsFor(open));
        ShowAvailableButtons();
        Recommendation.ShowCaption();
    }

    /// <summary>
    /// Shows the buttons of the starting ship and of the available boosters, and the button that lists all boosters.
    /// </summary>
    void ShowAvailableButtons()
    {
        for (int i = 0; i < BoosterButtons.Length; i++)
        {
            LoadoutBooster booster = LoadoutBoosters.All[i];
            bool isAvailable = booster.OwnedPieces > 0 || booster.IsFree || booster.IsSelected();
            BoosterButtons[i].GameObject.SetActive(booster.IsUnlocked && battle.AllowsBooster(booster) && isAvailable);
        }
        StartingShipButton.GameObject.SetActive(
            battle.AllowsStartingShip && ProtectedData.Get(SaveKeys.CampaignLevel) >= ExtraShips.UnlockLevel
        );
        bool isAnyUnlocked = Array.Exists(LoadoutBoosters.All, static booster => booster.IsUnlocked);
        AllBoostersButton.GameObject.SetActive(battle.AllowsBoosters && isAnyUnlocked);
        Caption.GameObject.SetActive(AllBoostersButton.GameObject.IsActiveSelf);
        WeeklyQuestMark.SetActive(battle.HasWeeklyHunt || WeeklyHunt.CanClaim);
        if (battle.AllowsBoosters)
            FitFrame();
    }

    /// <summary>Adapts the frame to the number of visible buttons. It is designed for two rows.</summary>
    void FitFrame()
    {
        const int ButtonsPerRow = 4;
        const float RowHeight = 164;
        const float SpaceAroundRows = 42;
        const float ThirdRowShift = 38;
        int buttonCount = ButtonArea.Transform.Children.Count(static button => button.GameObject.IsActiveSelf);
        int rows = (buttonCount + ButtonsPerRow - 1) / ButtonsPerRow;
        float missingHeight = (2 - rows) * RowHeight;
        if (rows == 0)
            missingHeight += SpaceAroundRows;
        Frame.SizeDelta = Frame.SizeDelta with { Y = frameHeightWithTwoRows - missingHeight };
        // With a third row, the frame would reach behind the top bar, so it moves down.
        float y = rows > 2 ? usualFrameY - ThirdRowShift : usualFrameY;
        Frame.AnchoredPosition = Frame.AnchoredPosition with { Y = y };
    }

    /// <summary>Selects a booster that was just bought, unless this endless run has already used it.</summary>
    internal void SelectBought(LoadoutBooster booster)
    {
        if (!booster.IsSelected() && battle.AllowsBooster(booster) && GetButton(booster).Button.Interactable)
            booster.TryTakeFromStock(variant: 0);
        Refresh();
    }

    internal BoosterButton GetButton(LoadoutBooster booster) =>
        Array.Find(BoosterButtons, button => button.IsFor(booster))!;

    /// <summary>
    /// Selects or deselects a booster. If it has several variants, the first click lists them, and the second one hides
    /// them again.
    /// </summary>
    void ClickBooster(LoadoutBooster booster)
    {
        bool wasOpen = VariantPanel.OpenBooster == booster;
        VariantPanel.GameObject.SetActive(false);
        if (booster.IsSelected())
            booster.ReturnToStock();
        else if (!booster.HasSpecialVariant)
            TakeOrOffer(booster, variant: 0);
        else if (!wasOpen)
            VariantPanel.Show(booster, GetButton(booster).Transform, Frame);
        Refresh();
    }

    /// <summary>Closes the list of variants. Returns false if it was not open.</summary>
    public bool TryCloseVariants()
    {
        bool wasOpen = VariantPanel.OpenBooster != null;
        VariantPanel.GameObject.SetActive(false);
        return wasOpen;
    }

    /// <summary>Takes the booster from stock, or else offers it for crystals.</summary>
    void TakeOrOffer(LoadoutBooster booster, int variant)
    {
        if (booster.TryTakeFromStock(variant))
        {
            VariantPanel.GameObject.SetActive(false);
            Refresh();
            return;
        }
        int price = booster.CrystalPrice * LoadoutBooster.GetRequiredPieces(variant);
        RewardType describedItem = variant == 0 ? booster.Item : booster.Variants[variant].Item;
        PurchasePopup.Instance.Show(
            Sprite.Load(booster.Variants[variant].Sprite),
            price,
            isGold: false,
            () => Buy(booster, variant, price),
            question: ItemInfo.Of(describedItem).Description
        );
    }

    void Buy(LoadoutBooster booster, int variant, int price)
    {
        if (!this.Exists())
            return;
        if (!Wallet.TryPay(price, CrystalUse.ItemInGame, null, TransactionSource.None))
        {
            PurchasePopup.OfferMissingCrystals(price);
            return;
        }
        AnalyticsManager.Instance.ReportLoadoutItem(booster.Name);
        booster.SelectWithPieces(variant, LoadoutBooster.GetRequiredPieces(variant));
        VariantPanel.GameObject.SetActive(false);
        Refresh();
    }

    static void ClickAllBoosters()
    {
        SoundManager.PlayClick();
        BoosterPopup.Instance.Show();
    }

    void ClickStartingShip()
    {
        SoundManager.PlayClick();
        ExtraShips.MarkTried();
        BoosterButton.StopPulse(StartingShipButton.Transform);
        StartingShipPopup.Instance.ShowOnTop();
    }

    /// <summary>
    /// Shows the starting ship. If the player has selected none, that is ship 1 or the one that was won for this try.
    /// </summary>
    public void ShowStartingShip()
    {
        bool isSelected = BattleEquipment.StartShip > 1;
        int ship = 1;
        int skin = 0;
        if (isSelected)
        {
            ship = BattleEquipment.StartShip;
        }
        else if (RetryGift.Ship > 0)
        {
            ship = RetryGift.Ship;
            skin = RetryGift.Skin;
        }
        StartingShipImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(ship), ShipLooks.GetPalette(skin));
        StartingShipPlate.Sprite = Sprite.Load(isSelected ? "ui/panel-card-selected" : "ui/panel-card");
        StartingShipText.Value = HangarDetailsPanel.GetShipName(ship, skin);
        Recommendation.ShowCaption();
    }

    public void ReturnStartingShip()
    {
        ExtraShips.ReturnToStock();
        ShowStartingShip();
    }
}
