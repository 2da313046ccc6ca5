/*
 * Runs the booster and ship buttons of the loadout. ShowBoosters ties each button to the booster
 * with the same index in LoadoutBoosters.All and hides those that are still far off. A press gives
 * a chosen booster back, opens the panel of kinds, or goes to Choose, which takes from stock or
 * else opens a dialog that leads to Buy. The ship button leads to UIChooseSpaceship, and
 * ChangeImageSpaceship draws the result.
 */
namespace Vantorix.Game;

// The buttons of the boosters and of the extra ship.
public partial class UICustomItem
{
    const int LevelOfExtraShip = 9, InARow = 4;
    const float RowHeight = 164, FirstRowHeight = 206;

    /// <summary>As high as its boosters need.</summary>
    public UIRect frame = null!;

    public BoosterButton[] boosters = [];

    /// <summary>The special kinds of a bomb or shield, once one of them is owned.</summary>
    public GameObject panelKinds = null!;
    public Button[] kindButtons = [];

    public Button btnSpaceship = null!, btnGold = null!;
    public Image imgSpaceship = null!, plateSpaceship = null!;
    public GameObject lockSpaceship = null!;

    void ShowBoosters()
    {
        panelKinds.SetActive(false);
        for (int i = 0; i < boosters.Length; i++)
        {
            boosters[i].Init(LoadoutBoosters.All[i], Press);
            // A saved endless run locks the boosters that it has already used. Outside endless
            // mode, or without a saved run, the buttons stay usable.
            boosters[i].button.Interactable = !isEndless || !HasSavedRun || ItemManager.GetItemUsedEndless(i) == 0;
        }
        btnGold.GameObject.SetActive(side is not { TakesBoosters: false } && DecodeData.Get(GAMESTATE.LEVEL) >= LoadoutBoosters.All[0].FromLevel);
        btnGold.OnClick.Set(ClickGold);
        btnSpaceship.OnClick.Set(ClickSpaceShip);
        btnSpaceship.Interactable = !isEndless || !HasSavedRun;
        lockSpaceship.SetActive(DecodeData.Get(GAMESTATE.LEVEL) < LevelOfExtraShip);
        HideWhatIsFar();
        ChangeImageSpaceship(ItemManager.startShip, ItemManager.startShip > 0);
        // Must follow ChangeImageSpaceship, which has just drawn the random icon because no ship
        // is chosen. The plate stays unselected.
        if (ItemManager.startShip == 0 && ItemManager.retryShip > 0)
            imgSpaceship.Sprite = Sprite.Load(ShipLooks.SpriteOf(ItemManager.retryShip), ShipLooks.PaletteOf(ItemManager.retrySkin));
        // Hints only in a plain campaign level that was the last one lost. Find returns null if no
        // button shows the booster, and then nothing happens.
        if (!isEndless && side == null && challenge == null && GAMESTATE.lastLoseLevel == Level && LoadoutBoosters.Untried() is { } untried)
            Array.Find(boosters, b => b.Shows(untried))?.Hint();
    }

    /// <summary>
    /// Of what is still shut a beginner sees only the next one: a promise, not a wall of locks. Before the first one there is nothing to choose.
    /// </summary>
    void HideWhatIsFar()
    {
        int open = LoadoutBoosters.All.Count(static booster => booster.IsUnlocked);
        // With two boosters open, buttons 0, 1 and 2 are visible, the last one still locked. This
        // relies on All being in the order of unlocking. Without a side battle, the comparison
        // with false lets each booster through.
        for (int i = 0; i < boosters.Length; i++)
            boosters[i].GameObject.SetActive(open > 0 && i <= open && side?.Takes(LoadoutBoosters.All[i]) != false);
        btnSpaceship.GameObject.SetActive(challenge == null && side is null or { TakesShip: true } && open == boosters.Length);
        if (open == 0)
            boosterWords.SetActive(false);
        // Three open boosters show at most four buttons, which fit in one row, so 164 is removed;
        // with none open it is 206 + 164 = 370. The height is subtracted from the current one, so
        // a second call would shrink the frame again.
        if (open < InARow || side is { TakesShip: true })
            frame.SizeDelta -= new Vector2(0, open == 0 ? FirstRowHeight + RowHeight : RowHeight);
    }

