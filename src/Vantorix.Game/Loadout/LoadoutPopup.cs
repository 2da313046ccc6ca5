using System.Globalization;

namespace Vantorix.Game;

/// <summary>
/// The last screen before a battle: difficulty and reward, the boosters to take along, and the energy it costs.
/// </summary>
/// <remarks>
/// The battle can be a level of the campaign, an endless run, a daily challenge or a <see cref="SideBattle"/>. The
/// <c>Show</c> method that opens the popup decides which one it is, and thus which parts of the screen are visible.
/// </remarks>
public partial class LoadoutPopup : SingletonPopup<LoadoutPopup>
{
    const int LastLevelWithoutExit = 4;
    const int MaxDifficulty = 2;

    static readonly LocalizationKey[] DifficultyKeys =
    [
        LocalizationKey.btn_medium,
        LocalizationKey.btn_hard,
        LocalizationKey.title_crazy_mode,
    ];

    public Button CloseButton = null!;
    public Button StartButton = null!;
    public Button EasierButton = null!;
    public Button HarderButton = null!;
    public Text EnergyText = null!;
    public Text TitleText = null!;
    public Text DifficultyText = null!;
    public Text GoldText = null!;
    public Text RequiredStarsText = null!;
    public Text StoneDropText = null!;
    public GameObject CampaignContent = null!;
    public GameObject EndlessContent = null!;
    public GameObject RequiredStarsPanel = null!;
    public GameObject StoneDropBonus = null!;
    public GameObject BossStoneHint = null!;
    public Image BossStoneImage = null!;
    public Image DifficultyPlate = null!;

    /// <summary>One for each difficulty, lit if the level was won on it.</summary>
    public Image[] DifficultyStars = [];

    /// <summary>The selected difficulty, from 0.</summary>
    int selectedDifficulty;

    /// <summary>The difficulty to select at first. Null for the first one that is not yet won.</summary>
    int? difficultyToPreselect;

    /// <summary>The stars that the selected difficulty needs. The player has won <see cref="ownedStars"/>.</summary>
    int neededStars;
    int ownedStars;
    bool isEndless;

    /// <summary>
    /// Whether the loadout is closing for the battle or the hangar. Nothing has to be returned to stock then, and
    /// further clicks are ignored.
    /// </summary>
    bool isLeaving;

    /// <summary>The level for which the loadout was opened, kept in case the static value changes.</summary>
    readonly int level = CurrentBattle.Level;

    /// <summary>The stars of this level. It has one for each difficulty on which it was won.</summary>
    int StarsWon => ProtectedData.Get(SaveKeys.LevelStars + level, 1);

    bool IsCampaign => !isEndless && sideBattle == null && shownChallenge == null;

    /// <summary>
    /// Opens the loadout of the campaign with a difficulty, such as that of a battle that was just lost.
    /// </summary>
    public void ShowWithDifficulty(int? difficulty)
    {
        difficultyToPreselect = difficulty;
        Show(isEndless: false);
    }

    /// <summary>Opens the loadout of the campaign or of the endless mode.</summary>
    public void Show(bool isEndless)
    {
        this.isEndless = isEndless;
        if (isEndless)
            SetUpEndless();
        else
            EnergyText.Value = PlayerEnergy.CampaignCost.ToString(CultureInfo.InvariantCulture);
        ShowOnTop();
    }

    protected override Action Reopen
    {
        get
        {
            // This popup will be gone by then, so remember what it showed.
            SideBattle? lastBattle = sideBattle;
            DailyChallenge? lastChallenge = shownChallenge;
            bool wasFreeTurn = isFreeChallenge;
            bool wasEndless = isEndless;
            int lastLevel = level;
            int lastDifficulty = selectedDifficulty;
            return () =>
            {
                CurrentBattle.Level = lastLevel;
                if (lastBattle != null)
                    Instance.Show(lastBattle);
                else if (lastChallenge != null)
                    Instance.Show(lastChallenge, wasFreeTurn);
                else if (wasEndless)
                    Instance.Show(isEndless: true);
                else
                    Instance.ShowWithDifficulty(lastDifficulty);
            };
        }
    }

    protected override void Start()
    {
        NextScreen.ShipInHangar = 0;
        // The price of a ship depends on this value, and only the campaign sets another one.
        CurrentBattle.CampaignDifficultyIndex = 0;
        LoadoutBoosters.ReturnReserved();
        StartButton.Clicked.SetOnlyListener(ClickStart);
        CloseButton.Clicked.SetOnlyListener(Hide);
        EasierButton.Clicked.SetOnlyListener(() => ChangeDifficulty(-1));
        HarderButton.Clicked.SetOnlyListener(() => ChangeDifficulty(1));
        CloseButton.GameObject.SetActive(!MustContinue);
        ownedStars = CampaignRecords.CountAllStars();
        SideView.GameObject.SetActive(false);
        if (sideBattle != null)
            SetUpSideBattle(sideBattle);
        else if (shownChallenge != null)
            SetUpChallenge(shownChallenge);
        else if (!isEndless)
            SetUpCampaign();
        StartButton.Get<ContinueKeyTarget>()!.Enabled =
            shownChallenge != null ? isFreeChallenge : sideBattle?.EntranceFee == null;
        ShowBoosters();
        GameObject.Add<RefreshWhenUncovered>().Refresh = RefreshAfterPopup;
    }

    /// <summary>The player may have reached a VIP level that raises the reward and makes boosters free.</summary>
    void RefreshAfterPopup()
    {
        Refresh();
        if (IsCampaign)
            ShowGold();
    }

