namespace Vantorix.Game;

/// <summary>The lifecycle of a battle, from its first frame to its last.</summary>
public partial class BattleManager
{
    // Seconds from the moment when nothing is left to fight until the ship leaves, and until the result is shown.
    const float OutroDelay = 2.8f;
    const float WinDelay = 4.2f;
    const int WorldBossTimeLimit = 600;

    static readonly string[] ExtraPoolNames = ["XP_Bull6InjExp", "XP_ExpertItems"];

    /// <summary>
    /// Templates preloaded at the start, so that the first spawn of each does not cost a frame in mid-battle.
    /// </summary>
    static readonly string[] PreloadedTemplates =
    [
        "Enemies/WaveEnemy",
        "BullPlayer",
        "Rock",
        "Bonus",
        "BonusQuest",
        "BonusMini",
        "BullEnemy",
        "EffHitBull8Skin1",
        "EffDie",
        "EffHitBull10",
        "BullPlayerNew2",
        "Rocket",
        "RocketMiniShip",
        "fireball",
    ];

    /// <summary>Whether the end of the battle, or the offer of a revive, is already under way.</summary>
    public bool IsEndHandled;
    public bool IsLossSettled;

    /// <summary>Whether the battle is lost or its run is over.</summary>
    public bool IsGameOver { get; set; }

    /// <summary>Seconds played in this battle.</summary>
    public float SecondsPlayed;

    /// <summary>Seconds since the field was cleared.</summary>
    float winWaitSeconds;

    /// <summary>Whether a ship has a skin for this battle only.</summary>
    bool hasLentSkin;

    /// <summary>Number from 0 to 99 that decides whether the next boss drops a crystal.</summary>
    public int CrystalRoll;
    public int NewestLevel;
    public int NewestPlanetLevel;
    public int AllLevelStars;
    public int UserExperienceBefore;
    public bool HasDroppedShipInWave;
    public bool HasExpertItems = true;

    /// <summary>Numbers of the merged ships that the player owns.</summary>
    public readonly List<int> OwnedMergedShips = [];

    public TrapManager? TrapManager;

    protected override void Wake()
    {
        instance = this;
        // An endless run can only be saved once its waves have been generated, so it uses up its entry fee then.
        if (GetModeId() != BattleModeId.Endless)
            PaidEntry.MarkAsUsed();
        // Level 0 marks a trial. Only campaign battles can be trials, but the level may still be that of the last
        // battle.
        if (!Mode.IsCampaign && CurrentBattle.Level == 0)
            CurrentBattle.Level = 1;
        Array.Fill(FirstWaveByShip, 1);
        FindOwnedMergedShips();
        ReadTalents();
        DropCounters.CanDropQuestItems = WeeklyHunt.DropsNowIn(GetModeId());
        UserExperienceBefore = Inventory.GetProfileExperience();
        if (GetModeId() is BattleModeId.Match or BattleModeId.Survival)
            DrawEnemyColors();
        if (!Hud.Exists() && Templates.Exists("Battle/CanvasHUD"))
            Hud = Templates.Create("Battle/CanvasHUD").Get<BattleHud>();
        ApplyRetrySkin();
        HasDroppedShipInWave = true;
        if (GetModeId() is BattleModeId.Survival or BattleModeId.UniverseX)
            HasExpertItems = false;
        SuperWingDropBonus = PlayerHangar.GetWingStars(BattleEquipment.Wing) * 0.2f;
    }

    void DrawEnemyColors()
    {
        for (int kind = 0; kind < EnemyColorVariants.Length; kind++)
            EnemyColorVariants[kind] = GameRandom.Range(0, 5);
    }

    public void FindOwnedMergedShips()
    {
        const int First = 11;
        const int Last = 15;
        for (int ship = First; ship <= Last; ship++)
        {
            if (ProtectedData.Get(ShipUpgradeCard.OwnedKey(ship), 0) == 1)
                OwnedMergedShips.Add(ship);
        }
    }

    /// <summary>Applies the trial skin that a retry may come with.</summary>
    public static void ApplyRetrySkin()
    {
        if (RetryGift.Ship is >= 1 and <= ShipSlots)
            BattleSkins.OfShip(RetryGift.Ship) = RetryGift.Skin;
    }

    /// <summary>
    /// Starts the battle in the ship that came with a retry, unless the player has paid for another one. Its skin is
    /// only lent.
    /// </summary>
    public void UseRetryShip()
    {
        if (BattleEquipment.StartShipIndex == 0)
            BattleEquipment.StartShipIndex = RetryGift.Ship - 1;
        hasLentSkin = true;
        RetryGift.Ship = 0;
        RetryGift.Skin = 0;
    }

