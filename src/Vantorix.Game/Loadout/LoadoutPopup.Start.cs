using System.Globalization;

namespace Vantorix.Game;

// What the start button does: the checks for each kind of battle, the payment, and the way to the battle.
// An endless run that was left can be continued from here.
public partial class LoadoutPopup
{
    /// <summary>The energy that an endless run costs, by the stage in which it starts.</summary>
    static readonly int[] EndlessEnergyByStage = [5, 5, 10, 10, 10, .. Enumerable.Repeat(15, 17)];

    static readonly Color LostLifeColor = Color.FromHex("#1A2340");

    /// <summary>Shown if there is an endless run that can be continued.</summary>
    public GameObject SavedRunPanel = null!;
    public Image SavedRunShipImage = null!;
    public Image[] SavedRunLifeImages = [];

    int endlessEnergyCost = PlayerEnergy.EndlessCost;

    /// <summary>Whether the player wants a new run. The saved one is only discarded when the new one starts.</summary>
    bool startsNewRun;

    /// <summary>Whether the start button continues a saved run.</summary>
    bool HasSavedRun => !startsNewRun && SavedEndlessRun.Lives >= 1 && SavedEndlessRun.Exists;

    int RequiredEnergy
    {
        get
        {
            if (sideBattle != null)
                return sideBattle.Energy;
            if (shownChallenge != null)
                return ChallengeEnergy;
            if (!isEndless)
                return PlayerEnergy.CampaignCost;
            return HasSavedRun ? 0 : endlessEnergyCost;
        }
    }

    void ClickStart()
    {
        SoundManager.PlayClick();
        DailyOffers.PauseFriendNotices();
        if (!EnergyRegeneration.RegenerateAndCheckEnergy(RequiredEnergy))
            EnergyOfferPopup.Show();
        else if (sideBattle != null)
            PlaySideBattle(sideBattle);
        else if (shownChallenge != null)
            PlayChallenge(shownChallenge);
        else if (!isEndless)
            RecommendThenPlay();
        else if (HasSavedRun)
            ConfirmPopup.Instance.AskToContinue(Localize("msg_you_want_continue"), ContinueEndless, PrepareNewRun);
        else
            PlayEndless();
    }

    /// <summary>Starts the level, but may first recommend a ship or a skin that would help.</summary>
    void RecommendThenPlay()
    {
        bool mayRecommend = GameRandom.Range(0, 101) <= OperatorSettings.ShipRecommendationPercent;
        if (!mayRecommend)
        {
            PlayCampaign();
            return;
        }
        int ship = ShipRecommender.CountStartAndRecommendShip(level, selectedDifficulty);
        int skin = 0;
        if (ship == ShipRecommender.NoShip)
            (ship, skin) = ShipRecommender.RecommendSkinOnStart(level);
        if (ship > 0 && OfferPacing.TryStartOffer())
            ShipRecommendationPopup.Instance.RecommendForLevel(ship, skin, PlayCampaign);
        else
            PlayCampaign();
    }

    public void PlayCampaign()
    {
        if (!CheckDifficultyUnlocked(StarsWon))
            return;
        if (selectedDifficulty > 0 && ownedStars < neededStars)
        {
            MissingStarsPopup.Instance.Show(ownedStars, neededStars);
            return;
        }
        LastBattle.PlayedLevel = level;
        CurrentBattle.Level = level;
        NextScreen.ShouldScrollToLevel = false;
        AnalyticsManager.Instance.ReportCampaignDifficulty(level, selectedDifficulty);
        PayAndStartBattle(BattleMode.Campaign, PlayerEnergy.CampaignCost);
    }

    /// <summary>
    /// Returns whether the selected difficulty is unlocked. If not, this tells the player to pass the one before it.
    /// </summary>
    /// <param name="passed">The number of difficulties that are already passed.</param>
    bool CheckDifficultyUnlocked(int passed)
    {
        if (selectedDifficulty <= passed)
            return true;
        ToastManager.Instance.Show(Localize(selectedDifficulty == 1 ? "msg_pass_medium" : "msg_pass_hard_mode_first"));
        return false;
    }

    /// <summary>Opens the hangar for an upgrade or a purchase. Going back from there leads to this level.</summary>
    public void GoToHangar()
    {
        NextScreen.ShouldReturnToLevelMap = true;
        NextScreen.LevelOnMap = level;
        ReturnStartingShip();
        LoadoutBoosters.ReturnAllToStock();
        Hide(static () => LoadingOverlay.LoadScene("Upgrade"));
    }

