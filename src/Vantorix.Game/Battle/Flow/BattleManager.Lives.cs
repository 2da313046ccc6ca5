namespace Vantorix.Game;

/// <summary>Lives, revive offers, and saving and resuming an endless run.</summary>
public partial class BattleManager
{
    // Indices in LoadoutBoosters.All.
    const int PowerBooster = 0;
    const int SuperBooster = 1;
    const int LifeBooster = 2;
    const int BombBooster = 3;
    const int ShieldBooster = 4;
    const int SlowMotionBooster = 5;

    /// <summary>Revive offers by the player's campaign level, highest level first.</summary>
    static readonly (int From, int Offers)[] OffersByLevel = [(100, 5), (68, 4), (36, 3)];

    /// <summary>
    /// Chance of a special last revive offer in percent, by wave. It rises with each try beyond the fourth, up to the
    /// maximum.
    /// </summary>
    static readonly Dictionary<int, (int PerTry, int Max)> LastReviveChances = new()
    {
        [8] = (3, 30),
        [9] = (5, 50),
        [10] = (7, 70),
    };

    public LivesRow? LivesRow;

    /// <summary>The boss at which the last revive offer of a campaign battle was made; 0 for none.</summary>
    public int LastOfferBoss;

    /// <summary>Whether the last offer is a special one because of <see cref="RollSpecialLastOffer"/>.</summary>
    public bool IsLastOfferSpecial;

    /// <summary>Returns the newest campaign level of the player, or the default value if none is saved.</summary>
    static int CampaignLevel(int defaultValue) => ProtectedData.Get(SaveKeys.CampaignLevel, defaultValue);

    public int GetMaxRevives() => Mode.MaxRevives;

    internal static int MaxRevivesOfPlayer => MaxRevivesOf(VipStatus.Level);

    /// <summary>
    /// Returns the number of revive offers per battle. It depends on the player's campaign level, and in the first
    /// levels on the VIP level.
    /// </summary>
    internal static int MaxRevivesOf(int vip)
    {
        foreach ((int fromLevel, int offers) in OffersByLevel)
        {
            if (CampaignLevel(1) >= fromLevel)
                return offers;
        }
        return vip < 5 ? 2 : 3;
    }

    /// <summary>Called when the ship is lost: offers a revive, or ends the battle. Runs once per death.</summary>
    public void OfferReviveOrEnd()
    {
        if (IsEndHandled)
            return;
        EndSlowMotion();
        PatternClock.Pause();
        int maxRevives = GetMaxRevives();
        ReviveOffersMade++;
        Log.Info($"The ship has been lost. Last boss announced: {BossNameView.LastAnnouncedBoss}");
        BattleScreen? screen = BattleScreen.Instance;
        bool canRevive =
            ReviveOffersMade <= maxRevives
            && CurrentBattle.Level != 0
            && !Mode.IsUniverseX
            && !Mode.IsWorldBoss
            && !Mode.IsClanBoss;
        bool isResultComing = Mode.IsTournament && HasTournamentEnded;
        if (canRevive)
        {
            MarkLastOffer(maxRevives);
            screen?.Revives.OfferOrLose();
        }
        else if (!isResultComing)
        {
            EndLostBattle();
        }
        screen?.PauseButton?.GameObject.SetActive(false);
        IsEndHandled = true;
    }

    /// <summary>Notes for which reason the last offer of a campaign battle is made.</summary>
    void MarkLastOffer(int maxRevives)
    {
        bool isLastOffer = ReviveOffersMade == maxRevives;
        if (!Mode.IsCampaign || !isLastOffer || BattleScreen.Instance is not { Revives.HasOfferedLast: false } screen)
            return;
        if (BossNameView.LastAnnouncedBoss != 0)
            LastOfferBoss = BossNameView.LastAnnouncedBoss;
        else if (RollSpecialLastOffer())
            IsLastOfferSpecial = true;
        screen.Revives.HasOfferedLast = true;
    }

    /// <summary>
    /// Returns whether the last offer is a special one, for players who keep failing near the end of their newest
    /// level.
    /// </summary>
    public bool RollSpecialLastOffer()
    {
        const int FirstLevel = 61;
        const int MinTries = 6;
        int wave = LevelManager.HasInstance ? LevelManager.Instance.WaveNumber : 0;
        if (!LastReviveChances.TryGetValue(wave, out (int PerTry, int Max) chance))
            return false;
        bool isAnyMission = CurrentMission.IsRunning || CurrentMission.IsForSkin || CurrentMission.IsForDrone;
        bool isNewestLevel = CampaignLevel(1) == CurrentBattle.Level;
        if (isAnyMission || !isNewestLevel || CampaignLevel(0) < FirstLevel)
            return false;
        int tries = SaveData.GetInt(TriesKey);
        return tries >= MinTries && GameRandom.Range(0, 100) < Math.Min(chance.PerTry * (tries - 4), chance.Max);
    }

    /// <summary>Brings the ship back after a revive.</summary>
    public void Revive()
    {
        BattleScreen.Instance?.ShowControls();
        BattleScreen.Instance?.PlayBattleMusic();
        State = isFieldClear ? BattleState.WaitingForWin : BattleState.Playing;
        PlayerShip.Instance.GameObject.SetActive(true);
        PlayerShip.Instance.Revive();
        if (Mode.IsEndless)
        {
            LivesLeft = 1;
            LivesRow?.ShowLives(LivesLeft);
        }
        HasRevivedInLevel = true;
        PatternClock.Resume();
        IsEndHandled = IsGameOver = false;
        RestartExpertItemsSoon(ExpertItemConditionId.OnRevived);
    }

    public void LoseLife() => LivesLeft--;

