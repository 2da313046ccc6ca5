namespace Vantorix.Game;

/// <summary>The pause dialog. The battle stands still, and only the dialog's own buttons work.</summary>
public partial class PausePopup : SingletonPopup<PausePopup>
{
    const string TimeScaleOwner = "pause";

    const int LastLevelWithoutLeaving = 2;

    const float SheetHeight = 756;
    const float SheetY = -305;

    /// <summary>The sheet is higher with the option to dock the buttons.</summary>
    const float SheetHeightWithDock = 872;
    const float SheetYWithDock = -390;

    public Button ResumeButton = null!;
    public Button LeaveButton = null!;
    public Button SoundButton = null!;
    public Button MusicButton = null!;
    public Button DockButton = null!;
    public Button SteeringButton = null!;
    public Button QuitGameButton = null!;
    public Text SteeringText = null!;
    public Text DockDescriptionText = null!;
    public KeyList Keys = null!;
    public UIRect Sheet = null!;

    public static void PauseBattle()
    {
        bool isPlaying =
            BattleManager.State == BattleState.Playing && BattleManager.Instance is { IsPlayerLeaving: false };
        bool isPaused = HasInstance && Instance.IsShown;
        if (!isPlaying || isPaused)
            return;
        GameSpeed.Request(TimeScaleOwner, 0);
        CurrentBattle.IsPaused = true;
        Audio.MasterVolume = 0;
        Instance.ShowOnTop();
    }

    static void EndPause()
    {
        GameSpeed.Release(TimeScaleOwner);
        CurrentBattle.IsPaused = false;
        Audio.MasterVolume = 1;
    }

    protected override void Start()
    {
        ResumeButton.Clicked.SetOnlyListener(ClickResume);
        LeaveButton.Clicked.SetOnlyListener(ClickLeave);
        SteeringButton.Clicked.SetOnlyListener(ClickSteering);
        QuitGameButton.Clicked.SetOnlyListener(ClickQuit);
        SetUpSwitch(SoundButton, ClickSound, SoundManager.Instance.IsSoundEnabled);
        SetUpSwitch(MusicButton, ClickMusic, SoundManager.Instance.IsMusicEnabled);
        SetUpSwitch(DockButton, ClickDock, GameSettings.AreBoosterButtonsDocked);
        ShowSteering();
        LeaveButton.Interactable =
            BattleManager.Instance.Mode.IsTrial || ProtectedData.Get(SaveKeys.CampaignLevel) > LastLevelWithoutLeaving;
    }

    /// <summary>Sets up a button that switches a setting on and off, and always shows its current value.</summary>
    static void SetUpSwitch(Button button, Action click, Func<bool> getSetting)
    {
        button.Clicked.SetOnlyListener(() =>
        {
            click();
            SwitchLook.Show(button, getSetting());
        });
        SwitchLook.Show(button, getSetting());
    }

    public void ClickResume()
    {
        SoundManager.PlayClick();
        Hide();
    }

    /// <summary>Closes the dialog and ends the pause.</summary>
    public override void Hide()
    {
        if (IsShown)
            EndPause();
        base.Hide();
    }

    /// <summary>
    /// Whether the player loses something by leaving: not in a trial, nor in a mode that can be resumed.
    /// </summary>
    static bool HasProgressToLose => BattleManager.Instance.Mode is { IsTrial: false, CanResumeLater: false };

    /// <summary>
    /// Whether a confirmation dialog exists. After a "yes", it is still closing while the battle ends. A second dialog
    /// would then remain on the screen.
    /// </summary>
    static bool HasConfirmDialog => ConfirmPopup.HasInstance;

    public void ClickLeave()
    {
        if (HasConfirmDialog)
            return;
        SoundManager.PlayClick();
        if (HasProgressToLose)
            ConfirmPopup.Instance.AskWithWarning(Localize("pause_leave_ask"), Leave);
        else
            Leave();
    }

    void Leave()
    {
        BattleManager battle = BattleManager.Instance;
        battle.IsPlayerLeaving = true;
        battle.Experience.GrantExperience();
        CurrentTrial.RestoreOwnSkins();
        // After a trial, the player returns to the item that was tried out, so it stays selected.
        if (battle.Mode.IsTrial)
        {
            DropBorrowedBoosters();
        }
        else
        {
            CurrentTrial.Ship = 0;
            CurrentTrial.Skin = 0;
            CurrentTrial.Drone = 0;
        }
        CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        EndPause();
        Hide(battle.Mode.LeaveBattle);
    }

    static void DropBorrowedBoosters()
    {
        static bool Owns(string key) => ProtectedData.Get(key, 0) != 0;
        if (ActiveBoosters.BombType == (int)BombType.Electro && !Owns(SaveKeys.ThunderBombs))
            ActiveBoosters.BombType = (int)BombType.Basic;
        if (ActiveBoosters.ShieldType == (int)ShieldType.Ice && !Owns(SaveKeys.IceShields))
            ActiveBoosters.ShieldType = (int)ShieldType.Basic;
        if (ActiveBoosters.ShieldType == (int)ShieldType.Fire && !Owns(SaveKeys.FireShields))
            ActiveBoosters.ShieldType = (int)ShieldType.Basic;
    }

    public void ClickSound()
    {
        // Comes before the click, which should only be heard if sound is on afterwards.
        SoundManager.Instance.SetSoundEnabled(!SoundManager.Instance.IsSoundEnabled());
        SoundManager.PlayClick();
    }

    public void ClickMusic()
    {
        SoundManager.PlayClick();
        SoundManager.Instance.SetMusicEnabled(!SoundManager.Instance.IsMusicEnabled());
    }

    public void ClickDock()
    {
        SoundManager.PlayClick();
        GameSettings.SetBoosterButtonsDocked(!GameSettings.AreBoosterButtonsDocked());
        BattleManager.Instance.Hud?.SetButtonsDocked(GameSettings.AreBoosterButtonsDocked());
    }

    void ClickSteering()
    {
        SoundManager.PlayClick();
        GameSettings.SwitchSteering();
        ShowSteering();
    }

    /// <summary>
    /// Shows the current way of steering. The option to dock the buttons is hidden with a captured mouse, for which
    /// they are always docked.
    /// </summary>
    void ShowSteering()
    {
        SteeringText.Value = KeyList.SteeringModeName;
        bool canDock = GameSettings.ShouldHoldToMove;
        Sheet.SizeDelta = Sheet.SizeDelta with { Y = canDock ? SheetHeightWithDock : SheetHeight };
        Sheet.AnchoredPosition = new Vector2(0, canDock ? SheetYWithDock : SheetY);
        DockButton.GameObject.SetActive(canDock);
        DockDescriptionText.GameObject.SetActive(canDock);
        Keys.Refresh();
    }

    public void ClickQuit()
    {
        if (HasConfirmDialog)
            return;
        SoundManager.PlayClick();
        SettingsPopup.AskToQuit(Localize(HasProgressToLose ? "pause_quit_ask" : "popup_quit_game"));
    }
}
