namespace Vantorix.Game;

/// <summary>
/// The evolve cycle of a ship has four steps: a wait that fills the bar under the ship, the transformation, some
/// seconds in the evolved form, and the transformation back. The next wait already runs during the last step.
/// </summary>
/// <remarks>
/// An evolve can end in three ways. When its time is up, <see cref="TransformBack"/> plays the last step. If something
/// interrupts it, such as a switch to another ship, <see cref="RestartCycle"/> restores the normal form at once. When
/// the ship is lost, <see cref="StopCycle"/> ends the whole cycle.
/// </remarks>
public sealed class ShipEvolution
{
    public readonly EvolveWait Wait = new();
    public readonly EvolveDrones Drones;

    public string? StartSound;
    public string? EndSound;

    /// <summary>Seconds left in the evolved form; 0 or less while the ship is not evolved.</summary>
    public float SecondsLeft = -1;

    /// <summary>Changes the duration of the evolved form. Set by the developers' panel.</summary>
    public float DurationFactor = 1;

    readonly PlayerShip ship;

    /// <summary>
    /// Whether the second step is running. <see cref="PlayerController.IsTransforming"/> is also true during the last
    /// one.
    /// </summary>
    bool isEvolving;

    public ShipEvolution(PlayerShip ship)
    {
        this.ship = ship;
        Drones = new EvolveDrones(ship);
    }

    /// <summary>Full duration of the evolved form.</summary>
    public float Duration { get; private set; }

    /// <summary>The ship that evolved last.</summary>
    public int LastShip { get; private set; }

    public bool IsEvolved => SecondsLeft > 0;

    /// <summary>Evolve stage of the current ship, 1 to 3; 0 if the player has not unlocked it.</summary>
    public int Stage => BattleEquipment.EvolveStages[ship.Controller.CurrentShip];

    static bool IsDisabled => BattleManager.Instance.Mode.ShipRules.IsReplaced;

    /// <summary>Ends an active evolve without a transformation back, and starts the wait for the next one.</summary>
    public void RestartCycle()
    {
        if (IsDisabled)
            return;
        if (isEvolving || IsEvolved)
            ship.Controller.CurrentSkin?.CancelEvolve();
        LeaveEvolvedForm();
        if (Stage >= 1)
            ship.Controller.IsTransforming = false;
        StartWait();
    }

    void LeaveEvolvedForm()
    {
        isEvolving = false;
        SecondsLeft = -1;
    }

    void StartWait()
    {
        ship.Bars.ShowEvolveBar(Stage >= 1);
        if (Stage >= 1)
        {
            Wait.Restart();
            ship.Bars.ColorEvolveBar(isEvolved: false);
        }
        ship.Controller.CurrentSkin?.RefreshTopEvolveShine();
    }

    internal void Update()
    {
        bool canEvolve = Stage >= 1 || IsEvolved;
        bool isPlayingPong = PongGame.Instance is { IsGameStarted: true, GameObject.IsActive: true };
        if (!canEvolve || IsDisabled || isPlayingPong)
        {
            ship.Bars.ShowEvolveBar(false);
            return;
        }
        ship.Bars.ShowEvolveBar(true);
        if (ship.Controller.Stun.IsWeaponFrozen || ship.Temperature.State == TemperatureState.Frozen)
            return;
        if (Wait.IsRunning)
            ContinueWait();
        else if (IsEvolved)
            ContinueEvolvedForm();
    }

    void ContinueWait()
    {
        Wait.Advance(Time.Delta * (BattleScreen.Instance?.GoldenForm.EvolveSpeedFactor ?? 1));
        ship.Bars.SetEvolveProgress(Wait.Progress);
        if (Wait.IsRunning)
            return;
        // In battles with other players, a dialog does not pause the battle, but prevents the evolve. Keep the wait
        // just above 0, to try again in every frame until the dialog closes.
        Wait.HoldJustBeforeEnd();
        Start(forced: false);
    }

    void ContinueEvolvedForm()
    {
        SecondsLeft -= Time.Delta;
        ship.Bars.SetEvolveProgress(SecondsLeft / Duration);
        // Super wings may have started the next evolve before this one is over.
        if (IsEvolved || isEvolving)
            return;
        TransformBack();
        StartWait();
        BattleExpertItems.Report(ExpertItemConditionId.OnEvolveEnd, forced: false, enemy: null);
    }

    float FullDuration => DurationFactor * ship.Controller.Weapons.Current.EvolvedSeconds;

    /// <summary>Starts the transformation. The evolved form becomes active once it is over.</summary>
    /// <param name="forced">Whether to evolve even if the player has not unlocked it for this ship.</param>
    public void Start(bool forced)
    {
        if ((Stage <= 0 && !forced) || !BattleManager.IsPlaying)
            return;
        isEvolving = true;
        LastShip = ship.Controller.CurrentShip;
        Duration = FullDuration;
        ship.Bars.ColorEvolveBar(isEvolved: true);
        Wait.Stop();
        ship.Controller.Weapons.Current.StartEvolving(Duration);
        ship.Controller.IsTransforming = true;
        ship.Controller.CurrentSkin?.StartEvolving();
        if (StartSound != null)
            SoundManager.Instance.PlayEffect(StartSound);
        BattleExpertItems.Report(ExpertItemConditionId.OnEvolve, forced: false, enemy: null);
    }

    /// <summary>Called when the transformation is over. The evolved form begins.</summary>
    internal void OnTransformed()
    {
        if (!isEvolving)
            return;
        isEvolving = false;
        ship.Controller.IsTransforming = false;
        Duration = FullDuration;
        SecondsLeft = Duration;
        ship.Controller.Weapons.Current.FinishEvolving(Duration);
    }

    public void TransformBack()
    {
        LeaveEvolvedForm();
        ShipSkin? skin = ship.Controller.CurrentSkin;
        // Only a skin can play the transformation, and report when it is over.
        ship.Controller.IsTransforming = skin != null;
        if (EndSound != null)
            SoundManager.Instance.PlayEffect(EndSound);
        skin?.TransformBack();
        ship.Controller.Weapons.Current.EndEvolving();
    }

    internal void OnTransformBackFinished() => ship.Controller.IsTransforming = false;

    /// <summary>Ends the cycle when the ship is lost. The next life begins with <see cref="RestartCycle"/>.</summary>
    internal void StopCycle()
    {
        Drones.RecallAll();
        LeaveEvolvedForm();
        ship.Controller.IsTransforming = false;
    }
}