    public void ShowAndSaveLives()
    {
        LivesRow?.ShowLives(LivesLeft);
        SaveLives();
    }

    /// <summary>Saves the lives of an endless run, and whether ship 10 has used its second life.</summary>
    internal void SaveLives()
    {
        // Tournaments have lives too, and must not overwrite those of a saved endless run.
        if (GetModeId() != BattleModeId.Endless)
            return;
        SavedEndlessRun.Lives = LivesLeft;
        SavedEndlessRun.ReviveOfferCount = ReviveOffersMade;
        SavedEndlessRun.HasUsedSecondLife = PlayerShip.Instance.Ship10Guard is { IsSecondLife: true };
    }

    /// <summary>
    /// Saves a running endless battle, so that it can be resumed another day. Does nothing once a stage is won, or
    /// before the waves are generated.
    /// </summary>
    public void SaveEndlessRun()
    {
        if (
            GetModeId() != BattleModeId.Endless
            || !PlayerShip.HasInstance
            || FlightPhase >= FlightPhase.Outro
            || EndlessLevelGenerator.Instance.Waves.Count == 0
        )
            return;
        LevelManager waves = LevelManager.Instance;
        EndlessLevelGenerator.SaveMostPassedWaves(waves.IsWaveBeaten ? waves.WaveNumber : waves.WaveNumber - 1);
        EndlessLevelGenerator.Instance.SaveWaveIndex(waves.IsWaveBeaten);
        SaveData.SetInt("SaveNumOfWave", waves.GetTemplateWaveNumber());
        SavedEndlessRun.Power = PlayerShip.Instance.GetWeaponPower();
        ShowAndSaveLives();
        SavedEndlessRun.ShipIndex = PlayerShip.Instance.GetShipIndex();
        SavedEndlessRun.Exists = true;
        SavedEndlessRun.HasBomb = SessionRunner.HasUnusedBomb;
        SavedEndlessRun.HasShield = SessionRunner.HasUnusedShield;
        SavedEndlessRun.BombKind = ActiveBoosters.BombType;
        SavedEndlessRun.ShieldKind = ActiveBoosters.ShieldType;
        SavedEndlessRun.HasExtraLife = ActiveBoosters.HasExtraLife;
        SavedEndlessRun.HasPowerBooster = ActiveBoosters.HasPowerBooster;
        SavedEndlessRun.HasSuperBooster = ActiveBoosters.HasSuperBooster;
        SavedEndlessRun.SlowMotionFuel = SlowMotionFuelSeconds;
        SavedEndlessRun.Score = BattleScreen.Instance?.Score?.Points ?? 0;
        SavedEndlessRun.MarkUsedBoosters();
        SaveData.Save();
    }

    /// <summary>Resumes a saved run with its ship, power, lives, score and unused boosters.</summary>
    public void ResumeEndlessRun()
    {
        if (GetModeId() != BattleModeId.Endless || !SavedEndlessRun.Exists)
            return;
        LivesLeft = SavedEndlessRun.Lives;
        LivesRow?.ShowLives(LivesLeft);
        PlayerShip.Instance.SetShipAndPower(SavedEndlessRun.ShipIndex, SavedEndlessRun.Power);
        // Even if the player has changed the ship meanwhile, ship 10 must not get its second life back.
        if (SavedEndlessRun.HasUsedSecondLife)
            PlayerShip.Instance.Ship10Guard?.StartSecondLife();
        PowerDisplay.Refresh();
        RestoreBoosters();
        BattleScreen.Instance?.Score?.AddPoints(SavedEndlessRun.Score);
        RestoreRecentBoosters();
    }

    static void RestoreBoosters()
    {
        bool hasLife = SavedEndlessRun.HasExtraLife;
        bool hasBomb = SavedEndlessRun.HasBomb;
        bool hasShield = SavedEndlessRun.HasShield;
        // If an older version has saved the run, the player may have brought boosters that the run already has. Those
        // return to the stock.
        if (hasLife)
            LoadoutBoosters.All[LifeBooster].ReturnToStock();
        if (hasBomb)
            LoadoutBoosters.All[BombBooster].ReturnToStock();
        if (hasShield)
            LoadoutBoosters.All[ShieldBooster].ReturnToStock();
        if (hasBomb)
        {
            ActiveBoosters.BombType = SavedEndlessRun.BombKind;
            SessionRunner.HasUnusedBomb = true;
        }
        if (hasShield)
        {
            ActiveBoosters.ShieldType = SavedEndlessRun.ShieldKind;
            SessionRunner.HasUnusedShield = true;
        }
        PlayerController.Instance.UpdateBoosterTypes();
        if (hasLife)
            PlayerShip.Instance.SafeZone.GrantExtraLife();
    }

    /// <summary>
    /// Restores the boosters that older versions do not save with the run. What is saved may then come from an earlier
    /// run, so it only counts if the player has brought the booster to this one.
    /// </summary>
    void RestoreRecentBoosters()
    {
        static bool WasBrought(int booster) => CampaignRecords.IsEndlessBoosterUsed(booster);

        ActiveBoosters.HasPowerBooster |= SavedEndlessRun.HasPowerBooster && WasBrought(PowerBooster);
        ActiveBoosters.HasSuperBooster |= SavedEndlessRun.HasSuperBooster && WasBrought(SuperBooster);
        float savedFuel = SavedEndlessRun.SlowMotionFuel;
        if (savedFuel <= 0 || !WasBrought(SlowMotionBooster))
            return;
        SlowMotion.MaxFuelSeconds = SlowMotion.BoosterFuelSeconds;
        SlowMotionFuelSeconds = savedFuel;
        Hud?.RefreshBoosterButtons();
    }
}
