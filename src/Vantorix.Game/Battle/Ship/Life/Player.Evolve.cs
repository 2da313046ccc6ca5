namespace Vantorix.Game;

/// <summary>
/// The evolve cycle of a ship: a wait that fills the bar under it, the transformation, some seconds in the evolved
/// form, and the transformation back, during which the next wait already runs.
/// </summary>
public partial class Player
{
    const float MinWait = 0.0001f;
    const float TrialWaitFactor = 0.15f;

    /// <summary>
    /// Minimum and maximum seconds between two evolves, by ship index. Ships 8 and 12 recharge their shields in the
    /// same range.
    /// </summary>
    public float[][] evolveActivateInterval = [.. Enumerable.Range(0, 20).Select(static _ => new float[] { 16, 23 })];

    /// <summary>Seconds in the evolved form, by ship index, then evolve level - 1.</summary>
    public float[][] evolveActiveDur =
    [
        .. Enumerable
            .Range(0, 20)
            .Select(static ship => ship == ShipIndex.Ship14 ? new float[] { 4, 4, 4 } : [6, 6, 6]),
    ];
    public float evolveActiveDurMult = 1;
    public float evolveIntervalMult = 1;
    public float[] curEvolveIntervalRange = [0, 0];
    public float cardEvolveTime;

    /// <summary>Seconds taken off the wait per point of the evolve talent.</summary>
    internal const float EvolveSecondsPerTalent = 0.5f;

    /// <summary>Total and remaining seconds of the wait for the next evolve; -1 while none is running.</summary>
    public float evolve_totalQueueTime = -1;
    public float evolve_currentQueueTime = -1;
    public float evolve_totalActiveTime;

    /// <summary>Seconds left in the evolved form; 0 or less while the ship is not evolved.</summary>
    public float evolve_currentActiveTime = -1;

    public bool IsEvolving => evolve_currentActiveTime > 0;

    /// <summary>
    /// Seconds added to each of the next waits, and the number of waits affected; a negative number affects all.
    /// </summary>
    public float evolveCdModDur;
    public int evolveCdModTimes;

    /// <summary>Index of the ship that evolved last.</summary>
    public int lastEvolveShipType;
    public ParticleSystem?[] evolveEffects = new ParticleSystem?[GameNumbers.MAX_SHIP];
    public string? acEvolveActivate;
    public string? acEvolveDeactivate;
    public List<GameObject> evolveOutDisableObjs = [];
    public Transform? ship9EvolveContainer;
    public Transform? ship9LaserContainer;

    /// <summary>True from the start of the transformation to its end, or until it is cancelled.</summary>
    bool isTransforming;

    /// <summary>Evolve level of the current ship, 1 to 3; 0 if the player has not unlocked it.</summary>
    public int evolveLevel => ItemManager.evolveLevel[playerCtrl.typeBull];

    static bool hasNoEvolve => GameManager.Instance.GetGameMode() == GamePlayMode.UniverseX;

    /// <summary>Ends an active evolve and starts the wait for the next one.</summary>
    public void QueueEvolve(bool deactivateEvolving)
    {
        if (hasNoEvolve)
            return;
        if (isTransforming || IsEvolving)
            playerCtrl.currentMGShipSkin?.CancelEvolve();
        isTransforming = false;
        evolve_currentActiveTime = -1;
        if (evolveLevel < 1)
        {
            ShowEvolveBar(false);
        }
        else
        {
            playerCtrl.isPlayingTransAnim = false;
            ShowEvolveBar(true);
            RollEvolveWait();
            ColourEvolveBar(isActive: false);
        }
        playerCtrl.currentMGShipSkin?.RefreshEvolveGlow();
    }

    void RollEvolveWait()
    {
        float[] range = evolveActivateInterval[playerCtrl.typeBull];
        cardEvolveTime = EvolveSecondsPerTalent * GameManager.Instance.talentEvolveValue;
        curEvolveIntervalRange = [range[0] - cardEvolveTime, range[1] - cardEvolveTime];
        evolve_totalQueueTime = PlayerController.RandomInRange(curEvolveIntervalRange) * evolveIntervalMult;
        if (ItemManager.shipTryNow != 0 || ItemManager.skinTryNow != 0 || ItemManager.miniShipTryNow != 0)
            evolve_totalQueueTime *= TrialWaitFactor;
        evolve_currentQueueTime = evolve_totalQueueTime;
        ApplyEvolveCooldownMod();
    }

    /// <summary>
    /// Adds <paramref name="seconds"/> to each of the next waits. A negative value only shortens the current wait if
    /// more than half of it can take effect.
    /// </summary>
    public void SetEvolveCooldownMod(float seconds, int times)
    {
        evolveCdModDur = seconds;
        evolveCdModTimes = times;
        if (seconds > 0 || evolve_currentQueueTime > Math.Abs(seconds) * 0.5f)
            ApplyEvolveCooldownMod();
    }

