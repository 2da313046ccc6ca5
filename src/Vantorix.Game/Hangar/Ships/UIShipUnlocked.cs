/*
 * Announces a new ship in a popup, either at once through Show or through ShowWhenIdle, which
 * polls until the screen is free. The main button depends on where the popup appears: in the
 * hangar it closes and plays the unlock effect there, elsewhere it leads to the ship in the hangar
 * scene.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Presents a new ship, which flies in and shows its weapons.</summary>
public sealed class UIShipUnlocked : SingletonPopup<UIShipUnlocked>
{
    const float CelebrationDelay = 0.5f;
    const float Pause = 0.3f;

    public HangarStage stage = null!;
    public Text txtName = null!;
    public Text txtGo = null!;
    public GameObject btnLater = null!;

    int ship;

    static bool IsInHangar => HangarScreen.instance != null;

    /// <summary>Presents the ship as soon as nothing else is being shown, and never during a battle.</summary>
    public static void ShowWhenIdle(int ship) => PopupManager.Instance.StartRoutine(ShowInTurn(ship));

    static IEnumerator ShowInTurn(int ship)
    {
        // Waits at least one pause even if the screen is free already, then checks again after
        // each further pause.
        do yield return Wait.RealSeconds(Pause);
        while (!CanShowNow);
        Instance.Show(ship);
    }

    static bool CanShowNow =>
        PopupManager.IsScreenFree
        && !UIGameplay.instance.IsAlive()
        && !WaitScene.isLoading
        && !(HomeController.instanceExists && !HomeController.Instance.IsIdle);

    public void Show(int ship)
    {
        this.ship = ship;
        txtName.Value = UIUpgradeShip.NameOf(ship, 0);
        txtGo.Key = IsInHangar ? "ship_great" : "ship_to_hangar";
        btnLater.SetActive(!IsInHangar);
        txtGo.Get<ContinueKeyTarget>()!.Enabled = IsInHangar;
        SoundManager.Instance.PlaySoundUI(Sounds.SOUND_UNLOCK);
        Show();
        stage.Show(ship, 1);
        // The celebration starts after the stage has received its ship, and runs on unscaled time
        // so that a changed time scale does not delay it.
        Invoke(() => stage.Celebrate(true), CelebrationDelay, unscaled: true);
    }

    public void ClickGetNow()
    {
        SoundManager.PlayClick();
        if (IsInHangar)
        {
            Hide(static () => HangarScreen.instance?.ShowFxUnlock());
            return;
        }
        // These static values carry the choice across the scene change, so they are set before the
        // scene loads.
        ItemManager.shipRecommend = ship;
        ItemManager.clickUpgradeHome = 2;
        Hide(static () => WaitScene.LoadScene("Upgrade"));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
