namespace Vantorix.Game;

// The buttons for the boosters and the starting ship. A booster that is clicked is taken from stock at once, and goes
// back there if the player deselects it or leaves.
public partial class LoadoutPopup
{
    /// <summary>The campaign level from which a battle can start with another ship than the first one.</summary>
    internal const int ExtraShipUnlockLevel = 9;
    const int ButtonsPerRow = 4;
    const float RowHeight = 164;
    const float FirstRowHeight = 206;
    const float ThirdRowShift = 38;

    /// <summary>The frame around the boosters. Its height depends on their number.</summary>
    public UIRect Frame = null!;

    public BoosterButton[] BoosterButtons = [];

    /// <summary>Lists the variants of a bomb or shield, if the player owns a special one.</summary>
    public GameObject VariantPanel = null!;
    public Button[] VariantButtons = [];

    public Button StartingShipButton = null!;
    public Button AllBoostersButton = null!;
    public GameObject WeeklyQuestMark = null!;
    public Text StartingShipText = null!;
    public Image StartingShipImage = null!;
    public Image StartingShipPlate = null!;

    /// <summary>The booster whose variants are or were shown last.</summary>
    LoadoutBooster? boosterWithOpenVariants;

    float frameHeightWithTwoRows;
    float usualFrameY;

    void ShowBoosters()
    {
        VariantPanel.SetActive(false);
        // A run that continues already has its ship, and each booster can be used only once in it.
        bool continuesRun = isEndless && HasSavedRun;
        for (int i = 0; i < BoosterButtons.Length; i++)
        {
            BoosterButtons[i].Initialise(LoadoutBoosters.All[i], ClickBooster);
            BoosterButtons[i].Button.Interactable = !continuesRun || CampaignRecords.GetEndlessBoosterUsed(i) == 0;
        }
        AllBoostersButton.Clicked.SetOnlyListener(ClickAllBoosters);
        StartingShipButton.Clicked.SetOnlyListener(ClickStartingShip);
        ShowAvailableBoosters();
        StartingShipButton.Interactable = !continuesRun;
        ShowStartingShip();
        // Recommend something after a defeat, unless the player has already won a ship for the next try.
        if (!IsCampaign || RetryGift.Ship > 0)
            return;
        if (RetryHelp.Find(level) is { } help)
            HighlightHelp(help);
        else if (LastBattle.LostLevel == level)
            HighlightUntried();
    }

    /// <summary>
    /// After a defeat, highlights a booster that the player has never tried, or else the selection of another starting
    /// ship.
    /// </summary>
    void HighlightUntried()
    {
        if (LoadoutBoosters.FindUntried() is { } untried)
        {
            Array.Find(BoosterButtons, button => button.IsFor(untried))?.Hint();
        }
        else if (StartingShipButton.GameObject.IsActiveItself && ExtraShips.IsUntried)
        {
            ExtraShips.MarkTried();
            BoosterButton.StartPulse(StartingShipButton.Transform);
        }
    }

    /// <summary>
    /// Shows the buttons of the starting ship and of the available boosters, and the button that lists all boosters.
    /// </summary>
    void ShowAvailableBoosters()
    {
        for (int i = 0; i < BoosterButtons.Length; i++)
        {
            LoadoutBooster booster = LoadoutBoosters.All[i];
            bool isAvailable = booster.OwnedPieces > 0 || booster.IsFree || booster.IsSelected();
            BoosterButtons[i].GameObject.SetActive(booster.IsUnlocked && IsBoosterAllowed(booster) && isAvailable);
        }
        bool allowsStartingShip = shownChallenge == null && (sideBattle == null || sideBattle.AllowsStartingShip);
        StartingShipButton.GameObject.SetActive(
            allowsStartingShip && ProtectedData.Get(SaveKeys.CampaignLevel) >= ExtraShipUnlockLevel
        );
        bool allowsBoosters = sideBattle == null || sideBattle.AllowsBoosters;
        bool isAnyUnlocked = Array.Exists(LoadoutBoosters.All, static booster => booster.IsUnlocked);
        AllBoostersButton.GameObject.SetActive(allowsBoosters && isAnyUnlocked);
        BoosterCaption.SetActive(AllBoostersButton.GameObject.IsActiveItself);
        WeeklyQuestMark.SetActive(
            WeeklyHunt.CanDropIn(sideBattle?.Mode.Id ?? BattleModeId.Campaign) || WeeklyHunt.CanClaim
        );
        FitFrame();
    }

