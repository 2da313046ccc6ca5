using System.Globalization;

namespace Vantorix.Game;

/// <summary>The loadout for an endless run. A run that was left can be continued from here.</summary>
public sealed class EndlessLoadout : BattleLoadout
{
    /// <summary>The energy that a new run costs, by the stage in which it starts.</summary>
    static readonly int[] EnergyByStage = [5, 5, 10, 10, 10, .. Enumerable.Repeat(15, 17)];

    static readonly Color LostLifeColor = Color.FromHex("#1A2340");

    /// <summary>Shown if there is a run that can be continued.</summary>
    public GameObject SavedRunPanel = null!;
    public Image SavedRunShipImage = null!;
    public Image[] SavedRunLifeImages = [];

    /// <summary>
    /// Whether the player has chosen a new run although there is a saved one, which is only discarded when the new one
    /// starts.
    /// </summary>
    bool hasDeclinedSavedRun;

    /// <summary>Whether the start button continues a saved run.</summary>
    public override bool ContinuesRun => !hasDeclinedSavedRun && SavedEndlessRun.Lives >= 1 && SavedEndlessRun.Exists;

    public override int Energy =>
        ContinuesRun ? 0 : EnergyByStage[Math.Min(EndlessProgress.StageNumber, EnergyByStage.Length) - 1];

    public override Action<LoadoutPopup> ShowAgain => static popup => popup.Show(isEndless: true);

    public override void SetUp()
    {
        Popup.Campaign.GameObject.SetActive(false);
        GameObject.SetActive(true);
        Popup.TitleText.Value = Localize(LocalizationKey.title_endless);
        ShowEnergy();
        ShowSavedRun();
    }

    void ShowEnergy() => Popup.EnergyText.Value = Energy.ToString(CultureInfo.InvariantCulture);

    /// <summary>Shows the ship of the saved run, and its remaining lives.</summary>
    void ShowSavedRun()
    {
        SavedRunPanel.SetActive(ContinuesRun);
        if (!ContinuesRun)
            return;
        SavedRunShipImage.Sprite = Sprite.Load(ShipLooks.GetSpriteName(SavedEndlessRun.Ship));
        int lives = SavedEndlessRun.Lives;
        for (int i = 0; i < SavedRunLifeImages.Length; i++)
            SavedRunLifeImages[i].Color = i < lives ? Color.White : LostLifeColor;
    }

    public override void Play()
    {
        if (ContinuesRun)
            ConfirmPopup.Instance.AskToContinue(Localize("endless_continue_ask"), ContinueRun, PrepareNewRun);
        else
            StartNewRun();
    }

    void ContinueRun()
    {
        // The saved run already has its ship.
        Popup.Boosters.ReturnStartingShip();
        PlayerEnergy.ActivatePilotsForFree();
        Popup.PayAndStartBattle(BattleMode.Endless, energy: 0);
    }

    /// <summary>Prepares a new run instead of the saved one. The loadout stays open.</summary>
    void PrepareNewRun()
    {
        hasDeclinedSavedRun = true;
        SavedRunPanel.SetActive(false);
        Popup.Boosters.UnlockAll();
        ShowEnergy();
    }

    void StartNewRun()
    {
        int energy = Energy;
        bool discardsSavedRun = SavedEndlessRun.Exists;
        SavedEndlessRun.Exists = false;
        Revives.HasRevivedInLevel = false;
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        // A second click, while the loadout is closing, must not count another run.
        if (!Popup.IsLeaving)
        {
            // The run counts for today's quest at once, so start the new day first if its gift is still waiting.
            HomeScreen.BeginDayInBackground();
            QuestManager.Instance.AddDailyQuestProgress(DailyQuest.FlyEndless, 1);
        }
        Popup.PayAndStartBattle(BattleMode.Endless, energy, discardsSavedRun);
    }
}