    /// <summary>Gives a ship a skin for this battle only.</summary>
    internal void LendSkin(int shipIndex, int skin)
    {
        hasLentSkin = true;
        BattleSkins.Store(shipIndex, skin);
    }

    protected override void OnDestroy()
    {
        if (hasLentSkin)
            EquippedLooks.LoadSkins();
    }

    protected override void Start()
    {
        ApplyWeakSpotTech();
        ReportCampaignStart();
        SetPvpMode();
        AllLevelStars = CampaignRecords.CountAllStars();
        NewestLevel = CampaignLevel(0);
        NewestPlanetLevel = ProtectedData.Get(SaveKeys.PlanetLevel, 0);
        MarkModePlayed();
        PreloadTemplates();
        ResetShipDrops();
        CountAvailableDrones();
        ForgetLastBattle();
        CrystalRoll = GameRandom.Range(0, 100);
        State = BattleState.Starting;
        LoadLevel();
        PreparePoolsAndFuel();
        ApplySquadPerk();
        if (Mode.IsUniverseX)
            UniverseXManager.Instance.SetState(UniverseXTypes.RunState.Starting);
        ReportBattleStart();
    }

    /// <summary>Reports the start of a campaign level that the player has not passed yet.</summary>
    void ReportCampaignStart()
    {
        bool isCampaignLevel = Mode.IsCampaign && CurrentBattle.Level != 0 && !CurrentMission.IsRunning;
        if (!isCampaignLevel || ProtectedData.Get(SaveKeys.LevelStars + CurrentBattle.Level, 0) != 0)
            return;
        int ship = PlayerController.HasInstance ? PlayerController.Instance.CurrentShipIndex + 1 : 1;
        AnalyticsManager.Instance.ReportCampaignStart(CurrentBattle.Level, ship);
    }

    void ForgetLastBattle()
    {
        BattleEarnings.Gold = BattleEarnings.BossGold = 0;
        ReviveOffersMade = 0;
        IsGameOver = false;
        SecondsSinceGameOver = 0;
        CurrentTrial.HasDroppedShip = false;
        LastBattle.HasWon = false;
        LastBattle.HasPassedLevel = false;
    }

    /// <summary>Sets the match mode for the reports. In battles without opponents it stays as it is.</summary>
    void SetPvpMode()
    {
        if (MatchFlow.Current is { Terms.Kind: MatchKind.PVPArena })
            CurrentBattle.ReportedMatchKind = ReportedMatchKind.Arena;
        else if (Mode.IsTeam)
            CurrentBattle.ReportedMatchKind = ReportedMatchKind.Teams;
        else if (Mode.IsFourPlayerMatch)
            CurrentBattle.ReportedMatchKind = ReportedMatchKind.FourPlayers;
        else if (Mode.IsTwoPlayerMatch)
            CurrentBattle.ReportedMatchKind = ReportedMatchKind.TwoPlayers;
    }

    void ApplyWeakSpotTech()
    {
        float chance = TechProgress.StrengthOf(TechId.CriticalRate) * 0.002f;
        WeakSpotChance.AddBonus("TL_Rupture", chance, replace: true);
        // The same interval as with the item that finds weak spots. If every bullet had the chance, even a tiny one
        // would be enough, and players would be better off without the item.
        WeakSpotChance.RollInterval =
            ExpertItemCatalog.InfoOf(ExpertItemId.CriticalSensor)?.SecondsBetweenRolls.At(0) ?? 0;
    }

    /// <summary>Remembers that the player has tried the mode.</summary>
    void MarkModePlayed()
    {
        (bool IsPlayed, string Key)[] modes =
        [
            (Mode.IsEvent, SaveKeys.HasPlayedEvent),
            (Mode.IsWorldBoss, SaveKeys.HasPlayedWorldBoss),
            (Mode.IsTournament, SaveKeys.HasPlayedTournament),
            (Mode.IsEndless, SaveKeys.HasPlayedEndless),
            (Mode.IsBossCampaign, SaveKeys.HasPlayedBosses),
        ];
        foreach ((bool isPlayed, string key) in modes)
        {
            if (isPlayed && SaveData.GetInt(key) == 0)
                SaveData.SetInt(key, 1);
        }
    }