    /// <summary>Adapts the frame to the number of visible buttons. It is designed for two rows.</summary>
    void FitFrame()
    {
        if (frameHeightWithTwoRows == 0)
        {
            frameHeightWithTwoRows = Frame.SizeDelta.Y;
            usualFrameY = Frame.AnchoredPosition.Y;
        }
        if (sideBattle is { AllowsBoosters: false })
            return;
        int buttonCount = 0;
        Transform container = StartingShipButton.Transform.Parent!;
        for (int i = 0; i < container.ChildCount; i++)
        {
            if (container.Child(i).GameObject.IsActiveItself)
                buttonCount++;
        }
        int rows = (buttonCount + ButtonsPerRow - 1) / ButtonsPerRow;
        float missingHeight = rows == 0 ? FirstRowHeight + RowHeight : (2 - rows) * RowHeight;
        Frame.SizeDelta = Frame.SizeDelta with { Y = frameHeightWithTwoRows - missingHeight };
        // With a third row, the frame would reach behind the top bar, so it moves down.
        float y = rows > 2 ? usualFrameY - ThirdRowShift : usualFrameY;
        Frame.AnchoredPosition = Frame.AnchoredPosition with { Y = y };
    }

    /// <summary>Whether the booster is allowed in the battle that is selected here.</summary>
    internal static bool IsBoosterAllowed(LoadoutBooster booster) =>
        !HasInstance || Instance.sideBattle?.AllowsBooster(booster) != false;

    /// <summary>Selects a booster that was just bought, unless this endless run has already used it.</summary>
    internal void SelectBought(LoadoutBooster booster)
    {
        if (!booster.IsSelected() && IsBoosterAllowed(booster) && ButtonOf(booster).Button.Interactable)
            booster.TryTakeFromStock(variant: 0);
        Refresh();
    }

    BoosterButton ButtonOf(LoadoutBooster booster) => Array.Find(BoosterButtons, button => button.IsFor(booster))!;

    /// <summary>
    /// Selects or deselects a booster. If it has several variants, the first click lists them, and the second one hides
    /// them again.
    /// </summary>
    void ClickBooster(LoadoutBooster booster)
    {
        bool wasOpen = VariantPanel.IsActiveItself && boosterWithOpenVariants == booster;
        VariantPanel.SetActive(false);
        if (booster.IsSelected())
            booster.ReturnToStock();
        else if (booster.HasSpecialVariant)
            ShowVariants(booster, isShown: !wasOpen);
        else
            TakeOrOfferVariant(booster, variant: 0);
        Refresh();
    }

    void ShowVariants(LoadoutBooster booster, bool isShown)
    {
        boosterWithOpenVariants = booster;
        VariantPanel.SetActive(isShown);
        for (int i = 0; i < VariantButtons.Length; i++)
        {
            VariantButtons[i].GameObject.SetActive(i < booster.Variants.Length);
            if (i < booster.Variants.Length)
                ShowVariant(VariantButtons[i], booster, i);
        }
        PlaceVariantPanel(ButtonOf(booster).Transform, booster.Variants.Length);
    }

