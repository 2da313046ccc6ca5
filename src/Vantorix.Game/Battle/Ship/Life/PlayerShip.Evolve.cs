namespace Vantorix.Game;

/// <summary>
/// The evolve cycle of a ship has four steps: a wait that fills the bar under the ship, the transformation, some
/// seconds in the evolved form, and the transformation back. The next wait already runs during the last step.
/// </summary>
public partial class PlayerShip
{
    /// <summary>Seconds taken off the wait per point of the evolve talent.</summary>
    internal const float EvolveSecondsPerTalent = 0.5f;

    const float MinEvolveWaitSeconds = 0.0001f;
    const float TrialEvolveWaitFactor = 0.15f;

    /// <summary>Length of the tables by ship index. It leaves room for more ships.</summary>
    const int ShipTableLength = 20;

    /// <summary>
    /// Minimum and maximum seconds between two evolves, by ship index. Ships 8 and 12 recharge their shields in the
    /// same range.
    /// </summary>
    public float[][] EvolveIntervals =
    [
        .. Enumerable.Range(0, ShipTableLength).Select(static _ => new float[] { 16, 23 }),
    ];

    /// <summary>Seconds in the evolved form, by ship index. Each ship has a value for each evolve level.</summary>
    public float[][] EvolvedSecondsByShip =
    [
        .. Enumerable
            .Range(0, ShipTableLength)
            .Select(static shipIndex => shipIndex == ShipIndex.Ship14 ? new float[] { 4, 4, 4 } : [6, 6, 6]),
    ];
    public float EvolvedSecondsFactor = 1;
    public float EvolveIntervalFactor = 1;

    /// <summary>The range from which the current wait was chosen, including the evolve talent.</summary>
    public float[] CurrentEvolveInterval = [0, 0];

    /// <summary>Seconds by which the evolve talent shortens the wait.</summary>
    public float TalentEvolveSeconds;

    /// <summary>Full duration of the wait for the next evolve; -1 while the ship is not waiting.</summary>
    public float EvolveWaitSeconds = -1;
    public float EvolveWaitSecondsLeft = -1;

    /// <summary>Full duration of the evolved form.</summary>
    public float EvolvedSeconds;

    /// <summary>Seconds left in the evolved form; 0 or less while the ship is not evolved.</summary>
    public float EvolvedSecondsLeft = -1;

    public bool IsEvolved => EvolvedSecondsLeft > 0;

    /// <summary>Seconds added to each of the next waits. Can be negative.</summary>
    public float ExtraEvolveWaitSeconds;

    /// <summary>
    /// Number of waits to which <see cref="ExtraEvolveWaitSeconds"/> are still added; negative for all.
    /// </summary>
    public int ExtraEvolveWaitsLeft;

    /// <summary>Index of the ship that evolved last.</summary>
    public int LastEvolvedShipIndex;
    public ParticleSystem?[] EvolveEffects = new ParticleSystem?[GameNumbers.ShipCount];
    public string? EvolveStartSound;
    public string? EvolveEndSound;
    public List<GameObject> EvolvedOnlyObjects = [];
    public Transform? Ship9EvolvedLaserPlace;
    public Transform? Ship9LaserHolder;

    /// <summary>
    /// Whether the ship is on its way into the evolved form. The transformation back does not count, unlike in <see
    /// cref="PlayerController.IsTransforming"/>.
    /// </summary>
    bool isEvolving;

    /// <summary>Evolve level of the current ship, 1 to 3; 0 if the player has not unlocked it.</summary>
    public int EvolveStage => BattleEquipment.EvolveStages[Controller.CurrentShipIndex];

    static bool IsEvolveDisabled => BattleManager.Instance.GetModeId() == BattleModeId.UniverseX;