    public void ApplyEvolveCooldownMod()
    {
        if (evolveCdModTimes == 0)
            return;
        evolve_currentQueueTime = Math.Min(
            Math.Max(evolve_currentQueueTime + evolveCdModDur, MinWait),
            evolve_totalQueueTime
        );
        if (evolveCdModTimes > 0)
            evolveCdModTimes--;
    }

    void UpdateEvolve()
    {
        bool nothingToShow = evolveLevel < 1 && !IsEvolving;
        if (nothingToShow || hasNoEvolve || MGPongGame.instance is { isGameStarted: true, GameObject.Active: true })
        {
            ShowEvolveBar(false);
            return;
        }
        ShowEvolveBar(true);
        if (playerCtrl.isFrozen || tempState == TemperatureState.frozen)
            return;
        if (evolve_currentQueueTime > 0)
        {
            evolve_currentQueueTime -= Time.Delta * (UIGameplay.instance?.perReduceEvolveGolden ?? 1);
            SetEvolveProgress((evolve_totalQueueTime - evolve_currentQueueTime) / evolve_totalQueueTime);
            if (evolve_currentQueueTime > 0)
                return;
            // In multiplayer a dialog does not pause the battle but blocks the evolve. Keep the wait just above 0 to
            // retry every frame until the dialog closes.
            evolve_currentQueueTime = MinWait;
            ActivateEvolve(false);
        }
        else if (IsEvolving)
        {
            evolve_currentActiveTime -= Time.Delta;
            SetEvolveProgress(evolve_currentActiveTime / evolve_totalActiveTime);
            // Super wings may have started the next evolve before this one is over.
            if (IsEvolving || isTransforming)
                return;
            DeactivateEvolve();
            QueueEvolve(false);
            GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnEvolveEnd, false, null);
        }
    }

    float FullActiveTime => evolveActiveDurMult * evolveActiveDur[playerCtrl.typeBull][Math.Max(0, evolveLevel - 1)];

    /// <summary>Starts the transformation. The evolved form becomes active once it is over.</summary>
    public void ActivateEvolve(bool forced)
    {
        if ((evolveLevel <= 0 && !forced) || !GameManager.isPlaying)
            return;
        isTransforming = true;
        int ship = playerCtrl.typeBull;
        lastEvolveShipType = ship;
        evolve_totalActiveTime = FullActiveTime;
        ColourEvolveBar(isActive: true);
        evolve_totalQueueTime = evolve_currentQueueTime = -1;
        PlayerController.Play(evolveEffects[ship], true);
        GiveEvolveExtra(ship);
        playerCtrl.ActivateEvolve();
        if (acEvolveActivate != null)
            SoundManager.instance.PlaySoundFx(acEvolveActivate);
        if (ship9LaserContainer != null && ship9EvolveContainer != null)
            ship9LaserContainer.Position = ship9EvolveContainer.Position;
        GameManager.ExpertItem_OnConditionTriggered(ExpertItem_ConditionId.OnEvolve, false, null);
    }

    public void Evolve_OnFinishAnim_Intro()
    {
        if (!isTransforming)
            return;
        isTransforming = false;
        playerCtrl.isPlayingTransAnim = false;
        evolve_currentActiveTime = evolve_totalActiveTime = FullActiveTime;
        if (playerCtrl.typeBull != ShipIndex.Ship1)
            return;
        foreach (Enemy enemy in GameManager.aliveEnemies)
            enemy.GotHitByEMP(evolve_totalActiveTime);
    }

    public void DeactivateEvolve()
    {
        isTransforming = false;
        evolve_currentActiveTime = -1;
        playerCtrl.isPlayingTransAnim = true;
        int ship = playerCtrl.typeBull;
        PlayerController.Play(evolveEffects[ship], false);
        if (acEvolveDeactivate != null)
            SoundManager.instance.PlaySoundFx(acEvolveDeactivate);
        if (ship == ShipIndex.Ship11)
            Evolve11DespawnDrone(false);
        if (ship == ShipIndex.Ship3)
            Evolve3DespawnDrone(false);
        playerCtrl.DeactivateEvolve();
        if (ship9LaserContainer != null)
            ship9LaserContainer.LocalPosition = Vector2.Zero;
    }

    /// <summary>
    /// Sets the flag again, because starting the next wait has cleared it before this animation begins.
    /// </summary>
    public void Evolve_OnStartAnim_Outro() => playerCtrl.isPlayingTransAnim = true;

    public void Evolve_OnFinishAnim_Outro() => playerCtrl.isPlayingTransAnim = false;

    public void DisableEvolveObjects()
    {
        foreach (GameObject part in evolveOutDisableObjs)
            part.SetActive(false);
    }

    void EndEvolve()
    {
        Evolve3DespawnDrone(true);
        Evolve11DespawnDrone(true);
        DisableEvolveObjects();
        isTransforming = false;
        evolve_currentActiveTime = -1;
        playerCtrl.isPlayingTransAnim = false;
    }
}
