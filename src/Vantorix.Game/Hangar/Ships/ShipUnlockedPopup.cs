using System.Collections;

namespace Vantorix.Game;

/// <summary>Presents a new ship, which flies in and shows its weapons.</summary>
public sealed class ShipUnlockedPopup : SingletonPopup<ShipUnlockedPopup>
{
    const float CelebrationDelaySeconds = 0.5f;
    const float CheckIntervalSeconds = 0.3f;

    public HangarStage Stage = null!;
    public Text NameText = null!;
    public Text GoButtonText = null!;
    public GameObject LaterButton = null!;

    int ship;

    static bool IsInHangar => HangarScreen.Instance != null;

    /// <summary>Presents the ship as soon as nothing else is being shown, and never during a battle.</summary>
    public static void ShowWhenIdle(int ship) => PopupManager.Instance.StartRoutine(ShowInTurn(ship));

    static IEnumerator ShowInTurn(int ship)
    {
        do
        {
            yield return Wait.RealSeconds(CheckIntervalSeconds);
        } while (!CanShowNow);
        Instance.Show(ship);
    }

    static bool CanShowNow =>
        PopupManager.IsScreenFree
        && !BattleScreen.Instance.Exists()
        && !LoadingOverlay.IsLoadingScene
        && (!HomeScreen.HasInstance || HomeScreen.Instance.IsIdle);

    public void Show(int ship)
    {
        this.ship = ship;
        NameText.Value = HangarDetailsPanel.GetShipName(ship, 0);
        GoButtonText.Key = IsInHangar ? "ship_unlocked_great" : "ship_recommendation_to_hangar";
        LaterButton.SetActive(!IsInHangar);
        GoButtonText.Get<ContinueKeyTarget>()!.Enabled = IsInHangar;
        SoundManager.Instance.PlayInterfaceSound(Sounds.Unlock);
        Show();
        Stage.ShowShip(ship, side: 1);
        CallLater(() => Stage.Celebrate(isNew: true), CelebrationDelaySeconds, unscaled: true);
    }

    /// <summary>Goes to the hangar. If the player is there already, this only closes the popup.</summary>
    public void ClickGoToHangar()
    {
        SoundManager.PlayClick();
        if (IsInHangar)
        {
            Hide(static () => HangarScreen.Instance?.PlayUnlockEffects());
            return;
        }
        NextScreen.ShipInHangar = ship;
        NextScreen.ShouldOpenHangarAtRedDot = false;
        Hide(static () => LoadingOverlay.LoadScene("Hangar"));
    }

    public void ClickClose()
    {
        SoundManager.PlayClick();
        Hide();
    }
}
