namespace Vantorix.Game;

/// <summary>A new ship has joined the fleet: it comes in and shows what it can do.</summary>
public sealed class UIShipUnlocked : SingletonPopup<UIShipUnlocked>
{
    const float BeforeCheer = 0.5f;

    /// <summary>The ship whose moment is yet to come; 0 for none.</summary>
    static int waiting;

    static UIShipUnlocked() => World.OnReset(static () => waiting = 0);

    public HangarStage stage = null!;
    public Text txtName = null!, txtGo = null!;
    public GameObject btnLater = null!;

    int ship;

    static bool IsInHangar => IconPickUpgrade.instance != null;

    /// <summary>Whoever gives a ship says so. It is shown once nothing else is being shown.</summary>
    public static void Expect(int ship) => waiting = ship;

    /// <summary>Never over a battle: then the next home screen shows it.</summary>
    public static bool ShowExpected()
    {
        if (waiting == 0 || UIGameplay.instance.IsAlive())
            return false;
        Instance.Show(waiting);
        waiting = 0;
        return true;
    }

    public void Show(int ship)
    {
        this.ship = ship;
        txtName.Value = UIUpgradeShip.NameOf(ship, 0);
        txtGo.Key = IsInHangar ? "ship_great" : "ship_to_hangar";
        btnLater.SetActive(!IsInHangar);
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_UNLOCK);
        Show();
        stage.Show(ship, 1);
        Invoke(() => stage.Celebrate(true), BeforeCheer, unscaled: true);
    }

    public void ClickGetNow()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        if (IsInHangar)
        {
            Hide(static () => IconPickUpgrade.instance?.ShowFxUnlock());
            return;
        }
        (ItemManager.shipRecommend, ItemManager.clickUpgradeHome) = (ship, 2);
        Hide(static () => WaitScene.LoadScene("Upgrade"));
    }

    public void ClickClose()
    {
        SoundManager.Instance.PlaySoundUI(GAMESTATE.SOUND_CLICK);
        Hide();
    }
}