    void Press(LoadoutBooster booster)
    {
        // Read before the panel is hidden, so that a press while it is open leaves it closed
        // instead of opening it again.
        bool hadPanel = panelKinds.ActiveSelf;
        panelKinds.SetActive(false);
        if (booster.IsChosen())
            booster.GiveBack();
        else if (booster.HasSpecialKind)
            ShowKinds(booster, !hadPanel);
        else
            Choose(booster, 0);
        Refresh();
    }

    void ShowKinds(LoadoutBooster booster, bool shown)
    {
        panelKinds.SetActive(shown);
        for (int i = 0; i < kindButtons.Length; i++)
        {
            // The click handler needs its own copy, because the loop variable is shared by all
            // handlers and has moved on by the time of a click.
            int kind = i;
            bool exists = i < booster.Kinds.Length;
            kindButtons[i].GameObject.SetActive(exists);
            if (!exists)
                continue;
            kindButtons[i].Interactable = booster.Kinds[i].IsOwned;
            kindButtons[i].Transform.Find("Icon")!.GameObject.Get<Image>()!.Sprite = Sprite.Load(booster.Kinds[i].Sprite);
            kindButtons[i].OnClick.Set(() => Choose(booster, kind));
        }
    }

    /// <summary>From the stock, or else for crystals.</summary>
    void Choose(LoadoutBooster booster, int kind)
    {
        if (booster.TryTake(kind))
        {
            panelKinds.SetActive(false);
            Refresh();
            return;
        }
        int price = booster.Price * LoadoutBooster.PiecesOf(kind);
        UIDialogBuyItem.Instance.Show(Sprite.Load(booster.Kinds[kind].Sprite), price, isGold: false, () => Buy(booster, kind, price));
    }

    void Buy(LoadoutBooster booster, int kind, int price)
    {
        // The dialog calls back later, when this loadout may already be gone.
        if (!this.IsAlive())
            return;
        // Payment comes before Take, so a failed payment leaves the booster unchanged. The price
        // is the one the dialog showed.
        if (!GoldInapp.TryPay(price, SpendCrystal.ItemInGame, null, TransactionSource.None))
        {
            UIDialogBuyItem.ShowNotEnoughCrystal(price);
            return;
        }
        AnalysticManager.Instance.CustomItem(booster.Name, "");
        booster.Take(kind, LoadoutBooster.PiecesOf(kind));
        panelKinds.SetActive(false);
        Refresh();
    }

    static void ClickGold()
    {
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        ItemController.Instance.Show();
    }

    /// <summary>After the stock has changed.</summary>
    public void Refresh()
    {
        foreach (BoosterButton button in boosters)
            button.Refresh();
    }

    void ClickSpaceShip()
    {
        // The lock picture doubles as the state, set in ShowBoosters. The button itself stays
        // clickable so that a press can name the required level.
        if (lockSpaceship.ActiveSelf)
        {
            ToastManager.instance.Show(Say(LocalizationKey.msg_require_level, LevelOfExtraShip));
            return;
        }
        SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        MGEncryptedData.SetInt("IsUsedItemSpaceShip", 1);
        UIChooseSpaceship.Instance.Show(0);
    }

    /// <summary>0 shows that no ship was taken.</summary>
    public void ChangeImageSpaceship(int index, bool isChoose)
    {
        // The index counts from zero while ships count from one, so index 2 loads ship 3. It is
        // ignored if isChoose is false.
        imgSpaceship.Sprite = Sprite.Load(isChoose ? ShipLooks.SpriteOf(index + 1) : "icons/random-ship");
        plateSpaceship.Sprite = Sprite.Load(isChoose ? "ui/panel-card-selected" : "ui/panel-card");
    }

    void GiveBackShip()
    {
        ExtraShips.GiveBack();
        ChangeImageSpaceship(0, false);
    }
}
