namespace Vantorix.Game;

// The buttons for the boosters and the starting ship.
public partial class UILoadout
{
    internal const int ExtraShipUnlockLevel = 9;
    const int ButtonsPerRow = 4;
    const float RowHeight = 164;
    const float FirstRowHeight = 206;
    const float ThirdRowShift = 38;

    /// <summary>The frame around the boosters. Its height depends on their number.</summary>
    public UIRect frame = null!;

    public BoosterButton[] boosters = [];

    /// <summary>The variants of a bomb or shield. Shown if the player owns a special one.</summary>
    public GameObject panelKinds = null!;
    public Button[] kindButtons = [];

    public Button btnSpaceship = null!;
    public Button btnGold = null!;
    public GameObject weeklyQuestMark = null!;
    public Text txtSpaceship = null!;
    public Image imgSpaceship = null!;
    public Image plateSpaceship = null!;

    void ShowBoosters()
    {
        panelKinds.SetActive(false);
        for (int i = 0; i < boosters.Length; i++)
        {
            boosters[i].Init(LoadoutBoosters.All[i], Press);
            boosters[i].button.Interactable = !isEndless || !HasSavedRun || ItemManager.GetItemUsedEndless(i) == 0;
        }
        btnGold.OnClick.Set(ClickGold);
        btnSpaceship.OnClick.Set(ClickSpaceShip);
        ShowAvailableBoosters();
        btnSpaceship.Interactable = !isEndless || !HasSavedRun;
        ChangeImageSpaceship(ItemManager.startShip, ItemManager.startShip > 0);
        if (isEndless || side != null || challenge != null || ItemManager.retryShip > 0)
            return;
        if (RetryHelp.Find(Level) is { } help)
            HighlightHelp(help);
        else if (GAMESTATE.lastLoseLevel == Level)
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
            Array.Find(boosters, b => b.IsFor(untried))?.Hint();
        }
        else if (btnSpaceship.GameObject.ActiveSelf && ExtraShips.IsUntried)
        {
            ExtraShips.MarkTried();
            BoosterButton.StartPulse(btnSpaceship.Transform);
        }
    }

    float fullHeight;
    float usualY;

    /// <summary>
    /// Shows the starting ship, the available boosters, and the button that lists all others. That button is hidden
    /// until the first booster is unlocked.
    /// </summary>
    void ShowAvailableBoosters()
    {
        for (int i = 0; i < boosters.Length; i++)
        {
            LoadoutBooster booster = LoadoutBoosters.All[i];
            bool isAvailable = booster.Owned > 0 || booster.IsFree || booster.IsChosen();
            boosters[i].GameObject.SetActive(booster.IsUnlocked && Allows(booster) && isAvailable);
        }
        btnSpaceship.GameObject.SetActive(
            challenge == null
                && side is null or { AllowsStartingShip: true }
                && DecodeData.Get(SaveKeys.LEVEL) >= ExtraShipUnlockLevel
        );
        bool isAnyUnlocked = Array.Exists(LoadoutBoosters.All, static booster => booster.IsUnlocked);
        btnGold.GameObject.SetActive(side is not { AllowsBoosters: false } && isAnyUnlocked);
        boosterCaption.SetActive(btnGold.GameObject.ActiveSelf);
        weeklyQuestMark.SetActive(
            WeeklyQuestManager.CanDropIn(side?.Mode.Id ?? GamePlayMode.Campaign) || WeeklyQuestManager.CanClaim
        );
        FitFrame();
    }

    /// <summary>Adapts the frame to the number of visible buttons. It is designed for two rows.</summary>
    void FitFrame()
    {
        if (fullHeight == 0)
        {
            fullHeight = frame.SizeDelta.Y;
            usualY = frame.AnchoredPosition.Y;
        }
        if (side is { AllowsBoosters: false })
            return;
        int buttons = 0;
        Transform row = btnSpaceship.Transform.Parent!;
        for (int i = 0; i < row.ChildCount; i++)
            buttons += row.Child(i).GameObject.ActiveSelf ? 1 : 0;
        int missingRows = 2 - (buttons + ButtonsPerRow - 1) / ButtonsPerRow;
        float missingHeight = missingRows == 2 ? FirstRowHeight + RowHeight : missingRows * RowHeight;
        frame.SizeDelta = frame.SizeDelta with { Y = fullHeight - missingHeight };
        // With a third row the frame would reach behind the top bar, so it moves down.
        frame.AnchoredPosition = frame.AnchoredPosition with
        {
            Y = missingRows < 0 ? usualY - ThirdRowShift : usualY,
        };
    }

    /// <summary>Whether the booster is allowed in the battle that is selected here.</summary>
    internal static bool Allows(LoadoutBooster booster) => !hasInstance || Instance.side?.Allows(booster) != false;

    /// <summary>Selects a booster that was just bought, unless this endless run has already used it.</summary>
    internal void SelectBought(LoadoutBooster booster)
    {
        if (
            !booster.IsChosen()
            && Allows(booster)
            && Array.Find(boosters, button => button.IsFor(booster))!.button.Interactable
        )
            booster.TryTake(0);
        Refresh();
    }

    void Press(LoadoutBooster booster)
    {
        bool wasOpen = panelKinds.ActiveSelf && openedBooster == booster;
        panelKinds.SetActive(false);
        if (booster.IsChosen())
            booster.Refund();
        else if (booster.HasSpecialKind)
            ShowKinds(booster, !wasOpen);
        else
            Choose(booster, 0);
        Refresh();
    }

    /// <summary>The booster whose variants are shown.</summary>
    LoadoutBooster? openedBooster;

    void ShowKinds(LoadoutBooster booster, bool shown)
    {
        openedBooster = booster;
        panelKinds.SetActive(shown);
        for (int i = 0; i < kindButtons.Length; i++)
        {
            int kind = i;
            bool exists = i < booster.Kinds.Length;
            kindButtons[i].GameObject.SetActive(exists);
            if (!exists)
                continue;
            kindButtons[i].Interactable = booster.Kinds[i].IsOwned;
            kindButtons[i].Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load(
                booster.Kinds[i].Sprite
            );
            kindButtons[i].Transform.Find("Count")!.GameObject.Get<Text>()!.Value =
                i == 0 && booster.IsFree ? "∞" : "x" + LoadoutBooster.PiecesOf(i);
            kindButtons[i].OnClick.Set(() => Choose(booster, kind));
        }
        PlaceKinds(Array.Find(boosters, button => button.IsFor(booster))!.Transform, booster.Kinds.Length);
    }

    /// <summary>Places the panel right above the booster, wide enough for its variants and inside the frame.</summary>
    void PlaceKinds(Transform pressed, int count)
    {
        const float Above = 150;
        const float KindWidth = 136;
        const float Edge = 40;
        UIRect panel = panelKinds.Get<UIRect>()!;
        panel.SizeDelta = panel.SizeDelta with { X = count * KindWidth + Edge };
        float maxX = (frame.SizeDelta.X - panel.SizeDelta.X) / 2;
        Vector2 button = panel.Transform.Parent!.ToLocal(pressed.Position);
        panel.Transform.LocalPosition = new(Math.Clamp(button.X, -maxX, maxX), button.Y + Above);
    }

    /// <summary>Takes the booster from stock, or else offers it for crystals.</summary>
    void Choose(LoadoutBooster booster, int kind)
    {
        if (booster.TryTake(kind))
        {
            panelKinds.SetActive(false);
            Refresh();
            return;
        }
        int price = booster.Price * LoadoutBooster.PiecesOf(kind);
        UIDialogBuyItem.Instance.Show(
            Sprite.Load(booster.Kinds[kind].Sprite),
            price,
            isGold: false,
            () => Buy(booster, kind, price),
            words: ItemInfo.Of(kind == 0 ? booster.Stock : booster.Kinds[kind].Item).About
        );
    }

    void Buy(LoadoutBooster booster, int kind, int price)
    {
        if (!this.IsAlive())
            return;
        if (!Wallet.TryPay(price, SpendCrystal.ItemInGame, null, TransactionSource.None))
        {
            UIDialogBuyItem.ShowNotEnoughCrystal(price);
            return;
        }
        AnalyticsManager.Instance.CustomItem(booster.Name, "");
        booster.Take(kind, LoadoutBooster.PiecesOf(kind));
        panelKinds.SetActive(false);
        Refresh();
    }

    static void ClickGold()
    {
        SoundManager.PlayClick();
        BoosterPicker.Instance.Show();
    }

    /// <summary>Updates the loadout after a change of the stock.</summary>
    public void Refresh()
    {
        foreach (BoosterButton button in boosters)
            button.Refresh(panelKinds.ActiveSelf && openedBooster is { } opened && button.IsFor(opened));
        ShowAvailableBoosters();
        ShowHelp();
    }

    void ClickSpaceShip()
    {
        SoundManager.PlayClick();
        ExtraShips.MarkTried();
        BoosterButton.StopPulse(btnSpaceship.Transform);
        UIChooseSpaceship.Instance.Show(0);
    }

    /// <summary>
    /// Shows the starting ship. If none is selected, that is ship 1 or the one that was won for this try.
    /// </summary>
    public void ChangeImageSpaceship(int index, bool isChoose)
    {
        int ship = 1;
        int skin = 0;
        if (isChoose)
        {
            ship = index + 1;
        }
        else if (ItemManager.retryShip > 0)
        {
            ship = ItemManager.retryShip;
            skin = ItemManager.retrySkin;
        }
        imgSpaceship.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship), ShipLooks.PaletteOf(skin));
        plateSpaceship.Sprite = Sprite.Load(isChoose ? "ui/panel-card-selected" : "ui/panel-card");
        txtSpaceship.Value = UIUpgradeShip.NameOf(ship, skin);
        ShowHelp();
    }

    void RefundShip()
    {
        ExtraShips.Refund();
        ChangeImageSpaceship(0, false);
    }
}