    /// <summary>Ends an active evolve and starts the wait for the next one.</summary>
    public void RestartEvolveWait()
    {
        if (IsEvolveDisabled)
            return;
        if (isEvolving || IsEvolved)
            Controller.CurrentSkin?.CancelEvolve();
        isEvolving = false;
        EvolvedSecondsLeft = -1;
        if (EvolveStage < 1)
        {
            ShowEvolveBar(false);
        }
        else
        {
            Controller.IsTransforming = false;
            ShowEvolveBar(true);
            RollEvolveWait();
            ColorEvolveBar(isActive: false);
        }
        Controller.CurrentSkin?.RefreshEvolveGlow();
    }

    /// <summary>Chooses a random duration for the next wait, with all bonuses.</summary>
    void RollEvolveWait()
    {
        TalentEvolveSeconds = EvolveSecondsPerTalent * BattleManager.Instance.EvolveTalentBonus;
        float[] interval = EvolveIntervals[Controller.CurrentShipIndex];
        (float min, float max) = (interval[0], interval[1]);
        CurrentEvolveInterval = [min - TalentEvolveSeconds, max - TalentEvolveSeconds];
        EvolveWaitSeconds = GameRandom.Range(CurrentEvolveInterval) * EvolveIntervalFactor;
        bool isTrial = CurrentTrial.Ship != 0 || CurrentTrial.Skin != 0 || CurrentTrial.Drone != 0;
        if (isTrial)
            EvolveWaitSeconds *= TrialEvolveWaitFactor;
        EvolveWaitSecondsLeft = EvolveWaitSeconds;
        ApplyExtraEvolveWait();
    }

    /// <summary>Makes the next waits longer or shorter, starting with the current one.</summary>
    /// <param name="seconds">Seconds to add to each wait. Negative values make them shorter.</param>
    /// <param name="times">Number of waits to change; negative for all.</param>
    public void ExtendEvolveWaits(float seconds, int times)
    {
        ExtraEvolveWaitSeconds = seconds;
        ExtraEvolveWaitsLeft = times;
        // If the current wait is almost over, keep the bonus for the next one.
        bool isWorthShortening = EvolveWaitSecondsLeft > Math.Abs(seconds) * 0.5f;
        if (seconds > 0 || isWorthShortening)
            ApplyExtraEvolveWait();
    }

    /// <summary>Adds the extra seconds to the current wait, and counts it as one of the changed waits.</summary>
    public void ApplyExtraEvolveWait()
    {
        if (ExtraEvolveWaitsLeft == 0)
            return;
        EvolveWaitSecondsLeft = Math.Min(
            Math.Max(EvolveWaitSecondsLeft + ExtraEvolveWaitSeconds, MinEvolveWaitSeconds),
            EvolveWaitSeconds
        );
        if (ExtraEvolveWaitsLeft > 0)
            ExtraEvolveWaitsLeft--;
    }

    void UpdateEvolve()
    {
        bool canEvolve = EvolveStage >= 1 || IsEvolved;
        bool isPlayingPong = PongGame.Instance is { IsGameStarted: true, GameObject.IsActive: true };
        if (!canEvolve || IsEvolveDisabled || isPlayingPong)
        {
            ShowEvolveBar(false);
            return;
        }
        ShowEvolveBar(true);
        if (Controller.IsWeaponFrozen || Temperature.State == TemperatureState.Frozen)
            return;
        if (EvolveWaitSecondsLeft > 0)
            ContinueEvolveWait();
        else if (IsEvolved)
            ContinueEvolvedForm();
    }

    void ContinueEvolveWait()
    {
        EvolveWaitSecondsLeft -= Time.Delta * (BattleScreen.Instance?.GoldenEvolveSpeedFactor ?? 1);
        SetEvolveProgress((EvolveWaitSeconds - EvolveWaitSecondsLeft) / EvolveWaitSeconds);
        if (EvolveWaitSecondsLeft > 0)
            return;
        // In battles with other players, a dialog does not pause the battle, but prevents the evolve. Keep the wait
        // just above 0, to try again in every frame until the dialog closes.
        EvolveWaitSecondsLeft = MinEvolveWaitSeconds;
        StartEvolving(forced: false);
    }

