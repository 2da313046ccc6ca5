namespace Vantorix.Game;

/// <summary>
/// The last screen before a battle, with the boosters to take along and the energy it costs. The rest depends on the
/// kind of battle, which the <c>Show</c> method that opens the popup decides: see <see cref="BattleLoadout"/>.
/// </summary>
public sealed class LoadoutPopup : SingletonPopup<LoadoutPopup>
{
    const int LastLevelWithoutExit = 4;

    public Button CloseButton = null!;
    public Button StartButton = null!;
    public Text EnergyText = null!;
    public Text TitleText = null!;
    public BoosterSelection Boosters = null!;

    public CampaignLoadout Campaign = null!;
    public EndlessLoadout Endless = null!;
    public ChallengeLoadout Challenge = null!;
    public SideLoadout Side = null!;

    /// <summary>The kind of battle for which the loadout is open.</summary>
    BattleLoadout battle = null!;

    /// <summary>
    /// Whether the loadout is closing, and everything that was selected has been used or returned to stock. Further
    /// clicks are ignored then.
    /// </summary>
    internal bool IsLeaving { get; private set; }

    /// <summary>The level for which the loadout was opened, kept in case the static value changes.</summary>
    internal int Level { get; } = CurrentBattle.Level;

    /// <summary>Opens the loadout of the campaign or of the endless mode.</summary>
    public void Show(bool isEndless) => Show(isEndless ? Endless : Campaign);

    /// <summary>
    /// Opens the loadout of the campaign with a difficulty, such as that of a battle that was just lost.
    /// </summary>
    public void ShowWithDifficulty(int? difficulty)
    {
        Campaign.DifficultyToPreselect = difficulty;
        Show(Campaign);
    }

    internal void Show(DailyChallenge challenge, bool isFree)
    {
        Challenge.Choose(challenge, isFree);
        Show(Challenge);
    }

    internal void Show(SideBattle sideBattle)
    {
        Side.Battle = sideBattle;
        Show(Side);
    }

    void Show(BattleLoadout battle)
    {
        this.battle = battle;
        battle.Popup = this;
        ShowOnTop();
    }

    protected override Action Reopen
    {
        get
        {
            // This popup will be gone by then, so remember what it showed.
            Action<LoadoutPopup> show = battle.ShowAgain;
            int lastLevel = Level;
            return () =>
            {
                CurrentBattle.Level = lastLevel;
                show(Instance);
            };
        }
    }

    protected override void Start()
    {
        NextScreen.ShipInHangar = 0;
        // The price of a ship depends on this value, and only the campaign sets another one.
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        LoadoutBoosters.RecoverAfterCrash();
        StartButton.Clicked.SetOnlyListener(ClickStart);
        CloseButton.Clicked.SetOnlyListener(Hide);
        CloseButton.GameObject.SetActive(!MustContinue);
        battle.SetUp();
        StartButton.Get<ContinueKeyTarget>()!.Enabled = !battle.HasEntranceFee;
        Boosters.Show(battle);
        GameObject.Add<RefreshWhenUncovered>().Refresh = RefreshAfterPopup;
    }

    /// <summary>The player may have reached a VIP level that raises the reward and makes boosters free.</summary>
    void RefreshAfterPopup()
    {
        Boosters.Refresh();
        battle.RefreshRewards();
    }

    void ClickStart()
    {
        SoundManager.PlayClick();
        TopBar.DeclineChallengesBeforeBattle();
        if (EnergyRegeneration.RegenerateAndCheckEnergy(battle.Energy))
            battle.Play();
        else
            EnergyOfferPopup.Show();
    }

    /// <summary>Pays the energy and starts the battle. Does nothing if the loadout is already closing.</summary>
    /// <param name="discardsSavedRun">Whether a saved endless run is discarded for this battle.</param>
    internal void PayAndStartBattle(BattleMode mode, int energy, bool discardsSavedRun = false)
    {
        if (IsLeaving || !this.Exists())
            return;
        IsLeaving = true;
        battle.SaveBoosterSelection();
        PaidEntry.AddPayment(PaidEntry.Loadout, discardsSavedRun ? 1 : 0);
        if (energy > 0)
        {
            PlayerEnergy.PayUnchecked(energy);
            PaidEntry.AddEnergyPayment(energy);
        }
        Hide(() => PopupManager.Instance.HideAllPopups(() => LoadingOverlay.LoadScene(mode.LoadingScene)));
    }

    /// <summary>Opens the hangar for an upgrade or a purchase. Going back from there leads to this level.</summary>
    public void GoToHangar()
    {
        NextScreen.ShouldReturnToLevelMap = true;
        NextScreen.LevelOnMap = Level;
        ReturnSelectionToStock();
        Hide(static () => LoadingOverlay.LoadScene("Hangar"));
    }

    /// <summary>
    /// Opens the hangar to show a ship that the player lacks for a daily challenge. Going back leads to the same
    /// loadout.
    /// </summary>
    internal void ShowShipInHangar(int ship)
    {
        SoundManager.PlayClick();
        // There is no starting ship to return, because a challenge draws one.
        LoadoutBoosters.ReturnAllToStock();
        IsLeaving = true;
        NextScreen.ShipInHangar = ship;
        NextScreen.ShouldOpenHangarAtRedDot = false;
        HideUntilReturn(static () => LoadingOverlay.LoadScene("Hangar"), Reopen);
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
        if (IsLeaving)
        {
            base.Hide();
            return;
        }
        // The first press only closes the panel.
        if (Boosters.TryCloseVariants() || MustContinue)
            return;
        SoundManager.PlayClick();
        ReturnSelectionToStock();
        if (BattleScreen.Instance.Exists())
            Hide(() => LoadingOverlay.LoadScene(battle.ExitScene));
        else
            base.Hide();
    }

    /// <summary>Returns the starting ship and the boosters to stock. The player sees that they are gone.</summary>
    void ReturnSelectionToStock()
    {
        Boosters.ReturnStartingShip();
        LoadoutBoosters.ReturnAllToStock();
    }

    protected override void OnQuit() => ReturnUnusedToStock();

    /// <summary>Some buttons, such as the one to the VIP levels, close all popups without calling Hide.</summary>
    protected override void OnDestroy()
    {
        ReturnUnusedToStock();
        base.OnDestroy();
    }

    /// <summary>
    /// Returns the same when the popup no longer shows anything. If it has closed for a battle, they are used there.
    /// </summary>
    void ReturnUnusedToStock()
    {
        if (IsLeaving)
            return;
        ExtraShips.ReturnToStock();
        LoadoutBoosters.ReturnAllToStock();
    }
}
