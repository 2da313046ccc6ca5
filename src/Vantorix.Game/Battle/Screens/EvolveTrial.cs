namespace Vantorix.Game;

/// <summary>
/// Lets the player see the evolved forms of a ship on trial. Each click evolves it by one level, for this battle only.
/// </summary>
public sealed class EvolveTrial : Component
{
    const int MaxEvolveLevel = 3;

    public GameObject Button = null!;
    public Text EvolveLevelText = null!;
    public int EvolveLevel;

    int triedShip;

    public static bool IsTrialBattle =>
        BattleManager.Instance.IsCampaign && BattleManager.PlayedLevel == 0 && !GameSession.IsEventTrial;

    protected override void Start()
    {
        triedShip = IsTrialBattle && GameSession.TrialShip <= GameNumbers.ShipCount ? GameSession.TrialShip : 0;
        Button.SetActive(triedShip > 0);
        if (triedShip > 0)
            ShowEvolveLevel(0);
    }

    protected override void Update()
    {
        // A captured mouse has no pointer to aim with, so any click means this button.
        if (Button.IsActiveItself && Input.CapturesPointer && Input.PointerDown)
            ClickEvolve();
    }

    public void ClickEvolve()
    {
        SoundManager.Instance.PlayEffect("click");
        if (EvolveLevel < MaxEvolveLevel)
            ShowEvolveLevel(EvolveLevel + 1);
    }

    void ShowEvolveLevel(int level)
    {
        EvolveLevel = level;
        GameSession.BattleEvolveStages[triedShip - 1] = level;
        PlayerShip.Instance.Ship11Drones.Clear();
        PlayerShip.Instance.RestartEvolveWait();
        EvolveLevelText.Value = Localize("txt_evolve_state", level);
    }

    /// <summary>Restores the ship's own evolve level, however the battle was left.</summary>
    protected override void OnDestroy()
    {
        if (triedShip > 0)
            GameSession.BattleEvolveStages[triedShip - 1] = PlayerHangar.GetEvolveStage(triedShip);
    }
}
