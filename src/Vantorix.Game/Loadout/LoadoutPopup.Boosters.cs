namespace Vantorix.Game;

// The buttons for the boosters and the starting ship.
public partial class LoadoutPopup
{
    internal const int ExtraShipUnlockLevel = 9;
    const int ButtonsPerRow = 4;
    const float RowHeight = 164;
    const float FirstRowHeight = 206;
    const float ThirdRowShift = 38;

    /// <summary>The frame around the boosters. Its height depends on their number.</summary>
    public UIRect Frame = null!;

    public BoosterButton[] BoosterButtons = [];

    /// <summary>The variants of a bomb or shield. Shown if the player owns a special one.</summary>
    public GameObject VariantPanel = null!;
    public Button[] VariantButtons = [];

    public Button StartingShipButton = null!;
    public Button AllBoostersButton = null!;
    public GameObject WeeklyQuestMark = null!;
    public Text StartingShipText = null!;
    public Image StartingShipImage = null!;
    public Image StartingShipPlate = null!;

    void ShowBoosters()
    {
        VariantPanel.SetActive(false);
        for (int i = 0; i < BoosterButtons.Length; i++)
        {
            BoosterButtons[i].Initialise(LoadoutBoosters.All[i], ClickBooster);
            BoosterButtons[i].Button.Interactable =
                !isEndless || !HasSavedRun || PlayerState.GetEndlessBoosterUsed(i) == 0;
        }
        AllBoostersButton.OnClick.SetOnlyListener(ClickAllBoosters);
        StartingShipButton.OnClick.SetOnlyListener(ClickStartingShip);
        ShowAvailableBoosters();
        StartingShipButton.Interactable = !isEndless || !HasSavedRun;
        ShowStartingShip(PlayerState.StartShipIndex, PlayerState.StartShipIndex > 0);
        if (isEndless || sideBattle != null || challenge != null || PlayerState.GiftShipForRetry > 0)
            return;
        if (RetryHelp.Find(level) is { } help)
            HighlightHelp(help);
        else if (GameState.LastLostLevel == level)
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
            Array.Find(BoosterButtons, b => b.IsFor(untried))?.Hint();
        }
        else if (StartingShipButton.GameObject.IsActiveItself && ExtraShips.IsUntried)
        {
            ExtraShips.MarkTried();
            BoosterButton.StartPulse(StartingShipButton.Transform);
        }
    }

    float frameHeightWithTwoRows;
    float usualFrameY;

    /// <summary>
    /// Shows the starting ship, the available boosters, and the button that lists all others. That button is hidden
    /// until the first booster is unlocked.
    /// </summary>
    void ShowAvailableBoosters()
    {
        for (int i = 0; i < BoosterButtons.Length; i++)
        {
            LoadoutBooster booster = LoadoutBoosters.All[i];
            bool isAvailable = booster.OwnedPieces > 0 || booster.IsFree || booster.IsChosen();
            BoosterButtons[i].GameObject.SetActive(booster.IsUnlocked && IsBoosterAllowed(booster) && isAvailable);
        }
        StartingShipButton.GameObject.SetActive(
            challenge == null
                && sideBattle is null or { AllowsStartingShip: true }
                && ProtectedData.Get(SaveKeys.CampaignLevel) >= ExtraShipUnlockLevel
        );
        bool isAnyUnlocked = Array.Exists(LoadoutBoosters.All, static booster => booster.IsUnlocked);
        AllBoostersButton.GameObject.SetActive(sideBattle is not { AllowsBoosters: false } && isAnyUnlocked);
        BoosterCaption.SetActive(AllBoostersButton.GameObject.IsActiveItself);
        WeeklyQuestMark.SetActive(
            WeeklyHunt.CanDropIn(sideBattle?.Mode.Id ?? GamePlayMode.Campaign) || WeeklyHunt.CanClaim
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
        int buttons = 0;
        Transform row = StartingShipButton.Transform.Parent!;
        for (int i = 0; i < row.ChildCount; i++)
            buttons += row.Child(i).GameObject.IsActiveItself ? 1 : 0;
        int missingRows = 2 - (buttons + ButtonsPerRow - 1) / ButtonsPerRow;
        float missingHeight = missingRows == 2 ? FirstRowHeight + RowHeight : missingRows * RowHeight;
        Frame.SizeDelta = Frame.SizeDelta with { Y = frameHeightWithTwoRows - missingHeight };
        // With a third row the frame would reach behind the top bar, so it moves down.
        Frame.AnchoredPosition = Frame.AnchoredPosition with
        {
            Y = missingRows < 0 ? usualFrameY - ThirdRowShift : usualFrameY,
        };
    }

    /// <summary>Whether the booster is allowed in the battle that is selected here.</summary>
    internal static bool IsBoosterAllowed(LoadoutBooster booster) =>
        !HasInstance || Instance.sideBattle?.AllowsBooster(booster) != false;

    /// <summary>Selects a booster that was just bought, unless this endless run has already used it.</summary>
    internal void SelectBought(LoadoutBooster booster)
    {
        if (
            !booster.IsChosen()
            && IsBoosterAllowed(booster)
            && Array.Find(BoosterButtons, button => button.IsFor(booster))!.Button.Interactable
        )
            booster.TryTakeFromStock(0);
        Refresh();
    }

    void ClickBooster(LoadoutBooster booster)
    {
        bool wasOpen = VariantPanel.IsActiveItself && boosterWithOpenVariants == booster;
        VariantPanel.SetActive(false);
        if (booster.IsChosen())
            booster.ReturnToStock();
        else if (booster.HasSpecialVariant)
            ShowVariants(booster, !wasOpen);
        else
            TakeOrOfferVariant(booster, 0);
        Refresh();
    }

    /// <summary>The booster whose variants are shown.</summary>
    LoadoutBooster? boosterWithOpenVariants;

    void ShowVariants(LoadoutBooster booster, bool shown)
    {
        boosterWithOpenVariants = booster;
        VariantPanel.SetActive(shown);
        for (int i = 0; i < VariantButtons.Length; i++)
        {
            int kind = i;
            bool exists = i < booster.Kinds.Length;
            VariantButtons[i].GameObject.SetActive(exists);
            if (!exists)
                continue;
            VariantButtons[i].Interactable = booster.Kinds[i].IsOwned;
            VariantButtons[i].Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load(
                booster.Kinds[i].Sprite
            );
            VariantButtons[i].Transform.Find("Count")!.GameObject.Get<Text>()!.Value =
                i == 0 && booster.IsFree ? "∞" : "x" + LoadoutBooster.PiecesForVariant(i);
            VariantButtons[i].OnClick.SetOnlyListener(() => TakeOrOfferVariant(booster, kind));
        }
        PlaceVariantPanel(Array.Find(BoosterButtons, button => button.IsFor(booster))!.Transform, booster.Kinds.Length);
    }

    /// <summary>Places the panel right above the booster, wide enough for its variants and inside the frame.</summary>
    void PlaceVariantPanel(Transform pressed, int count)
    {
        const float Above = 150;
        const float KindWidth = 136;
        const float Edge = 40;
        UIRect panel = VariantPanel.Get<UIRect>()!;
        panel.SizeDelta = panel.SizeDelta with { X = count * KindWidth + Edge };
        float maxX = (Frame.SizeDelta.X - panel.SizeDelta.X) / 2;
        Vector2 button = panel.Transform.Parent!.ToLocal(pressed.Position);
        panel.Transform.LocalPosition = new(Math.Clamp(button.X, -maxX, maxX), button.Y + Above);
    }

    /// <summary>Takes the booster from stock, or else offers it for crystals.</summary>
    void TakeOrOfferVariant(LoadoutBooster booster, int kind)
    {
        if (booster.TryTakeFromStock(kind))
        {
            VariantPanel.SetActive(false);
            Refresh();
            return;
        }
        int price = booster.Price * LoadoutBooster.PiecesForVariant(kind);
        PurchasePopup.Instance.Show(
            Sprite.Load(booster.Kinds[kind].Sprite),
            price,
            isGold: false,
            () => BuyVariant(booster, kind, price),
            words: ItemInfo.Of(kind == 0 ? booster.Stock : booster.Kinds[kind].Item).About
        );
    }

    void BuyVariant(LoadoutBooster booster, int kind, int price)
    {
        if (!this.IsAlive())
            return;
        if (!Wallet.TryPay(price, CrystalUse.ItemInGame, null, TransactionSource.None))
        {
            PurchasePopup.OfferMissingCrystals(price);
            return;
        }
        AnalyticsManager.Instance.ReportLoadoutItem(booster.Name, "");
        booster.SelectWithPieces(kind, LoadoutBooster.PiecesForVariant(kind));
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
        foreach (BoosterButton button in BoosterButtons)
            button.Refresh(
                VariantPanel.IsActiveItself && boosterWithOpenVariants is { } opened && button.IsFor(opened)
            );
        ShowAvailableBoosters();
        ShowHelp();
    }

    void ClickStartingShip()
    {
        SoundManager.PlayClick();
        ExtraShips.MarkTried();
        BoosterButton.StopPulse(StartingShipButton.Transform);
        StartingShipPopup.Instance.Show(0);
    }

    /// <summary>
    /// Shows the starting ship. If none is selected, that is ship 1 or the one that was won for this try.
    /// </summary>
    public void ShowStartingShip(int index, bool isChoose)
    {
        int ship = 1;
        int skin = 0;
        if (isChoose)
        {
            ship = index + 1;
        }
        else if (PlayerState.GiftShipForRetry > 0)
        {
            ship = PlayerState.GiftShipForRetry;
            skin = PlayerState.GiftSkinForRetry;
        }
        StartingShipImage.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(skin));
        StartingShipPlate.Sprite = Sprite.Load(isChoose ? "ui/panel-card-selected" : "ui/panel-card");
        StartingShipText.Value = ShipDetailsPanel.NameOf(ship, skin);
        ShowHelp();
    }

    void ReturnStartingShip()
    {
        ExtraShips.ReturnSelected();
        ShowStartingShip(0, false);
    }
}
