using System.Globalization;

namespace Vantorix.Game;

// The checks before a battle, and its start.
public partial class UILoadout
{
    /// <summary>Energy by milestone, starting with the first one.</summary>
    static readonly int[] costEndless = [5, 5, 10, 10, 10, .. Enumerable.Repeat(15, 17)];

    static readonly Color LostLifeColor = Color.Hex("#1A2340");

    /// <summary>Shown if there is an endless run that can be continued.</summary>
    public GameObject savedRun = null!;
    public Image imgShipCurrent = null!;
    public Image[] currentLife = [];

    int endlessCost = ItemManager.costEnergyEndless;

    /// <summary>Whether the player wants a new run. The saved one is only discarded when the new one starts.</summary>
    bool startsNewRun;

    bool HasSavedRun => !startsNewRun && SavedEndlessRun.Lives >= 1 && SavedEndlessRun.Exists;

    void ShowEndless()
    {
        endlessCost = costEndless[Math.Min(EndlessLevelGenerator.GetSaveMileStone, costEndless.Length) - 1];
        txtEnergy.Value = (HasSavedRun ? 0 : endlessCost).ToString(CultureInfo.InvariantCulture);
        txtLevelCampaign.Value = Localize(LocalizationKey.title_endless);
        botContentCampaign.SetActive(false);
        contentEndless.SetActive(true);
        ShowSavedRun();
    }

    void ClickStart()
    {
        SoundManager.PlayClick();
        ItemManager.BlockReceiptNote();
        if (!EnergyTimeManager.CheckEnoughEnergy(RequiredEnergy))
            PopupBonusEnergy.Show();
        else if (side != null)
            PlaySide(side);
        else if (challenge != null)
            PlayChallenge(challenge);
        else if (!isEndless)
            RecommendThenPlay();
        else if (HasSavedRun)
            DialogConfirm.Instance.AskToContinue(Localize("msg_you_want_continue"), ContinueEndless, PrepareNewRun);
        else
            PlayEndless();
    }

    int RequiredEnergy
    {
        get
        {
            if (side != null)
                return side.Energy;
            if (challenge != null)
                return ChallengeEnergy;
            if (!isEndless)
                return ItemManager.costEnergyCampaign;
            return HasSavedRun ? 0 : endlessCost;
        }
    }

    /// <summary>Starts the level, but may first recommend a ship or a skin that would help.</summary>
    void RecommendThenPlay()
    {
        if (Rng.Range(0, 101) > ItemManager.rateRecommendPopup)
        {
            PlayCampaign();
            return;
        }
        int ship = ShipRecommender.GetRecommendShipOnStart(Level, index);
        int skin = 0;
        if (ship == ShipRecommender.None)
            (ship, skin) = ShipRecommender.GetRecommendSkin(Level);
        if (ship > 0 && OfferPacing.TryStartOffer())
            UIShipRecommend.Instance.ShowForLevel(ship, skin, PlayCampaign);
        else
            PlayCampaign();
    }

    /// <summary>Opens the hangar for an upgrade or a purchase. Going back from there leads to this level.</summary>
    public void GoToHangar()
    {
        ItemManager.isBackSelectLV = true;
        ItemManager.levelShowRecommend = Level;
        RefundShip();
        LoadoutBoosters.RefundAll();
        Hide(static () => WaitScene.LoadScene("Upgrade"));
    }

    /// <summary>Shows the ship of the saved run, and its remaining lives.</summary>
    void ShowSavedRun()
    {
        savedRun.SetActive(HasSavedRun);
        if (!HasSavedRun)
            return;
        int lives = SavedEndlessRun.Lives;
        imgShipCurrent.Sprite = Sprite.Load(
            ShipLooks.SpriteOf(Math.Clamp(SavedEndlessRun.Ship + 1, 1, GameNumbers.MAX_SHIP))
        );
        for (int i = 0; i < currentLife.Length; i++)
            currentLife[i].Color = i < lives ? Color.White : LostLifeColor;
    }

