namespace Vantorix.Game;

/// <summary>
/// Lets the player see the evolved forms of a ship on trial. Each click goes on to the next stage, for this battle
/// only.
/// </summary>
public sealed class EvolveTrial : Component
{
    const int MaxEvolveStage = 3;

    public GameObject Button = null!;
    public Text EvolveStageText = null!;
    public int EvolveStage;

    int triedShip;

    public static bool IsHangarTrial => BattleManager.Instance.Mode.IsTrial && !CurrentTrial.IsForEvent;

    protected override void Start()
    {
        triedShip = IsHangarTrial && CurrentTrial.Ship <= GameNumbers.ShipCount ? CurrentTrial.Ship : 0;
        Button.SetActive(triedShip > 0);
        if (triedShip > 0)
            ShowEvolveStage(0);
    }

    protected override void Update()
    {
        // A captured mouse has no pointer to aim with, so any click means this button.
        if (Button.IsActiveSelf && Input.CapturesPointer && Input.WasPointerPressed)
            ClickEvolve();
    }

    public void ClickEvolve()
    {
        SoundManager.Instance.PlayEffect("click");
        if (EvolveStage < MaxEvolveStage)
            ShowEvolveStage(EvolveStage + 1);
    }

    void ShowEvolveStage(int stage)
    {
        EvolveStage = stage;
        BattleEquipment.EvolveStages[triedShip] = stage;
        // The ship may still be in the form of the last stage, so it leaves that and soon evolves again. Ship 11 has
        // other drones at each stage.
        PlayerShip.Instance.Evolution.Drones.ForgetShip11Drones();
        PlayerShip.Instance.Evolution.RestartCycle();
        EvolveStageText.Value = Localize("txt_evolve_state", stage);
    }

    /// <summary>Restores the ship's own evolve stage, however the battle was left.</summary>
    protected override void OnDestroy()
    {
        if (triedShip > 0)
            BattleEquipment.EvolveStages[triedShip] = PlayerHangar.GetEvolveStage(triedShip);
    }
}
