namespace Vantorix.Game;

// The start of a battle.
public partial class BattleManager
{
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

    protected override void Wake()
    {
        instance = this;
        // An endless run can only be saved once its waves have been generated, so it uses up its entry fee then.
        if (GetModeId() != BattleModeId.Endless)
            PaidEntry.MarkAsUsed();
        // Level 0 marks a trial, and may still be that of the last battle.
        if (!Mode.IsTrial && CurrentBattle.Level == 0)
            CurrentBattle.Level = 1;
        CurrentBattle.IsMasterLeague = false;
        DropCounters.ReadOwnedItems(Mode);
        Experience.ReadProfile();
        if (Mode.IsLive)
            EnemyColors.RandomizeAll();
        if (!Hud.Exists() && Templates.Exists("Battle/CanvasHUD"))
            Hud = Templates.Create("Battle/CanvasHUD").Get<BattleHud>();
        RetryGift.ApplySkin();
    }

    protected override void Start()
    {
        Stats.AddTechBonuses();
        ReportCampaignStart();
        SetReportedMatchKind();
        Stones.ReadProgress();
        MarkModePlayed();
        PreloadTemplates();
        DropCounters.ResetDrops();
        ForgetLastBattle();
        Crystals.RollNextDrop();
        State = BattleState.Starting;
        LoadLevel();
        foreach (string pool in ExtraPoolNames)
        {
            if (Templates.Exists("ExtraPool/" + pool))
                ExtraPool.CreatePool(pool);
        }
        SlowMotion.FuelSeconds = SlowMotion.MaxFuelSeconds;
        ExpertItems.RestartSoon();
        SquadPerks.GiveBooster(Mode);
        if (Mode.IsUniverseX)
            UniverseXManager.Instance.Run.SetState(UniverseXTypes.RunState.Starting);
        BattleReports.ReportStart(this);
    }

    /// <summary>Reports the start of a campaign level that the player has not passed yet.</summary>
    void ReportCampaignStart()
    {
        int level = Mode.CampaignLevel;
        if (level == 0 || ProtectedData.Get(SaveKeys.LevelStars + level, 0) != 0)
            return;
        int ship = PlayerController.HasInstance ? PlayerController.Instance.CurrentShip : 1;
        AnalyticsManager.Instance.ReportCampaignStart(level, ship);
    }

    /// <summary>Sets the kind of match for the reports. In battles without opponents it stays as it is.</summary>
    void SetReportedMatchKind()
    {
        if (MatchFlow.Current is { Terms.Kind: MatchKind.Arena })
            CurrentBattle.ReportedMatchKind = ReportedMatchKind.Arena;
        else if (Mode.IsTeam)
            CurrentBattle.ReportedMatchKind = ReportedMatchKind.Teams;
        else if (Mode.IsFourPlayerMatch)
            CurrentBattle.ReportedMatchKind = ReportedMatchKind.FourPlayers;
        else if (Mode.IsTwoPlayerMatch)
            CurrentBattle.ReportedMatchKind = ReportedMatchKind.TwoPlayers;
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
        foreach (string template in PreloadedTemplates)
        {
            if (!Templates.Exists(template))
                Log.Info("Cannot preload a template that does not exist: " + template);
            else if (!Mode.IsEvent || template != "BonusQuest")
                Pools.PreloadGradually(template, 1);
        }
    }

    static void ForgetLastBattle()
    {
        BattleEarnings.Gold = BattleEarnings.BossGold = 0;
        CurrentChallenge.RewardToken = "";
        CurrentTrial.HasDroppedShip = false;
        LastBattle.HasWon = false;
        LastBattle.HasPassedLevel = false;
        LastBattle.IsFirstBossWin = false;
    }

    void LoadLevel()
    {
        if (BossTest.Instance.Exists())
            return;
        // Modes with their own difficulty must not inherit that of the last campaign level.
        if (!Mode.IsCampaign && !Mode.IsUniverseX)
            CurrentBattle.CampaignDifficulty = Difficulties.Normal;
        Mode.LoadLevel(this);
        // Without an offer, no revive can have been used. Only a resumed run starts with one.
        if (Revives.OffersMade <= 0)
            Revives.HasRevivedInLevel = false;
        if (Mode.Traps != null)
            TrapManager.Enable();
    }
}