    void ShowVariant(Button button, LoadoutBooster booster, int variant)
    {
        Image icon = button.Transform.Find("Icon")!.GameObject.Get<Image>()!;
        Text neededPieces = button.Transform.Find("Count")!.GameObject.Get<Text>()!;
        bool isFree = variant == 0 && booster.IsFree;
        icon.Sprite = Sprite.Load(booster.Variants[variant].Sprite);
        neededPieces.Value = isFree ? "∞" : "x" + LoadoutBooster.PiecesForVariant(variant);
        button.Interactable = booster.Variants[variant].IsOwned;
        button.Clicked.SetOnlyListener(() => TakeOrOfferVariant(booster, variant));
    }

    /// <summary>Places the panel right above the booster, wide enough for its variants and inside the frame.</summary>
    void PlaceVariantPanel(Transform boosterButton, int variantCount)
    {
        const float DistanceY = 150;
        const float VariantWidth = 136;
        const float Edge = 40;
        UIRect panel = VariantPanel.Get<UIRect>()!;
        panel.SizeDelta = panel.SizeDelta with { X = variantCount * VariantWidth + Edge };
        float maxX = (Frame.SizeDelta.X - panel.SizeDelta.X) / 2;
        Vector2 position = panel.Transform.Parent!.ToLocal(boosterButton.Position);
        panel.Transform.LocalPosition = new(Math.Clamp(position.X, -maxX, maxX), position.Y + DistanceY);
    }

    /// <summary>Takes the booster from stock, or else offers it for crystals.</summary>
    void TakeOrOfferVariant(LoadoutBooster booster, int variant)
    {
        if (booster.TryTakeFromStock(variant))
        {
            VariantPanel.SetActive(false);
            Refresh();
            return;
        }
        int price = booster.CrystalPrice * LoadoutBooster.PiecesForVariant(variant);
        RewardType describedItem = variant == 0 ? booster.Item : booster.Variants[variant].Item;
        PurchasePopup.Instance.Show(
            Sprite.Load(booster.Variants[variant].Sprite),
            price,
            isGold: false,
            () => BuyVariant(booster, variant, price),
            words: ItemInfo.Of(describedItem).Description
        );
    }

    void BuyVariant(LoadoutBooster booster, int variant, int price)
    {
        if (!this.Exists())
            return;
        if (!Wallet.TryPay(price, CrystalUse.ItemInGame, null, TransactionSource.None))
        {
            PurchasePopup.OfferMissingCrystals(price);
            return;
        }
        AnalyticsManager.Instance.ReportLoadoutItem(booster.Name, "");
        booster.SelectWithPieces(variant, LoadoutBooster.PiecesForVariant(variant));
        VariantPanel.SetActive(false);
        Refresh();
    }

    static void ClickAllBoosters()
    {
        SoundManager.PlayClick();
        BoosterPopup.Instance.Show();
    }

    /// <summary>Updates the loadout after a change of the stock.</summary>
    public void Refresh()
    {
        LoadoutBooster? openBooster = VariantPanel.IsActiveItself ? boosterWithOpenVariants : null;
        foreach (BoosterButton button in BoosterButtons)
            button.Refresh(areVariantsShown: openBooster != null && button.IsFor(openBooster));
        ShowAvailableBoosters();
        ShowHelp();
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
        bool isSelected = BattleEquipment.StartShipIndex > 0;
        int ship = 1;
        int skin = 0;
        if (isSelected)
        {
            ship = BattleEquipment.StartShipIndex + 1;
        }
        else if (RetryGift.Ship > 0)
        {
            ship = RetryGift.Ship;
            skin = RetryGift.Skin;
        }
        StartingShipImage.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(skin));
        StartingShipPlate.Sprite = Sprite.Load(isSelected ? "ui/panel-card-selected" : "ui/panel-card");
        StartingShipText.Value = ShipDetailsPanel.NameOf(ship, skin);
        ShowHelp();
    }

    void ReturnStartingShip()
    {
        ExtraShips.ReturnSelected();
        ShowStartingShip();
    }
}
