namespace Vantorix.Game;

/// <summary>The pause dialog. The battle stands still, and only the dialog's own buttons work.</summary>
public partial class UIPause : SingletonPopup<UIPause>
{
    const string TimeScaleOwner = "pause";

    /// <summary>Height and position of the sheet, without and with the option to dock the buttons.</summary>
    const float Room = 756;
    const float RoomWithDock = 872;
    const float Bottom = -305;
    const float BottomWithDock = -390;

    /// <summary>Whether this is a tournament battle, whose details change when the player leaves it.</summary>
    public bool endless;
    public bool bossLevel;

    public Button btnResume = null!;
    public Button btnMenu = null!;
    public Button btnSound = null!;
    public Button btnMusic = null!;
    public Button btnDockItem = null!;
    public Button btnControl = null!;
    public Button btnQuit = null!;
    public Text txtControl = null!;
    public Text dockAbout = null!;
    public KeyList keys = null!;
    public UIRect sheet = null!;

    public static void PauseActive()
    {
        if (
            GameManager.state != GameManager.State.Playing
            || GameManager.Instance is not { isPlayerLeaving: false }
            || (hasInstance && Instance.IsShowed)
        )
            return;
        TimeScale.Request(TimeScaleOwner, 0);
        ItemManager.isPause = true;
        Audio.MasterVolume = 0;
        Instance.ShowOnTop();
    }

    static void EndPause()
    {
        TimeScale.Release(TimeScaleOwner);
        ItemManager.isPause = false;
        Audio.MasterVolume = 1;
    }

    protected override void Start()
    {
        (Button Button, Action Click, Func<int>? Setting)[] buttons =
        [
            (btnResume, ClickResume, null),
            (btnMenu, ClickMenu, null),
            (btnSound, ClickSound, SoundManager.Instance.GetSoundPref),
            (btnMusic, ClickMusic, SoundManager.Instance.GetMusicPref),
            (btnControl, ClickControl, null),
            (btnQuit, ClickQuit, null),
            (btnDockItem, ClickDockItem, ItemManager.GetDockItem),
        ];
        foreach ((Button button, Action click, Func<int>? setting) in buttons)
        {
            button.OnClick.Set(() =>
            {
                click();
                if (setting != null)
                    SwitchLook.Show(button, setting() != 0);
            });
            if (setting != null)
                SwitchLook.Show(button, setting() != 0);
        }
        ShowSteering();
        btnMenu.Interactable = DecodeData.Get(SaveKeys.LEVEL) > 2;
    }

    public void ClickResume()
    {
        SoundManager.PlayClick();
        EndPause();
        Hide();
    }

    /// <summary>Ends the pause, however the dialog is closed.</summary>
    public override void Hide()
    {
        if (IsShowed)
            EndPause();
        base.Hide();
    }

    /// <summary>
    /// Whether the player loses something by leaving: not in a trial, nor in a mode that can be resumed.
    /// </summary>
    static bool HasProgressToLose => GameManager.levelScene != 0 && !GameManager.Instance.Mode.CanResumeLater;

    /// <summary>
    /// Whether a confirmation dialog is still closing. A second one would outlive the battle that this one ends.
    /// </summary>
    static bool IsConfirmOpen => DialogConfirm.hasInstance;

    public void ClickMenu()
    {
        if (IsConfirmOpen)
            return;
        SoundManager.PlayClick();
        if (HasProgressToLose)
            DialogConfirm.Instance.Warn(Localize("pause_leave_ask"), Leave);
        else
            Leave();
    }

    void Leave()
    {
        GameManager battle = GameManager.Instance;
        battle.isPlayerLeaving = true;
        battle.SetExpByTimePlay();
        battle.ReUpdateSkin();
        // After a trial, the player returns to the item that was tried out, so it stays selected.
        if (GameManager.levelScene == 0)
            DropBorrowedBoosters();
        else
            ItemManager.shipTryNow = ItemManager.skinTryNow = ItemManager.miniShipTryNow = 0;
        GameManager.difficultLevelCampaign = 0;
        EndPause();
        if (endless && bossLevel)
            TournamentHandler.UpdateOnlyTournamentDetail();
        Hide(battle.Mode.Leave);
    }

    static void DropBorrowedBoosters()
    {
        static bool Owns(string key) => DecodeData.Get(key, 0) != 0;
        if (ItemManager.typeActiveBomb == (int)BombType.Electro && !Owns(SaveKeys.ITEM_BOMB_THUNDER))
            ItemManager.typeActiveBomb = (int)BombType.Basic;
        if (ItemManager.typeActiveInvi == (int)ShieldType.Ice && !Owns(SaveKeys.ITEM_SHIELD_ICE))
            ItemManager.typeActiveInvi = (int)ShieldType.Basic;
        if (ItemManager.typeActiveInvi == (int)ShieldType.Fire && !Owns(SaveKeys.ITEM_SHIELD_FIRE))
            ItemManager.typeActiveInvi = (int)ShieldType.Basic;
    }

    /// <summary>
    /// Changes the setting before the click sound, so that the click is heard only if sound is on afterwards.
    /// </summary>
    public void ClickSound()
    {
        SoundManager.Instance.SetSoundPref(SoundManager.Instance.GetSoundPref() != 0 ? 0 : 1);
        SoundManager.PlayClick();
    }

    public void ClickMusic()
    {
        SoundManager.PlayClick();
        SoundManager.Instance.SetMusicPref(SoundManager.Instance.GetMusicPref() == 1 ? 0 : 1);
    }

    public void ClickDockItem()
    {
        SoundManager.PlayClick();
        ItemManager.SetDockItem(ItemManager.GetDockItem() == 1 ? 0 : 1);
        GameManager.Instance.hud?.SetItemButtonAnchor(ItemManager.GetDockItem() == 1);
    }

    void ClickControl()
    {
        SoundManager.PlayClick();
        ItemManager.ChangeDrag();
        ShowSteering();
    }

    /// <summary>
    /// Shows the current way of steering. The option to dock the buttons is hidden with a captured mouse, for which
    /// they are always docked.
    /// </summary>
    void ShowSteering()
    {
        txtControl.Value = KeyList.SteeringModeName;
        bool canDock = ItemManager.isHoldToMove;
        sheet.SizeDelta = sheet.SizeDelta with { Y = canDock ? RoomWithDock : Room };
        sheet.AnchoredPosition = new Vector2(0, canDock ? BottomWithDock : Bottom);
        btnDockItem.GameObject.SetActive(canDock);
        dockAbout.GameObject.SetActive(canDock);
        keys.Refresh();
    }

    public void ClickQuit()
    {
        if (IsConfirmOpen)
            return;
        SoundManager.PlayClick();
        UISetting.AskToQuit(Localize(HasProgressToLose ? "pause_quit_ask" : "popup_quit_game"));
    }
}