    void ContinueEndless()
    {
        // The saved run already has its ship.
        RefundShip();
        ItemManager.ActivatePilotsForRun();
        StartBattle(BattleMode.Endless, 0);
    }

    /// <summary>Marks the selected boosters as used, because a continued run cannot use them a second time.</summary>
    internal static void MarkUsedInRun()
    {
        for (int i = 0; i < LoadoutBoosters.All.Length; i++)
        {
            if (LoadoutBoosters.All[i].IsChosen())
                ItemManager.SetItemUsedEndless(i, 1);
        }
    }

    internal static void ClearUsedInRun()
    {
        for (int i = 0; i < LoadoutBoosters.All.Length; i++)
            ItemManager.SetItemUsedEndless(i, 0);
    }

    /// <summary>Prepares a new run instead of the saved one. The loadout stays open.</summary>
    void PrepareNewRun()
    {
        startsNewRun = true;
        savedRun.SetActive(false);
        Array.ForEach(boosters, static booster => booster.button.Interactable = true);
        btnSpaceship.Interactable = true;
        txtEnergy.Value = endlessCost.ToString(CultureInfo.InvariantCulture);
    }

    void PlayEndless()
    {
        int discardedRun = SavedEndlessRun.Exists ? 1 : 0;
        SavedEndlessRun.Exists = false;
        GameManager.revivedInLevel = false;
        GameManager.difficultLevelCampaign = 0;
        if (!isClickPlay)
        {
            // The run counts for today's quest at once, so start the new day first if its gift is still waiting.
            HomeController.StartDayInBackground();
            NewQuestManager.instance.AddDailyQuestProgress(NewQuestManager.FlyEndless, 1);
        }
        StartBattle(BattleMode.Endless, endlessCost, discardedRun);
    }

    /// <summary>Restores the saved run if the new one that replaced it did not start.</summary>
    internal static void RestoreSavedRun(int discardedRun)
    {
        if (discardedRun != 0)
            SavedEndlessRun.Exists = true;
    }

    public void PlayCampaign()
    {
        if (!CheckDifficultyUnlocked(Stars))
            return;
        if (index > 0 && totalStars < conditionStar)
        {
            UINotEnoughStar.Instance.Show(totalStars, conditionStar);
            return;
        }
        GameManager.levelScene = GAMESTATE.recordlevelPlay = Level;
        GAMESTATE.scrollLevelFirstTime = false;
        AnalyticsManager.Instance.PlayCampaignType(Level, index);
        StartBattle(BattleMode.Campaign, ItemManager.costEnergyCampaign);
    }

    /// <summary>
    /// Whether the previous difficulty is passed, which unlocks the selected one. If not, tells the player.
    /// </summary>
    bool CheckDifficultyUnlocked(int passed)
    {
        if (index > passed)
            ToastManager.instance.Show(Localize(index == 1 ? "msg_pass_medium" : "msg_pass_hard_mode_first"));
        return index <= passed;
    }

    /// <summary>Saves the selected boosters for the next loadout of the same kind.</summary>
    void RecordBoosters()
    {
        if (side is { SelectionKey: { } key })
            LoadoutBoosters.Record(key, side.Allows);
        else if (side == null)
            LoadoutBoosters.Record(challenge != null ? ChallengeSelectionKey : "");
    }

    /// <summary>Pays the energy and starts the battle. Ignores a second press while the loadout closes.</summary>
    /// <param name="discardedRun">1 if a saved endless run is discarded for this one.</param>
    void StartBattle(BattleMode mode, int energy, int discardedRun = 0)
    {
        if (isClickPlay || !this.IsAlive())
            return;
        isClickPlay = true;
        RecordBoosters();
        PaidEntry.AddPayment(PaidEntry.Loadout, discardedRun);
        if (energy > 0)
        {
            ItemManager.AddPVPEnergy(-energy);
            PaidEntry.AddEnergy(energy);
        }
        Hide(() => PopupManager.Instance.HideAllPopup(() => WaitScene.LoadScene(mode.Loading)));
    }
}