    void ContinueEvolvedForm()
    {
        EvolvedSecondsLeft -= Time.Delta;
        SetEvolveProgress(EvolvedSecondsLeft / EvolvedSeconds);
        // Super wings may have started the next evolve before this one is over.
        if (IsEvolved || isEvolving)
            return;
        TransformBack();
        RestartEvolveWait();
        BattleManager.ReportExpertEvent(ExpertItemConditionId.OnEvolveEnd, forced: false, enemy: null);
    }

    float FullEvolvedSeconds =>
        EvolvedSecondsFactor * EvolvedSecondsByShip[Controller.CurrentShipIndex][Math.Max(0, EvolveStage - 1)];

    /// <summary>Starts the transformation. The evolved form becomes active once it is over.</summary>
    /// <param name="forced">Whether to evolve even if the player has not unlocked it for this ship.</param>
    public void StartEvolving(bool forced)
    {
        if ((EvolveStage <= 0 && !forced) || !BattleManager.IsPlaying)
            return;
        isEvolving = true;
        int shipIndex = Controller.CurrentShipIndex;
        LastEvolvedShipIndex = shipIndex;
        EvolvedSeconds = FullEvolvedSeconds;
        ColorEvolveBar(isActive: true);
        EvolveWaitSeconds = -1;
        EvolveWaitSecondsLeft = -1;
        PlayerController.SetEffectPlaying(EvolveEffects[shipIndex], true);
        GiveEvolveExtra(shipIndex);
        Controller.StartEvolving();
        if (EvolveStartSound != null)
            SoundManager.SharedInstance.PlayEffect(EvolveStartSound);
        if (Ship9LaserHolder != null && Ship9EvolvedLaserPlace != null)
            Ship9LaserHolder.Position = Ship9EvolvedLaserPlace.Position;
        BattleManager.ReportExpertEvent(ExpertItemConditionId.OnEvolve, forced: false, enemy: null);
    }

    /// <summary>
    /// Called when the transformation is over. The evolved form begins. That of ship 1 stops the enemies from firing.
    /// </summary>
    public void FinishEvolving()
    {
        if (!isEvolving)
            return;
        isEvolving = false;
        Controller.IsTransforming = false;
        EvolvedSeconds = FullEvolvedSeconds;
        EvolvedSecondsLeft = EvolvedSeconds;
        if (Controller.CurrentShipIndex != ShipIndex.Ship1)
            return;
        foreach (Enemy enemy in Battlefield.Enemies)
            enemy.SilenceGuns(EvolvedSeconds);
    }

    public void TransformBack()
    {
        isEvolving = false;
        EvolvedSecondsLeft = -1;
        Controller.IsTransforming = true;
        int shipIndex = Controller.CurrentShipIndex;
        PlayerController.SetEffectPlaying(EvolveEffects[shipIndex], false);
        if (EvolveEndSound != null)
            SoundManager.SharedInstance.PlayEffect(EvolveEndSound);
        if (shipIndex == ShipIndex.Ship11)
            RecallShip11Drones(forced: false);
        if (shipIndex == ShipIndex.Ship3)
            RecallShip3Drones(forced: false);
        Controller.TransformBack();
        if (Ship9LaserHolder != null)
            Ship9LaserHolder.LocalPosition = Vector2.Zero;
    }

    /// <summary>
    /// Called when the animation begins. By then, the start of the next wait has cleared <see
    /// cref="PlayerController.IsTransforming"/>, so it is set again.
    /// </summary>
    public void OnTransformBackStarted() => Controller.IsTransforming = true;

    public void OnTransformBackFinished() => Controller.IsTransforming = false;

    public void HideEvolvedOnlyObjects()
    {
        foreach (GameObject part in EvolvedOnlyObjects)
            part.SetActive(false);
    }

    /// <summary>Ends an evolve without a transformation back, because the ship is about to disappear.</summary>
    void CancelEvolve()
    {
        RecallShip3Drones(forced: true);
        RecallShip11Drones(forced: true);
        HideEvolvedOnlyObjects();
        isEvolving = false;
        EvolvedSecondsLeft = -1;
        Controller.IsTransforming = false;
    }
}