    void SetUpCampaign()
    {
        LoadoutBoosters.RestoreSelection();
        RetryOfferPopup.MovePrizeToStock()?.SelectWon();
        LoadoutBoosters.RestoreStartingShip();
        TitleText.Value = Localize(LocalizationKey.title_level_with_value, level);
        selectedDifficulty = difficultyToPreselect ?? Math.Min(StarsWon, MaxDifficulty);
        // If the player cannot play that difficulty yet, suggest the one before it.
        if (selectedDifficulty > 0 && ownedStars < StarRequirement.Required(level, selectedDifficulty))
            selectedDifficulty--;
        RefreshCampaign();
    }

    void ChangeDifficulty(int step)
    {
        SoundManager.PlayClick();
        selectedDifficulty = Math.Clamp(selectedDifficulty + step, 0, MaxDifficulty);
        if (shownChallenge != null)
            RefreshChallenge(shownChallenge);
        else
            RefreshCampaign();
        DifficultyPlate.Transform.LocalScale = Vector2.One;
        DifficultyPlate.Transform.BounceScale(new Vector2(0.08f), 0.25f, 2).RunWhilePaused();
    }

    /// <param name="passed">The number of difficulties that are already passed.</param>
    void ShowDifficulty(int passed)
    {
        EasierButton.GameObject.SetActive(selectedDifficulty > 0);
        HarderButton.GameObject.SetActive(selectedDifficulty < MaxDifficulty);
        DifficultyText.Value = Localize(DifficultyKeys[selectedDifficulty]);
        DifficultyText.Color = SideBattleView.DifficultyColors[selectedDifficulty];
        for (int i = 0; i < DifficultyStars.Length; i++)
            DifficultyStars[i].Sprite = Sprite.Load(i < passed ? "ui/star-on" : "ui/star-off");
    }

    public void RefreshCampaign()
    {
        ShowDifficulty(StarsWon);
        CurrentBattle.CampaignDifficultyIndex = selectedDifficulty;
        StoneDropBonus.SetActive(selectedDifficulty > 0);
        StoneDropText.Value = $"+{BattleManager.StoneBonusPercent * selectedDifficulty}%";
        BossStoneHint.SetActive(selectedDifficulty == 0 && LevelLibrary.IsBossLevel(level));
        if (BossStoneHint.IsActiveItself)
        {
            int stone = BossRewards.StoneKindsByBoss[level / BossRecord.LevelsPerBoss - 1];
            BossStoneImage.Sprite = Sprite.Load($"icons/stone-{stone:00}");
            BossStoneImage.Color = Color.White.WithAlpha(BossDrops.HasStone(level) ? 1 : 0.3f);
        }
        ShowGold();
        neededStars = StarRequirement.Required(level, selectedDifficulty);
        RequiredStarsPanel.SetActive(selectedDifficulty > 0 && ownedStars < neededStars);
        RequiredStarsText.Value = $"{ownedStars}/{neededStars}";
        StartButton.Dim(selectedDifficulty > StarsWon || RequiredStarsPanel.IsActiveItself);
        ShowHelp();
    }

    /// <summary>Shows the gold for a win. A difficulty that was won before pays a tenth.</summary>
    void ShowGold()
    {
        int divisor = StarsWon > selectedDifficulty ? 10 : 1;
        int gold = PilotManager.WithReadyPilots(
            PlayerEnergy.CampaignCost,
            () => BattleGold.TotalGoldForLevel(level, selectedDifficulty, divisor, VipStatus.Level)
        );
        int goldWithBonus = BattleGold.AddPurchasedBonus(gold);
        GoldText.Value = Number(goldWithBonus);
        GoldText.Color = goldWithBonus > gold ? Color.FromHex("#7CF29A") : Color.White;
    }

    /// <summary>
    /// Whether the loadout cannot be closed. After each of the first levels the player has to go on to the next battle,
    /// unless the energy is used up.
    /// </summary>
    static bool MustContinue =>
        BattleScreen.Instance.Exists()
        && ProtectedData.Get(SaveKeys.CampaignLevel) <= LastLevelWithoutExit
        && EnergyRegeneration.RegenerateAndCheckEnergy(PlayerEnergy.CampaignCost);

    /// <summary>
    /// Closes the loadout and returns the boosters to stock. After a battle, this leads home, or to the screen of the
    /// mode.
    /// </summary>
    public override void Hide()
    {
        if (isLeaving)
        {
            base.Hide();
            return;
        }
        // The first press only closes the panel.
        if (VariantPanel.IsActiveItself)
        {
            VariantPanel.SetActive(false);
            return;
        }
        if (MustContinue)
            return;
        SoundManager.PlayClick();
        ReturnStartingShip();
        LoadoutBoosters.ReturnAllToStock();
        if (BattleScreen.Instance.Exists())
            Hide(() => LoadingOverlay.LoadScene(sideBattle?.Mode.ExitScene ?? "Home"));
        else
            base.Hide();
    }

    protected override void OnQuit() => ReturnUnusedToStock();

    /// <summary>Some buttons, such as the one to the VIP levels, close all popups without calling Hide.</summary>
    protected override void OnDestroy()
    {
        ReturnUnusedToStock();
        base.OnDestroy();
    }

    /// <summary>Returns everything that was selected for a battle that does not take place.</summary>
    void ReturnUnusedToStock()
    {
        if (isLeaving)
            return;
        ExtraShips.ReturnSelected();
        LoadoutBoosters.ReturnAllToStock();
    }
}
