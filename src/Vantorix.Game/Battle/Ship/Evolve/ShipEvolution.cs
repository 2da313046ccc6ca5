namespace Vantorix.Game;

/// <summary>
/// The evolve cycle of a ship has four steps: a wait that fills the bar under the ship, the transformation, some
/// seconds in the evolved form, and the transformation back. The next wait already runs during the last step.
/// </summary>
public sealed class ShipEvolution
{
    public readonly EvolveWait Wait = new();
    public readonly EvolveDrones Drones;

    /// <summary>Effects that play while a ship is evolved. Most ships have none.</summary>
    public readonly ShipTable<ParticleSystem?> Effects = new(GameNumbers.ShipCount);

    /// <summary>Parts of evolved ships, hidden when the ship is lost.</summary>
    public List<GameObject> EvolvedOnlyObjects = [];
    public string? StartSound;
    public string? EndSound;

    /// <summary>Seconds left in the evolved form; 0 or less while the ship is not evolved.</summary>
    public float SecondsLeft = -1;

    /// <summary>Changes the duration of the evolved form. Set by the developers' panel.</summary>
    public float DurationFactor = 1;

    readonly PlayerShip ship;

    /// <summary>
    /// Whether the ship is on its way into the evolved form. The transformation back does not count, unlike in <see
    /// cref="PlayerController.IsTransforming"/>.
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

    /// <summary>Evolve level of the current ship, 1 to 3; 0 if the player has not unlocked it.</summary>
    public int Stage => BattleEquipment.EvolveStages[ship.Controller.CurrentShip];

    static bool IsDisabled => BattleManager.Instance.Mode.Ship.IsReplaced;

    /// <summary>Ends an active evolve and starts the wait for the next one.</summary>
    public void RestartWait()
    {
        if (IsDisabled)
            return;
        if (isEvolving || IsEvolved)
            ship.Controller.CurrentSkin?.CancelEvolve();
        isEvolving = false;
        SecondsLeft = -1;
        ship.Bars.ShowEvolveBar(Stage >= 1);
        if (Stage >= 1)
        {
            ship.Controller.IsTransforming = false;
            Wait.Restart();
            ship.Bars.ColorEvolveBar(isEvolved: false);
        }
        ship.Controller.CurrentSkin?.RefreshEvolveGlow();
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
        Wait.Advance(Time.Delta * (BattleScreen.Instance?.GoldenShip.EvolveSpeedFactor ?? 1));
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
        RestartWait();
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
        BattleEffects.SetPlaying(Effects[LastShip], true);
        ship.Controller.Weapons.Current.StartEvolving(Duration);
        ship.Controller.IsTransforming = true;
        ship.Controller.CurrentSkin?.StartEvolving();
        if (StartSound != null)
            SoundManager.SharedInstance.PlayEffect(StartSound);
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
        isEvolving = false;
        SecondsLeft = -1;
        ship.Controller.IsTransforming = true;
        BattleEffects.SetPlaying(Effects[ship.Controller.CurrentShip], false);
        if (EndSound != null)
            SoundManager.SharedInstance.PlayEffect(EndSound);
        ship.Controller.CurrentSkin?.TransformBack();
        ship.Controller.Weapons.Current.EndEvolving();
    }

    /// <summary>
    /// Called when the animation begins. By then, the start of the next wait has cleared <see
    /// cref="PlayerController.IsTransforming"/>, so it is set again.
    /// </summary>
    internal void OnTransformBackStarted() => ship.Controller.IsTransforming = true;

    internal void OnTransformBackFinished() => ship.Controller.IsTransforming = false;

    /// <summary>Ends an evolve without a transformation back, because the ship is about to disappear.</summary>
    internal void Cancel()
    {
        Drones.RecallAll();
        foreach (GameObject part in EvolvedOnlyObjects)
            part.SetActive(false);
        isEvolving = false;
        SecondsLeft = -1;
        ship.Controller.IsTransforming = false;
    }
}