    void SetUpEndless()
    {
        int stage = Math.Min(EndlessLevelGenerator.StageNumber, EndlessEnergyByStage.Length);
        endlessEnergyCost = EndlessEnergyByStage[stage - 1];
        EnergyText.Value = (HasSavedRun ? 0 : endlessEnergyCost).ToString(CultureInfo.InvariantCulture);
        TitleText.Value = Localize(LocalizationKey.title_endless);
        CampaignContent.SetActive(false);
        EndlessContent.SetActive(true);
        ShowSavedRun();
    }

    /// <summary>Shows the ship of the saved run, and its remaining lives.</summary>
    void ShowSavedRun()
    {
        SavedRunPanel.SetActive(HasSavedRun);
        if (!HasSavedRun)
            return;
        int ship = Math.Clamp(SavedEndlessRun.ShipIndex + 1, 1, GameNumbers.ShipCount);
        SavedRunShipImage.Sprite = Sprite.Load(ShipLooks.SpriteOf(ship));
        int lives = SavedEndlessRun.Lives;
        for (int i = 0; i < SavedRunLifeImages.Length; i++)
            SavedRunLifeImages[i].Color = i < lives ? Color.White : LostLifeColor;
    }

    void ContinueEndless()
    {
        // The saved run already has its ship.
        ReturnStartingShip();
        PlayerEnergy.ActivatePilotsForFree();
        PayAndStartBattle(BattleMode.Endless, energy: 0);
    }

    /// <summary>Prepares a new run instead of the saved one. The loadout stays open.</summary>
    void PrepareNewRun()
    {
        startsNewRun = true;
        SavedRunPanel.SetActive(false);
        foreach (BoosterButton booster in BoosterButtons)
            booster.Button.Interactable = true;
        StartingShipButton.Interactable = true;
        EnergyText.Value = endlessEnergyCost.ToString(CultureInfo.InvariantCulture);
    }

    void PlayEndless()
    {
        bool discardsSavedRun = SavedEndlessRun.Exists;
        SavedEndlessRun.Exists = false;
        BattleManager.HasRevivedInLevel = false;
        CurrentBattle.CampaignDifficultyIndex = 0;
        if (!isLeaving)
        {
            // The run counts for today's quest at once, so start the new day first if its gift is still waiting.
            HomeScreen.StartDayInBackground();
            QuestManager.Instance.AddDailyQuestProgress(QuestManager.FlyEndless, 1);
        }
        PayAndStartBattle(BattleMode.Endless, endlessEnergyCost, discardsSavedRun);
    }

    /// <summary>Restores the saved run if it was discarded for a new one that did not start.</summary>
    /// <param name="discardedRun">1 if a run was discarded, or else 0.</param>
    internal static void RestoreSavedRun(int discardedRun)
    {
        if (discardedRun != 0)
            SavedEndlessRun.Exists = true;
    }

    /// <summary>Marks the selected boosters as used, because a continued run cannot use them a second time.</summary>
    internal static void MarkUsedInRun()
    {
        for (int i = 0; i < LoadoutBoosters.All.Length; i++)
        {
            if (LoadoutBoosters.All[i].IsSelected())
                CampaignRecords.SetEndlessBoosterUsed(i, 1);
        }
    }

    internal static void ClearUsedInRun()
    {
        for (int i = 0; i < LoadoutBoosters.All.Length; i++)
            CampaignRecords.SetEndlessBoosterUsed(i, 0);
    }

    /// <summary>Saves the selected boosters for the next loadout of the same kind.</summary>
    void SaveBoosterSelection()
    {
        if (sideBattle is { SelectionKey: { } key })
            LoadoutBoosters.SaveSelection(key, sideBattle.AllowsBooster);
        else if (sideBattle == null)
            LoadoutBoosters.SaveSelection(shownChallenge != null ? ChallengeSelectionKey : "");
    }

    /// <summary>Pays the energy and starts the battle. Does nothing if the loadout is already closing.</summary>
    /// <param name="discardsSavedRun">Whether a saved endless run is discarded for this battle.</param>
    void PayAndStartBattle(BattleMode mode, int energy, bool discardsSavedRun = false)
    {
        if (isLeaving || !this.Exists())
            return;
        isLeaving = true;
        SaveBoosterSelection();
        PaidEntry.AddPayment(PaidEntry.Loadout, discardsSavedRun ? 1 : 0);
        if (energy > 0)
        {
            PlayerEnergy.AddOrSpend(-energy);
            PaidEntry.AddEnergyPayment(energy);
        }
        Hide(() => PopupManager.Instance.HideAllPopups(() => LoadingOverlay.LoadScene(mode.LoadingScene)));
    }
}