    void PreloadTemplates()
    {
        if (Mode.IsWorldBoss || Mode.IsClanBoss || Mode.IsBossCampaign || Mode.IsBossRush || Mode.IsMiniBossMode)
            return;
        foreach (string template in PreloadedTemplates)
        {
            if (!Templates.Exists(template))
                Log.Info("Cannot preload a template that does not exist: " + template);
            else if (!Mode.IsEvent || template != "BonusQuest")
                Pools.PreloadSoon(template, 1);
        }
    }

    static void ResetShipDrops()
    {
        float now = (float)Time.SecondsSinceSceneLoaded;
        for (int shipIndex = 0; shipIndex < DropCounters.ShipDropCounts.Count; shipIndex++)
        {
            DropCounters.ShipDropCounts[shipIndex] = 0;
            DropCounters.ShipDropTimes[shipIndex] = shipIndex == BattleEquipment.StartShipIndex ? now : 0;
        }
        DropCounters.DroppedShipCount = 0;
        Array.Fill(ShipMergeHint.CollectedShips, ShipMergeHint.NoShip);
        DropCounters.LastShipDropTime = DropCounters.LastCatchUpDropTime = now;
    }

    static void CountAvailableDrones()
    {
        DropCounters.DroppableDroneCount = Enumerable
            .Range(1, GameNumbers.DroneCount)
            .Count(static drone => CurrentBattle.IsSuperLeagueMatch || Drones.IsOwned(drone));
        if (RetryGift.Drone == 0)
            return;
        DropCounters.DroppableDroneCount++;
        RetryGift.Drone = 0;
    }

    void PreparePoolsAndFuel()
    {
        foreach (string pool in ExtraPoolNames)
        {
            if (Templates.Exists("ExtraPool/" + pool))
                ExtraPool.CreatePool(pool);
        }
        SlowMotionFuelSeconds = SlowMotion.MaxFuelSeconds;
        RestartItemsOfNewShip();
    }

    /// <summary>Gives the player what some pilot squads bring to a campaign battle.</summary>
    void ApplySquadPerk()
    {
        if (!Mode.IsCampaign || CurrentBattle.Level == 0 || BattleScreen.Instance is not { } screen)
            return;
        switch ((PilotSquad)screen.ActivePilotSquad)
        {
            case PilotSquad.Eastern:
                GiveBooster(RewardType.Shield);
                break;
            case PilotSquad.Suicide:
                GiveBooster(RewardType.BombBooster);
                break;
            case PilotSquad.Mega:
                GiveBooster(RewardType.ExtraLife);
                PlayerShip.Instance.SafeZone.ShowExtraLife();
                break;
        }
    }

    /// <summary>
    /// Gives the player a booster for this battle. An ordinary one that was brought along returns to the stock. A
    /// special one is better, and stays.
    /// </summary>
    static void GiveBooster(RewardType item)
    {
        LoadoutBooster booster = Array.Find(LoadoutBoosters.All, candidate => candidate.Item == item)!;
        if (booster.SelectedVariant == 0)
            booster.ReturnToStock();
        booster.SetSelected(true);
    }

    protected override void Update()
    {
        BurnFuel();
        RollEvolveStone();
        if (IsGameOver)
        {
            if (!IsLossSettled)
                SettleAfterLoss();
            IsLossSettled = true;
            SecondsSinceGameOver += Time.Delta;
        }
        switch (State)
        {
            case BattleState.Starting:
                State = BattleState.Playing;
                break;
            case BattleState.WaitingForWin:
                WaitForWin();
                break;
            case BattleState.ShipLost when !ShipDeath.IsPlaying:
                OfferReviveOrEnd();
                break;
        }
        if (State != BattleState.Playing)
            return;
        ShipFlightSeconds += Time.Delta;
        SecondsPlayed += Time.Delta;
        if (Mode.IsWorldBoss && SecondsPlayed >= WorldBossTimeLimit && !IsWon)
            FlyOffAfterTimeout();
    }

    /// <summary>Gives the ship time to collect the last drops, and then ends the battle.</summary>
    void WaitForWin()
    {
        winWaitSeconds += Time.Delta;
        if (winWaitSeconds >= OutroDelay && FlightPhase == FlightPhase.InPlay)
            FlightPhase = FlightPhase.Outro;
        if (winWaitSeconds < WinDelay)
            return;
        State = BattleState.Won;
        FinishWonBattle();
        winWaitSeconds = 0;
    }

    protected override void OnDisable()
    {
        EndSlowMotion();
        SpendLoadout();
    }
}
