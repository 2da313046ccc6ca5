namespace Vantorix.Game;

/// <summary>The paused battle: nothing moves, and only its own buttons are heard.</summary>
public partial class UIPause : SingletonPopup<UIPause>
{
    const string Pausing = "pause";
    const float Room = 756, RoomWithDock = 872, Bottom = -305, BottomWithDock = -390;

    /// <summary>A tournament's battle: its details change when it is left.</summary>
    public bool endless, bossLevel;

    public Button btnResume = null!, btnMenu = null!, btnSound = null!, btnMusic = null!, btnDockItem = null!;
    public Button btnControl = null!, btnQuit = null!;
    public Text txtControl = null!, dockAbout = null!;
    public KeyList keys = null!;
    public UIRect sheet = null!;

    public static void PauseActive()
    {
        if (GameManager.state != GameManager.State.Playing || GameManager.Instance is not { isBeingLeft: false } || (hasInstance && Instance.IsShowed))
            return;
        TimeScale.Request(Pausing, 0);
        ItemManager.isPause = true;
        Audio.MasterVolume = 0;
        Instance.Show(null, true, null);
    }

    static void EndPause()
    {
        TimeScale.Release(Pausing);
        ItemManager.isPause = false;
        Audio.MasterVolume = 1;
    }

    protected override void Start()
    {
        (Button Button, Action Does, Func<int>? Value)[] buttons =
        [
            (btnResume, ClickResume, null),
            (btnMenu, ClickMenu, null),
            (btnSound, ClickSound, SoundManager.Instance.GetSoundPref),
            (btnMusic, ClickMusic, SoundManager.Instance.GetMusicPref),
            (btnControl, ClickControl, null),
            (btnQuit, ClickQuit, null),
            (btnDockItem, ClickDockItem, ItemManager.GetDockItem),
        ];
        foreach ((Button button, Action does, Func<int>? value) in buttons)
        {
            button.OnClick.Set(() =>
            {
                does();
                if (value != null)
                    SwitchLook.Show(button, value() != 0);
            });
            if (value != null)
                SwitchLook.Show(button, value() != 0);
        }
        ShowSteering();
        btnMenu.Interactable = DecodeData.Get(GAMESTATE.LEVEL) > 2;
    }

    static void Click() => SoundManager.instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);

    public void ClickResume()
    {
        Click();
        EndPause();
        Hide();
    }

    /// <summary>Any way out ends the pause.</summary>
    public override void Hide()
    {
        if (IsShowed)
            EndPause();
        base.Hide();
    }

    /// <summary>Who leaves loses something: it was no trial, and can't go on later.</summary>
    static bool IsAtStake => GameManager.levelScene != 0 && !GameManager.Instance.Mode.CanGoOnLater;

    /// <summary>Its question is still closing. Another one would outlive the battle that this one ends.</summary>
    static bool IsAnswered => DialogConfirm.hasInstance;

    public void ClickMenu()
    {
        if (IsAnswered)
            return;
        Click();
        if (IsAtStake)
            DialogConfirm.Instance.Warn(Say("pause_leave_ask"), Leave);
        else
            Leave();
    }

    void Leave()
    {
        GameManager battle = GameManager.Instance;
        battle.isBeingLeft = true;
        battle.SetExpByTimePlay();
        battle.ReUpdateSkin();
        // Who has tried something comes back to it.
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
        if (ItemManager.typeActiveBomb == 1 && !Owns(GAMESTATE.ITEM_BOMB_THUNDER))
            ItemManager.typeActiveBomb = 0;
        if ((ItemManager.typeActiveInvi == 1 && !Owns(GAMESTATE.ITEM_SHIELD_ICE)) || (ItemManager.typeActiveInvi == 2 && !Owns(GAMESTATE.ITEM_SHIELD_FIRE)))
            ItemManager.typeActiveInvi = 0;
    }

    /// <summary>The click is heard exactly when sound ends on.</summary>
    public void ClickSound()
    {
        SoundManager.Instance.SetSoundPref(SoundManager.Instance.GetSoundPref() != 0 ? 0 : 1);
        Click();
    }

    public void ClickMusic()
    {
        Click();
        SoundManager.Instance.SetMusicPref(SoundManager.Instance.GetMusicPref() == 1 ? 0 : 1);
    }

    public void ClickDockItem()
    {
        Click();
        ItemManager.SetDockItem(ItemManager.GetDockItem() == 1 ? 0 : 1);
        GameManager.Instance.hud?.SetItemButtonAnchor(ItemManager.GetDockItem() == 1);
    }

    void ClickControl()
    {
        Click();
        ItemManager.ChangeDrag();
        ShowSteering();
    }

    /// <summary>A mouse that is free to fly has no buttons beside the ship.</summary>
    void ShowSteering()
    {
        txtControl.Value = KeyList.Chosen;
        (sheet.SizeDelta, sheet.AnchoredPosition) = ItemManager.isHeld ? (sheet.SizeDelta with { Y = RoomWithDock }, new Vector2(0, BottomWithDock)) : (sheet.SizeDelta with { Y = Room }, new Vector2(0, Bottom));
        btnDockItem.GameObject.SetActive(ItemManager.isHeld);
        dockAbout.GameObject.SetActive(ItemManager.isHeld);
        keys.Refresh();
    }

    public void ClickQuit()
    {
        if (IsAnswered)
            return;
        Click();
        UISetting.AskToQuit(Say(IsAtStake ? "pause_quit_ask" : "popup_quit_game"));
    }
}
